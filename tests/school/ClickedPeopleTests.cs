namespace Tests.School;

public class ClickedPeopleTests
{
    /// <summary>The steward says what could be done next; the others have a word of their own, here one in front of his house.</summary>
    [Fact]
    public void Whoever_stands_in_the_school_answers_a_click()
    {
        using var school = new PlayedSchool();
        school.Enter();
        foreach (var (id, word) in new[] { (119u, "灵田"), (127u, "采药人："), (109u, "铁心：") })
        {
            NpcCombatCtrl? person = null;
            school.Game.RunUntil(() => (person = World.All<NpcCombatCtrl>().Find(other => other.unitData.tempId == id)) != null, 300);
            school.Settle();
            school.MoveTo(PlayedSchool.Pixel(person!.Transform.Position + Vector3.UnitY));
            school.Press();
            school.Release();
            school.Game.RunUntil(() => PlayedGame.UI("Tip/Main") is { } tip && PlayedGame.TextOf(tip).Contains(word), 30);
        }
        Assert.Empty(school.Game.Errors);
    }
}
