using Newtonsoft.Json.Linq;

namespace Vyr.Tests;

public class JsonTokenAccessTests
{
    private static readonly JToken Data = JToken.Parse(
        """{"1001": {"amount": 3}, "1002": {"amount": 4}, "text": "1001", "half": 2.5, "odd": 3.5, "yes": true, "none": null}""");

    [Fact]
    public void ScalarsConvertStrictly()
    {
        Assert.Equal(1001, Data["text"].AsInt);
        Assert.Equal(2, Data["half"].AsInt);
        Assert.Equal(4, Data["odd"].AsInt);
        Assert.Equal(1, Data["yes"].AsInt);
        Assert.Equal(2.5f, Data["half"].AsFloat);
        Assert.Equal("2.5", Data["half"].AsString);
        Assert.Null(Data["none"].AsString);
        Assert.Equal("Can not convert Null to Int32.", Assert.Throws<ArgumentException>(() => Data["none"].AsInt).Message);
        Assert.Throws<ArgumentNullException>(() => Data["absent"].AsString);
        Assert.Throws<InvalidCastException>(() => Data["text"].AsObject);
    }

    [Fact]
    public void MembersBecomeListsOfCopies()
    {
        var source = new JObject { ["1001"] = new JObject { ["amount"] = 3 }, ["1002"] = new JObject { ["amount"] = 4 } };
        var list = source.ToList;
        Assert.Equal(["1001", "1002"], list.Select(entry => entry["key"].AsString!));
        list[0]["value"]!["amount"] = 9;
        Assert.Equal(3, source["1001"]!["amount"].AsInt);
        Assert.Equal("""[["1001",{"amount":3}],["1002",{"amount":4}]]""", source.ToArray.ToString(Newtonsoft.Json.Formatting.None));
        Assert.Same(source.First, source.ParseList[0]);

        Assert.Empty(new JValue(5).ToList);
        Assert.Throws<InvalidCastException>(() => new JArray(1).ToList);
    }
}
