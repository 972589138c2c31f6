namespace Vyr.Tests;

public class TabFileTests
{
    [Theory]
    [InlineData("a,\"b,c\",d", new[] { "a", "b,c", "d" })]
    [InlineData("\"say \"\"hi\"\"\"", new[] { "say \"hi\"" })]
    [InlineData("x\"y,z", new[] { "x\"y,z" })]
    [InlineData("\"\",\"a", new[] { "", "" })]
    [InlineData("1,\"", new[] { "1", "" })]
    [InlineData("\"abc", new[] { "ab" })]
    [InlineData("1, 2 ,", new[] { "1", " 2 ", "" })]
    public void CutsALineIntoFields(string line, string[] fields) =>
        Assert.Equal(fields, new TabFile("t", $"a\r\n{line}\r\n").Body.Single());

    [Fact]
    public void WalksRowsWithoutBlankLines()
    {
        var file = new TabFile("t", "id,name\r\n1,a\r\n\r\n2,b\r\n");
        var rows = new List<(int, int, string?)>();
        while (file.Next())
            rows.Add((file.CurrentLine, file.Get<int>("id"), file.Get<string>("name")));
        Assert.Equal([(0, 1, "a"), (1, 2, "b")], rows);
        Assert.False(file.Next());
        file.Begin();
        Assert.True(file.Next());
        Assert.Equal(0, file.CurrentLine);
    }

    [Theory]
    [InlineData(" 12 ", 12, 12f)]
    [InlineData("-1", -1, -1f)]
    [InlineData("1.5", null, 1.5f)]
    [InlineData("1e2", null, 100f)]
    [InlineData("\"1,000\"", null, null)]
    [InlineData("NaN", null, null)]
    [InlineData("1e99", null, null)]
    [InlineData("3000000000", null, 3e9f)]
    [InlineData("", null, null)]
    [Logs("TabFile")]
    public void ReadsPlainNumbersAndReportsTheRest(string cell, int? whole, float? number)
    {
        using var log = new LoggedLines();
        var file = new TabFile("t", $"id,n\r\n7,{cell}\r\n");
        file.Next();
        Assert.Equal(whole ?? 0, file.Get<int>("n"));
        Assert.Equal(number ?? 0, file.Get<float>("n"));
        Assert.Equal((whole == null ? 2 : 0) + (number == null ? 2 : 0), log.Count);
        if (whole == null)
            Assert.Equal([$"TabFile: t Content Format: {cell.Trim('"')}:Int32", "TabFile: t Wrong Format: 1:0"], log.Take(2));
    }

    [Fact]
    [Logs("TabFile")]
    public void MissingCellsReadAsNothing()
    {
        using var log = new LoggedLines();
        var file = new TabFile("t", "id,name,count\r\n7\r\n");
        file.Next();
        Assert.Null(file.Get<string>("name"));
        Assert.Equal(0, file.Get<int>("count"));
        Assert.Equal(0, file.Get<int>("Id"));
        Assert.Equal(
            [
                "TabFile:t Wrong ColIndex: 1 At Line: 0",
                "TabFile:t Wrong ColIndex: 2 At Line: 0",
                "TabFile: t Content Format: :Int32",
                "TabFile: t Wrong Format: 2:0",
                "TabFile: read data error, file:t, colName:Id",
            ], log);
    }

    [Fact]
    [Logs("TabFile")]
    public void SaysWhenLinesEndWrongly()
    {
        using var log = new LoggedLines();
        Assert.False(new TabFile("hero", "id,name\n1,a\n").Next());
        Assert.Contains("hero", Assert.Single(log));
    }
}
