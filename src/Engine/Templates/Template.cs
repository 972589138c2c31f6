using System.Collections;

namespace Engine;

/// <summary>
/// A tree of objects with typed component fields, written as text:
/// <code>
/// object Lamp
///   layer Actor
///   position 0 3 0
///   model Models/Props/lamp        # adds the model's nodes as children
///   Light                          # a component, with its fields below
///     color FFE0A0
///     flicker 0 1, 0.5 0.8, 1 1
///   object Switch
///     Toggle
///       target Lamp/Bulb           # an object or component of this template, by path from its top
///   use UIs/Common/Button          # another template as a child
///     name Ok
/// </code>
/// An "object" line that names a child of a model or of a used template extends that child.
/// A template whose first line is "use" is that other template with changes.
/// </summary>
public sealed class Template : EngineObject
{
    private readonly TemplateNode root;

    public Template(string name, string text)
    {
        Name = name;
        root = TemplateNode.Parse(text, name);
        if (root.Children.Find(node => node.Key is not ("object" or "use")) is { } stray)
            throw new FormatException($"{name}, line {stray.Line}: a template holds objects, not '{stray.Key}'");
    }

    /// <summary>
    /// What the text alone shows to be wrong, for tools: instantiating costs a bad line and goes on. Whether there are the assets that
    /// it names is left to <paramref name="isMissing"/>.
    /// </summary>
    public List<(int Line, string Fault)> FindFaults(Func<string, bool>? isMissing = null) => new TemplateCheck(isMissing).Run(root);

    /// <summary>Instantiates the template's first tree, with the suffix "(Clone)". Creation hooks run before the call returns.</summary>
    public SceneObject Instantiate(SceneObject? parent = null) => Make(parent, pose: null);

    public SceneObject Instantiate(Vector3 position, Quaternion rotation, SceneObject? parent = null) => Make(parent, (position, rotation));

    /// <summary>Instantiates all trees of a scene file under their own names.</summary>
    public void InstantiateScene()
    {
        var build = new Build();
        List<SceneObject> roots = [];
        foreach (var node in root.Children)
            roots.Add(build.Top(node, null));
        build.ResolveReferences();
        foreach (var root in roots)
            root.FinishBuilding();
    }

    /// <summary>Loads the nested templates, models and materials recursively, one asset per step.</summary>
    internal IEnumerator Preload()
    {
        HashSet<(string Key, string Path)> read = [];
        Stack<TemplateNode> open = new(root.Children);
        while (open.TryPop(out var node))
        {
            if (node.Key is "object" or "use")
                node.Children.ForEach(open.Push);
            if (node.Key is not ("use" or "model") || !read.Add((node.Key, node.Value)))
                continue;
            if (node.Key == "use")
                Assets.Find<Template>(node.Value)?.root.Children.ForEach(open.Push);
            var model = node.Key == "model" ? Assets.Find<ModelAsset>(node.Value) : null;
            yield return null;
            foreach (var material in model?.Data.Parts.SelectMany(part => part.Materials).Distinct() ?? [])
            {
                Assets.Find<Material>(material);
                yield return null;
            }
        }
    }

    private SceneObject Make(SceneObject? parent, (Vector3 Position, Quaternion Rotation)? pose)
    {
        if (root.Children.Count == 0)
            throw new FormatException($"{Name} holds no object");
        var build = new Build();
        var instance = build.Top(root.Children[0], parent);
        build.ResolveReferences();
        instance.Name += "(Clone)";
        if (pose is { } at)
            instance.SetPose(at.Position, at.Rotation);
        instance.FinishBuilding();
        return instance;
    }

    /// <summary>The state of one instantiation. References are resolved last, when all objects exist.</summary>
    private sealed class Build
    {
        private readonly List<(object Target, AuthoredMember Member, TemplateNode Node, SceneObject Top)> references = [];
        private readonly List<(IList List, int Index, Type Type, TemplateNode Node, SceneObject Top)> items = [];

