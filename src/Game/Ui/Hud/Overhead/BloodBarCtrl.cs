using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Map;

namespace Vyr.Ui;

/// <summary>Draws one overhead bar: name, hero or level, health in segments, shield and the trail of the last hit.</summary>
public sealed partial class BloodBarCtrl : Component
{
    private const int HealthPerSegment = 100;

    // A tint without any red would turn the picture grey.
    private static readonly Color red = new(1, 0, 0), blue = Color.FromBytes(1, 150, 255);
    private static readonly Color[] teamColors =
        [blue, Color.FromBytes(255, 55, 255), Color.FromBytes(55, 255, 0), Color.FromBytes(255, 25, 0)];

    // Paler than the bars: small letters in a saturated colour sink into their dark outline.
    private static readonly Color EnemyName = Color.Hex("FFC2BC"), OwnName = Color.Hex("C4F7CE"), AllyName = Color.Hex("C0E6FF");

    public SceneObject levelObj = null!, eyeObj = null!, floatNumberObj = null!;
    public Label levelTxt = null!, nameLabel = null!;
    public Sprite heroSign = null!, roomBombFlg = null!;
    public TextureWidget heroEffect = null!, teamSign = null!;
    public Sprite bloodBg = null!, bloodSpt = null!, bloodDelaySpt = null!, shieldSpt = null!;
    public ProgressBar bloodSld = null!, bloodDelaySld = null!, shieldSld = null!;
    public Sprite? battleLevelSign;
    public Animator? levelUpAnimator;

    /// <summary>How fast the trail of a hit begins to shrink, in health points a second.</summary>
    public uint bloodDelayPerSecond = 10;

    private string? shownName;
    private int shownLevel = -1, lastlv, lastChp;
    private float m_bgWidth, m_hpWidth;
    private float onDamageTime, bloodDelayTime, damageCount;

    public BattleCharacterBase? data
    {
        get;
        set
        {
            field = value;
            commitData();
        }
    }

    protected override void EachFrame()
    {
        if (data == null)
            return;
        StepReload();
        StepDuration();
        StepCharge();
        StepTrail();
        if (!CheckForbidden() || !data.IsReloading)
            return;
        OnTweenReloadIconScale();
        Reset();
    }

    /// <summary>Before the bar goes back to its pool: the next fighter must find nothing of this one on it.</summary>
    public void Forget()
    {
        Reset();
        HideDurationTime();
        HideChargeSld();
        ResetHideZoneSign();
        onBattleRoundEnd();
        nameLabel.Text = "";
        shownName = null;
        bloodDelayTime = 0;
        lastChp = 0;
        lastlv = 0;
        data = null;
    }

    public void commitData()
    {
        if (data == null)
            return;
        ShowName(data);
        ShowBadge(data);
        SetBloodBarSliderValue();
        (bloodSpt.SpriteName, bloodBg.SpriteName, nameLabel.Color) = data switch
        {
            { IsEnemy: true } => ("Main_bg_bloodred", "Main_bg_bloodredbottom", EnemyName),
            BattleHero => ("Main_bg_bloodgreen", "Main_bg_bloodgreenbottom", OwnName),
            _ => ("Main_bg_bloodblue", "Main_bg_bloodbluebottom", AllyName),
        };
        if (data.IsSummoned || data.HeroType == E_HeroType.Mecha)
            ShowDurationTime(data.DurationTime.LastOrDefault());
        updateBattleLevelSign();
        showHpCutLine();
    }

    public void SetBloodBarSliderValue()
    {
        if (data == null)
            return;
        var health = data.health;
        var shield = data.Shield;
        shieldSld.Object.SetActive(shield > 0);
        // A shield that doesn't fit beside the health covers the end of it.
        bloodSld.Value = Fraction(shield > 0 && health > data.CHp - shield ? health - shield : health);
        if (shield > 0)
            shieldSld.Value = Fraction(health + shield);
    }

    public void showHpCutLine()
    {
        if (data == null || data.CHp == lastChp)
            return;
        lastChp = data.CHp;
        if (m_bgWidth == 0)
        {
            m_bgWidth = bloodBg.Width;
            m_hpWidth = bloodSpt.Width;
        }
        var segments = Math.Max(lastChp / HealthPerSegment, 1);
        SetBloodSpriteWidthAndScale(m_hpWidth * segments, m_bgWidth / m_hpWidth / segments);
        BloodDelayResetShow();
    }

