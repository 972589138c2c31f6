using System.Collections;
using System.Net;
using Newtonsoft.Json.Linq;

namespace Vyr.Tests;

public sealed class ConfigDataManagerTests : IDisposable
{
    public ConfigDataManagerTests() => ConfigDataManager.instance.Clear();

    public void Dispose()
    {
        Asset.Source = null;
        Config.isUseNetConfig = false;
        ConfigDataManager.instance.Clear();
    }

    private static int Run(IEnumerator routine)
    {
        var waits = 0;
        while (routine.MoveNext())
            waits++;
        return waits;
    }

    [Fact]
    [Logs("Does not exist config")]
    public void LoadsEveryTableOnceAndSpreadsThemOverFrames()
    {
        using var log = new LoggedLines();
        var asked = new List<string>();
        Asset.Source = (path, _) =>
        {
            asked.Add(path);
            return path switch
            {
                "Database/shop" => null,
                "Database/talent" => TableRows.File("talent", "talent_id,hero_id", "4|1"),
                _ => new TextAsset(path, "id"),
            };
        };
        Assert.Equal(4, Run(ConfigDataManager.instance.Init()));
        Assert.Equal(84, asked.Count);
        Assert.Equal(["Database/global_var", "Database/language_config"], [asked[0], asked[^1]]);
        Assert.Equal(4, TalentCfgMgr.instance.GetTalentsByHeroId(1)!.Single().TalentId);
        Assert.Equal(["Does not exist config file name :shop"], log);

        Assert.Equal(0, Run(ConfigDataManager.instance.Init()));
        ConfigDataManager.instance.Clear();
        Assert.Equal(4, Run(ConfigDataManager.instance.Init()));
    }

    [Fact]
    [Logs("Does not exist config", "Deserialize config file name : fight_lv")]
    public void ReadsAllTablesFromOneDocument()
    {
        using var log = new LoggedLines();
        var document = new JObject(ConfigDataManager.instance.configTypeDic.Keys.Select(name => new JProperty(name, new JArray())));
        document["level"] = JArray.Parse("[{'level':1,'upg_exp':'10'},{'level':2,'upg_exp':20.0}]");
        document["fight_lv"] = JArray.Parse("[{'level':1}]");
        document.Remove("hero");
        LevelCfgMgr.instance.With("level", "9");

        Serve(document.ToString());
        Run(ConfigDataManager.instance.Init());

        Assert.True(ConfigDataManager.instance.initialized);
        Assert.Equal([10, 20], LevelCfgMgr.instance.ItemTable.Values.Select(level => level.UpgExp));
        Assert.Equal(
            [
                "Does not exist config file name : hero",
                "Deserialize config file name : fight_lv Failed, error: column exp is missing!",
            ], log);
    }

    [Theory]
    [InlineData(HttpStatusCode.NotFound, "{}")]
    [InlineData(HttpStatusCode.OK, "[]")]
    [InlineData(HttpStatusCode.OK, "{\"hero\":")]
    [Logs("Error reading JObject from JsonReader", "Unexpected end of content while loading", "404")]
    public void WithoutADocumentNothingLoads(HttpStatusCode status, string body)
    {
        using var log = new LoggedLines();
        Serve(body, status);
        Run(ConfigDataManager.instance.Init());
        Assert.Single(log);
        Assert.False(ConfigDataManager.instance.initialized);
        Assert.Null(ConfigDataManager.instance.JsonRawData);
    }

    private static void Serve(string body, HttpStatusCode status = HttpStatusCode.OK)
    {
        Config.isUseNetConfig = true;
        ConfigDataManager.Server = new Reply(body, status);
    }

    private sealed class Reply(string body, HttpStatusCode status) : HttpMessageHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
        {
            Assert.Equal(HttpMethod.Get, request.Method);
            Assert.Equal("application/json; charset=utf-8", request.Content!.Headers.ContentType!.ToString());
            await Task.Yield();
            return new HttpResponseMessage(status) { Content = new StringContent(body) };
        }
    }
}
