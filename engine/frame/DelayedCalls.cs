namespace Engine;

/// <summary>
/// Calls of marked methods by name after some game time, once or again and again. They end with their component. People plan
/// such calls all the time, so what has served once serves again.
/// </summary>
static class DelayedCalls
{
    sealed class Call
    {
        public Component? Component;
        public string Method = "";
        public int MadeIn;
        public double Due, Period;
        public long Number;

        /// <summary>Another call of the same component.</summary>
        public Call? Next;

        public bool IsCancelled => Component == null;
    }

    static readonly PriorityQueue<Call, (double Due, long Number)> Waiting = new();
    static readonly Dictionary<Component, Call> ByComponent = [];
    static readonly List<Call> TooEarly = [];
    static readonly Stack<Call> Spare = [];
    static long lastNumber;

    public static void Add(Component component, string method, float after, float period)
    {
        if (!ByName.Has(component.GetType(), method))
        {
            EngineLog.Error($"There is no marked method {component.GetType().Name}.{method} to call later", component);
            return;
        }
        var call = Spare.TryPop(out var spare) ? spare : new Call();
        (call.Component, call.Method, call.MadeIn) = (component, method, Clock.Frame);
        (call.Due, call.Period, call.Number) = (Clock.ExactNow + Math.Max(after, 0), period, ++lastNumber);
        call.Next = ByComponent.GetValueOrDefault(component);
        ByComponent[component] = call;
        Waiting.Enqueue(call, (call.Due, call.Number));
    }

    public static void Cancel(Component component, string? method)
    {
        var call = ByComponent.GetValueOrDefault(component);
        while (call != null)
        {
            var next = call.Next;
            if (method == null || call.Method == method)
                Forget(call);
            call = next;
        }
    }

    public static bool IsPending(Component component, string? method)
    {
        for (var call = ByComponent.GetValueOrDefault(component); call != null; call = call.Next)
        {
            if (method == null || call.Method == method)
                return true;
        }
        return false;
    }

    public static void Run()
    {
        while (Waiting.TryPeek(out var call, out _) && call.Due <= Clock.ExactNow + 1e-6)
        {
            Waiting.Dequeue();
            if (call.IsCancelled)
                Spare.Push(call);
            else if (call.MadeIn == Clock.Frame)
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
        Spare.Clear();
    }

    static void Run(Call call)
    {
        var (component, method) = (call.Component!, call.Method);
        if (call.Period > 0)
        {
            // counted on from the due time, so that nothing drifts; a long frame makes up for what it held back
            call.Due += call.Period;
            Waiting.Enqueue(call, (call.Due, call.Number));
        }
        else
        {
            Forget(call);
            Spare.Push(call);
        }
        ByName.Call(component, method, null);
    }

    /// <summary>Takes it from its component. One that still waits is left out when its time comes.</summary>
    static void Forget(Call call)
    {
        var (component, first) = (call.Component!, ByComponent[call.Component!]);
        if (first != call)
        {
            while (first.Next != call)
                first = first.Next!;
            first.Next = call.Next;
        }
        else if (call.Next != null)
        {
            ByComponent[component] = call.Next;
        }
        else
        {
            ByComponent.Remove(component);
        }
        (call.Component, call.Next) = (null, null);
    }
}
