namespace Engine;

/// <summary>Reads a template as an instantiation would, but makes nothing.</summary>
internal sealed class TemplateCheck(Func<string, bool>? isMissing)
{
    private readonly List<(int Line, string Fault)> faults = [];

    public List<(int Line, string Fault)> Run(TemplateNode root)
    {
        ObjectLines(root);
        return faults;
    }

    private void ObjectLines(TemplateNode node)
    {
        foreach (var line in node.Children)
        {
            Try(line, () =>
            {
                if (line.Key is "use" or "model")
                    Asset(line.Value);
                switch (line.Key)
                {
                    case "object" or "use": ObjectLines(line); break;
                    case "model" or "name" or "tag": break;
                    case "layer": Template.LayerNumber(line.Value); break;
                    case "active" or "survives": TemplateValue.Read(typeof(bool), line.Value); break;
                    case "position" or "rotation" or "scale": TemplateValue.Read(typeof(Vector3), line.Value); break;
                    default: Members(Template.ComponentType(line), line); break;
                }
            });
        }
    }

    private void Members(Type type, TemplateNode node)
    {
        foreach (var line in node.Children)
            Try(line, () => Value(Template.Member(type, line).Type, line));
    }

    private void Value(Type type, TemplateNode node)
    {
        if (TemplateValue.IsList(type) && node.Children.Count > 0)
            node.Children.ForEach(item => Try(item, () => Value(TemplateValue.ItemType(type), item)));
        else if (Template.IsRecord(type))
            Members(type, node);
        else if (IsAsset(type))
            Asset(node.Value);
        else if (TemplateValue.IsList(type) && IsAsset(TemplateValue.ItemType(type)))
            TemplateValue.Split(node.Value).ForEach(Asset);
        else if (!Template.IsReference(TemplateValue.IsList(type) ? TemplateValue.ItemType(type) : type))
            TemplateValue.Read(type, node.Value);
    }

    private static bool IsAsset(Type type) => typeof(EngineObject).IsAssignableFrom(type) && !Template.IsReference(type);

    private void Asset(string path)
    {
        if (path != "" && isMissing?.Invoke(path) == true)
            throw new FormatException($"there is no '{path}'");
    }

    private void Try(TemplateNode line, Action read)
    {
        try
        {
            read();
        }
        catch (Exception error) when (Template.IsContentError(error))
        {
            faults.Add((line.Line, error.Message));
        }
    }
}
