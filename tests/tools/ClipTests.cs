using Tools;

namespace Tests.Tools;

/// <summary>The clips of people with the controller that plays them.</summary>
public class ClipTests : EngineTest
{
    static readonly AnimController Controller =
        AnimController.Read(File.ReadAllText(Path.Combine(Repository.Content, "shared/Units/unit.controller")), "unit.controller", [])!;

    /// <summary>Strikes whenever it has rested, as fighters do, and tells all others when a blow of its lands.</summary>
    class Fighter : Component
    {
        public Animator Animator = null!;
        public int Blows;
        float rest = 1;
        bool isStriking;

        [ByName]
        void OnEffectFireEvent(string clip)
        {
            Blows++;
            foreach (var other in World.All<Fighter>().Where(other => other != this))
                other.Animator.Fire("rHit");
        }

        protected override void OnLateFrame()
        {
            if (isStriking && Animator.IsChanging())
            {
                (isStriking, rest) = (false, 2.5f);
                Animator.Set("iAction", 0);
            }
            rest -= Clock.Delta;
            if (isStriking || rest > 0)
                return;
            isStriking = true;
            Animator.Set("iAction", Chance.Range(0, 2) == 0 ? 21 : 31);
        }
    }

    [Fact]
    public void Five_fighters_around_one_another_all_land_their_blows()
    {
        var rig = MakeRig();
        var fighters = Enumerable.Range(0, 5).Select(_ =>
        {
            var thing = new SceneObject("fighter");
            var animator = thing.Add<Animator>();
            (animator.Rig, animator.Controller) = (rig, Controller);
            var fighter = thing.Add<Fighter>();
            fighter.Animator = animator;
            return fighter;
        }).ToList();
        for (int i = 0; i < 30 * 30 / 10; i++)
        {
            // others beat them too, faster than anybody gets over a hit
            fighters.ForEach(fighter => fighter.Animator.Fire("rHit"));
            App.RunFrames(10);
        }
        Assert.All(fighters, fighter => Assert.InRange(fighter.Blows, 10, 12));
    }

    [Theory]
    [InlineData("walk"), InlineData("run")]
    public void Feet_on_the_ground_do_not_slide(string name)
    {
        var clip = Anatomy.Human.Movements.Single(movement => movement.Name == name);
        const float step = 1 / 120f;
        int touching = 0, sliding = 0;
        for (float time = 0; time < clip.Length; time += step)
        {
            foreach (var foot in new[] { Joint.FootLeft, Joint.FootRight })
            {
                Vector3 before = BallOf(foot, clip.At(time)), after = BallOf(foot, clip.At(time + step));
                Assert.InRange(before.Y, -0.02f, 1);
                if (before.Y > 0.004f || after.Y > 0.004f)
                    continue;
                touching++;
                if (MathF.Abs((before.Z - after.Z) / step / clip.Pace - 1) > 0.08f)
                    sliding++;
            }
        }
        Assert.InRange(touching * step / clip.Length, 0.3f, 1);
        Assert.InRange(sliding, 0, touching / 8);
    }

    [Fact]
    public void Steps_follow_the_movement_of_whoever_walks()
    {
        var walker = new SceneObject("walker");
        var animator = walker.Add<Animator>();
        (animator.Rig, animator.Controller) = (MakeRig(new ClipEvent(0.1f, "OnEffectFireEvent", "step")), Controller);
        var steps = walker.Add<Fighter>();
        steps.Enabled = false;
        float pace = animator.Rig!.Clips["walk"].Pace, length = animator.Rig.Clips["walk"].Length;
        animator.Set("bWalk", true);
        foreach (float part in new[] { 0.5f, 1, 2, 0 })
        {
            steps.Blows = 0;
            for (int i = 0; i < 300; i++)
            {
                walker.Transform.Position += new Vector3(part * pace * Clock.Delta, 0, 0);
                App.RunFrames(1);
            }
            Assert.Equal(10 / length * (part == 0 ? 1 : part), steps.Blows, 1.5f);
        }
    }

    /// <summary>All clips with their lengths, events and paces on a single joint.</summary>
    static Rig MakeRig(params ClipEvent[] steps)
    {
        JointPlace[] rest = [new(Vector3.Zero, Quaternion.Identity)];
        return new Rig(["body"], [-1], rest, [Matrix4x4.Identity], Anatomy.Human.Movements.Select(movement =>
            new Clip(movement.Name, movement.Length, 1, rest, new ClipExtras([.. movement.Events, .. movement.Name == "walk" ? steps : []], movement.Pace))));
    }

    /// <summary>The ball of the foot, as seen from the model.</summary>
    static Vector3 BallOf(Joint foot, Posture posture)
    {
        var at = new Vector3(0, -0.07f, 0.08f);
        for (int joint = (int)foot; joint >= 0; joint = Anatomy.Human.Bones[joint].Parent)
            at = posture.Joints[joint].Position + Vector3.Transform(at, posture.Joints[joint].Rotation);
        return at;
    }
}
