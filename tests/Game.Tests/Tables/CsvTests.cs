namespace Vyr.Tests;

public class CsvTests
{
    private static Csv Table(params (object Id, int Level, string Name)[] rows)
    {
        var csv = new Csv("guns")
        {
            primaryKey = "id",
            secondKey = "name",
            columns = new() { ["id"] = 0, ["level"] = 1, ["name"] = 2 },
            rowTypes = new() { ["id"] = "int", ["level"] = "int", ["name"] = "string" },
        };
        foreach (var (id, level, name) in rows)
        {
            var row = new CsvRow(csv);
            row.Add(0, LPCValue.Create(id));
            row.Add(1, LPCValue.Create(level));
            row.Add(2, LPCValue.Create(name));
            csv.AddRow(row);
        }
        using var stream = new MemoryStream();
        Csv.Serialize(stream, csv);
        stream.Position = 0;
        return Csv.Deserialize(stream)!;
    }

    [Fact]
    public void RowsAreFoundByTheirKeysAfterSaving()
    {
        var csv = Table((5, 1, "rifle"), (5, 2, "pistol"), (7, 2, "pistol"), (5, 3, "bow"));
        Assert.Equal(("guns", 4), (csv.name, csv.count));
        Assert.Same(csv[0], csv.FindByKey(5));
        Assert.Equal([csv[0]!, csv[1]!, csv[3]!], Chain(csv.FindByKey(5)));
        Assert.Same(csv[3], csv.FindByPairKey(5, "level", 3));
        Assert.Null(csv.FindByPairKey(7, "name", "bow"));
        Assert.Same(csv[1], csv.FindBySecondKey("pistol", "name"));
        Assert.Null(csv[4]);

        static IEnumerable<CsvRow> Chain(CsvRow? row)
        {
            for (; row != null; row = row.next)
                yield return row;
        }
    }

    [Fact]
    public void TextKeysAndEmptyTablesWorkToo()
    {
        var csv = Table(("a", 1, "x"));
        Assert.Same(csv[0], csv.FindByKey("a"));
        Assert.Null(csv.FindByKey(1));
        Assert.Equal(0, Table().count);
    }

    [Fact]
    [Logs("t.csv 没有列 absent，是否没有在列上标记*？", "不支持的Value类型。")]
    public void CellsAreDecodedWhenFirstAskedFor()
    {
        var csv = new Csv("t") { primaryKey = "id", columns = new() { ["id"] = 0, ["n"] = 1 } };
        var row = new CsvRow(csv) { rowData = [0x21, 5, 0x21, 9] };
        row.Add(0, LPCValue.Create(5));
        Assert.Equal(5, row.QueryInt("id"));
        Assert.NotNull(row.rowData);
        Assert.Equal((9, 7), (row.QueryInt("n"), row.QueryInt("absent", 7)));
        Assert.Null(row.rowData);

        Assert.Equal(3, new CsvRow(csv) { rowData = [0x10] }.QueryInt("n", 3));
    }

    [Fact]
    [Logs("No such binary table")]
    public void BuiltInTablesAreRegisteredUntilUnloaded()
    {
        var csv = Table((1, 1, "x"));
        using var stream = new MemoryStream();
        Csv.Serialize(stream, csv);
        Assets.Add("BinCsv/guns", new TextAsset("guns", stream.ToArray()));
        Assert.Same(Csv.AddCsv("guns"), Csv.Get("guns"));
        Csv.Unload("guns");
        Assert.Null(Csv.Get("guns"));
        Assert.Null(Csv.AddCsv("absent"));
    }

    [Fact]
    [Logs("lv列   无法将 x 转换为int， 将自动写入0")]
    public void AnnotatedTextsBecomeValues()
    {
        var path = Path.GetTempFileName();
        try
        {
            const string Header = "\uFEFF#id*,name,lv*!,tags*\r\nint,string,int,array\r\nid,name,lv,tags\r\n";
            File.WriteAllText(path, Header + ",,\r\n# note\r\n1,\"a,\"\"b\"\"\",5,\"({1,})\"\r\n2,c\\nd,x,0\r\n");
            var parser = new CsvParser();
            Assert.True(parser.Load(path, true));
            Assert.Equal("id", parser.PrimaryKey);
            Assert.Equal("lv", parser.SecondKey);
            Assert.Equal(3, parser.Fields.Count);
            Assert.Equal("([1:([\"id\":1,\"lv\":5,\"tags\":({1,}),]),2:([\"id\":2,\"lv\":0,\"tags\":({}),]),])",
                LPCSaveString.SaveToString(Import.ImportToIndexMapping(path, "id", true)));
            Assert.Equal("({\"a,\\\"b\\\"\",\"c\rd\",})", LPCSaveString.SaveToString(Import.ImportToSingleColumn(path, "name", false)));
            Assert.Equal("([5:1,0:2,])", LPCSaveString.SaveToString(Import.ImportToSingleMapping(path, "lv", "id", true)));
        }
        finally
        {
            File.Delete(path);
        }
    }

    [Theory]
    [InlineData("-5", "-5")]
    [InlineData("(a)", "\"(a)\"")]
    [InlineData("({1})", "({1,})")]
    [InlineData("", "\"\"")]
    public void AutomaticCellsLookAtTheirStart(string text, string meaning) =>
        Assert.Equal(meaning, LPCSaveString.SaveToString(Import.Parse("auto", text, "cell")!));
}
