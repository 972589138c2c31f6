using System.Reflection;

namespace Engine;

// Marshalling from Lua to C#.
public sealed unsafe partial class ScriptState
{
    private readonly TextCache strings = new();

    /// <summary>Converts the value at an absolute stack index; throws <see cref="ScriptArgumentException"/> on a mismatch.</summary>
    internal T Read<T>(int index)
    {
        if (typeof(T) == typeof(int))
            return As<int, T>((int)ReadLong(index));
        if (typeof(T) == typeof(float))
            return As<float, T>((float)ReadNumber(index));
        if (typeof(T) == typeof(double))
            return As<double, T>(ReadNumber(index));
        if (typeof(T) == typeof(bool))
            return As<bool, T>(ReadBoolean(index));
        if (typeof(T) == typeof(uint))
            return As<uint, T>((uint)ReadLong(index));
        if (typeof(T) == typeof(long) || typeof(T) == typeof(ulong))
            return As<long, T>(ReadLong(index));
        if (typeof(T) == typeof(byte) || typeof(T) == typeof(sbyte))
            return As<byte, T>((byte)ReadLong(index));
        if (typeof(T) == typeof(short) || typeof(T) == typeof(ushort))
            return As<short, T>((short)ReadLong(index));
        if (typeof(T) == typeof(decimal))
            return As<decimal, T>((decimal)ReadNumber(index));
        if (typeof(T) == typeof(Vector3))
            return As<Vector3, T>(ReadVector(index, VectorKind.Vector3).AsVector3());
        if (typeof(T) == typeof(Vector2))
            return As<Vector2, T>(ReadVector(index, VectorKind.Vector2).AsVector2());
        if (typeof(T) == typeof(Vector4) || typeof(T) == typeof(Quaternion))
            return As<Vector4, T>(ReadVector(index, typeof(T) == typeof(Vector4) ? VectorKind.Vector4 : VectorKind.Quaternion));
        if (typeof(T) == typeof(Color))
            return As<Vector4, T>(ReadVector(index, VectorKind.Color));
        if (EnumType<T>.Id != 0)
            return ReadEnum<T>(index);
        return ReadReferenceType<T>(index);
    }

    private T ReadReferenceType<T>(int index)
    {
        var kind = Lua.Type(lua, index);
        if (kind is Lua.TTable or Lua.TFunction or Lua.TNumber or Lua.TString && Conversion<T>.Read is { } convert)
            return convert(this, index);
        if (kind == Lua.TNumber && typeof(T) == typeof(string))
            return (T)(object)ReadString(index);
        if (kind == Lua.TString && typeof(T) == typeof(char) && ReadString(index) is [var character])
            return As<char, T>(character);
        var value = ReadAny(index);
        if (typeof(T) == typeof(Type) && value is Type type && !IsGiven(type))
            throw Mismatch(index, "class");
        if (value is T wanted)
            return wanted;
        if (value == null && default(T) == null)
            return default!;
        throw Mismatch(index, HostType.Of(typeof(T)).Name);
    }

    private object? ReadAny(int index)
    {
        switch (Lua.Type(lua, index))
        {
            case Lua.TBoolean: return Lua.ToBoolean(lua, index) != 0;
            case Lua.TNumber: return Lua.ToNumber(lua, index);
            case Lua.TString: return ReadString(index);
            case Lua.TFunction: return ReadReference(index);
            case Lua.TTable:
                return VectorKindAt(index) switch
                {
                    VectorKind.Vector2 => Read<Vector2>(index),
                    VectorKind.Vector3 => Read<Vector3>(index),
                    VectorKind.Vector4 => Read<Vector4>(index),
                    VectorKind.Quaternion => Read<Quaternion>(index),
                    VectorKind.Color => Read<Color>(index),
                    _ => ClassAt(index) is { } type ? type.Type : ReadReference(index),
                };
            case Lua.TUserdata:
                var box = BoxAt(index);
                return box == null ? null : box->Kind switch
                {
                    BoxKind.Object => box->Type < 0 ? null : held[box->Type].Value,
                    BoxKind.Enum => Enum.ToObject(HostType.At(box->Type).Type, box->Value),
                    _ => box->Type == 0 ? box->Value : (ulong)box->Value,
                };
            // Light userdata is JSON's null.
            default: return null;
        }
    }

    private Box* BoxAt(int index)
    {
        if (Lua.Type(lua, index) != Lua.TUserdata || Lua.Length(lua, index) != Box.Size)
            return null;
        var box = (Box*)Lua.ToUserdata(lua, index);
        return box->Kind is BoxKind.Object or BoxKind.Enum or BoxKind.Long ? box : null;
    }

    private double ReadNumber(int index)
    {
        if (Lua.Type(lua, index) == Lua.TNumber)
            return Lua.ToNumber(lua, index);
        var box = BoxAt(index);
        if (box == null || box->Kind != BoxKind.Long)
            throw Mismatch(index, "number");
        return box->Type == 0 ? box->Value : (ulong)box->Value;
    }

    /// <summary>Truncates fractions. An unsigned value beyond the signed range keeps its bits.</summary>
    private long ReadLong(int index)
    {
        if (Lua.Type(lua, index) == Lua.TNumber)
        {
            var number = Lua.ToNumber(lua, index);
            return number >= long.MaxValue ? (long)(ulong)number : (long)number;
        }
        var box = BoxAt(index);
        return box != null && box->Kind == BoxKind.Long ? box->Value : throw Mismatch(index, "number");
    }

    private bool ReadBoolean(int index) =>
        Lua.Type(lua, index) == Lua.TBoolean ? Lua.ToBoolean(lua, index) != 0 : throw Mismatch(index, "boolean");

