using Vyr.Battle.Actors;

namespace Vyr.Battle.Flow;

/// <summary>A player's scoreboard entry. It outlives the player's fighters, and stays after the player has left.</summary>
public class StatsCharacterBase(uint id, string playerId_) : BaseObject(id)
{
    /// <summary>Values of <see cref="status"/>.</summary>
    public const uint Present = 1, Away = 2;

    private const uint StreakKills = 3, ChaoticStreakKills = 5, LongestNamedStreak = 8, TitleStep = 10;

    public string fightId = playerId_;
    public string playerName = "";
    public int iconId;
    public int heroId;
    public uint status;
    public uint killsCount;
    public uint deathsCount;
    public uint assistCount;
    public uint exp;
    public int countryImgId;
    public bool isNpc;
    public int NpcDifficulty;
    public uint curKillsCount;

    /// <summary>The streak became long enough to be announced. A death doesn't clear it: ending a streak is announced too.</summary>
    public bool multiKillStatus;

    public TitleWordEnum titleWordEnum;

    /// <summary>A death ends the streak.</summary>
    public uint DeathsCount
    {
        get => deathsCount;
        set
        {
            deathsCount = value;
            curKillsCount = 0;
        }
    }

    /// <summary>Kills since the last death.</summary>
    public uint CurKillsCount
    {
        get => curKillsCount;
        set
        {
            curKillsCount = Math.Min(value, LongestNamedStreak);
            if (value >= (BattleDataMgr.battleRoomData is { IsChaotic: true } ? ChaoticStreakKills : StreakKills))
                multiKillStatus = true;
            titleWordEnum = (TitleWordEnum)(TitleStep * curKillsCount);
        }
    }

    public bool IsEnemy => BattleDataMgr.IsEnemyCamp(campId);

    public void ResetBattleData()
    {
        killsCount = 0;
        deathsCount = 0;
        assistCount = 0;
        CurKillsCount = 0;
        multiKillStatus = false;
    }
}

/// <summary>The totals of one camp's entries.</summary>
public sealed class StatsTeamData
{
    public int campId;

    /// <summary>Experience.</summary>
    public uint score;

    public uint killsCount;
    public uint deathsCount;
    public uint assistCount;
    public bool isIncludeSelf;
}
