/*
 * Connects the sticks and skill buttons of a control page to the on-screen input device and
 * follows the local hero's actions. FindControls must run first, as it collects the controls that
 * Active wires and Hide resets. BindHero then supplies the hero's skills and listens for its
 * actions and for mecha triggers around it. Three groups of subscriptions with different lifetimes
 * let the page, the hero and the aim stick be reconnected separately. Death, the world map and the
 * end of a round make the page let go of what the player holds.
 */
using Vyr.App;
using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Map;
using Vyr.Controls;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>
/// What the control pages on foot and in a mecha share: they wire sticks and skill buttons to the on-screen input device, and hold no input
/// logic themselves. Showing a page that is already shown wires nothing twice.
/// </summary>
public abstract partial class JoyStickPage : CUIPage
{
    public LeftJoystick leftJoystick = null!;

    /// <summary>A second movement stick, on the first one's no-move area.</summary>
    public LeftJoystick leftSpecialJoystick = null!;

    public RightJoystick rightJoystick = null!;

    /// <summary>The mecha's trigger that the fighter stands in.</summary>
    protected MapEntityCtrl? m_CurMechaTrigger;

    /// <summary>Ends when the page hides.</summary>
    protected readonly Subscriptions listeners = new();

    /// <summary>Ends with the page, or when the local hero is replaced.</summary>
    protected readonly Subscriptions heroListeners = new();

    /// <summary>Apart from the others, because a lesson connects and disconnects the aim stick.</summary>
    protected readonly Subscriptions aimListeners = new();

    /// <summary>
    /// Filled by FindSkillButton. A button in this list is wired by Active and reset by Hide, on
    /// death, on opening the map and at the end of a round.
    /// </summary>
    protected readonly List<SkillBtnItemRender> skillButtons = [];

    protected JoyStickPage(string template) : base(UIType.Fixed, UIMode.NoNeedBack, UICollider.None) => uiPath = template;

    public SkillBtnItemRender m_MainSkillCtrl { get; private set; } = null!;
    public SkillBtnItemRender m_SubSkillCtrl { get; private set; } = null!;

    /// <summary>The roll.</summary>
    public SkillBtnItemRender m_SubSkillTwoCtrl { get; private set; } = null!;

    protected static PlayerJoystickInput InputDevice => PlayerInputAdapter.GetInstance().GetJoystickInput();

    /// <param name="controls">The group that holds the aim stick and the skill buttons.</param>
    protected void FindControls(SceneObject go, SceneObject controls)
    {
        leftJoystick = go.Find("LeftJoystick")!.Get<LeftJoystick>()!;
        leftSpecialJoystick = go.Find("LeftJoystick/NoMoveArea")!.Get<LeftJoystick>()!;
        rightJoystick = controls.Find("RightJoystick")!.Get<RightJoystick>()!;
        // Emptied first, so a second search does not list a button twice. A page with further
        // skill buttons has to add them after this call.
        skillButtons.Clear();
        m_SubSkillCtrl = FindSkillButton(controls, "SubSkillItem");
        m_MainSkillCtrl = FindSkillButton(controls, "MainSkillItem");
        m_SubSkillTwoCtrl = FindSkillButton(controls, "SubSkillTwoItem");
        FindAimGuide(go);
    }

    protected SkillBtnItemRender FindSkillButton(SceneObject controls, string name)
    {
        var button = controls.Find(name)!.Get<SkillBtnItemRender>()!;
        skillButtons.Add(button);
        return button;
    }

    /// <summary>
    /// Adds a handler at each call, so a second call for the same button would make one click act
    /// twice.
    /// </summary>
    protected static Button SetUpButton(SceneObject button, string textKey, Action<SceneObject> onClick)
    {
        button.Find("Content")!.Get<Label>()!.Text = Language.GetValue(textKey);
        UiEvents.Of(button).Click.Add(onClick);
        return button.Get<Button>()!;
    }

    public override void Active()
    {
        base.Active();
        listeners.Clear();
        WireControls();
        rightJoystick.IsNewBieMode = BattleDataMgr.NewbieEnemyLockUsed;
        // A saved count of 5 or more can show the gesture at once, which needs the objects found
        // by FindControls.
        LoadAimCount();
        listeners.Add(Model.instance().OpenWorldMap, onOpenWorldMap);
        listeners.Add(Model.instance().BattleRoundEnd, onBattleRoundEnd);
        listeners.Add(SystemSettings.instance.ChangeNewbieEnemyLock, onNewbieAimChangeHandler);
        if (BattleDataMgr.instance is { } battle)
            listeners.Add(battle.ChangeHeroTrigger, handleChangeHero);
        // Called by hand to narrow the mode set above to the fights that allow it; the argument is
        // not used here, though an override may read it.
        onNewbieAimChangeHandler(false);
    }

    public override void Hide()
    {
        base.Hide();
        // A destroyed page has no controls left to reset, but its subscriptions must still end
        // below.
        if (gameObject.IsAlive())
        {
            foreach (var button in skillButtons)
                button.Reset();
            // Comes before the subscriptions are cleared, so that a stop raised by the release can
            // still reach the device.
            ReleaseSticks();
        }
        listeners.Clear();
        aimListeners.Clear();
        heroListeners.Clear();
    }

