using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Map;
using Vyr.Content;
using Vyr.Rendering;
using Vyr.Tables;
using Vyr.Ui;
using Effect = Vyr.Tutorial.NewbieBattleTipsEffectId;

namespace Vyr.Tutorial;

/// <summary>A tutorial's page: the lesson's goal, and a tip for each new thing, shown once, when the player meets it.</summary>
public sealed partial class NewbieBattleShow() : HudPage(UIType.Fixed, UIMode.NeedBack, UICollider.Normal, "UI_NewBieShowTips")
{
    // Rows of the guide table.
    private const int LevelUpTip = 4011, ExperienceTip = 4012, PlantTip = 4014, DefuseTip = 4015;

    /// <summary>The level at which a player who has chosen no talent is reminded.</summary>
    private const int ReminderLevel = 3;

    /// <summary>Metres.</summary>
    private const float MarkerLift = 0.2f;

    private static readonly Tip[] Tips =
    [
        new(4001, NewbieBasicData.drums, Effect.drums, [850000]),
        new(4002, NewbieBasicData.fireLock, Effect.firelock, [850003]),
        new(4003, NewbieBasicData.gas, Effect.gas, [850017]),
        new(4004, NewbieBasicData.mine, Effect.mine, [850002]),
        new(4005, NewbieBasicData.medicalBox, Effect.medicalBox, [850028]),
        new(4006, NewbieBasicData.grenadeBox, Effect.grenadeBox, [850027]),
        new(4007, NewbieBasicData.normalBox, Effect.normalBox, [850001]),
        new(4008, NewbieBasicData.tent, Effect.tent, [880010]),
        new(4010, NewbieBasicData.generator, Effect.generator, [850004, 850010, 850021, 850022]),
        new(4013, NewbieBasicData.sand, Effect.sand, [852005]),
        new(LevelUpTip, NewbieBasicData.levelUp, null, []),
        new(ExperienceTip, NewbieBasicData.expUpdateTips, null, []),
    ];

    private SceneObject tips = null!;
    private Label tipsContent = null!;
    private bool isBattleStart;

    /// <summary>The tip that shows; null for none, and for the bomb's, which come again and again.</summary>
    private Tip? shownTip;

    /// <summary>What the tip is about, and the marker above it.</summary>
    private MapEntity? curItem;

    private SceneObject? curItemEffect;

    private bool isReadyGuideLevel;
    private bool isChoiceIOTalent;

    /// <summary>Null unless the page is shown.</summary>
    public static NewbieBattleShow? instance { get => field is { gameObject.IsDestroyed: false } ? field : null; private set; }

    public LessonGoal Goal { get; private set; } = null!;

    public override void Awake(SceneObject go)
    {
        base.Awake(go);
        tips = Child("Tips");
        tipsContent = Child<Label>("Tips/Content");
        Goal = Child<LessonGoal>("Goal");
        tips.SetActive(false);
        FindBeams();
        isBattleStart = BattleDataMgr.instance is { battleTime: not 0 };
    }

    public override void Active()
    {
        base.Active();
        instance = this;
        ListenToFrames(OnUpdate);
        Listen(NewbieBattleDataMgr.Instance.NewbieStart, () => isBattleStart = true);
        FollowHero();
    }

    public override void Hide()
    {
        base.Hide();
        instance = null;
        SceneObject.Destroy(curItemEffect);
    }

    /// <summary>Does nothing while another tip shows, and for a tip that has been shown.</summary>
    /// <param name="id">A trigger id.</param>
    public void ShowMapEntityTips(int id, MapEntity? entity)
    {
        if (shownTip != null || entity?.renderCtrl == null)
            return;
        if (Array.Find(Tips, tip => tip.TriggerIds.Contains(id)) is not { } found || HasShown(found.Key))
            return;
        curItem = entity;
        ShowNewbieTips(found.Id);
    }

    /// <param name="type_">A row of the guide table.</param>
    public void ShowNewbieTips(int type_)
    {
        ShowText(type_);
        shownTip = Array.Find(Tips, tip => tip.Id == type_);
        if (shownTip?.Marker is not { } marker || curItem?.model is not { } model)
            return;

        // Beside the model, not below it: the model goes back to a pool.
        SceneObject.Destroy(curItemEffect);
        curItemEffect = Asset.Instantiate(PrefabHelper.EffectPath(PrefabHelper.GetPrefabNameByPerformanceId((int)marker)), null);
        curItemEffect?.Position = model.Position with { Y = MarkerLift };
    }

    public void ShowPutRoomBombTips() => ShowText(PlantTip);

    public void ShowDigRoomBombTips() => ShowText(DefuseTip);

    public void HideNewbieTips()
    {
        tips.SetActive(false);
        SceneObject.Destroy(curItemEffect);
        curItemEffect = null;
        curItem = null;
        if (shownTip == null)
            return;
        if (shownTip.Id == LevelUpTip)
            isReadyGuideLevel = false;
        FinishState(shownTip.Key);
        shownTip = null;
    }

    public void FinishState(string guideItemName_) => NewbieBasicData.Instance().SetGuideItemFinishState(guideItemName_);

    protected override void registerHeroRelated(BattleHero hero)
    {
        ListenToHero(hero.ActionHandler, OnHeroAction);
        ListenToHero(hero.SkillBuffEffectActiveTrigger, OnHeroBuff);
    }

    private static bool HasShown(string key) => NewbieBasicData.Instance().CheckFinish(key);

    private void ShowText(int guideId)
    {
        tips.SetActive(true);
        KeyText.Set(tipsContent, GuideCfgMgr.instance.GetConfig(guideId)?.StepIntro ?? "");
    }

    private void OnUpdate()
    {
        if (!isBattleStart)
            return;
        LandBeam();
        if (shownTip != null && curItem == null)
            return;
        if (curItem is { renderCtrl: null })
            HideNewbieTips();
        else if (isReadyGuideLevel && shownTip?.Id != LevelUpTip && !HasShown(NewbieBasicData.levelUp))
            ShowNewbieTips(LevelUpTip);
    }

    private void OnHeroAction(AgentAction action)
    {
        switch (action)
        {
            case AgentActionPickup { PickupItem.configData.ItemType: (int)ItemType.Grenade }:
                FlyGrenade();
                break;
            case AgentActionIOChoiceTalent:
                if (shownTip?.Id == LevelUpTip)
                    HideNewbieTips();
                isChoiceIOTalent |= FlyTalent();
                break;
            case AgentActionExpUpdate:
                FlyExperience();
                if (shownTip == null && !HasShown(NewbieBasicData.expUpdateTips))
                    ShowNewbieTips(ExperienceTip);
                break;
            case AgentActionRoundStart:
                isBattleStart = true;
                break;
            case AgentActionLevelUpdate { CurrentLevel: >= ReminderLevel }:
                isReadyGuideLevel |= !isChoiceIOTalent;
                break;
        }
    }

    private sealed record Tip(int Id, string Key, Effect? Marker, int[] TriggerIds);
}

/// <summary>The performances of the markers that hover over what a tip is about.</summary>
public enum NewbieBattleTipsEffectId
{
    drums = 210601,
    firelock,
    gas,
    mine,
    medicalBox,
    grenadeBox,
    normalBox,
    tent,
    generator = 210618,
    sand,
}
