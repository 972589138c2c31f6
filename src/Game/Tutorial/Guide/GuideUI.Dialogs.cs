using System.Collections;
using Vyr.Tables;
using Vyr.Ui;

namespace Vyr.Tutorial;

// Three ways to talk: the instructor's dialog that any tap dismisses, a dialog with a button, and a bubble beside a control.
public sealed partial class GuideUI
{
    private const int ButtonDialogMargin = 140;
    private const int ButtonInset = 40;
    private const float BubbleLift = 100;
    private const int TypingDelayMs = 200;
    private const double TypingSeconds = 1;

    public SceneObject mDialog = null!;
    public SceneObject mDialogMask = null!;
    public Label mTitle = null!;
    public Label mText = null!;
    public Label mGoOnText = null!;
    public Typewriter typeWriteEff = null!;

    public SceneObject mDialog2 = null!;
    public TextureWidget? playerImage;
    public SceneObject mDialog2Btn = null!;
    public Label mDialog2Text = null!;
    public Sprite mDialog2Bg = null!;

    public SceneObject UIDialog = null!;
    public Label UIDialogLab = null!;

    /// <summary>The player has tapped the instructor's dialog away.</summary>
    [NotAuthored] public bool isPanelClick;

    [NotAuthored] public ScriptFunction? luaCallBack;

    /// <summary>The name of the typing routine.</summary>
    [NotAuthored] public string hideAnimation = "";

    /// <summary>The instructor's dialog. It has its own place, whatever the position.</summary>
    public void ShowDialog(string text, Vector3 position)
    {
        if (mDialog.ActiveSelf)
            return;
        mDialog.SetActive(true);
        isPanelClick = false;
        mDialog.Get<Widget>()!.Pivot = Pivot.Center;
        mText.Pivot = Pivot.TopLeft;
        mTitle.Text = Language.GetValue("Guide_03");
        KeyText.Set(mText, text);
        typeWriteEff.Restart();
    }

    /// <summary>The bubble, above a point of the screen; zero puts it in the middle.</summary>
    public void ShowDialog(Vector3 screenPoint, string text)
    {
        UIDialog.SetActive(true);
        EnableMask();
        KeyText.Set(UIDialogLab, text);
        UIDialog.LocalPosition = Vector3.Zero;
        if (screenPoint == Vector3.Zero || UiCamera.For(Object.Layer) is not { } camera)
            return;
        var point = UIDialog.Parent!.ToLocal(camera.ScreenToWorld(screenPoint.AsVector2()));
        UIDialog.LocalPosition = new(point.X, point.Y + BubbleLift, 0);
    }

    /// <summary>The dialog with a button.</summary>
    public void ShowDialog(string text, string buttonName, ScriptFunction? callback)
    {
        luaCallBack = callback ?? luaCallBack;
        if (mDialog2.ActiveSelf)
            return;
        mDialog.SetActive(false);
        mDialog2.LocalScale = Vector3.Zero;
        mDialog2.SetActive(true);
        EnableMask();
        KeyText.Set(mDialog2Text, text);
        mDialog2Bg.Height = mDialog2Text.Height + ButtonDialogMargin;
        var bottom = mDialog2Bg.Object.LocalPosition.Y - mDialog2Bg.Height;
        mDialog2Btn.LocalPosition = new(mDialog2Btn.LocalPosition.X, bottom + ButtonInset, 0);
        mDialog2Btn.GetInChildren<Label>()!.Text = buttonName;
        GliskUtils.Extend(mDialog2, gLisk.EaseType.easeOutBack, 0.5f);
    }

    public void HideDialog()
    {
        mDialog.SetActive(false);
        mDialog2.SetActive(false);
    }

    public void OnContinueClick(SceneObject? go)
    {
        // Taken first: the callback may open the next dialog, with a callback of its own.
        var callback = luaCallBack;
        luaCallBack = null;
        HideDialog();
        callback?.Call();
    }

    /// <summary>The first tap shows the rest of the text, so that no line is dismissed unread.</summary>
    public void OnPanelClick(SceneObject? go)
    {
        if (typeWriteEff.IsTyping)
        {
            typeWriteEff.Finish();
            return;
        }
        isPanelClick = true;
        HideDialog();
    }

    public void SetContent(string text, float showTime)
    {
        MyCoroutine.StopCoroutine(hideAnimation);
        GliskUtils.Stop(Object);
        ShowAnimation(hide: false, text);
    }

    /// <summary>Fades the dialog's text out, or types more of it.</summary>
    public void ShowAnimation(bool hide, string text)
    {
        if (hide)
        {
            GliskUtils.ValueToZero(Object, 0.3f, nameof(OnUpdataAlpha), null);
            return;
        }
        hideAnimation = EngineUtil.GetUniqueName("CombatChatBubbleAnimation");
        MyCoroutine.DispatchService(_CoroutineShowContent(text), Object, hideAnimation);
    }

    public void OnUpdataAlpha(float alpha) => mText.Alpha = alpha;

    public IEnumerator _CoroutineShowContent(string text)
    {
        yield return WaitForMSeconds.New(TypingDelayMs);
        foreach (var character in text)
        {
            var due = Clock.PreciseRealTime + TypingSeconds / text.Length;
            do
                yield return null;
            while (Clock.PreciseRealTime < due);
            mText.Text += character;
        }
    }
}
