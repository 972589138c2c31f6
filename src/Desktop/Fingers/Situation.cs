using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Ui;

namespace Vyr.Desktop;

/// <summary>What the battle lets the player do in this frame. All fingers go by the same reading.</summary>
internal sealed class Situation
{
    public BattleHero? Hero { get; private set; }

    /// <summary>The control page that is shown: on foot, or in a mecha.</summary>
    public JoyStickPage? Page { get; private set; }

    /// <summary>The window has the focus, and no text is being typed.</summary>
    public bool KeysCount { get; private set; }

    /// <summary>A dialog, the settings, the map or the chat lies over the battle.</summary>
    public bool IsWindowOpen { get; private set; }

    /// <summary>The hero lives, and keys and mouse are meant for it.</summary>
    public bool IsFighting { get; private set; }

    /// <summary>The same, and no count-down or end of a round holds it still.</summary>
    public bool CanAct { get; private set; }

    /// <summary>The hero's feet.</summary>
    public Vector3 Position => Hero?.AgentHumanCtrl.OrNull()?.Position ?? default;

    /// <summary>An object of a battle page, shown or not.</summary>
    public static SceneObject? Find<TPage>(string path) where TPage : CUIPage => PageOf<TPage>()?.gameObject.OrNull()?.Find(path);

    public static TPage? PageOf<TPage>() where TPage : CUIPage => CUIPage.allPages.GetValueOrDefault(typeof(TPage).Name) as TPage;

    public void Read()
    {
        var root = CUIRoot.instance.OrNull();
        Hero = root == null ? null : BattleDataMgr.GetBattleHero();
        Page = CUIJoyStickPanel.instance ?? (JoyStickPage?)(CUIMechaJoyStickPanel.instance is { isActived: true } mecha ? mecha : null);
        KeysCount = Host.HasFocus && InputField.Selected == null;
        // No control lies in the middle of the screen, and every window covers it.
        var cover = Hero == null ? null : UiCamera.At(new(Screen.Width / 2f, Screen.Height / 2f));
        IsWindowOpen = cover != null && cover != root!.touchMask && !IsScoreboard(cover);
        IsFighting = KeysCount && !IsWindowOpen && Page != null && Hero is { IsDead: false };
        CanAct = IsFighting && root!.touchMask is not { ActiveSelf: true };
    }

    /// <summary>It shows only while its key is held, and the fight goes on below it.</summary>
    private static bool IsScoreboard(SceneObject? cover) =>
        cover != null && (cover == PageOf<CUIBattleStats>()?.gameObject || IsScoreboard(cover.Parent));
}
