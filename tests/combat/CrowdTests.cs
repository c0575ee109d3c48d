namespace Tests.Combat;

public class CrowdTests
{
    static string Around(QVAIController? t)
    {
        if (t == null) return "";
        var g = QVCombatGridMgr.Instance;
        int r = g.GetRowByIndex(t.holdGridIndex), c = g.GetColumnByIndex(t.holdGridIndex);
        var s = "";
        for (int i = -1; i < 2; i++) for (int j = -1; j < 2; j++) s += (g.GetHoldPosTran(g.GetGridIndex(r + i, c + j))?.Name ?? "-") + " ";
        return s;
    }

    [Theory]
    [InlineData(5, 20)]
    [InlineData(50, 50)]
    public void Nobody_stands_about(int disciples, int monsters)
    {
        using var fight = new PlayedFight();
        for (int i = 0; i < disciples; i++)
            fight.AddDisciple(20 - 5 + i % 10, 10 - i / 10, life: 3000, strength: 3);
        for (int i = 0; i < monsters; i++)
            fight.AddMonster(20 - 5 + i % 10, 22 + i / 10, life: 600);
        fight.Begin();
        var all = fight.Disciples.Concat(fight.Monsters).ToArray();
        var idle = new Dictionary<QVAIController, (float Since, Vector3 Place, long cool)>();
        foreach (var unit in all) idle[unit] = (Clock.Now, unit.cacheTranform.Position, 0);
        var log = new List<string>();
        float worst = 0;
        int frame = 0;
        for (; frame < 30 * 180 && fight.Disciples.Any(d => !d.IsDead) && fight.Monsters.Any(d => !d.IsDead); frame++)
        {
            App.RunFrames(1);
            foreach (var unit in all)
            {
                if (unit.IsDead) continue;
                var (since, place, _) = idle[unit];
                if (!unit.IsCanAttack || Vector3.Distance(place, unit.cacheTranform.Position) > 0.05f)
                {
                    float t = Clock.Now - since;
                    if (t > 3) log.Add($"{Clock.Now:0.0} {unit.uuid} was idle {t:0.0}");
                    idle[unit] = (Clock.Now, unit.cacheTranform.Position, 0);
                }
                else if (Clock.Now - since > 3 && (frame % 30) == 0)
                    log.Add($"{Clock.Now:0.0} {unit.uuid} idle {Clock.Now - since:0.0} {unit.fsmState} {unit.holdGridIndex} track {unit.SharingBlackboard.trackGO?.Name} {unit.SharingBlackboard.TrackAIController?.holdGridIndex} around {Around(unit.SharingBlackboard.TrackAIController)} pos {unit.cacheTranform.Position}");
                worst = Math.Max(worst, Clock.Now - idle[unit].Since);
            }
        }
        var cells = all.Where(u => !u.IsDead).GroupBy(u => u.holdGridIndex).Where(g => g.Count() > 1).Select(g => string.Join("+", g.Select(u => u.uuid)));
        Assert.Fail($"{disciples}:{monsters} took {frame / 30f} s worst {worst:0.0}, left {fight.Disciples.Count(d => !d.IsDead)}:{fight.Monsters.Count(d => !d.IsDead)} shared {string.Join(" ", cells)}\n" + string.Join('\n', log.Take(60)) + "\n" + log.Count+ "\n" + string.Join('\n', fight.Errors.Take(10)));
    }
}
