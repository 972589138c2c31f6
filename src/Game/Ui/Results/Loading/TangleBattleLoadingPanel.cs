using Vyr.Content;

namespace Vyr.Ui;

/// <summary>The loading screen of free-for-alls, tutorials and the training camp: a picture and the local progress.</summary>
public sealed class TangleBattleLoadingPanel : LoadingScreen
{
    private const int Pictures = 29;

    public TextureWidget Bg = null!;
    public PlayerLoadItemRender LoadItem = null!;

    private string? pinnedPicture;

    public static TangleBattleLoadingPanel? Show() => Show<TangleBattleLoadingPanel>("UIs/GamePlayUI/UI_TangledLoadingPanel");

    protected override void SetUp()
    {
        // The loaders of offline scenes have set a picture of their own by now.
        if (!Bg.Picture.IsAlive())
        {
            pinnedPicture = $"Textures/UI/Loading_{Rand.Range(1, Pictures + 1)}";
            Bg.Picture = Asset.Load<Texture>(pinnedPicture, dontDestroy: true);
        }
        Cover(Bg);
    }

    /// <summary>Unpins the picture, or every loading picture ever shown would stay in memory.</summary>
    protected override void WhenDestroyed()
    {
        base.WhenDestroyed();
        if (pinnedPicture != null)
            Asset.DontDestroyAssetBundle(pinnedPicture, false);
    }
}
