using System.Collections;
using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Net;
using Vyr.Lobby;
using Vyr.Rendering;
using Vyr.Tutorial;

namespace Vyr.Ui;

/// <summary>The page that every battle has: kill feed, kill titles, count-downs, the network delay and the buff strip.</summary>
public sealed partial class CUIBattleCommonInfo() : HudPage(UIType.Fixed, UIMode.DoNothing, UICollider.Normal, "UI_BattleCommonInfo")
{
    private const string CountDownRoutine = "CountDownTime";

    /// <summary>The second of the count-down at which the mode's banner slides in. A shorter count-down begins with it.</summary>
    private const int StartTipsSecond = 8;

    private const int CountedSeconds = 3;

    private const int delayTotalCount = 30, FairDelayMs = 50, PoorDelayMs = 100, MaxShownDelayMs = 999;

    private static readonly Color colorRed = Color.FromBytes(255, 90, 90);
    private static readonly Color colorGreen = Color.FromBytes(112, 223, 68), colorYellow = Color.FromBytes(222, 187, 67);

    private SceneObject startTip = null!, countDownEffect = null!;
    private UiRect roundPlace = null!, relivePlace = null!;
    private Label countDownLabel = null!, delayLabel = null!;
    private Sprite delayIcon = null!, startTipsModeNameImg = null!, startTipsCampNameImg = null!;
    private TweenPosition startTipsTween = null!;
    private BuffActiveCtrl m_BuffActiveCtrl = null!;
    private int delayTotalTime, delayCount;
    private double lastGo = double.NegativeInfinity;

    public override void Awake(SceneObject go)
    {
        tileWordShowTimer = Child<CUIShowTimer>("TitleWord");
        killWordShowTimer = Child<CUIShowTimer>("KillWord");
        Translate("DeathWord/DeathWordTxt", "CUIBattleInfo_YouDeathStr");
        startTip = Child("Go");
        countDownLabel = Child<Label>("CountDownLabel");
        countDownEffect = Child("CountDownLabel/UI_effect_fighting_countdown");
        roundPlace = Child<UiRect>("RoundCountDown");
        relivePlace = Child<UiRect>("ReliveCountDown");
        delayIcon = Child<Sprite>("Delay/DelayIcon");
        delayLabel = Child<Label>("Delay/DelayTxt");
        startTipsTween = Child<TweenPosition>("BattleStartTips/BattleStartTipsInfo");
        startTipsModeNameImg = Child<Sprite>("BattleStartTips/BattleStartTipsInfo/ModeName");
        startTipsCampNameImg = Child<Sprite>("BattleStartTips/BattleStartTipsInfo/CampName");
        m_BuffActiveCtrl = Child<BuffActiveCtrl>("Buff");
        CreateNormalPool();
        NewbieBasicData.Instance().BuffPosition = m_BuffActiveCtrl.Object.Position;
    }

    public override void Active()
    {
        base.Active();
        ResetFeed();
        ResetTitles();
        FixDataInited();
        var model = Model.instance();
        ListenToFrames(OnUpdate);
        Listen(model.DelayTime, ShowDelayTime);
        Listen(model.BattleInfo, ShowBattleInfo);
        Listen(model.ShowTitleWord, SaveTitleWord);
        Listen(model.ShowBattleMessage, ShowBattleMessage);
        Listen(model.ChangeCurrentAreaStatus, ChangeResPointStatus);
        if (HudRoom.CountDownLeftMs / 1000 is > 0 and var seconds)
            ShowBattleInfo(seconds, CountDownType.normalCountDown);
        FollowHero();
    }

    protected override void registerHeroRelated(BattleHero hero)
    {
        ListenToHero(hero.ActionHandler, HandleAction);
        m_BuffActiveCtrl.data = hero.GetBuffList();
        ListenToHero(hero.SkillBuffEffectActiveTrigger, m_BuffActiveCtrl.BuffActiveHandler);
        ListenToHero(hero.SkillBuffEffectDeactiveTrigger, m_BuffActiveCtrl.BuffDeactiveHandler);
    }

    private void HandleAction(AgentAction action)
    {
        if (action is not AgentActionRoundStart)
            return;
        ShowBattleInfo(0, CountDownType.normalCountDown);
        onBattleRoundStart();
    }

    private void onBattleRoundStart() => startTipsTween.PlayReverse();

