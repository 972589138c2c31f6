using Vyr.Battle.Actors;
using Vyr.Battle.Flow;

namespace Vyr.Ui;

// Collects kill titles and hands them to the announcers. Each waits a moment, so that a triple kill replaces the double before it.
public sealed partial class CUIBattleCommonInfo
{
    private const float TitleHoldSeconds = 0.5f;
    private const int MaxStreak = 8;

    private readonly TitleFamily multiTitles = new(), shutdownTitles = new(), continuesTitles = new(), killIcons = new();
    private CUIShowTimer tileWordShowTimer = null!, killWordShowTimer = null!;

    /// <summary>The newest title of each fighter, by unit id, and how long the newest of them all has waited.</summary>
    private sealed class TitleFamily
    {
        public readonly OrderedDictionary<uint, TitleShowInfo> Pending = [];
        public float WaitedSeconds;
        public bool IsWaiting;

        public void Add(uint unitId, TitleShowInfo title)
        {
            Pending[unitId] = title;
            WaitedSeconds = 0;
            IsWaiting = true;
        }

        public void Clear()
        {
            Pending.Clear();
            IsWaiting = false;
        }
    }

    /// <summary>For first blood and for multi-kills.</summary>
    public void SaveTitleWord(TitleWordEnum titleType, uint killerId, uint victimId, bool isSelfMultKill)
    {
        if (HudRoom.IsBoss(BattleDataMgr.instance?.mapCharacters.GetValueOrDefault(killerId)))
            return;
        if (LocalHero is not { } hero || hero.agent.OrNull() == null)
            return;
        var title = (TitleWordEnum)Math.Min((int)titleType, MaxMultiKill);
        var killer = BattleDataMgr.GetCharacterStats(killerId);
        multiTitles.Add(killerId, new()
        {
            showInfoType = ShowInfoType.multiKill,
            titleWordEnum = title,
            killerId = killerId,
            killerIsEnemy = killer is { IsEnemy: true },
            victimId = victimId,
            victimIsEnemy = BattleDataMgr.GetCharacterStats(victimId) is { IsEnemy: true },
        });
        if (isSelfMultKill && killerId == hero.unitId && killer != null)
            killIcons.Add(killerId, new() { showInfoType = ShowInfoType.normalKill, titleWordEnum = TitleWordEnum.Death + (int)title });
    }

    /// <summary>For kill streaks and their end.</summary>
    /// <param name="killer">A fighter or a trigger row.</param>
    public void SaveContinuesKillInfo(object? killer, BattleCharacterBase? victim)
    {
        if (killer == null || victim == null)
            return;
        var victimStats = BattleDataMgr.GetCharacterStats(victim.fightId);
        if (killer is BattleCharacterBase fighter && fighter.fightId != victim.fightId)
        {
            if (BattleDataMgr.GetCharacterStats(fighter.fightId) is { multiKillStatus: true } stats)
                continuesTitles.Add(fighter.unitId, Title(ShowInfoType.continueKill, StreakOf(stats), fighter, victim));
            if (victimStats is { multiKillStatus: true })
                shutdownTitles.Add(victim.unitId, Title(ShowInfoType.shutDown, TitleWordEnum.ShutDown, fighter, victim));
        }
        victimStats?.multiKillStatus = false;
        // A streak that ends before its title has shown gets none.
        continuesTitles.Pending.Remove(victim.unitId);
    }

    public void ShowTitleWord(TitleShowInfo info)
    {
        if (info.showInfoType == ShowInfoType.normalKill)
        {
            killWordShowTimer.AddToShow(info);
        }
        else if (info.showInfoType != ShowInfoType.death)
        {
            if (HudRoom.IsFreeForAll && IsRoutineInFreeForAll(info.titleWordEnum))
                return;
            tileWordShowTimer.AddToShow(info);
            ShowLeftBattleInfo(info.showInfoType, info.killerId);
        }
        info.isShow = true;
    }

    /// <summary>The feed's line about a kill streak.</summary>
    public void ShowLeftBattleInfo(ShowInfoType showInfoType, uint playerId)
    {
        if (showInfoType != ShowInfoType.continueKill || BattleDataMgr.GetCharacterStats(playerId) is not { } stats)
            return;
        if (StreakName(StreakOf(stats)) is not { Length: > 0 } streak)
            return;
        var player = HudText.CampTag(stats.IsEnemy) + UIEmotionLabel.Escape(stats.playerName);
        ShowLine($"{player} {normal}{Text("CUIBattleInfo_ContinuesKill")}{streak}");
    }

    private void ResetTitles()
    {
        foreach (var family in (ReadOnlySpan<TitleFamily>)[multiTitles, shutdownTitles, continuesTitles, killIcons])
            family.Clear();
    }

    private void StepTitles()
    {
        Step(multiTitles.IsWaiting ? multiTitles : shutdownTitles.IsWaiting ? shutdownTitles : continuesTitles);
        Step(killIcons);
    }

    private void Step(TitleFamily family)
    {
        if (!family.IsWaiting || (family.WaitedSeconds += Clock.FrameTime) <= TitleHoldSeconds)
            return;
        foreach (var title in family.Pending.Values)
            ShowTitleWord(title);
        family.Clear();
    }

    private static TitleWordEnum StreakOf(StatsCharacterBase stats) => (TitleWordEnum)(Math.Min(stats.CurKillsCount, MaxStreak) * 10);

    private static bool IsRoutineInFreeForAll(TitleWordEnum title) => title
        is >= TitleWordEnum.Double and <= TitleWordEnum.Quadra
        or >= TitleWordEnum.DoubleKill and <= TitleWordEnum.QuadraKill
        or TitleWordEnum.KillingSpree
        or TitleWordEnum.Rampage;

    private static TitleShowInfo Title(ShowInfoType kind, TitleWordEnum word, BattleCharacterBase by, BattleCharacterBase victim) => new()
    {
        showInfoType = kind,
        titleWordEnum = word,
        killerId = by.unitId,
        killerIsEnemy = by.IsEnemy,
        victimId = victim.unitId,
        victimIsEnemy = victim.IsEnemy,
    };
}
