using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Content;
using Vyr.Lobby;

namespace Vyr.Ui;

/// <summary>The font of each kind of fly text.</summary>
public static class FlyTextFontType
{
    public const string hit = "Fonts/RedNum", crit = "Fonts/YellowNum", recover = "Fonts/GreenNum", tips = "Fonts/Font_tips";
}

/// <summary>Shows tips such as "Not ready yet" as short texts that rise from a fighter's HP bar.</summary>
public sealed class FlyTextManager : Component
{
    public const string FlyTextPrefabPaht = "UIs/Effects/UI_effect_FlyText";

    private const string fontColor = "[f1b870]";

    private static readonly Vector3 Start = new(0, -5, 0);

    private string textFontPath = "";

    public static FlyTextManager? instance { get => field.OrNull(); private set; }

    protected override void WhenStarted()
    {
        if (instance != null)
            return;
        instance = this;
        Model.instance().BattleHeroTipsUpdate.Add(ShowBattleHeroTips);
    }

    protected override void WhenDestroyed() => Model.instance().BattleHeroTipsUpdate.Remove(ShowBattleHeroTips);

    public void ShowBattleHeroTips(SceneObject target, E_FlyTextType flyTextType, string text, Vector3 dir)
    {
        GetTextFontPath(flyTextType);
        CreateFlyText(target, flyTextType, text, dir);
    }

    public void GetTextFontPath(E_FlyTextType flyTextType)
    {
        if (flyTextType == E_FlyTextType.tips)
            textFontPath = FlyTextFontType.tips;
    }

    private void CreateFlyText(SceneObject target, E_FlyTextType type, string text, Vector3 dir)
    {
        if (target.OrNull()?.Get<Health>()?.flyTextBar is not { } bar || target.Get<Agent>() is { IsAlive: false })
            return;
        if (BattleDataMgr.instance?.cache?.GetFlyTextEffect(FlyTextPrefabPaht)?.Get<FlyTextCtrl>() is not { } fly)
            return;
        fly.flyText.Font = Asset.Load<Font>(textFontPath);
        fly.flyText.Text = fontColor + text + HudText.End;
        fly.Object.SetParent(bar, keepWorld: false);
        fly.Object.SetLocalPose(Start, Quaternion.Identity, Vector3.One);
        fly.FlyTo(Start, dir, type);
    }
}
