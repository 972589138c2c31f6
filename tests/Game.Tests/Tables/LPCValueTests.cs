namespace Vyr.Tests;

public class LPCValueTests
{
    private static LPCValue Array(params object[] elements)
    {
        var array = new LPCArray();
        foreach (var element in elements)
            array.Add(element as LPCValue ?? LPCValue.Create(element));
        return LPCValue.Create(array);
    }

    private static LPCValue Mapping(params (object Key, object Value)[] entries)
    {
        var mapping = new LPCMapping();
        foreach (var (key, value) in entries)
        {
            var element = value as LPCValue ?? LPCValue.Create(value);
            if (key is int number)
                mapping.Add(number, element);
            else
                mapping.Add((string)key, element);
        }
        return LPCValue.Create(mapping);
    }

    public static TheoryData<LPCValue, string, string> Forms => new()
    {
        { LPCValue.Create(0), "20", "0" },
        { LPCValue.Create(127), "217F", "127" },
        { LPCValue.Create(-1), "21FF", "-1" },
        { LPCValue.Create(128), "220080", "128" },
        { LPCValue.Create(-129), "22FF7F", "-129" },
        { LPCValue.Create(-32769), "23FF7FFF", "-32769" },
        { LPCValue.Create(-8388609), "24FF7FFFFF", "-8388609" },
        { LPCValue.Create(int.MaxValue), "247FFFFFFF", "2147483647" },
        { LPCValue.Create(1.5f), "31040000C03F", "1.5" },
        { LPCValue.Create(""), "40", "\"\"" },
        { LPCValue.Create("a\\\"\nb"), "4105615C220A62", "\"a\\\\\\\"\rb\"" },
        { LPCValue.Create(new byte[] { 0x0A, 0xFF }), "51020AFF", ":0AFF:" },
        { Array(1, "a"), "61022101410161", "({1,\"a\",})" },
        { Mapping(("k", Array()), (1, 2)), "71022101210241016B60", "([1:2,\"k\":({}),])" },
        { Mapping(("1", 1), (1, 2)), "71022101210241013121" + "01", "([1:2,\"1\":1,])" },
    };

    [Theory]
    [MemberData(nameof(Forms))]
    public void ValuesAreWrittenAndReadBack(LPCValue value, string binary, string text)
    {
        var buffer = new byte[64];
        var size = LPCValue.SaveToBuffer(buffer, 1, value);
        Assert.Equal(binary, Convert.ToHexString(buffer, 1, size));
        Assert.Equal(size, LPCValue.RestoreFromBuffer(buffer, 1, out var restored));
        Assert.Equal(value, restored);

        Assert.Equal(text, LPCSaveString.SaveToString(value));
        Assert.Equal(value, LPCRestoreString.RestoreFromString(text));
        Assert.Equal(value, LPCValue.Duplicate(value));
    }

    [Theory]
    [InlineData("0301020300", 4)] // undefined with a needless length
    [InlineData("3102FFFF20", 4)] // a float of two bytes
    [InlineData("3108000000000000F03F", 10)] // a double
    public void TheReaderTakesWhatTheWriterNeverWrites(string bytes, int size) =>
        Assert.Equal(size, LPCValue.RestoreFromBuffer(Convert.FromHexString(bytes), 0, out _));

    [Theory]
    [InlineData("10")] // no such kind
    [InlineData("7101310400000000" + "20")] // a float as a key
    [InlineData("410A61")] // a text that ends early
    [InlineData("647FFFFFFF31FE")] // a negative length would be read for ever
    public void DamagedBytesFail(string bytes) =>
        Assert.ThrowsAny<Exception>(() => LPCValue.RestoreFromBuffer(Convert.FromHexString(bytes), 0, out _));

    [Theory]
    [InlineData("({1 2 3})", "({1,2,3,})")]
    [InlineData("({1,(undefined),2", "({1,2,})")]
    [InlineData("([\"a\":1,2])", "([\"a\":2,])")]
    [InlineData("({([1 : ({}), ]), :0aff:})", "({([1:({}),]),:61C6:,})")]
    [InlineData("2.0", "2")]
    [InlineData("", "\"\"")]
    public void HandWrittenTextsAreRead(string text, string meaning) =>
        Assert.Equal(meaning, LPCSaveString.SaveToString(LPCRestoreString.RestoreFromString(text)!));

    [Theory]
    [InlineData("abc")]
    [InlineData("-")]
    [InlineData("([1,2])")]
    [InlineData("({1}")]
    public void BadTextsFail(string text) => Assert.ThrowsAny<Exception>(() => LPCRestoreString.RestoreFromString(text));

    [Fact]
    public void AValueKeepsItsFirstKind()
    {
        var value = LPCValue.Create();
        Assert.Equal((0, "(undefined)"), (value.AsInt, value.AsString));
        value.AsInt = 3;
        Assert.Throws<InvalidCastException>(() => value.AsFloat = 1);
        Assert.Equal(3, value.AsInt);
        Assert.Equal(3f, value.AsFloat);
        Assert.Equal("3", value.AsString);
        Assert.Equal(-2, LPCValue.Create(-2.7f).AsInt);
        Assert.Null(value.AsArray);
    }

    [Fact]
    public void LongBuffersEqualNothing()
    {
        Assert.Equal(LPCValue.Create(new byte[128]), LPCValue.Create(new byte[128]));
        var large = LPCValue.Create(new byte[129]);
        Assert.False(large.Equals(large));
    }

    [Fact]
    public void AValueInsideItselfFailsInsteadOfEndingTheProgram()
    {
        var array = new LPCArray();
        var value = LPCValue.Create(array);
        array.Add(value);
        Assert.Contains("depth=11", Assert.Throws<InvalidOperationException>(value.GetDescription).Message);
        Assert.Throws<InsufficientExecutionStackException>(() => LPCValue.Duplicate(value));
        Assert.Throws<InsufficientExecutionStackException>(() => LPCSaveString.SaveToString(value));
    }

    [Fact]
    public void DescriptionsShowTheStructure() => Assert.Equal(
        """
        ([ /* sizeof==2 */
            1 : ({ /* sizeof==1 */ 
                "x",
            })
        ,
            "b" : <0A 1B>,
        ])

        """, Mapping((1, Array("x")), ("b", new byte[] { 0x0A, 0x1B })).GetDescription());
}
