namespace Engine;

/// <summary>How a task compares two numbers; equal means within a tolerance.</summary>
public enum Comparing { Equal, Greater, Less, GreaterOrEqual, LessOrEqual }

/// <summary>How a task says that it has ended.</summary>
public enum Finish { Failure, Success }

public static class TreeChoices
{
    public static bool Holds(this Comparing comparing, float a, float b, float tolerance) => comparing switch
    {
        Comparing.Greater => a > b,
        Comparing.Less => a < b,
        Comparing.GreaterOrEqual => a >= b,
        Comparing.LessOrEqual => a <= b,
        _ => MathF.Abs(a - b) <= tolerance,
    };
}
