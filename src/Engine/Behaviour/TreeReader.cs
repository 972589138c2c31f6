using System.Globalization;
using System.Linq.Expressions;
using System.Reflection;

namespace Engine;

/// <summary>Parses a script into nodes, and binds each task to the best overload of that name.</summary>
internal sealed class TreeReader(BehaviourTree tree)
{
    private string source = "";

    public TreeNode Read(TextAsset script)
    {
        source = script.Name;
        try
        {
            return Sequence(TemplateNode.Parse(script.Text, script.Name));
        }
        catch (FormatException error)
        {
            EngineLog.Error(error.Message);
            return new TreeComposite([], TreeStatus.Succeeded);
        }
    }

    private TreeComposite Sequence(TemplateNode line) => new(Children(line), TreeStatus.Succeeded);

    private TreeNode[] Children(TemplateNode line) => [.. line.Children.Select(child => Node(child, child.Key, child.Value))];

    private TreeNode Node(TemplateNode line, string word, string rest)
    {
        switch (word)
        {
            case "sequence": return Sequence(line);
            case "select": return new TreeComposite(Children(line), TreeStatus.Failed);
            case "together": return new TreeParallel(Children(line), isRace: false);
            case "race": return new TreeParallel(Children(line), isRace: true);
            case "repeat":
                var times = int.TryParse(rest, CultureInfo.InvariantCulture, out var count) ? count : 0;
                return new TreeLoop(null, Sequence(line), times);
            case "while": return new TreeLoop(After(line, rest), Sequence(line), 0);
            case "wait" when float.TryParse(rest, CultureInfo.InvariantCulture, out var seconds): return new TreeWait(seconds);
            case "not": return new TreeNot(rest == "" ? Sequence(line) : After(line, rest));
            default: return Task(line, word, TemplateValue.Split($"[{rest}]"));
        }
    }

    /// <summary>Parses the operand of "while" or "not".</summary>
    private TreeNode After(TemplateNode line, string text)
    {
        var words = text.Split(' ', 2);
        return Node(line, words[0], words.Length > 1 ? words[1] : "");
    }

    private TreeNode Task(TemplateNode line, string name, List<string> arguments)
    {
        (Component Target, MethodInfo Method) best = default;
        var bestCost = int.MaxValue;
        foreach (var c in tree.Object.Components)
        {
            foreach (var method in c.GetType().GetMethods())
            {
                var isCandidate = method.Name == name && method.IsDefined(typeof(TreeTaskAttribute));
                if (isCandidate && ConversionCost(method, arguments) is var cost && cost < bestCost)
                {
                    best = (c, method);
                    bestCost = cost;
                }
            }
        }
        if (best.Method == null)
        {
            // A bad line is skipped, so that the rest of the script still runs.
            var given = string.Join(", ", arguments);
            EngineLog.Error($"{source}, line {line.Line}: no component of '{tree.Object.Path}' has a task '{name}' for ({given})");
            return new TreeComposite([], TreeStatus.Succeeded);
        }
        var call = Expression.Call(Expression.Constant(best.Target), best.Method,
            best.Method.GetParameters()
                .Select(parameter => parameter.ParameterType)
                .Zip(arguments, (type, text) => Expression.Constant(TemplateValue.Read(type, text), type)));
        var location = $"{source}, line {line.Line}";
        return best.Method.ReturnType == typeof(bool)
            ? new TreeCall(tree, Expression.Lambda<Func<bool>>(call).Compile(), null, location)
            : new TreeCall(tree, null, Expression.Lambda<Action>(call).Compile(), location);
    }

    /// <summary>Ranks an overload: 0 for an exact match, int.MaxValue if an argument cannot be converted.</summary>
    private static int ConversionCost(MethodInfo method, List<string> arguments)
    {
        var parameters = method.GetParameters();
        if (parameters.Length != arguments.Count)
            return int.MaxValue;
        var cost = 0;
        for (var i = 0; i < parameters.Length; i++)
        {
            var type = parameters[i].ParameterType;
            if (TemplateValue.IsList(type) != arguments[i].StartsWith('['))
                return int.MaxValue;
            try
            {
                TemplateValue.Read(type, arguments[i]);
            }
            catch (Exception error) when (error is FormatException or OverflowException or ArgumentException)
            {
                return int.MaxValue;
            }
            if (type == typeof(string) && !arguments[i].StartsWith('"'))
                cost += 2;
            else if (type == typeof(float) && int.TryParse(arguments[i], out _))
                cost += 1;
        }
        return cost;
    }
}
