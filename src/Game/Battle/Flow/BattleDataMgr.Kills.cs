using Vyr.Battle.Actors;
using Vyr.Lobby;
using Vyr.Protocol;
using Vyr.Tables;
using static Vyr.Battle.Flow.ChatItemRenderData;

namespace Vyr.Battle.Flow;

/// <summary>Deaths: kill credit, announcements and the kill feed.</summary>
public sealed partial class BattleDataMgr
{
    public void CharacterDie(OutPlayerDie data)
    {
        if (FindFighter(data.playerId) is not { } victim)
            return;
        var killer = data.ownerId == 0 ? null : FindFighter(data.ownerId);
        var cause = (SERVER_OBJECT_TYPE)data.itemType;
        object? shown = killer;
        BattleCharacterBase? trapOwner = null;
        switch (cause)
        {
            case SERVER_OBJECT_TYPE.Gun or SERVER_OBJECT_TYPE.Bomb or SERVER_OBJECT_TYPE.Skill when CreditedFor(killer) is { } credited:
                shown = credited;
                if (killer != victim)
                    CountKill(credited, victim);
                break;
            case SERVER_OBJECT_TYPE.Trigger:
                shown = TriggersCfgMgr.instance.GetConfig((int)data.itemId) ?? shown;
                if (CreditedFor(killer) is not { } owner || owner.campId == victim.campId)
                    break;
                trapOwner = owner;
                CountKill(owner, victim);
                break;
        }

        GiveInput(victim, CHARACTER_ACTION.ACTION_DIE);
        if (victim.IsSummoned)
            return;
        GetCharacterStats(victim.fightId)?.DeathsCount += 1;
        Model.instance().UpdateBattleScore.Raise(victim, shown as BattleCharacterBase);
        if (shown is BattleCharacterBase announced)
            Announce(data, announced, victim);
        dispatchBattleMessage(ChatType.KillInfo, data.mulKillTimes, cause, data.itemId, shown, victim, trapOwner);
    }

    public void UpdateCharacterAssist(OutAssistRecord data)
    {
        foreach (var unitId in data.assisterIds)
            GetCharacterStats(GetIDOnLogicServer(unitId))?.assistCount += 1;
    }

    public void UpdatePlayerDieInfo(OutPlayerStatistInfoExt data)
    {
        if (BattleHero is { IsChaoticBattle: true })
            IBattleScreen.Current.Show(BattlePanel.Death, data);
    }

    /// <summary>A summon's kills count for its summoner.</summary>
    private static BattleCharacterBase? CreditedFor(BattleCharacterBase? killer) =>
        killer is { IsSummoned: true } ? killer.Summoner as BattleCharacterBase : killer;

    private static void CountKill(BattleCharacterBase credited, BattleCharacterBase victim)
    {
        if (victim.IsSummoned || GetCharacterStats(credited.fightId) is not { } stats)
            return;
        stats.killsCount++;
        stats.CurKillsCount++;
    }

    private void Announce(OutPlayerDie data, BattleCharacterBase killer, BattleCharacterBase victim)
    {
        var titles = Model.instance().ShowTitleWord;
        if (data.mulKillTimes >= (byte)TitleWordEnum.Double)
        {
            data.mulKillTimes = Math.Min(data.mulKillTimes, (byte)TitleWordEnum.Penta);
            titles.Raise((TitleWordEnum)data.mulKillTimes, killer.unitId, victim.unitId, IsLocal(data.ownerId));
        }
        if (data.isFirstBlood == 1)
            titles.Raise(TitleWordEnum.FirstBlood, killer.unitId, victim.unitId, false);
    }

    internal static void dispatchBattleMessage(ChatType type, byte multiKillTimes, BaseObject? eventer) =>
        dispatchBattleMessage(type, multiKillTimes, default, 0, [eventer]);

    internal static void dispatchBattleMessage(
        ChatType type, byte multiKillTimes, SERVER_OBJECT_TYPE serverObjectType, uint itemId, params ReadOnlySpan<object?> data)
    {
        var entry = new ChatItemRenderData { type = type, multiKillTimes = multiKillTimes, itemType = serverObjectType, itemId = itemId };
        entry.eventers.AddRange(data);
        Model.instance().ShowBattleMessage.Raise(entry);
    }
}
