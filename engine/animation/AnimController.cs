using Engine.Lua;

namespace Engine;

/// <summary>
/// The states of animators, the parameters that lead from one to the other, and the clips they play by name. An asset that
/// many animators share.
/// </summary>
[LuaBound]
public sealed class AnimController : DataAsset
{
    readonly Dictionary<int, int> numbers = [];

    internal AnimController(List<AnimParameter> parameters, List<AnimState> states, AnimState start)
    {
        (Parameters, States, Start) = ([.. parameters], [.. states], start);
        for (int i = 0; i < parameters.Count; i++)
            numbers.Add(Animator.Hash(parameters[i].Name), i);
        ClipNames = [.. states.Select(state => state.Clip).Distinct()];
    }

    /// <summary>The clips that the states play.</summary>
    public IReadOnlyList<string>? ClipNames { get; }

    internal AnimParameter[] Parameters { get; }
    internal AnimState[] States { get; }
    internal AnimState Start { get; }

    /// <summary>Reads the text form, see <see cref="AnimControllerReader"/>. Nothing when it has mistakes.</summary>
    [LuaHidden]
    public static AnimController? Read(string text, string file, List<SourceMistake> mistakes) =>
        new AnimControllerReader(file, mistakes).Read(text);

    /// <summary>−1 for an unknown one.</summary>
    internal int NumberOf(int hash) => numbers.GetValueOrDefault(hash, -1);
}

/// <summary>A way out of a state: where to, over how many seconds, and when.</summary>
sealed record AnimChange(AnimState Target, float Fade, bool AtEnd, bool UsesTrigger, AnimCondition[] Conditions);

/// <summary>A parameter, by its number in the controller, and the value it must have.</summary>
readonly record struct AnimCondition(int Parameter, float Value);

/// <summary>A value that decides which state an animator is in. A trigger is one that a change uses up.</summary>
sealed record AnimParameter(string Name, bool IsTrigger, float Start);