    /// <summary>The fills are as wide as all their tiles, and squeezed to the background's width.</summary>
    public void SetBloodSpriteWidthAndScale(float width, float scale)
    {
        foreach (var fill in (ReadOnlySpan<Sprite>)[bloodSpt, bloodDelaySpt, shieldSpt])
        {
            fill.Width = (int)width;
            fill.Object.LocalScale = new(scale, 1, 1);
        }
    }

    public void updateBattleLevelSign()
    {
        if (data == null || battleLevelSign == null)
            return;
        battleLevelSign.Object.SetActive(data.IsChaoticBattle);
        if (!data.IsChaoticBattle || data.BattleLevel == lastlv)
            return;
        battleLevelSign.SpriteName = $"BattleLevel_{data.BattleLevel - 1}";
        battleLevelSign.MakePixelPerfect();
        if (levelUpAnimator is { IsActiveAndEnabled: true })
        {
            levelUpAnimator.Play("null");
            if (data.BattleLevel > lastlv && data.agent.OrNull() is { IsVisible: true })
                levelUpAnimator.SetTrigger("levelUp");
        }
        lastlv = data.BattleLevel;
    }

    public void UpdateShowRoomBombOwner(RoomBombData? roomBombData)
    {
        if (roomBombData == null)
            return;
        var carrier = roomBombData.Status == E_RoomBombStatus.Equip ? roomBombData.Owner : null;
        roomBombFlg.Object.SetActive(carrier != null && carrier.fightId == data?.fightId);
    }

    public void onBattleRoundEnd() => roomBombFlg.Object.SetActive(false);

    public void HideZoneSignShow(bool value) => eyeObj.SetActive(value);

    public void ResetHideZoneSign() => HideZoneSignShow(false);

    /// <summary>A new hit replaces the running trail.</summary>
    public void BloodDelayShow(float damage)
    {
        if (data == null)
            return;
        damageCount = damage;
        if (bloodDelayTime > 0)
            bloodDelaySld.Value = Fraction(data.health + damage);
        bloodDelayTime = damage / bloodDelayPerSecond;
        onDamageTime = Clock.RealTime;
    }

    public void BloodDelayResetShow() => bloodDelaySld.Value = Fraction(data?.health ?? 0);

    private void StepTrail()
    {
        if (bloodDelayTime == 0)
            return;
        var elapsed = Clock.RealTime - onDamageTime;
        // The whole time since the hit counts again in every frame, so the trail shrinks faster and faster.
        damageCount -= elapsed * bloodDelayPerSecond;
        if (elapsed > bloodDelayTime || damageCount <= 0)
        {
            bloodDelayTime = 0;
            damageCount = 0;
        }
        bloodDelaySld.Value = Fraction(data!.health + damageCount);
    }

    private float Fraction(float healthPoints) => data is { CHp: > 0 } ? healthPoints / data.CHp : 0;

    private void ShowName(BattleCharacterBase fighter)
    {
        if (fighter.owner == null || fighter.owner.playerName == shownName)
            return;
        shownName = fighter.owner.playerName;
        nameLabel.Text = HudText.Name(shownName);
    }

    private void ShowBadge(BattleCharacterBase fighter)
    {
        var level = HudRoom.IsFreeForAll ? fighter.BattleLevel : (int)fighter.level;
        if (level != shownLevel)
            levelTxt.Text = (shownLevel = level).ToString();

        var isTeamMode = HudRoom.Mode == BattleMode.TeamIOMode;
        teamSign.Object.SetActive(isTeamMode);
        if (isTeamMode)
            teamSign.Color = teamColors.ElementAtOrDefault((int)BattleDataMgr.SeenCamp(fighter.campId) - 1);

        var showsHero = !HudRoom.IsFreeForAll && fighter.fightId != null;
        levelObj.SetActive(!showsHero);
        heroSign.Object.SetActive(showsHero);
        if (!showsHero)
            return;
        heroSign.SpriteName = (fighter is Npc npc ? npc.NpcConfigData?.Icon : fighter.configData?.Icon) ?? "";
        heroSign.MakePixelPerfect();
        heroEffect.Color = fighter.IsEnemy ? red : blue;
    }
}