    private T ReadEnum<T>(int index)
    {
        var box = BoxAt(index);
        long value;
        if (box != null && box->Kind == BoxKind.Enum && box->Type == EnumType<T>.Id)
            value = box->Value;
        else if (Lua.Type(lua, index) == Lua.TNumber)
            value = ReadLong(index);
        else
            throw Mismatch(index, typeof(T).Name);
        // Little-endian: the low bytes come first, whatever the enumeration's size.
        return As<long, T>(value);
    }

    internal string ReadString(int index) => strings.Get(ReadBytes(index));

    /// <summary>A view of the string in Lua's memory, valid while it stays on the stack.</summary>
    internal ReadOnlySpan<byte> ReadBytes(int index)
    {
        var start = Lua.ToBytes(lua, index, out var length);
        return start == null ? throw Mismatch(index, "string") : new ReadOnlySpan<byte>(start, (int)length);
    }

    private ScriptArgumentException Mismatch(int index, string expected) => new(index, expected, Describe(index));

    internal string Describe(int index) => Lua.Type(lua, index) switch
    {
        Lua.TNone => "nothing",
        Lua.TNil => "nil",
        Lua.TBoolean => "boolean",
        Lua.TNumber => "number",
        Lua.TString => "string",
        Lua.TFunction => "function",
        Lua.TTable when VectorKindAt(index) is var kind and not VectorKind.None => kind.ToString(),
        Lua.TTable => ClassAt(index) is { } type ? $"class {type.Name}" : "table",
        Lua.TUserdata => ReadAny(index) is { } value ? HostType.Of(value.GetType()).Name : "userdata",
        _ => "userdata",
    };

    /// <summary>The cached converter for arrays, lists, dictionaries, delegates and nullables.</summary>
    private static class Conversion<T>
    {
        public static readonly Func<ScriptState, int, T>? Read = Find();

        private static Func<ScriptState, int, T>? Find()
        {
            var type = typeof(T);
            (string Name, Type[] Types)? reader =
                Nullable.GetUnderlyingType(type) is { } inner ? (nameof(ReadNullable), [inner])
                : type == typeof(byte[]) ? (nameof(ReadByteArray), [])
                : HostParameter.ItemType(type) is { } item ? (type.IsArray ? nameof(ReadArray) : nameof(ReadList), [item])
                : HostParameter.IsMapType(type) ? (nameof(ReadMap), type.GetGenericArguments())
                : type.IsSubclassOf(typeof(Delegate)) ? (nameof(ReadDelegate), [type])
                : null;
            if (reader is not var (name, types))
                return null;
            var method = typeof(ScriptState).GetMethod(name, BindingFlags.Instance | BindingFlags.NonPublic)!;
            return (types.Length == 0 ? method : method.MakeGenericMethod(types)).CreateDelegate<Func<ScriptState, int, T>>();
        }
    }

    internal bool Has(int index) => !IsNil(index);

    /// <summary>A method's instance. A struct is returned in the script's own box, so that it can be mutated in place.</summary>
    internal object ReadTarget<T>(int index)
    {
        var target = ReadAny(index);
        return target is T ? target : throw Mismatch(index, HostType.Of(typeof(T)).Name);
    }

    /// <summary>Reads a params array from the remaining arguments, or from a single list.</summary>
    internal T[] ReadRest<T>(int index)
    {
        if (Top == index && Score(Parameter<T[]>.Value, index) > 5)
            return Read<T[]>(index);
        var items = new T[Math.Max(0, Top - index + 1)];
        for (var i = 0; i < items.Length; i++)
            items[i] = Read<T>(index + i);
        return items;
    }

    private static class Parameter<T>
    {
        public static readonly HostParameter Value = new(typeof(T));
    }

    private T? ReadNullable<T>(int index) where T : struct => IsNil(index) ? null : Read<T>(index);

    private byte[] ReadByteArray(int index) =>
        Lua.Type(lua, index) == Lua.TTable ? ReadArray<byte>(index) : ReadBytes(index).ToArray();

    private T[] ReadArray<T>(int index)
    {
        if (Lua.Type(lua, index) != Lua.TTable)
            throw Mismatch(index, $"table of {HostType.Of(typeof(T)).Name}");
        Reserve(8);
        var items = new T[(int)Lua.Length(lua, index)];
        for (var i = 0; i < items.Length; i++)
        {
            Lua.RawGetItem(lua, index, i + 1);
            items[i] = Read<T>(Top);
            Lua.Pop(lua, 1);
        }
        return items;
    }

    private List<T> ReadList<T>(int index) => [.. ReadArray<T>(index)];

    private Dictionary<TKey, TValue> ReadMap<TKey, TValue>(int index) where TKey : notnull
    {
        var top = Top;
        if (Lua.Type(lua, index) != Lua.TTable)
            throw Mismatch(index, "table");
        Reserve(8);
        var map = new Dictionary<TKey, TValue>();
        Lua.PushNil(lua);
        while (Lua.Next(lua, index) != 0)
        {
            // Read a copy of the key: lua_tolstring converts a number in place, which would break lua_next.
            Lua.PushValue(lua, top + 1);
            map[Read<TKey>(top + 3)] = Read<TValue>(top + 2);
            Lua.SetTop(lua, top + 1);
        }
        Lua.SetTop(lua, top);
        return map;
    }

    private T ReadDelegate<T>(int index) where T : Delegate =>
        Lua.Type(lua, index) == Lua.TFunction
            ? (T)HostDelegate.Make(typeof(T), (ScriptFunction)ReadReference(index))
            : throw Mismatch(index, "function");
}
