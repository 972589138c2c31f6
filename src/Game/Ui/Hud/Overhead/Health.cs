using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Lobby;
using Vyr.Rendering;

namespace Vyr.Ui;

/// <summary>The part of a fighter's agent that borrows an HP bar, keeps it over the fighter's head and decides whether it shows.</summary>
[Rank(AfterFrame = AfterFrameRank.Overhead)]
public sealed partial class Health : CBehaviourBase, IHealthBar
{
    /// <summary>The bar's offset from the fighter's feet, in world units of the UI camera.</summary>
    private const float BarOffsetX = 0.05f, BarOffsetPerMetre = 1 / 9f;

    /// <summary>In a crowd the player's own bar lies on top.</summary>
    private const int BarDepth = 1, OwnBarDepth = 2;

    private const float OwnBarScale = 1.2f;

    [NotAuthored] public float health = 100, maxHealth = 100;
    [NotAuthored] public bool invincible;

    /// <summary>Freezes the bar's place and visibility until the next respawn.</summary>
    [NotAuthored] public bool hide;

    private readonly Subscriptions subscriptions = new();
    private readonly List<FlyTextCtrl> flyTexts = [];
    private Agent owner = null!;
    private SceneObject? hpBar;
    private BloodBarCtrl? bloodBarCtrl;
    private float characterHeight = 2;
    private bool isShow, isBoss;

    /// <summary>The parent of the fighter's fly texts.</summary>
    public SceneObject? flyTextBar => hpBar.OrNull();

    public bool IsFull => health >= maxHealth;

    public BaseObject? data
    {
        get;
        set
        {
            field = value;
            commitData();
        }
    }

    public bool dead
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            refreshActiveStatus();
        }
    }

    private BattleCharacterBase? Fighter => data as BattleCharacterBase;
    private BloodBarCtrl? Bar => bloodBarCtrl.OrNull();

    protected override void WhenCreated() => owner = Get<Agent>()!;

    // Bosses are destroyed without being recycled, and the account's signals outlive the battle.
    protected override void WhenDestroyed() => Recycle();

    protected override void AfterFrame() => SetHPBar();

    public override void Activate()
    {
        subscriptions.Clear();
        if (!hpBar.IsAlive())
            BorrowBar();
        data = owner.agentLogicData;
        characterHeight = owner.AgentHeight;
        SetHPBar();
        if (Fighter is not { } fighter)
            return;

        subscriptions.Add(owner.OnHideEvent, HideEvent);
        subscriptions.Add(fighter.ActionHandler, HandleActoin);
        subscriptions.Add(Model.instance().BattleRoundEnd, onBattleRoundEnd);
        subscriptions.Add(Model.instance().RoomBombStatusUpdate, updateShowRoomBombOwner);
        subscriptions.Add(fighter.HPChangeTrigger, HandleHP);
        subscriptions.Add(fighter.SkillBuffEffectActiveTrigger, handleSkillBuffEffectActive);
        subscriptions.Add(fighter.SkillBuffEffectDeactiveTrigger, handleSkillBuffEffectDeactive);
        updateShowRoomBombOwner(BattleDataMgr.instance?.roomBombData);
        if (owner.IsOwner)
            SetBlinded(fighter.CheckHasBuffByEffectType(SkillEffectType.Blind));
    }

    public override void Recycle()
    {
        Bar?.Forget();
        bloodBarCtrl = null;
        if (hpBar.IsAlive())
        {
            recycleFlyText();
            BattleDataMgr.instance?.cache?.ReturnHpBar(hpBar);
        }
        hpBar = null;
        subscriptions.Clear();
        if (isBlinded)
            SetBlinded(false);
        data = null;
    }

    private void BorrowBar()
    {
        hpBar = BattleDataMgr.instance?.cache?.GetHpBarFromPool();
        if (hpBar == null)
            return;
        if (CUIRoot.instance.OrNull()?.HealthBarRoot.OrNull() is { } layer)
        {
            hpBar.SetParent(layer, keepWorld: false);
            Utils.ResetTransformation(hpBar);
            hpBar.SetLayer(layer.Layer);
        }
        hpBar.Get<Panel>()?.Depth = owner.IsOwner ? OwnBarDepth : BarDepth;
        bloodBarCtrl = hpBar.Find("CharacterInfoBar")?.Get<BloodBarCtrl>();
        if (bloodBarCtrl == null)
            return;
        bloodBarCtrl.Object.LocalScale = new(owner.IsOwner ? OwnBarScale : 1);
        bloodBarCtrl.Object.SetActive(true);
        bloodBarCtrl.floatNumberObj.SetActive(true);
        isShow = true;
        hpBar.SetActive(true);
    }

    private void commitData()
    {
        if (Fighter is not { } fighter)
            return;
        health = fighter.health;
        dead = fighter.IsDead;
        maxHealth = fighter.CHp;
        isBoss = HudRoom.IsBoss(fighter);
        if (Bar is not { } bar)
            return;
        bar.data = fighter;
        if (!isBoss)
            return;
        // The boss's health has a page of its own; only its numbers show here.
        bar.Object.SetActive(false);
        bar.floatNumberObj.SetActive(true);
    }

    private void refreshActiveStatus()
    {
        if (dead)
            recycleFlyText();
        Bar?.Object.SetActive(false);
        isShow = false;
    }

    private void recycleFlyText()
    {
        if (!hpBar.IsAlive())
            return;
        flyTexts.Clear();
        hpBar.GetAllInChildren(flyTexts, includeInactive: true);
        foreach (var text in flyTexts)
            BattleDataMgr.instance?.cache?.ReturnFlyText(text.Object);
    }

    private void SetHPBar()
    {
        if (hide || !hpBar.IsAlive() || Camera.Main is not { } camera || UiCamera.For(hpBar.Layer) is not { } uiCamera)
            return;
        var viewport = camera.WorldToViewport(Object.Position);
        var isInView = viewport is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 };
        if (isInView)
        {
            var pixel = camera.ViewportToScreen(viewport);
            // Whole pixels keep the name's letters sharp, and spare the layout while the fighter stands still.
            var feet = uiCamera.ScreenToWorld(new(MathF.Round(pixel.X), MathF.Round(pixel.Y)));
            var head = feet + new Vector3(BarOffsetX, characterHeight * BarOffsetPerMetre, 0);
            var place = (hpBar.Parent?.ToLocal(head) ?? head) with { Z = 0 };
            if (place != hpBar.LocalPosition)
                hpBar.LocalPosition = place;
        }

        var isVisible = isInView && checkVisiblity();
        isShow |= isVisible;
        if (Bar is not { } bar || bar.Object.ActiveSelf == isVisible)
            return;
        bar.Object.SetActive(isVisible);
        bar.floatNumberObj.SetActive(isVisible);
    }

    private bool checkVisiblity()
    {
        if (dead || isBoss || BossSceneCamera.Playing != null || Fighter is not { } fighter)
            return false;
        Frustum.SetupCamera(GameCamera.Instance, Frustum.CameraFar);
        if (Frustum.PointInFrustum(Object.Position) == Frustum.E_Location.Outside)
            return false;
        return !fighter.IsEnemy || !fighter.IsInvisible && (!owner.IsInHideZone || owner.IsExposed);
    }
}
