using System.Buffers;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

// Marshalling from C# to Lua.
public sealed unsafe partial class ScriptState
{
    /// <summary>Integers up to here are exact as Lua numbers; larger ones are boxed.</summary>
    private const long ExactLimit = 1L << 53;

    /// <summary>
    /// The userdata of an object, an enum value or a 64-bit integer. The kind's magic number tells it from other libraries' userdata.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct Box(BoxKind kind, int type, long value)
    {
        public const int Size = 16;

        public BoxKind Kind = kind;
        public int Type = type;
        public long Value = value;
    }

    private enum BoxKind { Object = 0x56A30001, Enum, Long }

    private struct Held
    {
        public object? Value;
        /// <summary>The number of userdata for this object: an unreachable one lingers until its finalizer has run.</summary>
        public int Count;
    }

    private readonly List<Held> held = [];
    private readonly Stack<int> freeSlots = [];
    private readonly Dictionary<object, int> slots = new(ReferenceEqualityComparer.Instance);

    /// <summary>The JIT resolves these type tests per instantiation, so common value types cross without boxing.</summary>
    internal void Push<T>(T value)
    {
        if (typeof(T) == typeof(int))
            Lua.PushNumber(lua, As<T, int>(value));
        else if (typeof(T) == typeof(float))
            Lua.PushNumber(lua, As<T, float>(value));
        else if (typeof(T) == typeof(double))
            Lua.PushNumber(lua, As<T, double>(value));
        else if (typeof(T) == typeof(bool))
            Lua.PushBoolean(lua, As<T, bool>(value) ? 1 : 0);
        else if (typeof(T) == typeof(uint))
            Lua.PushNumber(lua, As<T, uint>(value));
        else if (typeof(T) == typeof(long))
            PushLong(As<T, long>(value));
        else if (typeof(T) == typeof(ulong))
            PushUnsignedLong(As<T, ulong>(value));
        else if (typeof(T) == typeof(byte))
            Lua.PushNumber(lua, As<T, byte>(value));
        else if (typeof(T) == typeof(short))
            Lua.PushNumber(lua, As<T, short>(value));
        else if (typeof(T) == typeof(Vector3))
            PushVector(VectorKind.Vector3, As<T, Vector3>(value).AsVector4());
        else if (typeof(T) == typeof(Vector2))
            PushVector(VectorKind.Vector2, As<T, Vector2>(value).AsVector4());
        else if (typeof(T) == typeof(Vector4))
            PushVector(VectorKind.Vector4, As<T, Vector4>(value));
        else if (typeof(T) == typeof(Quaternion))
            PushVector(VectorKind.Quaternion, As<T, Quaternion>(value).AsVector4());
        else if (typeof(T) == typeof(Color))
            PushVector(VectorKind.Color, As<T, Color>(value).AsVector());
        else if (EnumType<T>.Id != 0)
            PushEnum(EnumType<T>.Id, EnumType<T>.ToLong(value));
        else
            PushAny(value);
    }

    private static TTo As<TFrom, TTo>(TFrom value) => Unsafe.As<TFrom, TTo>(ref value);

    private void PushAny(object? value)
    {
        if (value is null)
            Lua.PushNil(lua);
        else if (value is string text)
            PushString(text);
        else if (value is ValueType)
            PushBoxed(value);
        else if (value is ScriptReference reference)
            PushReference(reference);
        else
            PushObject(value);
    }

    private void PushBoxed(object value)
    {
        switch (value)
        {
            case bool b: Push(b); break;
            case int n: Push(n); break;
            case float n: Push(n); break;
            case double n: Push(n); break;
            case uint n: Push(n); break;
            case long n: Push(n); break;
            case ulong n: Push(n); break;
            case byte n: Push(n); break;
            case sbyte n: Push((int)n); break;
            case short n: Push(n); break;
            case ushort n: Push((int)n); break;
            case decimal n: Push((double)n); break;
            case char c: PushString([c]); break;
            case Vector3 v: Push(v); break;
            case Vector2 v: Push(v); break;
            case Vector4 v: Push(v); break;
            case Quaternion q: Push(q); break;
            case Color c: Push(c); break;
            case Enum e: PushEnum(HostType.Of(e.GetType()).Id, HostType.ToLong(e)); break;
            default: PushObject(value); break;
        }
    }

    internal void PushString(ReadOnlySpan<char> text)
    {
        const int Small = 256;
        var maxBytes = Encoding.UTF8.GetMaxByteCount(text.Length);
        var rented = maxBytes > Small ? ArrayPool<byte>.Shared.Rent(maxBytes) : null;
        var bytes = rented ?? stackalloc byte[Small];
        PushBytes(bytes[..Encoding.UTF8.GetBytes(text, bytes)]);
        if (rented != null)
            ArrayPool<byte>.Shared.Return(rented);
    }

    internal void PushBytes(ReadOnlySpan<byte> bytes)
    {
        fixed (byte* start = bytes)
            Lua.PushBytes(lua, start, (nuint)bytes.Length);
    }

    private void PushReference(ScriptReference reference)
    {
        if (reference.State == this && reference.Id != 0)
            Lua.RawGetItem(lua, Lua.Registry, reference.Id);
        else
            Lua.PushNil(lua);
    }

