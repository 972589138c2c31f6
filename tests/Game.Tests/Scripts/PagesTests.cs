using Newtonsoft.Json.Linq;

namespace Vyr.Tests;

/// <summary>The lobby's pages as a player meets them: logged in, with the real scripts, templates, tables and server.</summary>
public sealed class PagesTests : IDisposable
{
    private readonly LobbyWorld world = new();
    private readonly SceneObject root;

    public PagesTests()
    {
        // As in the game, the scripts are there before the account: some of what it owns is kept in tables of theirs.
        ScriptWorld.StartContent();
        MsgM.Init();
        world.LogIn();
        root = UiRoot.Create().Object;
        LuaScriptsInitManager.instance!.StartLua();
        world.Run(0.1);
    }

    public void Dispose() => world.Dispose();

    // Pictures aren't packed for these tests.
    private string Errors => string.Join('\n', world.Errors.Where(error => !error.StartsWith("There is no Atlas", StringComparison.Ordinal)));

    /// <summary>By a path that begins with the page's name; the lobby's ready-made pages have numbers behind it.</summary>
    private SceneObject Find(string path)
    {
        var name = path.Split('/')[0];
        var page = root.Children.FirstOrDefault(child => child.Name.StartsWith(name, StringComparison.Ordinal));
        return (path == name ? page : page?.Find(path.AsSpan(name.Length + 1))) ?? throw new KeyNotFoundException(path + "\n" + Errors);
    }

    private string Text(string path) => Find(path).Get<Label>()!.Text;

    private void Tap(SceneObject widget)
    {
        Assert.True(widget.ActiveInTree, widget.Path);
        UiEvents.Of(widget).Click.Raise(widget);
        world.Run(0.3);
    }

    private void Tap(string path) => Tap(Find(path));

    /// <summary>The one of many rows that shows a text.</summary>
    private SceneObject Row(string list, string text) =>
        Find(list).Children.First(row => row.ActiveSelf && row.GetAllInChildren<Label>().Any(label => label.Text == text));

    [Fact]
    public void EveryPageOpensFromTheLobbyAndLeadsBack()
    {
        foreach (var language in new[] { 1, 2 })
        {
            SystemSettings.instance.SystemLanguage = language;
            foreach (var (button, page) in new[]
            {
                ("Menu/Entries/0", "Heroes"), ("Menu/Entries/1", "Guns"), ("Menu/Entries/2", "Friends"), ("Purse/Settings", "Settings"), ("Mode", "Play"),
            })
            {
                Tap(button.StartsWith("Menu", StringComparison.Ordinal) ? Find("Lobby/Menu/Entries").Children[button[^1] - '0'] : Find("Lobby/" + button));
                Assert.True(Find(page).ActiveInTree, page + "\n" + Errors);
                foreach (var tab in Find(page).Find("Body/Tabs")?.Children.ToArray() ?? []) Tap(tab);
                Assert.DoesNotContain(root.GetAllInChildren<Label>(), label => label.Text.StartsWith("Language", StringComparison.Ordinal));
                Tap(page + "/Top/Back");
                Assert.False(Find(page).ActiveInTree);
            }
        }
        Assert.Equal("", Errors);
    }
}
