// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Vyr.Tables;

/// <summary>
/// A value that knows its own kind: the cell of a binary table. The first write decides the kind for good. Arrays, mappings
/// and buffers are shared by reference; only <see cref="Duplicate"/> copies them.
/// </summary>
public sealed partial class LPCValue
{
    private ILPCValueImpl? mValue;

    /// <summary>The numbers are also the type codes of the binary form.</summary>
    public enum ValueType
    {
        UNDEFINED = 0,
        INT = 2,
        FLOAT = 3,
        STRING = 4,
        BUFFER = 5,
        ARRAY = 6,
        MAPPING = 7,
    }

    public interface ILPCValueImpl
    {
        ValueType Type { get; }
    }

    public sealed class LPCValueImpl<T>(T value) : ILPCValueImpl
    {
        public T value = value;

        public ValueType Type => value switch
        {
            int => ValueType.INT,
            float => ValueType.FLOAT,
            string => ValueType.STRING,
            byte[] => ValueType.BUFFER,
            LPCArray => ValueType.ARRAY,
            LPCMapping => ValueType.MAPPING,
            _ => ValueType.UNDEFINED,
        };
    }

    public static LPCValue Create() => new();

    public static LPCValue Create(object val) => new()
    {
        mValue = val switch
        {
            int number => new LPCValueImpl<int>(number),
            float number => new LPCValueImpl<float>(number),
            string text => new LPCValueImpl<string>(text),
            byte[] bytes => new LPCValueImpl<byte[]>(bytes),
            LPCArray array => new LPCValueImpl<LPCArray>(array),
            LPCMapping mapping => new LPCValueImpl<LPCMapping>(mapping),
            _ => throw new ArgumentException("不识别的类型"),
        },
    };

    public static LPCValue CreateArray() => Create(new LPCArray());
    public static LPCValue CreateMapping() => Create(new LPCMapping());
    public static LPCValue CreateBuffer(string val) => Create(LPCUtil.Utf8.GetBytes(val));

    public ValueType type => mValue?.Type ?? ValueType.UNDEFINED;
    public bool IsUndefined => type == ValueType.UNDEFINED;
    public bool IsInt => type == ValueType.INT;
    public bool IsFloat => type == ValueType.FLOAT;
    public bool IsString => type == ValueType.STRING;
    public bool IsBuffer => type == ValueType.BUFFER;
    public bool IsArray => type == ValueType.ARRAY;
    public bool IsMapping => type == ValueType.MAPPING;

    public int AsInt
    {
        get
        {
            if (mValue is not LPCValueImpl<float> number)
                return Read<int>("int");
            EngineLog.Warn($"LPCValue({GetDescription()})是float，强转为int，可能导致精度丢失");
            return (int)number.value;
        }
        set => Write(value);
    }

    public float AsFloat
    {
        get => mValue is LPCValueImpl<int> number ? number.value : Read<float>("float");
        set => Write(value);
    }

    /// <summary>A text as it is; anything else as a description.</summary>
    public string AsString
    {
        get => mValue is LPCValueImpl<string> text ? text.value : GetDescription();
        set => Write(value);
    }

    public byte[]? AsBuffer { get => Read<byte[]>("buffer"); set => Write(value!); }
    public LPCArray? AsArray { get => Read<LPCArray>("array"); set => Write(value!); }
    public LPCMapping? AsMapping { get => Read<LPCMapping>("mapping"); set => Write(value!); }

    private T? Read<T>(string kind)
    {
        if (mValue is LPCValueImpl<T> held)
            return held.value;
        if (mValue is not (null or LPCValueImpl<string> { value: "" }))
            EngineLog.Warn($"LPCValue({GetDescription()})不是{kind}");
        return default;
    }

    private void Write<T>(T value)
    {
        ArgumentNullException.ThrowIfNull(value);
        if (mValue is null)
            mValue = new LPCValueImpl<T>(value);
        else
            ((LPCValueImpl<T>)mValue).value = value;
    }

    public static LPCValue Duplicate(LPCValue? val)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack();
        switch (val?.mValue)
        {
            case LPCValueImpl<int> number: return Create(number.value);
            case LPCValueImpl<float> number: return Create(number.value);
            case LPCValueImpl<string> text: return Create(text.value);
            case LPCValueImpl<byte[]> bytes: return Create(bytes.value.Clone());
            case LPCValueImpl<LPCArray> array:
                var elements = new LPCArray();
                foreach (var element in array.value.Values)
                    elements.Add(Duplicate(element));
                return Create(elements);
            case LPCValueImpl<LPCMapping> mapping:
                var entries = new LPCMapping();
                foreach (var (key, value) in mapping.value.IntEntries)
                    entries.Add(key, Duplicate(value));
                foreach (var (key, value) in mapping.value.StrEntries)
                    entries.Add(key, Duplicate(value));
                return Create(entries);
            default: throw new InvalidOperationException("Unexpected duplicated.");
        }
    }

    /// <summary>By content, though a buffer longer than 128 bytes equals nothing, not even itself.</summary>
    public override bool Equals(object? obj)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack();
        return obj is LPCValue other && (mValue, other.mValue) switch
        {
            (null, null) => true,
            (LPCValueImpl<int> a, LPCValueImpl<int> b) => a.value == b.value,
            (LPCValueImpl<float> a, LPCValueImpl<float> b) => a.value == b.value,
            (LPCValueImpl<string> a, LPCValueImpl<string> b) => a.value == b.value,
            (LPCValueImpl<byte[]> a, LPCValueImpl<byte[]> b) => a.value.Length <= 128 && a.value.AsSpan().SequenceEqual(b.value),
            (LPCValueImpl<LPCArray> a, LPCValueImpl<LPCArray> b) => a.value.Values.SequenceEqual(b.value.Values),
            (LPCValueImpl<LPCMapping> a, LPCValueImpl<LPCMapping> b) => a.value.Count == b.value.Count
                && a.value.IntEntries.All(entry => entry.Value == b.value[entry.Key])
                && a.value.StrEntries.All(entry => entry.Value == b.value[entry.Key]),
            _ => false,
        };
    }

    /// <summary>By identity: no container looks values up, and their content may change.</summary>
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    public static bool operator ==(LPCValue? a, LPCValue? b) => a is null ? b is null : a.Equals(b);
    public static bool operator !=(LPCValue? a, LPCValue? b) => !(a == b);

    public string GetDescription() => _GetDescription(0);

    public string _GetDescription(int depth)
    {
        if (depth > 10)
            throw new InvalidOperationException($"LPCValue层次太深(depth={depth})! 可能是出现自引用!");
        var indent = LPCUtil.GetSpace(4 * depth);
        return mValue switch
        {
            LPCValueImpl<int> number => indent + number.value.ToString(CultureInfo.InvariantCulture),
            LPCValueImpl<float> number => indent + LPCUtil.NumberText(number.value),
            LPCValueImpl<string> text => $"{indent}\"{text.value}\"",
            LPCValueImpl<byte[]> bytes => $"{indent}<{string.Join(' ', bytes.value.Select(one => one.ToString("X2")))}>",
            LPCValueImpl<LPCArray> array => array.value._GetDescription(depth),
            LPCValueImpl<LPCMapping> mapping => mapping.value._GetDescription(depth),
            _ => indent + "(undefined)",
        };
    }

    public override string ToString() => GetDescription();
}
