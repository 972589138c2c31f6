/*
 * Checks the modules a script can require: cjson, cjson.safe, struct, lpeg, and modules that load
 * without being there. Eval wraps a piece of Lua in a function, runs it and converts its result to
 * a .NET type, so a case is mostly a line of Lua and the expected value. Failures inside Lua reach
 * the tests as ScriptException. Settings changed by one case, such as how empty tables are
 * encoded, do not reach the next, because each case has its own state.
 */
namespace Engine.Tests.Scripting;

public sealed class ScriptModuleTests : IDisposable
{
    private readonly ScriptState state = new();

    public void Dispose() => state.Dispose();

    /// <summary>
    /// Evaluate is a global that each call defines anew. The code must contain its own return; json
    /// and struct are locals of the chunk that it can use.
    /// </summary>
    private T? Eval<T>(string code)
    {
        state.Run("local json, struct = require 'cjson', require 'struct' function Evaluate() " + code + " end", "test.lua");
        return state.FindFunction("Evaluate")!.CallFor<T>();
    }

    /// <summary>
    /// Gaps in a short array are filled with null, while the far larger gap in the bad cases below
    /// is refused. 9007199254740993 is 2^53 + 1, which a double cannot hold, so it shows that int64
    /// values are written digit by digit. The setter in the fifth row yields a false value, so "or
    /// {}" supplies the empty table that is then written as an array.
    /// </summary>
    [Theory]
    [InlineData("{ 1, 2.5, 'a\"\\n\\\\/ä', true, json.null }", "[1,2.5,\"a\\\"\\n\\\\/ä\",true,null]")]
    [InlineData("{ name = { [5] = 1 } }", "{\"name\":[null,null,null,null,1]}")]
    [InlineData("{}", "{}")]
    [InlineData("{ a = json.empty_array }", "{\"a\":[]}")]
    [InlineData("{ json.encode_empty_table_as_object(false) or {} }", "[[]]")]
    [InlineData("setmetatable({}, json.empty_array_mt)", "[]")]
    [InlineData("{ id = int64('9007199254740993') }", "{\"id\":9007199254740993}")]
    [InlineData("{ [0.5] = 1e300 }", "{\"0.5\":1E+300}")]
    public void JsonIsWritten(string value, string text) => Assert.Equal(text, Eval<string>($"return json.encode({value})"));

    /// <summary>
    /// The JSON sits in a [=[ ]=] literal, where Lua leaves backslashes alone, so its escapes reach
    /// the decoder. Whole numbers too large for a double keep their digits, while small ones
    /// compare as plain numbers.
    /// </summary>
    [Theory]
    [InlineData("{\"a\": [1, {\"b\": null}], \"c\": \"\\u00e4\\n\"}", "t.a[1] == 1 and t.a[2].b == json.null and t.c == 'ä\\n'")]
    [InlineData("{\"id\": 9007199254740993, \"small\": -5, \"part\": 1.5e1}",
        "tostring(t.id) == '9007199254740993' and t.small == -5 and t.part == 15")]
    [InlineData("[[], {}, \"\", false]", "#t == 4 and next(t[1]) == nil and t[3] == '' and t[4] == false")]
    public void JsonIsRead(string text, string check) => Assert.True(Eval<bool>($"local t = json.decode([=[{text}]=]) return {check}"));

    /// <summary>
    /// Each row is put behind both modules: cjson must raise an error, cjson.safe must return nil
    /// and a message. The encode rows cover a very sparse array, a function, NaN and a table that
    /// contains itself.
    /// </summary>
    [Theory]
    [InlineData("decode('')")]
    [InlineData("decode('[1,')")]
    [InlineData("decode('{} x')")]
    [InlineData("encode({ [1] = 1, [1000] = 1 })")]
    [InlineData("encode({ print })")]
    [InlineData("encode(0/0)")]
    [InlineData("encode((function() local t = {} t[1] = t return t end)())")]
    public void BadJsonIsAnErrorAndNilInTheSafeModule(string call)
    {
        Assert.Throws<ScriptException>(() => Eval<object>("return json." + call));
        Assert.True(Eval<bool>($"local value, message = require('cjson.safe').{call} return value == nil and #message > 0"));
    }