    private void OnUpdate()
    {
        if (BattleDataMgr.instance is { HasRecievedBattleResult: true })
            return;
        StepTitles();
        StepFeed();
        // A server that says nothing brings no samples either.
        if (RakNetManager.Silence > MaxShownDelayMs)
            ShowDelay(RakNetManager.Silence);
    }

    /// <summary>Starts a count-down of whole seconds, or ends the running one with 0.</summary>
    public void ShowBattleInfo(int _num, CountDownType countDownType_)
    {
        countDownLabel.Object.SetActive(_num > 0);
        // A respawn's own routine is about to show "Go", or has just done so.
        if (_num <= 0 && countDownType_ == CountDownType.reliveCountDown)
            return;
        MyCoroutine.StopCoroutine(CountDownRoutine);
        startTip.SetActive(false);
        if (_num > 0 || countDownType_ == CountDownType.normalCountDown)
            MyCoroutine.DispatchService(CountDownTime(_num, countDownType_), delayLabel.Object, CountDownRoutine);
    }

    private IEnumerator CountDownTime(int countMax, CountDownType kind)
    {
        var place = kind == CountDownType.normalCountDown ? roundPlace : relivePlace;
        countDownLabel.AnchorTop = startTip.Get<Sprite>()!.AnchorTop = place.AnchorTop;
        for (var countDown = countMax; countDown >= 1; countDown--)
        {
            if (countDown == Math.Min(countMax, StartTipsSecond) && kind == CountDownType.normalCountDown)
                ShowBattleStartTips();
            countDownLabel.Text = countDown.ToString();
            countDownEffect.SetActive(true);
            if (countDown <= CountedSeconds)
                UIAudioManager.Instance?.PlaySound("ui_count");
            yield return new WaitSeconds(1);
            countDownEffect.SetActive(false);
        }
        countDownLabel.Object.SetActive(false);
        startTip.SetActive(true);
        SoundGo();
        yield return new WaitSeconds(1);
        startTip.SetActive(false);
    }

    /// <summary>The count-down may end by itself just before the room ends it.</summary>
    private void SoundGo()
    {
        if (Clock.PreciseRealTime - lastGo > 1)
            UIAudioManager.Instance?.PlaySound("ui_ready");
        lastGo = Clock.PreciseRealTime;
    }

    private void ShowBattleStartTips()
    {
        var mode = HudRoom.Mode;
        if (mode is BattleMode.NewbieGuide or BattleMode.NewbieGuide2)
            return;
        startTipsCampNameImg.Object.SetActive(mode == BattleMode.RoomBombMode);
        if (mode == BattleMode.RoomBombMode)
        {
            var attacks = LocalHero?.campId == BattleDataMgr.instance?.roomBombData?.BombCamp;
            startTipsCampNameImg.SpriteName = attacks ? "BattleTipsCamp_1" : "BattleTipsCamp_2";
            startTipsCampNameImg.MakePixelPerfect();
        }
        var brawl = BattleDataMgr.battleRoomData?.BrawlMapConfig;
        if (brawl != null)
            mode = BattleMode.None;
        else if (mode == BattleMode.NewbieMode)
            mode = BattleMode.IOMode;
        startTipsModeNameImg.SpriteName = $"BattleTips_{(int)mode}";
        startTipsTween.Object.Find("Title")?.Get<Label>()?.Text = brawl?.Name ?? HudRoom.Map?.ModeName ?? "";
        startTipsTween.PlayForward();
    }

    /// <summary>Gathers samples; the signal after the last one shows their average.</summary>
    public void ShowDelayTime()
    {
        if (delayCount <= delayTotalCount)
        {
            delayCount++;
            delayTotalTime += RakNetManager.recievDelayTime;
            return;
        }
        ShowDelay(delayTotalTime / delayCount);
        delayTotalTime = 0;
        delayCount = 0;
    }

    private void ShowDelay(int ms)
    {
        delayLabel.Text = $"{Math.Min(ms, MaxShownDelayMs)}ms";
        (delayIcon.SpriteName, delayLabel.Color) = ms switch
        {
            < FairDelayMs => ("UI_Main_WiFi_01", colorGreen),
            < PoorDelayMs => ("UI_Main_WiFi_02", colorYellow),
            _ => ("UI_Main_WiFi_03", colorRed),
        };
    }
}
