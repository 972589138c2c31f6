using System.Collections;
using Vyr.App;
using Vyr.Content;
using Vyr.Tables;
using Vyr.Ui;

namespace Vyr.Tutorial;

/// <summary>The overlay of every guide, in the lobby and in battle: a mask with a hole, dialogs, pointing hands, and the way out.</summary>
public sealed partial class GuideUI : UpdateScript
{
    private const int FarOffScreen = 3000;

    public Panel mPanel = null!;
    public SceneObject mMask = null!;
    public SceneObject skipBtn = null!;
    public Label skipBtnLab = null!;

    /// <summary>Takes all taps and drags while the mask shows.</summary>
    public SceneObject tipCollider = null!;

    public SceneObject guideJoystick = null!;
    public SceneObject guideHandbookBtn = null!;

    /// <summary>For a lesson in a real battle, which has no page of its own for it.</summary>
    public LessonGoal goal = null!;

    public TweenScale? tweenScale;

    /// <summary>Set by <see cref="ShowHandbookBtn"/>; the caller clears it when the page has gone.</summary>
    [NotAuthored] public bool isOpenHandbook;

    [NotAuthored] public bool isAutoOpenHandBook;

    /// <summary>Called when a handbook closes that the guide had opened.</summary>
    [NotAuthored] public Action? closeGuideHandBook;

    [NotAuthored] public ClickCB? mClickCB;
    [NotAuthored] public DragCB? mDragCB;

    /// <summary>Returns whether it accepts the tap, which drops it.</summary>
    public delegate bool ClickCB();

    /// <summary>Returns whether it accepts the drag, which drops it.</summary>
    public delegate bool DragCB();

    public static GuideUI? instance { get => field.OrNull(); private set; }

    public MaskCircle mMaskCircle { get; private set; } = null!;
    public MaskCircle maskCircle => mMaskCircle;

    /// <summary>For scripts: always false, and setting it has no effect.</summary>
    public bool DragOrClick
    {
        get => false;
        set { }
    }

    public static void ShowFrame()
    {
        if (instance == null)
            Create("UIs/Guide/ui_Guide", CUIRoot.instance.OrNull()?.fixedRoot);
    }

    public static void EndFrame() => SceneObject.DestroyNow(instance?.Object);

    /// <summary>Makes a guide screen below the parent, or else in the lobby's interface.</summary>
    internal static void Create(string template, SceneObject? parent)
    {
        if ((parent ?? Scene.Find("UI Root")) is { } root)
            Asset.Instantiate(template, root)?.SetLayer(root.Layer);
        else
            Log.Write(LogLevel.DEBUG, "guide ui create failed");
    }

    /// <summary>The scripts decide where the player goes from here.</summary>
    internal static void Skip() => GameUtil.CallMethod("GuideBattleOperate.OverNewbie", NewbieUnitTest.newbieIndex);

    protected override void WhenCreated()
    {
        if (instance != null)
        {
            Log.Write(LogLevel.ERROR, "{0} 界面被重复加载!", nameof(GuideUI));
            SceneObject.Destroy(Object);
            return;
        }
        // The mask is authored visible, so that its circle exists by now.
        mMaskCircle = mMask.GetOrAdd<MaskCircle>();
        mMaskCircle.SetCenter(FarOffScreen, FarOffScreen);
        OnReuse();
    }

    protected override void WhenDestroyed()
    {
        HideCopy();
        OnCache();
    }

    protected override void EachFrame()
    {
        if (mDragCB != null)
            ReportDrags();
    }

    public void OnReuse()
    {
        instance = this;
        UiEvents.Of(mDialog2Btn).Click.Set(OnContinueClick);
        UiEvents.Of(skipBtn).Click.Set(OnSkipClick);
        UiEvents.Of(tipCollider).Click.Set(OnMaskClick);
        UiEvents.Of(guideHandbookBtn).Click.Set(OnHandbookClick);
        UiEvents.Of(mDialogMask).Click.Set(OnPanelClick);
        mDialog.SetActive(false);
        mDialog2.SetActive(false);
        mMask.SetActive(false);
        skipBtnLab.Text = Language.GetValue("GuideUI_06");
        KeyText.Set(mGoOnText, Language.GetValue("GuideTalent_03"));
    }

    public void OnCache()
    {
        if (instance == this)
            instance = null;
    }

    public void SetPanelDepth(int depth) => mPanel.Depth = depth;

    public void ReverseScale() => tweenScale.OrNull()?.PlayReverse();

    // The mask

    public void EnableMask() => mMask.SetActive(true);

    public void DisableMask()
    {
        mMaskCircle.SetCenter(0, 0);
        mMaskCircle.UpdateAlpha(0);
        mMask.SetActive(false);
    }

    public void SetBoxCollider(bool isOn) => tipCollider.Get<TouchArea>()!.Enabled = isOn;

    public void SetClickCB(ClickCB? handler) => mClickCB = handler;

    public void SetDragCB(DragCB? handler) => mDragCB = handler;

    public void OnMaskClick(SceneObject? go)
    {
        if (mClickCB?.Invoke() == true)
            mClickCB = null;
    }

    public void OnMaskDrag(SceneObject? go, Vector2 delta)
    {
        if (mDragCB?.Invoke() == true)
            mDragCB = null;
    }

    public IEnumerator WaitClick()
    {
        var hasCome = false;
        SetClickCB(() => hasCome = true);
        while (!hasCome)
        {
            EnableMask();
            yield return null;
        }
    }

    public IEnumerator WaitDrag()
    {
        var hasCome = false;
        SetDragCB(() => hasCome = true);
        while (!hasCome)
        {
            EnableMask();
            yield return null;
        }
    }

    /// <summary>A drag step lets the finger through to the control, so the mask's own events would never tell of it.</summary>
    private void ReportDrags()
    {
        for (var i = 0; i < UiCamera.AllTouches.Count; i++)
        {
            var touch = UiCamera.AllTouches[i];
            if (!touch.IsDragging)
                continue;
            UiCamera.CurrentTouch = touch;
            OnMaskDrag(tipCollider, touch.Delta);
            UiCamera.CurrentTouch = null;
        }
    }

    // Skipping and the handbook

    public void ShowDisableBtn() => skipBtn.SetActive(true);

    public void DisableSkipBtn() => skipBtn.SetActive(false);

    public void OnSkipClick(SceneObject? go) => Skip();

    public void StopNewbieBehaviour()
    {
        if (NewbieBehaviourMgr.Instance is { } tasks)
            tasks.isStart = false;
    }

    public void ShowHandbookBtn(int typeId, int guideId)
    {
        if (isOpenHandbook)
            return;
        guideHandbookBtn.SetActive(true);
        CUIGuideHandbook.ShowFrame(null, null, typeId, guideId);
        CUIGuideHandbook.instance?.ShowClickItem(typeId, guideId);
        isOpenHandbook = true;
        isAutoOpenHandBook = true;
    }

    public void OnHandbookClick(SceneObject? go)
    {
        // The first tutorial opens it at the controls, the second at the modes. The guide battle may come before either has run.
        CUIGuideHandbook.ShowFrame(null, null, Math.Max(NewbieUnitTest.newbieIndex, 1), 0);
        isAutoOpenHandBook = false;
    }
}
