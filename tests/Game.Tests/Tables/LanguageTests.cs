using System.Collections;
using Newtonsoft.Json.Linq;

namespace Vyr.Tests;

public sealed class LanguageTests : IDisposable
{
    private readonly Func<int> currentId = Language.CurrentLanguageId;
    private readonly Func<string, Type, object?>? source = Asset.Source;
    private readonly LoggedLines log = [];

    public LanguageTests() => Language.Forget();

    public void Dispose()
    {
        Language.CurrentLanguageId = currentId;
        Asset.Source = source;
        log.Dispose();
    }

    private static TextAsset Package(string rows) => new("texts", "id,lang\r\n" + rows);

    private static int Run(IEnumerator routine)
    {
        var frames = 0;
        while (routine.MoveNext())
            frames++;
        return frames;
    }

    [Theory]
    [InlineData(1, "Ok", "Fine", null)]
    [InlineData(3, "Ok", "Fine", "Language id setting error, value: 3!")]
    [InlineData(2, "Ok", "Language Id 2 does not contain key Ok!", null)]
    [InlineData(2, "", "Language Key empty", null)]
    [InlineData(-1, "", "Language Id Error", "Current Language id setting error, value: -1!")]
    [Logs(
        "Cant load language",
        "language id 1 package exist duplicate",
        "Current Language id setting error, value",
        "Language id setting error, value: 3")]
    public void ALookUpAlwaysGivesAText(int id, string key, string expected, string? logged)
    {
        var packages = new Dictionary<string, TextAsset>
        {
            ["language/language_1"] = Package("Ok,Fine\r\nOk,Again\r\n"),
            ["language/language_2"] = Package(""),
        };
        Asset.Source = (path, _) => packages.GetValueOrDefault(path);
        Language.IsInitialized = false;
        Assert.Equal(2, Run(Language.Initialize()));
        Assert.True(Language.IsInitialized);
        Assert.Contains("language id 1 package exist duplicate language key Ok!", log);

        log.Clear();
        Language.CurrentLanguageId = () => id;
        Assert.Equal(expected, Language.GetValue(key));
        Assert.Equal(logged, log.SingleOrDefault());
    }

    [Fact]
    [Logs("language id 1 package has a row without a")]
    public void TheProgramSpeaksBeforeThereIsContent()
    {
        Assets.Add("language_1", Package("Loading,Please wait\r\n"));
        Assets.Add("language_2", Package("Loading,โปรดรอ\r\n"));
        Language.LoadLanguageBeforeAB();
        Assert.Equal("Please wait", Language.GetValue("Loading"));
        Language.CurrentLanguageId = () => 2;
        Assert.Equal("โปรดรอ", Language.GetValue("Loading"));
        Assert.Empty(log);
        Language.CurrentLanguageId = () => 1;

        Language.addLanguageJson(JArray.Parse("""[{"id": "Loading", "lang": 5}, {"lang": "lost"}]"""), 1);
        Assert.Equal("5", Language.GetValue("Loading"));
    }
}