    /// <summary>
    /// The third row shows alignment: with !4 the byte 01 is followed by three zero bytes so that
    /// the i4 starts at offset 4. In the last row c2 keeps two letters of 'xyz'.
    /// </summary>
    [Theory]
    [InlineData(">I2i4bB", "258, -2, -1, 255", "0102FFFFFFFEFFFF")]
    [InlineData("<hHlL", "-2, 65535, -1, 1", "FEFFFFFFFFFFFFFFFFFFFFFF0100000000000000")]
    [InlineData("!4 b i4 x", "1, 2", "010000000200000000")]
    [InlineData(">fds", "1.5, -2.5, 'ab'", "3FC00000C004000000000000616200")]
    [InlineData("<I3c2", "66051, 'xyz'", "0302017879")]
    public void StructuresArePackedAndUnpacked(string format, string values, string bytes)
    {
        Assert.Equal(bytes, Convert.ToHexString(Eval<byte[]>($"return struct.pack('{format}', {values})")!));
        // The value 'xy' is let through because c2 has shortened 'xyz'. After the values unpack
        // returns the next position, counted from 1: 8 bytes are 16 hex digits, and 16 / 2 + 1 is
        // 9.
        Assert.True(Eval<bool>($$"""
            local given, got = { {{values}} }, { struct.unpack('{{format}}', struct.pack('{{format}}', {{values}})) }
            for i, value in ipairs(given) do if got[i] ~= value and got[i] ~= 'xy' then return false end end
            return got[#given + 1] == {{bytes.Length / 2 + 1}}
            """));
    }

    [Fact]
    public void ALengthBeforeATextAndBrokenData()
    {
        // c0 takes its length from the number before it, here 3. Unpacking uses that number up, so
        // the text is the first result.
        Assert.Equal("abc", Eval<string>("return (struct.unpack('>I2c0', struct.pack('>I2c0', 3, 'abc')))"));
        // 4 + 8 + 1 bytes: without "!" nothing is padded.
        Assert.Equal(13, Eval<int>("return struct.size('<i4dB')"));
        // Covers data that ends too early, a text without its closing zero, a stated length of
        // 65535 with one byte left, a negative position, an unknown option, and the size of a
        // format that has no fixed one.
        foreach (var call in (string[])["unpack('i4', 'abc')", "unpack('s', 'abc')",
            "unpack('>I2c0', '\\255\\255a')", "unpack('b', 'a', -5)", "pack('?', 1)", "size('s')"])
            Assert.Throws<ScriptException>(() => Eval<object>("return struct." + call));
    }

    [Fact]
    public void LpegParsesWhileScriptsStillCannotLoadNativeCode()
    {
        // R takes ranges of exactly two characters, so three are an error, and it must arrive as a
        // ScriptException.
        Assert.Throws<ScriptException>(() => Eval<object>("return require('lpeg').R('abc')"));
        // Cf folds from the left: 30 + 10 is 40, and 40 + 2 is 42.
        Assert.Equal(42, Eval<int>("""
            local lpeg = require 'lpeg'
            local number = lpeg.R('09') ^ 1 / tonumber
            return lpeg.Cf(number * ('+' * number) ^ 0, function(a, b) return a + b end):match('30+10+2')
            """));
        Assert.True(Eval<bool>("return package.loadlib == nil and package.cpath == ''"));
    }

    [Fact]
    public void MissingModulesLoadAndSaySoWhenUsed()
    {
        // The require itself succeeds; the error comes with the use of a member and names both
        // module and member.
        var error = Assert.Throws<ScriptException>(() => Eval<object>("local pb = require('pb') return pb.encode('x')"));
        Assert.Contains("'pb' is not part of this script engine: 'encode' is missing", error.Message);
    }
}