    /// <summary>
    /// An object keeps its Lua identity while a script holds it, and a destroyed one arrives as nil. Boxed structs are copies and have no
    /// identity.
    /// </summary>
    private void PushObject(object value)
    {
        if (value is EngineObject { IsDestroyed: true })
        {
            Lua.PushNil(lua);
            return;
        }
        Lua.RawGetItem(lua, Lua.Registry, objects);
        var isStruct = value is ValueType;
        if (!isStruct && slots.TryGetValue(value, out var slot))
        {
            Lua.RawGetItem(lua, -1, slot + 1);
            if (Lua.Type(lua, -1) == Lua.TUserdata)
            {
                Lua.Remove(lua, -2);
                return;
            }
            Lua.Pop(lua, 1);
        }
        else
        {
            slot = TakeSlot(value);
            if (!isStruct)
                slots.Add(value, slot);
        }
        // Counted before Lua allocates, which may run the finalizer of this object's previous userdata.
        CollectionsMarshal.AsSpan(held)[slot].Count++;
        PushBox(new Box(BoxKind.Object, slot, 0), VisibleType(value.GetType()));
        Lua.PushValue(lua, -1);
        Lua.RawSetItem(lua, -3, slot + 1);
        Lua.Remove(lua, -2);
    }

    private int TakeSlot(object value)
    {
        if (freeSlots.TryPop(out var slot))
        {
            held[slot] = new Held { Value = value };
            return slot;
        }
        held.Add(new Held { Value = value });
        return held.Count - 1;
    }

    /// <summary>The __gc metamethod of every object's userdata.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Collected(nint lua)
    {
        var state = open[(int)Lua.ToNumber(lua, Lua.Upvalue(1))]!;
        var box = (Box*)Lua.ToUserdata(lua, 1);
        if (state.IsClosed || box == null || box->Kind != BoxKind.Object)
            return 0;
        var slot = box->Type;
        // A script that calls the finalizer by hand must not free the object twice.
        box->Type = -1;
        if (slot < 0)
            return 0;
        ref var held = ref CollectionsMarshal.AsSpan(state.held)[slot];
        if (--held.Count > 0)
            return 0;
        if (held.Value is not ValueType)
            state.slots.Remove(held.Value!);
        held.Value = null;
        state.freeSlots.Push(slot);
        return 0;
    }

    private void PushBox(Box box, HostType type)
    {
        *(Box*)Lua.NewUserdata(lua, Box.Size) = box;
        Lua.RawGetItem(lua, Lua.Registry, metatables);
        Lua.RawGetItem(lua, -1, type.Id);
        if (IsNil(-1))
        {
            Lua.Pop(lua, 1);
            MakeMetatable(type);
        }
        Lua.SetMetatable(lua, -3);
        Lua.Pop(lua, 1);
    }

    /// <summary>Enum values are interned, so that scripts can compare them and use them as keys.</summary>
    private void PushEnum(int type, long value)
    {
        Lua.RawGetItem(lua, Lua.Registry, enums);
        Lua.RawGetItem(lua, -1, type);
        if (IsNil(-1))
        {
            Lua.Pop(lua, 1);
            Lua.NewTable(lua, 0, 0);
            Lua.PushValue(lua, -1);
            Lua.RawSetItem(lua, -3, type);
        }
        Lua.PushNumber(lua, value);
        Lua.RawGet(lua, -2);
        if (IsNil(-1))
        {
            Lua.Pop(lua, 1);
            PushBox(new Box(BoxKind.Enum, type, value), HostType.At(type));
            Lua.PushNumber(lua, value);
            Lua.PushValue(lua, -2);
            Lua.RawSet(lua, -4);
        }
        Lua.Remove(lua, -2);
        Lua.Remove(lua, -2);
    }

    private void PushLong(long value)
    {
        if (value is >= -ExactLimit and <= ExactLimit)
            Lua.PushNumber(lua, value);
        else
            PushWrapped(value, isUnsigned: false);
    }

    private void PushUnsignedLong(ulong value)
    {
        if (value <= long.MaxValue)
            PushLong((long)value);
        else
            PushWrapped((long)value, isUnsigned: true);
    }

    /// <summary>Boxed integers are interned too, because ids are used as keys.</summary>
    internal void PushWrapped(long value, bool isUnsigned)
    {
        var box = new Box(BoxKind.Long, isUnsigned ? 1 : 0, value);
        Lua.RawGetItem(lua, Lua.Registry, longs);
        PushBytes(new ReadOnlySpan<byte>(&box, Box.Size));
        Lua.RawGet(lua, -2);
        if (IsNil(-1))
        {
            Lua.Pop(lua, 1);
            PushBox(box, HostType.Of(typeof(long)));
            PushBytes(new ReadOnlySpan<byte>(&box, Box.Size));
            Lua.PushValue(lua, -2);
            Lua.RawSet(lua, -4);
        }
        Lua.Remove(lua, -2);
    }

    private static class EnumType<T>
    {
        public static readonly int Id = typeof(T).IsEnum ? HostType.Of(typeof(T)).Id : 0;

        public static long ToLong(T value) => Unsafe.SizeOf<T>() switch
        {
            1 => As<T, byte>(value),
            2 => As<T, short>(value),
            4 => As<T, int>(value),
            _ => As<T, long>(value),
        };
    }
}
