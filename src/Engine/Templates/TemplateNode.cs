namespace Engine;

/// <summary>
/// One line of a template with the lines indented below it: a first word, the rest as its value.
/// "- value" lines are the items of a list. "#" at the start of a line or after a space begins a comment.
/// </summary>
internal sealed class TemplateNode(string key, string value, int line, string source)
{
    public string Key { get; } = key;

    /// <summary>The key as a property would spell it. Cached, because every instantiation looks it up.</summary>
    public string PascalKey => field ??= char.ToUpperInvariant(Key[0]) + Key[1..];

    public string Value { get; } = value;
    public int Line { get; } = line;

    /// <summary>The file's name, for error messages.</summary>
    public string Source { get; } = source;
    public List<TemplateNode> Children { get; } = [];

    /// <summary>The parsed value, cached on first instantiation.</summary>
    public object? Bound;

    /// <summary>Limits an error to one log line, since a pool instantiates hundreds of copies.</summary>
    public bool IsReported;

    public static TemplateNode Parse(string text, string source)
    {
        var root = new TemplateNode("", "", 0, source);
        Stack<(int Indent, TemplateNode Node)> open = new();
        open.Push((-1, root));
        var number = 0;
        foreach (var raw in text.AsSpan().EnumerateLines())
        {
            number++;
            var line = WithoutComment(raw).TrimEnd();
            var body = line.TrimStart(' ');
            if (body.IsEmpty)
                continue;
            if (body[0] == '\t')
                throw new FormatException($"{source}, line {number}: indent with spaces");
            var indent = line.Length - body.Length;
            while (open.Peek().Indent >= indent)
                open.Pop();
            var space = body.IndexOf(' ');
            var key = space < 0 ? body : body[..space];
            var value = space < 0 ? [] : body[(space + 1)..].Trim();
            var node = new TemplateNode(key.ToString(), value.ToString(), number, source);
            open.Peek().Node.Children.Add(node);
            open.Push((indent, node));
        }
        return root;
    }

    private static ReadOnlySpan<char> WithoutComment(ReadOnlySpan<char> line)
    {
        var quoted = false;
        for (var i = 0; i < line.Length; i++)
        {
            if (line[i] == '"' && (i == 0 || line[i - 1] != '\\'))
                quoted = !quoted;
            else if (line[i] == '#' && !quoted && (i == 0 || line[i - 1] == ' ') && (i + 1 == line.Length || line[i + 1] == ' '))
                return line[..i];
        }
        return line;
    }
}
