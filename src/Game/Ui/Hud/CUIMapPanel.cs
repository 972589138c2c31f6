using Vyr.Battle.Map;

namespace Vyr.Ui;

/// <summary>The page that hosts the mini map.</summary>
public sealed class CUIMapPanel() : HudPage(UIType.Fixed, UIMode.DoNothing, UICollider.Normal, "UI_MapPanel")
{
    public MiniMapCtr? minimapRender;

    /// <summary>Null until the page has been created, and again once its scene has gone.</summary>
    public static CUIMapPanel? instance { get => field != null && field.gameObject.IsAlive() ? field : null; private set; }

    public static T? Instance<T>() where T : CUIPage => instance as T;

    public override void Awake(SceneObject go)
    {
        instance = this;
        minimapRender = go.Get<MiniMapCtr>();
    }
}