    private void WireControls()
    {
        var device = InputDevice;
        foreach (var button in skillButtons)
        {
            // Not kept in listeners, so Hide leaves this handler in place and the next Active sets
            // it again.
            button.BtnClickHandler.Set(device.CastSkill);
            listeners.Add(button.onJoystickStart, device.skillJoystickStart);
            listeners.Add(button.onJoystickMove, device.skillJoystickMove);
            listeners.Add(button.onJoystickStop, device.skillJoystickStop);
            listeners.Add(button.onJoystickCancel, device.skillJoystickCancel);
        }
        // Both movement sticks feed the same three handlers of the device.
        foreach (var stick in new[] { leftJoystick, leftSpecialJoystick })
        {
            listeners.Add(stick.onStart, device.leftJoystickStart);
            listeners.Add(stick.onMove, device.leftJoystickMove);
            listeners.Add(stick.onStop, device.leftJoystickStop);
        }
        WireAimStick();
    }

    protected void WireAimStick()
    {
        var device = InputDevice;
        // Lets a lesson call this again to reconnect the stick without doubling its events.
        aimListeners.Clear();
        aimListeners.Add(rightJoystick.onStart, device.rightJoystickStart);
        aimListeners.Add(rightJoystick.onMove, device.rightJoystickMove);
        aimListeners.Add(rightJoystick.onStop, device.rightJoystickStop);
        aimListeners.Add(rightJoystick.onCancel, device.rightJoystickCancel);
        aimListeners.Add(rightJoystick.onStartFire, device.rightJoystickEnterRange);
        aimListeners.Add(rightJoystick.onStopFire, device.rightJoystickLeaveRange);
    }

    /// <summary>
    /// Active does not call this, and Hide ends the subscriptions made here, so the hero has to be
    /// bound again each time the page is shown.
    /// </summary>
    protected void BindHero(BattleHero hero)
    {
        heroListeners.Clear();
        m_SubSkillCtrl.Data = hero.SubSkill;
        m_MainSkillCtrl.Data = hero.CurrentSkill;
        m_SubSkillTwoCtrl.Data = hero.SubSkillTwo;
        heroListeners.Add(hero.ActionHandler, handleAction);
        // Without an agent there are no trigger events to follow, and m_CurMechaTrigger keeps its
        // value.
        if (hero.AgentHumanCtrl is not { } agent)
            return;
        heroListeners.Add(agent.OnTriggerEnterTrigger, handleEnterMapEntity);
        heroListeners.Add(agent.OnTriggerLeaveTrigger, handleLeaveMapEntity);
        // The hero may already stand in a trigger, for which no enter event will come. The last
        // match is taken; with none, null clears what the former hero left.
        SetMechaTrigger(agent.TriggersAround.LastOrDefault(HoldsMecha));
    }

    protected abstract void handleChangeHero(BattleHero? preHero);

    protected virtual void SetMechaTrigger(MapEntityCtrl? trigger) => m_CurMechaTrigger = trigger;

    private void handleEnterMapEntity(MapEntityCtrl entity)
    {
        if (HoldsMecha(entity))
            SetMechaTrigger(entity);
    }

    private void handleLeaveMapEntity(MapEntityCtrl entity)
    {
        if (HoldsMecha(entity))
            SetMechaTrigger(null);
    }

    /// <summary>
    /// An entity that is null or has no logical data counts as holding no mecha.
    /// </summary>
    private static bool HoldsMecha(MapEntityCtrl? entity) => entity?.logicalEntityData?.TriggerType == TRIGGER_TYPE.Mecha;

    protected void onDiscardMecha(SceneObject go)
    {
        m_CurMechaTrigger = null;
        InputDevice.discardMecha();
    }

    private void handleAction(AgentAction? action)
    {
        // The player may still be holding a stick when the hero dies, so the controls are let go
        // here. Other actions go to the aim guide, where null matches no case.
        if (action is AgentActionDeath or AgentActionFakeDeath)
            resetJoystickStatus();
        else
            FollowAimGuide(action);
    }

    /// <summary>
    /// Ignores status and reads the setting afresh: it must be on and the fight must be one of the
    /// two modes named. With the setting on in a TangledFight, the result is still false.
    /// </summary>
    protected virtual void onNewbieAimChangeHandler(bool status) => rightJoystick.IsNewBieMode = BattleDataMgr.NewbieEnemyLockUsed
        && BattleDataMgr.battleRoomData?.FightTypeMode is FightMode.NewcomerTangledFight or FightMode.NewbieTeamBattle;

    private void onOpenWorldMap() => resetJoystickStatus();

    private void onBattleRoundEnd(byte winCamp) => resetJoystickStatus();

    private void resetJoystickStatus()
    {
        foreach (var button in skillButtons)
            button.ResetStatus();
        ReleaseSticks();
    }

    private void ReleaseSticks()
    {
        leftJoystick.ReleaseThumb();
        rightJoystick.ReleaseThumb();
    }
}
