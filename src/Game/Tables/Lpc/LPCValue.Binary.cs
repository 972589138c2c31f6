// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.Buffers.Binary;
using System.Runtime.CompilerServices;

namespace Vyr.Tables;

/// <summary>
/// The binary form: a byte with the kind and the width of the length field, the length field (big-endian, signed, as short as
/// it can be), then the content. An integer is its own length field.
/// </summary>
public sealed partial class LPCValue
{
    /// <summary>Gives the number of bytes written.</summary>
    public static int SaveToBuffer(byte[] buf, int offset, LPCValue value)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack();
        var start = offset;
        switch (value.mValue)
        {
            case LPCValueImpl<int> number:
                offset += _SaveTypeDataTo(ValueType.INT, number.value, buf, offset);
                break;
            case LPCValueImpl<float> number:
                offset += _SaveTypeDataTo(ValueType.FLOAT, 4, buf, offset);
                BinaryPrimitives.WriteSingleLittleEndian(buf.AsSpan(offset), number.value);
                offset += 4;
                break;
            case LPCValueImpl<string> text:
                offset += _SaveTypeDataTo(ValueType.STRING, LPCUtil.Utf8.GetByteCount(text.value), buf, offset);
                offset += LPCUtil.Utf8.GetBytes(text.value, buf.AsSpan(offset));
                break;
            case LPCValueImpl<byte[]> bytes:
                offset += _SaveTypeDataTo(ValueType.BUFFER, bytes.value.Length, buf, offset);
                offset += LPCUtil._PAD_BUFFER(bytes.value, buf, offset);
                break;
            case LPCValueImpl<LPCArray> array:
                offset += _SaveTypeDataTo(ValueType.ARRAY, array.value.Count, buf, offset);
                foreach (var element in array.value.Values)
                    offset += SaveToBuffer(buf, offset, element!);
                break;
            case LPCValueImpl<LPCMapping> mapping:
                offset += _SaveTypeDataTo(ValueType.MAPPING, mapping.value.Count, buf, offset);
                foreach (var key in mapping.value.Keys)
                {
                    offset += SaveToBuffer(buf, offset, Create(key));
                    offset += SaveToBuffer(buf, offset, (key is int number ? mapping.value[number] : mapping.value[(string)key])!);
                }
                break;
            default:
                offset += _SaveTypeDataTo(ValueType.UNDEFINED, 0, buf, offset);
                break;
        }
        return offset - start;
    }

    public static int _SaveTypeDataTo(ValueType type, int len, byte[] buf, int offset)
    {
        var width = LPCUtil.GetSaveBinaryIntSize(len);
        buf[offset] = (byte)((int)type * 16 + width);
        for (var i = width; i > 0; i--, len >>= 8)
            buf[offset + i] = (byte)len;
        return 1 + width;
    }

    /// <summary>Gives the number of bytes that the value occupied.</summary>
    public static int RestoreFromBuffer(byte[] buf, int offset, out LPCValue value) => _RestoreFromBuffer(buf, offset, out value);

    public static int _RestoreFromBuffer(byte[] buf, int offset, out LPCValue value)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack();
        var start = offset;
        var header = buf[offset++];
        var width = header & 15;
        var length = width > 0 ? (sbyte)buf[offset] >> 7 : 0;
        for (; width > 0; width--)
            length = (length << 8) | buf[offset++];

        switch ((ValueType)(header >> 4))
        {
            case ValueType.UNDEFINED:
                value = Create();
                break;
            case ValueType.INT:
                value = Create(length);
                break;
            case ValueType.FLOAT:
                var number = buf.AsSpan(offset, length);
                value = Create(length switch
                {
                    4 => BinaryPrimitives.ReadSingleLittleEndian(number),
                    8 => (float)BinaryPrimitives.ReadDoubleLittleEndian(number),
                    _ => 0f,
                });
                offset += length;
                break;
            case ValueType.STRING:
                value = Create(LPCUtil._GET_STR(buf, ref offset, length));
                break;
            case ValueType.BUFFER:
                value = Create(buf.AsSpan(offset, length).ToArray());
                offset += length;
                break;
            case ValueType.ARRAY:
                var array = new LPCArray();
                for (; length > 0; length--)
                {
                    offset += _RestoreFromBuffer(buf, offset, out var element);
                    array.Add(element);
                }
                value = Create(array);
                break;
            case ValueType.MAPPING:
                var mapping = new LPCMapping();
                for (; length > 0; length--)
                {
                    offset += _RestoreFromBuffer(buf, offset, out var key);
                    offset += _RestoreFromBuffer(buf, offset, out var entry);
                    if (!mapping.TryAdd(key, entry))
                        throw new InvalidDataException("不支持的key类型。");
                }
                value = Create(mapping);
                break;
            default:
                throw new InvalidDataException("不支持的Value类型。");
        }
        return offset - start;
    }
}
