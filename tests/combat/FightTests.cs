namespace Tests.Combat;

public class FightTests
{
    [Fact]
    public void Two_fight_until_one_falls()
    {
        using var fight = new PlayedFight();
        var disciple = fight.AddDisciple(20, 14, life: 400, strength: 60);
        var monster = fight.AddMonster(20, 24, life: 300);
        fight.Begin();
        var seen = new List<string>();
        string last = "";
        for (int i = 0; i < 30 * 40 && !monster.IsDead; i++)
        {
            App.RunFrames(1);
            string now = $"{disciple.fsmState} {monster.fsmState} {PlayedFight.LifeOf(disciple)} {PlayedFight.LifeOf(monster)} {disciple.IsCanAttack} {disciple.SharingBlackboard.fireSkillId} {monster.SharingBlackboard.fireSkillId}";
            if (now != last)
                seen.Add($"{Clock.Now:0.00} {now} {disciple.holdGridIndex} {monster.holdGridIndex}");
            last = now;
        }
        Assert.Fail(string.Join('\n', seen) + "\n" + string.Join('\n', fight.Errors));
    }
}
