using System.Reflection;

namespace Showcase.Benchmarks;

/// <summary>
/// Counts what the static fields of the engine and the game keep alive, and remembers for each class one chain of fields that leads to
/// it. The difference between two counts names a leak and its root.
/// </summary>
internal sealed class HeapCensus
{
    private const BindingFlags Declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    private const int MostLines = 8;
    private const double Megabyte = 1024 * 1024;

    /// <summary>Caches fill and pools grow to their peak, so a figure may rise by this share without being a leak.</summary>
    private const double Tolerance = 0.05;

    private static readonly Dictionary<Type, FieldInfo[]> FieldsByType = [];

    private readonly Dictionary<Type, (int Count, string Path)> classes = [];
    private readonly List<string> bundles = [];
    private readonly Dictionary<string, int> destroyedByHolder = [];
    private readonly Dictionary<string, double> figures = new()
    {
        ["objects"] = 0,
        ["listeners"] = 0,
        ["bundles"] = 0,
        ["script references"] = 0,
        ["battle states"] = 0,
    };

    public static HeapCensus Take()
    {
        var census = new HeapCensus();
        var scripts = LuaClient.GetMainState()!;
        scripts.CollectGarbage();

        // Compiled traces count as script memory, and keep coming for hours.
        scripts.Run("jit.flush() collectgarbage() ScriptKilobytes = collectgarbage('count')", "census");
        census.figures["kB of scripts"] = scripts.Find<double>("ScriptKilobytes");
        census.Walk();
        census.figures["MB managed"] = GC.GetTotalMemory(forceFullCollection: true) / Megabyte;
        return census;
    }

    public override string ToString() => string.Join(", ", figures.Select(figure => $"{figure.Value:0} {figure.Key}"))
        + $" ({destroyedByHolder.Values.Sum()} destroyed objects are still held)";

    /// <summary>The classes that have gained most instances.</summary>
    public IEnumerable<string> DescribeGrowth(HeapCensus earlier) => classes
        .Select(now => (now.Key.Name, Gain: now.Value.Count - earlier.classes.GetValueOrDefault(now.Key).Count, now.Value.Path))
        .Where(growth => growth.Gain > 0)
        .OrderByDescending(growth => growth.Name == nameof(BattleDataMgr) ? int.MaxValue : growth.Gain)
        .Take(MostLines)
        .Select(growth => $"  +{growth.Gain} {growth.Name}: {growth.Path}")
        .Concat(bundles.Except(earlier.bundles).Select(name => $"  + the bundle {name}"));

    /// <summary>The fields through which the living keep most destroyed objects in memory.</summary>
    public IEnumerable<string> DescribeDestroyed() => destroyedByHolder
        .OrderByDescending(holder => holder.Value)
        .Take(MostLines)
        .Select(holder => $"  {holder.Value} destroyed objects behind {holder.Key}");

    public void RequireNoLeakSince(HeapCensus earlier)
    {
        var leaks = figures
            .Where(figure => figure.Value > earlier.figures[figure.Key] * (1 + Tolerance))
            .Select(figure => $"{earlier.figures[figure.Key]:0} {figure.Key} have become {figure.Value:0}")
            .ToList();
        if (leaks.Count > 0)
            throw new InvalidOperationException($"A leak: {string.Join("; ", leaks)}");
    }

    /// <summary>
    /// Breadth first, so that each chain is a shortest one; the last instance found of a class is likeliest to be leaked. Destroyed
    /// objects are visited after the live ones, so that each is attributed to the field that holds it.
    /// </summary>
    private void Walk()
    {
        var seen = new HashSet<object>(ReferenceEqualityComparer.Instance);
        var waiting = new Queue<Step>();
        var found = new Dictionary<Type, (int Count, Step Last)>();
        var destroyed = new Queue<Step>();
        string? holder = null;
        foreach (var field in StaticFields())
            Reach(field.GetValue(null), field, null);
        while (waiting.TryDequeue(out var step) || destroyed.TryDequeue(out step) && (holder = step.Describe()) != null)
        {
            if (holder != null && step.Value is SceneObject or Component)
                destroyedByHolder[holder] = destroyedByHolder.GetValueOrDefault(holder) + 1;
            var type = step.Value.GetType();
            if (!type.IsValueType)
                found[type] = (found.GetValueOrDefault(type).Count + 1, step);
            if (holder == null || step.Value is BattleDataMgr)
                Tally(step.Value, step.Via);
            if (step.Value is not Array array)
                foreach (var field in FieldsOf(type))
                    Reach(field.GetValue(step.Value), field, step);
            else if (MayRefer(type.GetElementType()!))
                foreach (var item in array)
                    Reach(item, step.Via, step);
        }
        foreach (var (type, (count, last)) in found)
            classes[type] = (count, last.Describe());

        void Reach(object? value, FieldInfo via, Step? from)
        {
            if (value is null or MemberInfo or Assembly or Module or Thread or Pointer)
                return;
            if (value.GetType().IsValueType ? !MayRefer(value.GetType()) : !seen.Add(value))
                return;
            var isDeferred = holder == null && value is EngineObject { IsDestroyed: true };
            (isDeferred ? destroyed : waiting).Enqueue(new(value, via, from));
        }
    }

    private void Tally(object value, FieldInfo via)
    {
        if (value is SceneObject or Component)
            figures["objects"]++;
        if (value is Bundle bundle)
            bundles.Add(bundle.Name);
        figures["bundles"] = bundles.Count;
        if (value is ScriptReference reference && reference.IsAlive())
            figures["script references"]++;
        if (value is BattleDataMgr)
            figures["battle states"]++;
        if (value is Delegate[] calls && via.DeclaringType!.Name == typeof(Listeners<>).Name)
            figures["listeners"] += calls.Length;
    }

    private static IEnumerable<FieldInfo> StaticFields() => ((Type[])[typeof(Scene), typeof(BattleDataMgr)])
        .SelectMany(member => member.Assembly.GetTypes())
        .Where(type => !type.ContainsGenericParameters)
        .SelectMany(type => type.GetFields(Declared | BindingFlags.Static))
        .Where(field => !field.IsLiteral && MayRefer(field.FieldType));

    private static FieldInfo[] FieldsOf(Type type)
    {
        if (FieldsByType.TryGetValue(type, out var known))
            return known;
        var own = type.GetFields(Declared | BindingFlags.Instance).Where(field => MayRefer(field.FieldType));
        return FieldsByType[type] = [.. own, .. type.BaseType is { } parent ? FieldsOf(parent) : []];
    }

    private static bool MayRefer(Type type) =>
        type is { IsPrimitive: false, IsEnum: false, IsPointer: false, IsFunctionPointer: false }
        && (!type.IsValueType || FieldsOf(type).Length > 0);

    private sealed class Step(object value, FieldInfo via, Step? from)
    {
        public object Value => value;
        public FieldInfo Via => via;
        private Step? From => from;

        /// <summary>Leaves the insides of collections and delegates out.</summary>
        public string Describe()
        {
            var fields = new List<string>();
            for (var step = this; step != null; step = step.From)
                if (step.Via.DeclaringType is { } owner && owner.Namespace?.StartsWith("System", StringComparison.Ordinal) != true)
                    fields.Add($"{owner.Name}.{step.Via.Name.TrimStart('<').Split('>')[0]}");
            fields.Reverse();
            return string.Join(" > ", fields.Distinct());
        }
    }
}
