using System.Globalization;
using System.Linq.Expressions;
using System.Reflection;

namespace Engine;

/// <summary>Turns a script into nodes and binds its tasks: by name, and by what their arguments are.</summary>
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
            case "repeat": return new TreeLoop(null, Sequence(line), int.TryParse(rest, CultureInfo.InvariantCulture, out var times) ? times : 0);
            case "while": return new TreeLoop(After(line, rest), Sequence(line), 0);
            case "wait" when float.TryParse(rest, CultureInfo.InvariantCulture, out var seconds): return new TreeWait(seconds);
            case "not": return new TreeNot(rest == "" ? Sequence(line) : After(line, rest));
            default: return Task(line, word, TemplateValue.Split($"[{rest}]"));
        }
    }

    /// <summary>A task that stands behind another word.</summary>
    private TreeNode After(TemplateNode line, string text)
    {
        var words = text.Split(' ', 2);
        return Node(line, words[0], words.Length > 1 ? words[1] : "");
    }

    private TreeNode Task(TemplateNode line, string name, List<string> arguments)
    {
        var (best, bestCost) = (default((Component Target, MethodInfo Method)), int.MaxValue);
        foreach (var c in tree.Object.Components)
        {
            foreach (var method in c.GetType().GetMethods())
            {
                if (method.Name == name && method.IsDefined(typeof(TreeTaskAttribute)) && ConversionCost(method, arguments) is var cost && cost < bestCost)
                {
                    best = (c, method);
                    bestCost = cost;
                }
            }
        }
        if (best.Method == null)
        {
            // One bad line costs that line, not the lesson.
            EngineLog.Error($"{source}, line {line.Line}: no component of '{tree.Object.Path}' has a task '{name}' for ({string.Join(", ", arguments)})");
            return new TreeComposite([], TreeStatus.Succeeded);
        }
        var call = Expression.Call(Expression.Constant(best.Target), best.Method,
            best.Method.GetParameters().Zip(arguments, (parameter, text) => Expression.Constant(TemplateValue.Read(parameter.ParameterType, text), parameter.ParameterType)));
        var location = $"{source}, line {line.Line}";
        return best.Method.ReturnType == typeof(bool)
            ? new TreeCall(tree, Expression.Lambda<Func<bool>>(call).Compile(), null, location)
            : new TreeCall(tree, null, Expression.Lambda<Action>(call).Compile(), location);
    }

    /// <summary>0 where every argument is just what the method takes; the largest number where one can't be.</summary>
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
            try { TemplateValue.Read(type, arguments[i]); }
            catch (Exception error) when (error is FormatException or OverflowException or ArgumentException) { return int.MaxValue; }
            cost += type == typeof(string) && !arguments[i].StartsWith('"') ? 2 : type == typeof(float) && int.TryParse(arguments[i], out _) ? 1 : 0;
        }
        return cost;
    }
}
