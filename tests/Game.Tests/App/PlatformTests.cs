/*
 * Checks that paths, build number and download addresses come from the built-in Urls asset with
 * its variables filled in, and that settings text is read into keys and values and written back.
 */
namespace Vyr.Tests;

public class PlatformTests
{
    [Fact]
    [Logs("Cannot solve enviroment var Foo")]
    public void PathsComeFromTheBuiltInSettings()
    {
        using var world = new World();
        Platform.Clear();
        Assets.Add("Urls", new TextAsset("Urls", """
            {"downloadPersistentUrls": {"Android": "$(PersistentDataPath)/$(Platform)/$(Foo)"}, "serverList": ["a"], "build": 3}
            """));
        Assert.Equal(Device.PersistentDataPath + "/Android/", Platform.GetDownloadPersistentDataPath(""));
        Assert.Equal(Device.PersistentDataPath + "/Android/Vyr/", GamePath.QuorPath);
        Assert.Equal(3, Platform.GetBuild());
        Assert.Equal("file:///x/Android", Platform.GetDownloadURL("/x/$(Platform)"));
        // With an empty argument the path resolved by the call before comes back, until Clear
        // drops it.
        Assert.Equal("/x/Android", Platform.GetDownloadPath(""));
        Platform.Clear();
        Assert.Equal("", Platform.GetDownloadPath(""));
    }

    [Fact]
    public void SettingsAreLinesOfKeyAndValue()
    {
        // The comment line, "d=4=5" and the line without a key are dropped, while "e=" stays with
        // an empty value. The second "a" replaces the value 1 by 7 but keeps the first place.
        var config = new ConfigInfo("a=1\r\n# b=2\r\n c = 3 \nd=4=5\n=6\ne=\r\na=7");
        Assert.Equal("a=7\r\nc=3\r\ne=\r\n", config.GetSerializeString());
        Assert.Equal(("3", null), (config.Get<string>("c"), config.version));
    }
}