        /// <summary>The chain of nested templates, for cycle detection.</summary>
        private readonly Stack<Template> used = new();

        public SceneObject Top(TemplateNode node, SceneObject? parent) =>
            (node.Key == "use" ? Use(parent, node) : null) ?? Object(node, parent);

        private SceneObject Object(TemplateNode node, SceneObject? parent)
        {
            var instance = new SceneObject(node.Value, parent, active: false) { IsBuilding = true };
            Fill(instance, node, instance);
            return instance;
        }

        private void Fill(SceneObject o, TemplateNode node, SceneObject top)
        {
            // Children that came from a model or a used template can be extended; this file's own cannot.
            var inherited = o.ChildCount;
            foreach (var line in node.Children)
            {
                try
                {
                    switch (line.Key)
                    {
                        case "object": Child(o, line, top, inherited); break;
                        case "use": Use(o, line); inherited = o.ChildCount; break;
                        case "model": Assets.Find<ModelAsset>(line.Value)?.Build(o); inherited = o.ChildCount; break;
                        case "name": o.Name = (string)TemplateValue.Read(typeof(string), line.Value)!; break;
                        case "tag": o.Tag = line.Value; break;
                        case "layer": o.SetLayer(LayerNumber(line.Value)); break;
                        case "active": o.AuthoredActive = Value<bool>(line); break;
                        case "survives": o.SurvivesSceneLoads = Value<bool>(line); break;
                        case "position": o.LocalPosition = Value<Vector3>(line); break;
                        case "rotation": o.LocalRotation = Value<Quaternion>(line); break;
                        case "scale": o.LocalScale = Value<Vector3>(line); break;
                        default: AddComponent(o, line, top); break;
                    }
                }
                catch (Exception error) when (IsContentError(error))
                {
                    Report(line, error.Message);
                }
            }
        }

        private void Child(SceneObject o, TemplateNode line, SceneObject top, int inherited)
        {
            if (inherited > 0 && o.Find(line.Value) is { } existing && Belongs(existing, o, inherited))
                Fill(existing, line, top);
            else
                Fill(new SceneObject(line.Value, o, active: false) { IsBuilding = true }, line, top);
        }

        private static bool Belongs(SceneObject found, SceneObject o, int inherited)
        {
            var branch = found;
            while (branch.Parent != o)
                branch = branch.Parent!;
            return branch.SiblingIndex < inherited;
        }

        private SceneObject? Use(SceneObject? parent, TemplateNode line)
        {
            if (Assets.Find<Template>(line.Value) is not { } other)
                return null;
            if (other.root.Children.Count == 0 || used.Contains(other))
            {
                Report(line, $"'{line.Value}' {(used.Contains(other) ? "uses itself" : "holds no object")}");
                return null;
            }
            used.Push(other);
            var instance = Top(other.root.Children[0], parent);
            used.Pop();
            instance.ClearDeclaredComponents();
            Fill(instance, line, instance);
            return instance;
        }

        private void AddComponent(SceneObject o, TemplateNode line, SceneObject top)
        {
            var type = ComponentType(line);
            var c = Existing(o, type) ?? o.Attach((Component)Activator.CreateInstance(type)!, activate: false);
            Members(c, line, top);
        }

        // Only inherited components are extended: a type that one file declares twice gives two components.
        private static Component? Existing(SceneObject o, Type type)
        {
            foreach (var c in o.Components)
            {
                if (c.GetType() == type && !o.DeclaredComponents.Contains(c))
                    return c;
            }
            return null;
        }

        private void Members(object target, TemplateNode line, SceneObject top)
        {
            if (target is Component own)
                own.Object.DeclaredComponents.Add(own);
            foreach (var field in line.Children)
            {
                try
                {
                    var member = Member(target.GetType(), field);
                    if (IsReference(member.Type))
                        references.Add((target, member, field, top));
                    else
                        member.Set(target, Content(member.Type, field, top));
                }
                catch (Exception error)
                {
                    Report(field, (error.InnerException ?? error).Message);
                }
            }
        }

