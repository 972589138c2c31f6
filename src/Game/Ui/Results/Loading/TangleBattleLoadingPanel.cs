namespace Vyr.Ui;

/// <summary>The loading screen of free-for-alls, tutorials and the training camp: a picture and the local progress.</summary>
public sealed class TangleBattleLoadingPanel : LoadingScreen
{
    private const int Pictures = 29;

    public TextureWidget Bg = null!;
    public PlayerLoadItemRender LoadItem = null!;

    public static TangleBattleLoadingPanel? Show() => Show<TangleBattleLoadingPanel>("UIs/GamePlayUI/UI_TangledLoadingPanel");

    protected override void WhenStarted()
    {
        // The loaders of offline scenes have set a picture of their own by now.
        if (!Bg.Picture.IsAlive()) Bg.Picture = Asset.Load<Texture>($"Textures/UI/Loading_{Rand.Range(1, Pictures + 1)}", dontDestroy: true);
        Cover(Bg);
    }
}
