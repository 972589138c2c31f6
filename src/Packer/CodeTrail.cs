using System.Reflection;
using System.Reflection.Emit;
using System.Text.RegularExpressions;

namespace Packer;

/// <summary>
/// Finds the source files whose code a method runs, by following the calls in the compiled code. It can't see through reflection.
/// </summary>
internal sealed partial class CodeTrail
{
    private const BindingFlags Declared =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<short, OpCode> Instructions = typeof(OpCodes).GetFields()
        .Select(field => (OpCode)field.GetValue(null)!).ToDictionary(instruction => instruction.Value);

    private readonly string projects;
    private readonly HashSet<MethodBase> methods = [];
    private readonly HashSet<Type> types = [];
    private readonly Stack<MethodBase> open = [];

    /// <param name="projects">The folder that holds each assembly's sources, in a folder of the assembly's name.</param>
    private CodeTrail(string projects) => this.projects = projects;

    public static string[] FilesOf(Type start, string projects)
    {
        var trail = new CodeTrail(projects);
        foreach (var method in start.GetMethods(Declared))
            trail.Visit(method);
        while (trail.open.TryPop(out var method))
            trail.Follow(method);
        // Sorted, so that the same sources give the same list after every build.
        return
        [
            .. from type in trail.types
               group type.Name.Split('`')[0] by trail.FolderOf(type) into project
               let names = project.ToHashSet()
               from file in Directory.EnumerateFiles(project.Key, "*.cs", SearchOption.AllDirectories)
               where Declarations().Matches(File.ReadAllText(file)).Any(found => names.Contains(found.Groups[1].Value))
               orderby file
               select file,
        ];
    }

    private string FolderOf(Type type) => Path.Combine(projects, type.Assembly.GetName().Name!.Split('.')[^1]);

    private void Visit(MemberInfo? member)
    {
        if ((member as Type ?? member?.DeclaringType) is not { } type || type.IsGenericParameter || !Directory.Exists(FolderOf(type)))
            return;
        if (member is MethodBase method && methods.Add(method = method.Module.ResolveMethod(method.MetadataToken)!))
            open.Push(method);
        if (member is FieldInfo { IsStatic: true })
            Visit(type.TypeInitializer);
        while (type.DeclaringType is { } outer)
            type = outer;
        types.Add(type);
    }

    private void Follow(MethodBase method)
    {
        var owner = method.DeclaringType!;
        Visit(owner.TypeInitializer);
        // Whoever makes an object may have its overrides called by others. This also finds the bodies of iterators.
        if (method.IsConstructor)
            foreach (var other in owner.GetMethods(Declared).Where(other => other.IsVirtual))
                Visit(other);

        var code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        var typeArguments = owner.GetGenericArguments();
        var methodArguments = method.IsGenericMethod ? method.GetGenericArguments() : [];
        for (var at = 0; at < code.Length;)
        {
            var instruction = Instructions[code[at] == 0xFE ? (short)(code[at++] << 8 | code[at++]) : code[at++]];
            var namesMember = instruction.OperandType
                is OperandType.InlineMethod or OperandType.InlineField or OperandType.InlineType or OperandType.InlineTok;
            if (namesMember)
                Visit(method.Module.ResolveMember(BitConverter.ToInt32(code, at), typeArguments, methodArguments));
            at += instruction.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
                _ => 4,
            };
        }
    }

    /// <summary>Types that stand in no other one.</summary>
    [GeneratedRegex(@"^(?:\w+ )*(?:class|struct|record|interface|enum) (\w+)", RegexOptions.Multiline)]
    private static partial Regex Declarations();
}
