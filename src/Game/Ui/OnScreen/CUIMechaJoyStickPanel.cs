using System.Globalization;
using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Controls;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>
/// The controls of a mecha: no grenade, and after a while a button to leave it. It closes itself when it finds a fighter on foot.
/// </summary>
public sealed class CUIMechaJoyStickPanel() : JoyStickPage("UIs/GamePlayUI/UI_MechaJoyStick")
{
    private const int mechaId = 500101;
    private const string mechaAimSprite = "Main_icon_mechafightaim";
    private const string mechaFightSprite = "Main_icon_mechafighting";

    /// <summary>Whole seconds of riding before the mecha can be left.</summary>
    private int globalDiscardTime;

    /// <summary>Seconds ridden.</summary>
    private float durationTimeTemp;

    private bool isShowDiscardBtn;

    /// <summary>The page of this battle, shown or not.</summary>
    public static CUIMechaJoyStickPanel? instance { get => field is { gameObject.IsDestroyed: false } ? field : null; private set; }

    public Button m_DiscardMechaBtn { get; private set; } = null!;

    /// <summary>How long a ride lasts, by the mecha's row.</summary>
    public int totalDurationTime { get; private set; }

    public override void Awake(SceneObject go)
    {
        base.Awake(go);
        instance = this;
        var delayMs = GlobalVarCfgMgr.instance.GetConfig("VEHICLE_DESTROY_DELAY_TIME")?.VString ?? "0";
        globalDiscardTime = int.Parse(delayMs, CultureInfo.InvariantCulture) / 1000;
        totalDurationTime = HeroCfgMgr.instance.GetConfig(mechaId)?.VehicleTime ?? 0;
        var corner = go.Find("RightControl")!;
        FindControls(go, corner);
        rightJoystick.aimSprite = mechaAimSprite;
        rightJoystick.fightingSprite = mechaFightSprite;
        rightJoystick.joyStickType = RightJoystick.AimType;
        m_DiscardMechaBtn = SetUpButton(go.Find("RightControl/DiscardMechaBtn")!, "Mecha_Bomb", onDiscardMecha);
    }

    public override void Active()
    {
        base.Active();
        if (CUIRoot.instance is { } root)
        {
            root.OnUpdate -= onUpate;
            root.OnUpdate += onUpate;
        }
        registerHeroRelated();
    }

    public override void Hide()
    {
        base.Hide();
        CUIRoot.instance?.OnUpdate -= onUpate;
    }

    private void registerHeroRelated()
    {
        if (BattleDataMgr.GetBattleHero() is not { } hero || CloseWhenOnFoot())
            return;
        m_DiscardMechaBtn.Object.SetActive(false);
        BindHero(hero);
        if (hero is not { HeroType: E_HeroType.Mecha, DurationTime: [var ridden, ..] })
            return;
        isShowDiscardBtn = false;
        durationTimeTemp = ridden;
    }

    protected override void handleChangeHero(BattleHero? preHero)
    {
        CloseWhenOnFoot();
        heroListeners.Clear();
    }

    private static bool CloseWhenOnFoot()
    {
        var isOnFoot = BattleDataMgr.GetBattleHero()?.HeroType == E_HeroType.Normal;
        if (isOnFoot)
            ClosePage<CUIMechaJoyStickPanel>();
        return isOnFoot;
    }

    private void onUpate()
    {
        if (isShowDiscardBtn)
            return;
        if (durationTimeTemp <= globalDiscardTime)
            durationTimeTemp += Clock.FrameTime;
        else
            m_DiscardMechaBtn.Object.SetActive(isShowDiscardBtn = true);
    }
}
