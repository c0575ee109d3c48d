using Tests.Interface;

namespace Tests.Facade;

/// <summary>What the scripts' guides point at.</summary>
public class GuideTests : HeadTest
{
    const string Area = "LockUnopenArea_1";

    readonly HeadBuildInfo forge;
    readonly NpcCombatCtrl steward;
    readonly HeadUnitInfo overSteward;

    public GuideTests()
    {
        forge = Build("forge", 3);
        var group = new SceneObject("NpcGroup");
        LuaHelper.GetSpawnerManager()!.npcGroup = group;
        steward = Thing("steward", Vector3.Zero, group.Transform).Add<NpcCombatCtrl>();
        (steward.uuid, steward.unitData) = ("s", new NpcData { uid = "s", tempId = 119, name = "xuan", unitType = E_UnitType.Npc });
        var element = (UIComponent)Packages.Create("CommonPack", "HeadUnitInfo")!;
        overSteward = element.Display!.Object.Add<HeadUnitInfo>();
        overSteward.InitView(steward.Transform, element);
        Units.AddHeadInfo(steward.unitData, overSteward);
    }

    static bool HasArrow(UIComponent view) => view.Child("imgArrow")!.Visible;

    [Fact]
    public void A_path_finds_the_view_over_its_target()
    {
        Build("second forge", 3);
        var area = Build(Area, BuildData.LockedArea, change: build => build.gridIndex = 41000);
        Assert.Same(forge.mainView, Util.Get3DGuideArrowHead("guide,1,1,3"));
        Assert.Same(area.mainView, Util.Get3DGuideArrowHead("guide,0,41000"));
        Assert.Null(Util.Get3DGuideArrowHead("guide,0,41001"));
        Assert.Equal((false, false), (HasArrow(forge.mainView), HasArrow(area.mainView)));

        Assert.Same(overSteward.mainView, Util.Show3DGuideArrow("guide,2,119", true));
        Assert.True(HasArrow(overSteward.mainView));
        Assert.Same(overSteward.mainView, Util.Show3DGuideArrow("guide,2,119", false));
        Assert.False(HasArrow(overSteward.mainView));

        // the first building of the kind decides, with or without a view
        BuildingViews.RemoveHeadInfo("forge");
        Assert.Null(Util.GetBuildModelHeadView(1, 3));
        Assert.Empty(Errors);
    }

    [Fact]
    public void An_arrow_by_type_prefers_the_next_area_and_stays_until_the_building_is_touched()
    {
        Util.Show3DGuideArrowByType(1, 3, false);
        Assert.Equal((true, false), (HasArrow(forge.mainView), Part<UIButton>(forge.mainView, "btnSeeds").Visible));
        MsgEvent.Broadcast(Event_Name.SelectBuild, "forge", false);
        Assert.Equal((false, true), (HasArrow(forge.mainView), Part<UIButton>(forge.mainView, "btnSeeds").Visible));

        var area = Build(Area, BuildData.LockedArea);
        Util.Show3DGuideArrowByType(1, -1, false);
        Assert.True(HasArrow(area.mainView));
        MsgEvent.Broadcast(Event_Name.SelectBuild, Area, false);
        Assert.False(HasArrow(area.mainView));
    }

    [Fact]
    public void Somebody_who_is_pointed_at_can_be_followed()
    {
        Util.Show3DGuideByNpcTempId(118, true, 0, 30, 77, true);
        Assert.Null(Rig.followTarget);
        Util.Show3DGuideByNpcTempId(119, true, 0, 30, 77, true);
        Assert.Equal((true, steward.Transform.Child(0)), (HasArrow(overSteward.mainView), Rig.followTarget!));
    }

    [Theory]
    [InlineData(0, 0, 3, "second")]
    [InlineData(0, 0, 1, "first")]
    [InlineData(0, 0, 0, null)]
    [InlineData(0, 3, 3, "third")]
    [InlineData(1, 1, 3, null)]
    [InlineData(2, 1, 3, null)]
    public void A_speaker_in_a_fight_is_found_by_the_formation(int side, int place, int alive, string? expected)
    {
        string[] names = ["first", "second", "third"];
        for (int i = 0; i < names.Length; i++)
        {
            var fighter = Thing(names[i], Vector3.Zero);
            fighter.Tag = GameConst.CombatPlayerTag;
            fighter.Add<QVAIController>().setUpPos = i + 1;
        }
        TranscriptMgr.Instance.InitTranscriptPlayers();
        for (int i = 0; i < alive; i++)
            TranscriptMgr.Instance.EnqueuePlayerData(new PlayerData());
        Assert.Equal(expected, Util.FindSchoolQCDialogHeadPoint(side, place)?.Parent?.Parent?.Name);
    }

    [Fact]
    public void Somebody_new_appears_with_the_line_above_the_name()
    {
        steward.unitData.isOpen = false;
        steward.Object.SetActive(false);
        App.RunFrames(1);
        Util.UpdateNpcTitleInfo(steward.Object, steward, "CommonPack/icon_notice");
        App.RunFrames(1);
        Assert.True(overSteward.IsActive());
        Assert.Equal("<img src='CommonPack/icon_notice'>", Part<UIRichText>(overSteward.mainView, "rTextOtherName").Text);
    }
}
