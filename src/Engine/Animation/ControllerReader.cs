using System.Globalization;

namespace Engine;

/// <summary>Parses controller files; <see cref="AnimatorController"/> documents the format.</summary>
internal sealed class ControllerReader
{
    private readonly ControllerGraph graph = new();
    private readonly List<AnimationSet> sets = [];
    private readonly string source;
    private readonly SortedSet<string> withoutCode = [];

    private ControllerReader(string source) => this.source = source;

    public static ControllerGraph Read(string name, string text)
    {
        var reader = new ControllerReader(name);
        foreach (var line in TemplateNode.Parse(text, name).Children)
            reader.At(line, reader.Top);
        if (reader.withoutCode.Count > 0)
            EngineLog.Info($"{name}: these state callbacks are not part of this program: {string.Join(", ", reader.withoutCode)}");
        return reader.graph;
    }

    private void At(TemplateNode line, Action<TemplateNode> read)
    {
        try
        {
            read(line);
        }
        catch (FormatException error) when (!error.Message.StartsWith(source))
        {
            throw new FormatException($"{source}, line {line.Line}: {error.Message}");
        }
    }

    private void Top(TemplateNode line)
    {
        switch (line.Key)
        {
            case "clips":
                sets.Add(Assets.Find<AnimationSet>(line.Value) ?? throw new FormatException($"there are no clips '{line.Value}'"));
                break;
            case "float" or "int" or "bool" or "trigger":
                var words = line.Value.Split(' ', 2);
                graph.Add(new(words[0], Enum.Parse<ParameterKind>(line.Key, ignoreCase: true), words.Length > 1 ? Value(words[1]) : 0));
                break;
            case "layer":
                var layer = new ControllerLayer(line.Value);
                foreach (var child in line.Children)
                    At(child, node => Layer(layer, node));
                Connect(layer);
                graph.Layers.Add(layer);
                break;
            default:
                throw new FormatException($"a controller has no '{line.Key}'");
        }
    }

    private void Layer(ControllerLayer layer, TemplateNode line)
    {
        switch (line.Key)
        {
            case "bones": layer.Bones = line.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries); break;
            case "weight": layer.Weight = Value(line.Value); break;
            case "additive": layer.IsAdditive = true; break;
            case "any":
                foreach (var child in line.Children)
                    At(child, node => layer.FromAny.Add(Transition(node)));
                break;
            case "state":
                var state = new ControllerState(line.Value);
                layer.States.Add(state);
                foreach (var child in line.Children)
                    At(child, node => State(state, node));
                break;
            default:
                throw new FormatException($"a layer has no '{line.Key}'");
        }
    }

    private void State(ControllerState state, TemplateNode line)
    {
        switch (line.Key)
        {
            case "clip": state.Motions.Add((default, Clip(line.Value))); break;
            case "blend":
                var axes = line.Value.Split(' ');
                state.BlendX = Parameter(axes[0]);
                state.BlendY = axes.Length > 1 ? Parameter(axes[1]) : -1;
                foreach (var point in line.Children)
                    At(point, node => state.Motions.Add(BlendPoint(node, axes.Length)));
                break;
            case "speed":
                var words = line.Value.Split(' ');
                if (graph.Parameter(Animator.Hash(words[0])) is >= 0 and var parameter)
                {
                    state.SpeedParameter = parameter;
                    state.Speed = words.Length > 1 ? Value(words[1]) : 1;
                }
                else
                {
                    state.Speed = Value(words[0]);
                }
                break;
            case "tag": state.Tag = line.Value; break;
            case "calls":
                // A missing callback is no error: tools show fighters without the game's assembly.
                if (StateCallback.Find(line.Value) is { } callback)
                    state.Callbacks.Add(callback);
                else
                    withoutCode.Add(line.Value);
                break;
            case "clears": state.Clears.Add(Parameter(line.Value)); break;
            case "to": state.Transitions.Add(Transition(line)); break;
            default: throw new FormatException($"a state has no '{line.Key}'");
        }
    }

    private (Vector2, int) BlendPoint(TemplateNode line, int axes)
    {
        var words = line.Value.Split(' ');
        if (words.Length != axes)
            throw new FormatException($"'{line.Key} {line.Value}' should be {axes} numbers and a clip");
        return (new(Value(line.Key), axes > 1 ? Value(words[0]) : 0), Clip(words[^1]));
    }

    // "Run when action_move = 1 and !turning after 0.9 over 20% again"
    private Transition Transition(TemplateNode line)
    {
        if (line.Key != "to")
            throw new FormatException($"'to' was expected, not '{line.Key}'");
        var words = line.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var transition = new Transition { TargetName = words.Length > 0 ? words[0] : throw new FormatException("where to?") };
        for (var i = 1; i < words.Length;)
        {
            switch (words[i++])
            {
                case "when" or "and": transition.Conditions.Add(Condition(words, ref i)); break;
                case "after": transition.ExitTime = Value(Next(words, ref i)); break;
                case "again": transition.CanReenter = true; break;
                case "over":
                    var length = Next(words, ref i);
                    transition.IsFadeRelative = length.EndsWith('%');
                    transition.Fade = transition.IsFadeRelative ? Value(length[..^1]) / 100 : Value(length);
                    break;
                case var word: throw new FormatException($"'{word}' was not expected");
            }
        }
        return transition;
    }

    private Condition Condition(string[] words, ref int i)
    {
        var name = Next(words, ref i);
        if (name.StartsWith('!'))
            return new(Parameter(name[1..]), Comparison.Is, 0);
        if (i == words.Length || words[i] is not ("=" or "!=" or ">" or "<"))
            return new(Parameter(name), Comparison.IsNot, 0);
        var comparison =
            words[i++] switch { "=" => Comparison.Is, "!=" => Comparison.IsNot, ">" => Comparison.Above, _ => Comparison.Below };
        return new(Parameter(name), comparison, Value(Next(words, ref i)));
    }

    private static string Next(string[] words, ref int i) =>
        i < words.Length ? words[i++] : throw new FormatException("the line ends too early");

    private static void Connect(ControllerLayer layer)
    {
        if (layer.States.Count == 0)
            throw new FormatException($"layer '{layer.Name}' has no state");
        foreach (var transition in layer.States.SelectMany(state => state.Transitions).Concat(layer.FromAny))
        {
            transition.Target = layer.Find(Animator.Hash(transition.TargetName))
                ?? throw new FormatException($"layer '{layer.Name}' has no state '{transition.TargetName}'");
        }
    }

    private int Clip(string name)
    {
        var known = graph.Clips.FindIndex(clip => clip.Name == name);
        if (known >= 0)
            return known;
        var found = sets.Select(set => set.Find(name)).FirstOrDefault(clip => clip != null);
        if (found == null && name.Contains('/'))
            found = Assets.Find<AnimationClip>(name);
        graph.Clips.Add(found ?? throw new FormatException($"there is no clip '{name}'"));
        return graph.Clips.Count - 1;
    }

    private int Parameter(string name) =>
        graph.Parameter(Animator.Hash(name)) is >= 0 and var index ? index : throw new FormatException($"there is no parameter '{name}'");

    private static float Value(string text) => text switch
    {
        "yes" or "true" => 1,
        "no" or "false" => 0,
        _ => float.Parse(text, CultureInfo.InvariantCulture),
    };
}
