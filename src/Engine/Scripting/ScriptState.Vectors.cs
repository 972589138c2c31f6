/*
 * Converts between C# vector values and the Lua tables that stand for them, and tells by a number
 * in the metatable what a table is. The constructor calls AddVectors, which fills the registry
 * references to metatables and field names that PushVector and ReadVector depend on. PushVector
 * leaves a new table on the Lua stack, while ReadVector checks the kind through MarkAt and pops
 * whatever it pushed.
 */
namespace Engine;

// Vectors, quaternions and colours are plain Lua tables with their own arithmetic, so that vector maths never crosses into C#. They are
// marshalled by value.
public sealed unsafe partial class ScriptState
{
    /// <summary>The tag that each metatable holds under key 1.</summary>
    private enum VectorKind { None, Vector2 = 0x56A30101, Vector3, Vector4, Quaternion, Color }

    /// <summary>
    /// Lies outside the range from Vector2 to Color (0x56A30101 to 0x56A30105), so VectorKindAt
    /// does not take a class table for a vector.
    /// </summary>
    private const int ClassMark = 0x56A30200;

    private readonly int[] vectorMetatables = new int[5];
    private readonly int[] vectorFields = new int[8];

    private void AddVectors()
    {
        foreach (var type in (Type[])[typeof(Vector2), typeof(Vector3), typeof(Vector4), typeof(Quaternion), typeof(Color)])
            Register("", type);
        PushFunctionTable(BridgeModule.Functions);
        Push((int)VectorKind.Vector2);
        RunLibrary("vectors.lua", arguments: 2, results: vectorMetatables.Length);
        // The last result is on top, so counting down stores the metatables in the order returned,
        // which must be that of the enum: PushVector finds Quaternion at index 3.
        for (var i = vectorMetatables.Length - 1; i >= 0; i--)
            vectorMetatables[i] = TakeReference();
        for (var i = 0; i < vectorFields.Length; i++)
        {
            PushString("XYZWRGBA".AsSpan(i, 1));
            vectorFields[i] = TakeReference();
        }
    }

    private static Type VectorType(VectorKind kind) => kind switch
    {
        VectorKind.Vector2 => typeof(Vector2),
        VectorKind.Vector3 => typeof(Vector3),
        VectorKind.Vector4 => typeof(Vector4),
        VectorKind.Quaternion => typeof(Quaternion),
        _ => typeof(Color),
    };

    /// <summary>
    /// First is an index into "XYZWRGBA", so a colour starts at 4, with R. Quaternions take the
    /// default, X to W.
    /// </summary>
    private static (int First, int Count) FieldsOf(VectorKind kind) => kind switch
    {
        VectorKind.Vector2 => (0, 2),
        VectorKind.Vector3 => (0, 3),
        VectorKind.Color => (4, 4),
        _ => (0, 4),
    };

    private void PushVector(VectorKind kind, Vector4 value)
    {
        var (first, count) = FieldsOf(kind);
        Lua.NewTable(lua, 0, count);
        for (var i = 0; i < count; i++)
        {
            Lua.RawGetItem(lua, Lua.Registry, vectorFields[first + i]);
            Lua.PushNumber(lua, value[i]);
            // Key and value lie above the table, which puts it at -3; RawSet pops both.
            Lua.RawSet(lua, -3);
        }
        Lua.RawGetItem(lua, Lua.Registry, vectorMetatables[kind - VectorKind.Vector2]);
        Lua.SetMetatable(lua, -2);
    }

    /// <summary>
    /// The index must be absolute, because a field name is pushed before the table is read. A
    /// missing component reads as 0.
    /// </summary>
    private Vector4 ReadVector(int index, VectorKind kind)
    {
        if (Lua.Type(lua, index) != Lua.TTable || VectorKindAt(index) != kind)
            throw Mismatch(index, kind.ToString());
        var (first, count) = FieldsOf(kind);
        var value = Vector4.Zero;
        for (var i = 0; i < count; i++)
        {
            Lua.RawGetItem(lua, Lua.Registry, vectorFields[first + i]);
            Lua.RawGet(lua, index);
            value[i] = (float)Lua.ToNumber(lua, -1);
            Lua.Pop(lua, 1);
        }
        return value;
    }

    private VectorKind VectorKindAt(int index) =>
        MarkAt(index, 1) is >= (int)VectorKind.Vector2 and <= (int)VectorKind.Color and var mark ? (VectorKind)mark : VectorKind.None;

    /// <summary>The C# type of a class table. Scripts can copy its marks into a table of their own.</summary>
    private HostType? ClassAt(int index) =>
        MarkAt(index, 1) == ClassMark && HostType.Find(MarkAt(index, 2)) is { } type && IsGiven(type.Type) ? type : null;

    /// <summary>
    /// Without a metatable nothing was pushed, so the early return pops nothing; its 0 equals
    /// VectorKind.None.
    /// </summary>
    private int MarkAt(int index, int key)
    {
        if (Lua.GetMetatable(lua, index) == 0)
            return 0;
        Lua.RawGetItem(lua, -1, key);
        var mark = (int)Lua.ToNumber(lua, -1);
        Lua.Pop(lua, 2);
        return mark;
    }
}
