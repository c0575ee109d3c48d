namespace Engine;

/// <summary>Calls of marked methods by name after some game time, once or again and again. They end with their component.</summary>
static class DelayedCalls
{
    sealed class Call(Component component, string method)
    {
        public readonly Component Component = component;
        public readonly string Method = method;
        public int MadeIn;
        public double Due, Period;
        public long Number;
        public bool IsCancelled;
    }

    static readonly PriorityQueue<Call, (double Due, long Number)> Waiting = new();
    static readonly Dictionary<Component, List<Call>> ByComponent = [];
    static readonly List<Call> TooEarly = [];
    static long lastNumber;

    public static void Add(Component component, string method, float after, float period)
    {
        if (!ByName.Has(component.GetType(), method))
        {
            EngineLog.Error($"There is no marked method {component.GetType().Name}.{method} to call later", component);
            return;
        }
        var call = new Call(component, method)
        {
            MadeIn = Clock.Frame, Due = Clock.ExactNow + Math.Max(after, 0), Period = period, Number = ++lastNumber,
        };
        if (!ByComponent.TryGetValue(component, out var calls))
            ByComponent[component] = calls = [];
        calls.Add(call);
        Waiting.Enqueue(call, (call.Due, call.Number));
    }

    public static void Cancel(Component component, string? method)
    {
        if (!ByComponent.TryGetValue(component, out var calls))
            return;
        for (int i = calls.Count - 1; i >= 0; i--)
        {
            if (method != null && calls[i].Method != method)
                continue;
            calls[i].IsCancelled = true;
            calls.RemoveAt(i);
        }
        if (calls.Count == 0)
            ByComponent.Remove(component);
    }

    public static bool IsPending(Component component, string? method) =>
        ByComponent.TryGetValue(component, out var calls) && calls.Exists(call => method == null || call.Method == method);

    public static void Run()
    {
        while (Waiting.TryPeek(out var call, out _) && call.Due <= Clock.ExactNow + 1e-6)
        {
            Waiting.Dequeue();
            if (call.IsCancelled)
                continue;
            if (call.MadeIn == Clock.Frame)
                TooEarly.Add(call);
            else
                Run(call);
        }
        foreach (var call in TooEarly)
            Waiting.Enqueue(call, (call.Due, call.Number));
        TooEarly.Clear();
    }

    public static void Reset()
    {
        Waiting.Clear();
        ByComponent.Clear();
    }

    static void Run(Call call)
    {
        if (call.Period > 0)
        {
            // counted on from the due time, so that nothing drifts; a long frame makes up for what it held back
            call.Due += call.Period;
            Waiting.Enqueue(call, (call.Due, call.Number));
        }
        else if (ByComponent.TryGetValue(call.Component, out var calls))
        {
            calls.Remove(call);
            if (calls.Count == 0)
                ByComponent.Remove(call.Component);
        }
        ByName.Call(call.Component, call.Method, null);
    }
}
