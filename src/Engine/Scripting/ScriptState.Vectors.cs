namespace Engine;

// Vectors, quaternions and colours are plain script tables with fields and arithmetic of their own, so that scripts can
// work with them without calling the program. They cross by value.
public sealed unsafe partial class ScriptState
{
    /// <summary>Marks the metatables, under key 1.</summary>
    private enum VectorKind { None, Vector2 = 0x56A30101, Vector3, Vector4, Quaternion, Color }

    private const int ClassMark = 0x56A30200;

    private readonly int[] _vectorMetatables = new int[5];
    private readonly int[] _vectorFields = new int[8];

    private void AddVectors()
    {
        foreach (var type in (Type[])[typeof(Vector2), typeof(Vector3), typeof(Vector4), typeof(Quaternion), typeof(Color)])
            Register("", type);
        PushFunctionTable(BridgeModule.Functions);
        Push((int)VectorKind.Vector2);
        RunLibrary("vectors.lua", arguments: 2, results: _vectorMetatables.Length);
        for (var i = _vectorMetatables.Length - 1; i >= 0; i--)
            _vectorMetatables[i] = TakeReference();
        for (var i = 0; i < _vectorFields.Length; i++)
        {
            PushString("XYZWRGBA".AsSpan(i, 1));
            _vectorFields[i] = TakeReference();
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
        Lua.NewTable(_lua, 0, count);
        for (var i = 0; i < count; i++)
        {
            Lua.RawGetItem(_lua, Lua.Registry, _vectorFields[first + i]);
            Lua.PushNumber(_lua, value[i]);
            Lua.RawSet(_lua, -3);
        }
        Lua.RawGetItem(_lua, Lua.Registry, _vectorMetatables[kind - VectorKind.Vector2]);
        Lua.SetMetatable(_lua, -2);
    }

    private Vector4 ReadVector(int index, VectorKind kind)
    {
        if (Lua.Type(_lua, index) != Lua.TTable || VectorKindAt(index) != kind)
            throw Mismatch(index, kind.ToString());
        var (first, count) = FieldsOf(kind);
        var value = Vector4.Zero;
        for (var i = 0; i < count; i++)
        {
            Lua.RawGetItem(_lua, Lua.Registry, _vectorFields[first + i]);
            Lua.RawGet(_lua, index);
            value[i] = (float)Lua.ToNumber(_lua, -1);
            Lua.Pop(_lua, 1);
        }
        return value;
    }

    private VectorKind VectorKindAt(int index) =>
        MarkAt(index, 1) is >= (int)VectorKind.Vector2 and <= (int)VectorKind.Color and var mark ? (VectorKind)mark : VectorKind.None;

    /// <summary>The program type that a script names by its class table.</summary>
    private HostType? ClassAt(int index) => MarkAt(index, 1) == ClassMark ? HostType.At(MarkAt(index, 2)) : null;

    private int MarkAt(int index, int key)
    {
        if (Lua.GetMetatable(_lua, index) == 0)
            return 0;
        Lua.RawGetItem(_lua, -1, key);
        var mark = (int)Lua.ToNumber(_lua, -1);
        Lua.Pop(_lua, 2);
        return mark;
    }
}
