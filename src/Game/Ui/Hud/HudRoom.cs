using System.Globalization;
using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Net;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>The running room as the HUD reads it. Outside a room every member has a neutral value.</summary>
public static class HudRoom
{
    /// <summary>Seen camps: the player's own on the left of every score display, and the enemy's on its right.</summary>
    public const uint BlueCamp = BattleDataMgr.OwnSide, RedCamp = 2;

    public static MapVo? Map => BattleDataMgr.battleRoomData?.MapConfigData;

    public static BattleMode Mode => BattleDataMgr.battleRoomData?.MapMode ?? BattleMode.None;

    /// <summary>The modes in which fighters gain battle levels.</summary>
    public static bool IsFreeForAll => BattleDataMgr.battleRoomData is { IsChaotic: true };

    public static uint RoundsToWin => ((BattleDataMgr.battleRoomData?.LimitRound ?? 0) + 1) / 2;

    public static float RoundLengthMs => float.TryParse(Map?.ExistSec, CultureInfo.InvariantCulture, out var seconds) ? seconds * 1000 : 0;

    /// <summary>The round time that the server reported last, plus the whole seconds since that report.</summary>
    public static float RoundElapsedMs
    {
        get
        {
            if (BattleDataMgr.instance is not { } battle)
                return 0;
            var sinceReport = (uint)Clock.RealTime * 1000 - battle.roundBeginTimeStamp;
            return (float)battle.roundTime + sinceReport;
        }
    }

    /// <summary>What is left of the count-down before the round; 0 or less when none runs.</summary>
    public static int CountDownLeftMs => BattleDataMgr.instance is { } battle
        ? battle.countDownRemainTime - Math.Max((int)(RakNetManager.currentTime - battle.countDownBeginTimeStamp), 0)
        : 0;

    public static bool IsLocalPlayer(string? fightId) => BattleDataMgr.instance?.BattleHero is { } hero && hero.fightId == fightId;

    public static bool IsBoss(object? fighter) => fighter is Npc { NpcType: EAgentType.Boss };
}
