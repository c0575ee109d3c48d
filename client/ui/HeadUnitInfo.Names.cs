namespace Client;

// Who it is. What is shown of each kind of unit depends on the scene and on the scripts' switches.
public sealed partial class HeadUnitInfo
{
    const string DiscipleColour = "#6AD3F8", EnemyColour = "#ffea5f", SecondColour = "#FF6600";
    const int PlainPage = 1;
    const float WidthOfBody = 0.5f, FadeSeconds = 0.25f;

    UIRichText rTextName = null!, rTextOtherName = null!;
    UIText txtNpcName = null!;
    UIText? txtSpecNpcName;
    UILoader? iconSpecTitle;
    UIElement? imgNameDi;
    Controller? ctrlShowType, ctrlSpec;
    Vector3 namePlace, nameShift;
    float nameRise;
    int nameSpot;

    /// <summary>Shows a unit. The offset is in world units.</summary>
    public void InitInfo(string uid, UnitData unitData, float headOffset)
    {
        (m_level, tempId, UnitType) = (unitData.level, unitData.tempId, unitData.unitType);
        bool isNpc = UnitType == E_UnitType.Npc;
        if (imgNameDi != null)
            imgNameDi.Visible = isNpc;
        rTextName.Format = rTextName.Format with { OutlineWidth = isNpc ? 0 : 1 };
        string name = unitData.name ?? "";
        if (UnitType is E_UnitType.Player or E_UnitType.Robot && unitData is PlayerData { secondName: { Length: > 0 } second })
            name = Coloured(SecondColour, second) + "\n" + name;
        InitInfo(uid, name, UnitType, headOffset);
    }

    public void InitInfo(string uid, string name, E_UnitType unitType, float headOffset)
    {
        (this.uid, this.headOffset, UnitType) = (uid, headOffset, unitType);
        if (unitType != E_UnitType.Npc)
            rTextName.Text = unitType switch
            {
                E_UnitType.Monster => Coloured(EnemyColour, name),
                E_UnitType.Doorman => Coloured("#ffffff", name),
                E_UnitType.Player => Coloured(DiscipleColour, name),
                _ => name,
            };
        rTextName.Visible = IsNameShown(unitType);
        nameSpot = HeadSpots.Usual;
        MoveName(Vector3.Zero);
        rTextName.Alpha = 1;
        txtNpcName.Text = unitType == E_UnitType.Npc ? name : "";
        ClearOtherName();
        ResetBars();
        Show();
        UpdatePos();
        HideTitle();
        StopDialog();
        ShowTitle();
        HearLog();
    }

    /// <summary>Two lines: the second name over the name.</summary>
    public void UpdateSecondName(string name, string secondName) =>
        rTextName.Text = Coloured(DiscipleColour, Coloured(SecondColour, secondName) + "\n" + name);

    /// <summary>A person of importance, with a title above the name.</summary>
    /// <param name="pageIndex">The page of the view that shows the title; 0 shows none.</param>
    public void UpdateSpecUIInfo(string specName, string titleUrl, int pageIndex)
    {
        if (txtSpecNpcName == null)
            return;
        txtSpecNpcName.Text = specName;
        if (ctrlSpec != null)
            ctrlSpec.SelectedIndex = pageIndex;
        if (iconSpecTitle != null)
            iconSpecTitle.Address = titleUrl;
    }

    /// <summary>A second line below the name.</summary>
    public void UpdateOtherName(string name) => rTextOtherName.Text = name;

    /// <summary>Takes the line below the name away.</summary>
    public void ClearOtherName() => UpdateOtherName("");

    /// <summary>Only the plain name stays.</summary>
    public void HideTitle()
    {
        if (ctrlShowType != null)
            ctrlShowType.SelectedIndex = PlainPage;
        if (ctrlSpec != null)
            ctrlSpec.SelectedIndex = 0;
    }

    static bool IsInBattle => Scene is { isInOtherSchoolScene: false, sceneType: not E_SceneType.Main };

    static string Coloured(string colour, string text) => $"[color={colour}]{text}[/color]";

