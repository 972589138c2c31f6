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

    private TreeComposite Sequence(TemplateNode line) => new(Parts(line), TreeStatus.Succeeded);

    private TreeNode[] Parts(TemplateNode line) => [.. line.Children.Select(child => Node(child, child.Key, child.Value))];

    private TreeNode Node(TemplateNode line, string word, string rest)
    {
        switch (word)
        {
            case "sequence": return Sequence(line);
            case "select": return new TreeComposite(Parts(line), TreeStatus.Failed);
            case "together": return new TreeParallel(Parts(line), isRace: false);
            case "race": return new TreeParallel(Parts(line), isRace: true);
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
        var (best, least) = (default((Component Target, MethodInfo Method)), int.MaxValue);
        foreach (var c in tree.Object.Components)
        {
            foreach (var method in c.GetType().GetMethods())
            {
                if (method.Name == name && method.IsDefined(typeof(TreeTaskAttribute)) && Misfit(method, arguments) is var misfit && misfit < least)
                {
                    best = (c, method);
                    least = misfit;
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
        var place = $"{source}, line {line.Line}";
        return best.Method.ReturnType == typeof(bool)
            ? new TreeCall(tree, Expression.Lambda<Func<bool>>(call).Compile(), null, place)
            : new TreeCall(tree, null, Expression.Lambda<Action>(call).Compile(), place);
    }

    /// <summary>0 where every argument is just what the method takes; the largest number where one can't be.</summary>
    private static int Misfit(MethodInfo method, List<string> arguments)
    {
        var parameters = method.GetParameters();
        if (parameters.Length != arguments.Count)
            return int.MaxValue;
        var misfit = 0;
        for (var i = 0; i < parameters.Length; i++)
        {
            var type = parameters[i].ParameterType;
            if (TemplateValue.IsList(type) != arguments[i].StartsWith('['))
                return int.MaxValue;
            try { TemplateValue.Read(type, arguments[i]); }
            catch (Exception error) when (error is FormatException or OverflowException or ArgumentException) { return int.MaxValue; }
            misfit += type == typeof(string) && !arguments[i].StartsWith('"') ? 2 : type == typeof(float) && int.TryParse(arguments[i], out _) ? 1 : 0;
        }
        return misfit;
    }
}