        private object? Content(Type type, TemplateNode node, SceneObject top)
        {
            if (TemplateValue.IsList(type))
                return List(type, node, top);
            if (IsRecord(type))
            {
                var record = Activator.CreateInstance(type)!;
                Members(record, node, top);
                return record;
            }
            if (typeof(EngineObject).IsAssignableFrom(type))
                return node.Value == "" ? null : Assets.Find(type, node.Value);
            return node.Bound ??= TemplateValue.Read(type, node.Value);
        }

        private IList List(Type type, TemplateNode node, SceneObject top)
        {
            var itemType = TemplateValue.ItemType(type);
            var nodes = node.Children.Count > 0
                ? node.Children
                : (List<TemplateNode>)(node.Bound ??= InlineItems(node));
            var list = TemplateValue.MakeList(type, itemType, nodes.Count);
            for (var i = 0; i < nodes.Count; i++)
            {
                if (IsReference(itemType))
                    items.Add((list, i, itemType, nodes[i], top));
                else
                    list[i] = Content(itemType, nodes[i], top);
            }
            return list;
        }

        public void ResolveReferences()
        {
            foreach (var (target, member, node, top) in references)
                member.Set(target, Resolve(member.Type, node, top));
            foreach (var (list, index, type, node, top) in items)
                list[index] = Resolve(type, node, top);
        }

        private static object? Resolve(Type type, TemplateNode node, SceneObject top)
        {
            var path = node.Value;
            if (path == "")
                return null;
            var o = path == "." ? top : top.Find(path) ?? FindFromTopName(top, path);
            object? found = type == typeof(SceneObject) ? o : o?.Get(type);
            if (found == null)
                Report(node, $"no {type.Name} at '{path}'");
            return found;
        }

        /// <summary>A path may begin with the name of the template's top object.</summary>
        private static SceneObject? FindFromTopName(SceneObject top, string path)
        {
            if (path == top.Name)
                return top;
            return path.StartsWith(top.Name + "/", StringComparison.Ordinal) ? top.Find(path.AsSpan(top.Name.Length + 1)) : null;
        }

        private static List<TemplateNode> InlineItems(TemplateNode node) =>
            TemplateValue.Split(node.Value).ConvertAll(item => new TemplateNode("-", item, node.Line, node.Source));

        // A bad line is logged and skipped, and the rest of the object is still built.
        private static void Report(TemplateNode node, string fault)
        {
            if (node.IsReported)
                return;
            node.IsReported = true;
            EngineLog.Error($"{node.Source}, line {node.Line}: {fault}");
        }

        private static T Value<T>(TemplateNode line) => (T)(line.Bound ??= TemplateValue.Read(typeof(T), line.Value))!;
    }

    internal static bool IsContentError(Exception error) =>
        error is FormatException or ArgumentException or OverflowException or InvalidCastException or MissingMethodException;

    internal static int LayerNumber(string value)
    {
        if (int.TryParse(value, out var number))
            return number;
        number = Layers.Number(value);
        return number >= 0 ? number : throw new FormatException($"there is no layer '{value}'");
    }

    internal static Type ComponentType(TemplateNode line) =>
        line.Value == "" && ComponentNames.Find(line.Key) is { } type
            ? type
            : throw new FormatException(char.IsUpper(line.Key[0])
                ? $"there is no component '{line.Key}'"
                : $"objects have no '{line.Key}'");

    internal static AuthoredMember Member(Type owner, TemplateNode line)
    {
        var members = AuthoredMember.Of(owner);
        return members.TryGetValue(line.Key, out var member) || members.TryGetValue(line.PascalKey, out member)
            ? member
            : throw new FormatException($"{owner.Name} has no '{line.Key}'");
    }

    internal static bool IsReference(Type type) =>
        type == typeof(SceneObject) || typeof(Component).IsAssignableFrom(type) || type.IsInterface;

    internal static bool IsRecord(Type type) => type.IsDefined(typeof(AuthoredAttribute), false) && !TemplateValue.Readers.ContainsKey(type);
}