    static bool IsNameShown(E_UnitType type) => type switch
    {
        E_UnitType.Monster => GameConst.isBattleShowEnemyName,
        E_UnitType.OutPlayer => GameConst.isMainShowOutDiscipleName,
        E_UnitType.Doorman => GameConst.isMainShowDoormanName,
        E_UnitType.Npc => false,
        _ when Scene.isInOtherSchoolScene => GameConst.isPayavisitShowUnitName,
        E_UnitType.Player => IsInBattle ? GameConst.isBattleShowUnitName : GameConst.isMainShowUnitName,
        _ => !IsInBattle || GameConst.isBattleShowEnemyName,
    };

    /// <summary>Only in the school: in a fight each bar stays over its fighter.</summary>
    float RiseOfName()
    {
        if (imgNameDi?.Visible == true)
            HeadRows.Names.Keep(mainView, imgNameDi);
        if (!rTextName.Visible || Scene.sceneType != E_SceneType.Main)
            return nameRise = 0;
        var inView = rTextName.Position + new Vector3(rTextName.Size / 2, 0);
        var middle = new Vector2(mainView.X + inView.X * mainView.Scale.X, mainView.Y + nameRise + inView.Y * mainView.Scale.Y);
        var size = rTextName.TextSize * mainView.Scale;
        nameRise = HeadRows.Names.Rise(middle, size, nameRise);
        if (BubbleTop != null)
            HeadRows.Bubbles.Keep(middle - new Vector2(0, nameRise), size);    // whoever talks is seen before all others, with his name
        return nameRise;
    }

    /// <summary>
    /// In a fight only the name moves: each bar stays over its fighter. It appears at its new spot and does not glide there, across
    /// whoever stands between.
    /// </summary>
    void FindSpotForName()
    {
        if (Scene.sceneType == E_SceneType.Main || !IsActive() || m_HeadInfoTrans is not { Parent: { } model } head
            || CameraController.Instance?.camera is not { } camera
            || HeadPlacement.Seen(camera, head.Position) is not { } top || HeadPlacement.Seen(camera, model.Position) is not { } feet)
            return;
        float height = MathF.Max(feet.Y - top.Y, 1), width = height * WidthOfBody;
        var body = new Rect(feet.X - width / 2, top.Y, width, height);
        HeadSpots.KeepBody(body);
        KeepSign(imgNameDi);
        KeepSign(bloodbar);
        KeepSign(bloodbarEnemy);
        KeepSign(bloodbarSpecEnemy);
        if (!rTextName.Visible)
            return;
        var inView = namePlace + new Vector3(rTextName.Size - rTextName.TextSize, 0) / 2;
        var usual = Seen(inView, rTextName.TextSize);
        int before = nameSpot;
        nameSpot = HeadSpots.Choose(body, usual, nameSpot);
        rTextName.Alpha = nameSpot == before ? Math.Min(rTextName.Alpha + Clock.RealDelta / FadeSeconds, 1) : 0;
        var place = HeadSpots.PlaceOf(nameSpot, body, usual);
        MoveName(new Vector3(place.X - usual.X, place.Y - usual.Y, 0) / mainView.Scale.X);
    }

    void KeepSign(UIElement? sign)
    {
        if (sign?.Visible == true)
            HeadSpots.KeepSign(Seen(sign.Position, sign.Size));
    }

    /// <summary>Where a part of the view is on the screen.</summary>
    Rect Seen(Vector3 place, Vector2 size)
    {
        float scale = mainView.Scale.X;
        return new Rect(mainView.X + place.X * scale, mainView.Y + place.Y * scale, size.X * scale, size.Y * scale);
    }

    void MoveName(Vector3 shift)
    {
        if (nameShift != shift)
            rTextName.Position = namePlace + (nameShift = shift);
    }

    void ClearNames()
    {
        rTextName.Text = txtNpcName.Text = "";
        ClearOtherName();
    }

    void HideNameGround() => SetVisible(imgNameDi, false);

    void FindNames()
    {
        rTextName = (UIRichText)mainView.Child("rTextName")!;
        namePlace = rTextName.Position;
        rTextOtherName = (UIRichText)mainView.Child("rTextOtherName")!;
        txtNpcName = (UIText)mainView.Child("txtNpcName")!;
        txtSpecNpcName = mainView.Child("txtSpecNpcName") as UIText;
        iconSpecTitle = mainView.Child("iconSpecTitle") as UILoader;
        imgNameDi = mainView.Child("imgNameDi");
        (ctrlShowType, ctrlSpec) = (mainView.ControllerOf("ctrlShowType"), mainView.ControllerOf("ctrlSpec"));
    }
}
