using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Map;
using Vyr.Protocol;
using Vyr.Tables;
using static Vyr.Battle.Flow.ChatItemRenderData;
using static Vyr.Battle.Map.OccupyAreaData;

namespace Vyr.Ui;

// The wording of the kill feed's lines.
public sealed partial class CUIBattleCommonInfo
{
    /// <summary>The colour of the words between the names.</summary>
    private const string normal = "[ffe18f]";

    private const int MaxMultiKill = 5;

    /// <summary>The text key and colour tag of each kill streak that the feed names.</summary>
    private static readonly Dictionary<TitleWordEnum, (string Key, string Tag)> multiKillInfo = new()
    {
        [TitleWordEnum.KillingSpree] = ("CUIBattleInfo_KillingSpree", "[FFFF00]"),
        [TitleWordEnum.Rampage] = ("CUIBattleInfo_Ranpage", "[46C37B]"),
        [TitleWordEnum.Unstoppable] = ("CUIBattleInfo_Unstoppable", "[3986CE]"),
        [TitleWordEnum.Dominating] = ("CUIBattleInfo_Dominating", "[AE83FB]"),
        [TitleWordEnum.Legendary] = ("CUIBattleInfo_Legendary", "[FFC000]"),
    };

    /// <summary>The last known status of each fixed area.</summary>
    private readonly Dictionary<uint, E_OccupyAreaStatus> occupyAreaDic = [];

    private static string killTxt => Text("CUIBattleInfo_KillStr");

    public void ShowBattleMessage(ChatItemRenderData? data)
    {
        if (data == null)
            return;
        var fighter = data.eventers.ElementAtOrDefault(0) as BattleCharacterBase;
        var isTeamMate = fighter != null && fighter.campId == LocalHero?.campId;
        switch (data.type)
        {
            case ChatType.KillInfo when data.eventers.ElementAtOrDefault(1) is BattleCharacterBase victim:
                ShowKill(data, victim);
                break;
            case ChatType.JoinInfo:
                ShowLine($"{Named(fighter)} {normal}{Text("CUIBattleInfo_JoinStr")}");
                break;
            case ChatType.LeaveInfo:
                ShowLine($"{Named(fighter)}{normal}{Text("CUIBattleInfo_LevelStr")}");
                break;
            case ChatType.BombPickUp when isTeamMate:
                ShowLine($"{Named(fighter)} {normal}{Text("CUIBattleInfo_ObtainRoomBombStr")}");
                break;
            case ChatType.BombThrow when isTeamMate:
                ShowLine($"{Named(fighter)} {normal}{Text("CUIBattleInfo_ThrowRoomBombStr")}");
                break;
            case ChatType.BombSetDone:
                ShowLine($"{Named(fighter)} {normal}{Text("CUIBattleInfo_PuttedRoomBombStr")}");
                break;
        }
    }

    public void ChangeResPointStatus(uint id)
    {
        if (BattleDataMgr.instance?.ResourceModeData is not { } mode)
            return;
        if (mode.FixedOccupyAreaTriggers.GetValueOrDefault(id) is { OccupyStatus: not E_OccupyAreaStatus.None and var status })
        {
            var point = MapModel.instance.ResPointName.GetValueOrDefault(id);
            if (Side(status) is { } holder)
                ShowLine($"{holder}{normal}{Text("ResourceMode_03")}{point}");
            else if (Side(occupyAreaDic.GetValueOrDefault(id)) is { } loser)
                ShowLine($"{normal}{point}{Text("ResourceMode_04")}{loser}{normal}{Text("ResourceMode_06")}");
            occupyAreaDic[id] = status;
        }
        if (mode.TempOccupyAreaTriggers.GetValueOrDefault(id) is { } extra && Side(extra.OccupyStatus) is { } taker)
            ShowLine($"{taker}{normal}{Text("ResourceMode_05")}{Text("ResourceMode_02")}");
    }

    public static string MultiKillStr(int multiKillTimes)
    {
        if (multiKillTimes < (HudRoom.IsFreeForAll ? MaxMultiKill : 2))
            return "";
        var key = multiKillTimes switch
        {
            2 => "CUIBattleInfo_DoubleKill",
            3 => "CUIBattleInfo_TripleKill",
            4 => "CUIBattleInfo_QuadraKill",
            _ => "CUIBattleInfo_PentalKill",
        };
        return normal + Text("CUIBattleInfo_MultiKill") + Text(key) + HudText.End;
    }

    public static string ShutDownStr(BattleCharacterBase victim) =>
        StreakName(BattleDataMgr.GetCharacterStats(victim.fightId)?.titleWordEnum ?? TitleWordEnum.None);

    private void FixDataInited()
    {
        occupyAreaDic.Clear();
        if (HudRoom.Mode != BattleMode.ResourcesMode || BattleDataMgr.instance?.ResourceModeData is not { } mode)
            return;
        foreach (var (id, area) in mode.FixedOccupyAreaTriggers)
            occupyAreaDic[id] = area.OccupyStatus;
    }

    private void ShowKill(ChatItemRenderData data, BattleCharacterBase victim)
    {
        switch (data.eventers[0])
        {
            case Npc { NpcType: EAgentType.Boss, NpcConfigData: { } boss }:
                ShowLine($"{HudText.Enemy}{boss.Name} {normal}{killTxt}{Named(victim)}");
                break;
            case BattleCharacterBase killer:
                if (killer.fightId == victim.fightId)
                    ShowLine(WeaponSlot(data, killer) + Named(victim));
                else
                    ShowTakedown($"{Named(killer)} {normal}{WeaponSlot(data, killer)}", killer, victim, data.multiKillTimes);
                SaveContinuesKillInfo(killer, victim);
                break;
            case TriggersVo trigger:
                var icon = Icon($"Trigger_{trigger.TriggerId}");
                var credited = data.eventers.ElementAtOrDefault(2) as BattleCharacterBase;
                if (credited == null)
                    ShowLine(icon + Named(victim));
                else
                    ShowTakedown(Named(credited) + icon, credited, victim, data.multiKillTimes);
                SaveContinuesKillInfo(data.itemType == SERVER_OBJECT_TYPE.Trigger && credited != null ? credited : trigger, victim);
                break;
        }
    }

    private void ShowTakedown(string opening, BattleCharacterBase killer, BattleCharacterBase victim, int multiKillTimes)
    {
        ShowBattleNormalInfo(opening + Named(victim) + HudText.End + MultiKillStr(multiKillTimes));
        if (BattleDataMgr.GetCharacterStats(victim.fightId) is { multiKillStatus: true })
            ShowLine($"{Named(killer)} {normal}{Text("CUIBattleInfo_ShutDown")}{Named(victim)}{ShutDownStr(victim)}");
    }

    /// <summary>The icon of the skill or gun, or the plain kill word.</summary>
    private string WeaponSlot(ChatItemRenderData data, BattleCharacterBase killer) => data.itemType switch
    {
        SERVER_OBJECT_TYPE.Skill => Icon($"Skill_{SkillCfgMgr.instance[(int)data.itemId]?[0].ImgId ?? (int)data.itemId}"),
        SERVER_OBJECT_TYPE.Gun when killer.GetGunInfo() is { } gun => Icon($"Gun_{gun.IconId}"),
        _ => killTxt,
    };

    /// <summary>A skull stands in for what has no icon of its own.</summary>
    private string Icon(string sprite)
    {
        var atlas = Child<UIEmotionLabel>("BattleInfo/ChatContainer/NormalInfo/Content").mAtlas;
        return $"%pbattleHUD${(atlas?.Has(sprite) == false ? "Skull" : sprite)}$";
    }

    private void ShowLine(string line) => ShowBattleNormalInfo(line + HudText.End);

    private static string Named(BattleCharacterBase? fighter)
    {
        var name = fighter?.owner?.playerName;
        if (string.IsNullOrEmpty(name))
            name = (fighter as Npc)?.NpcConfigData?.Name;
        return HudText.CampTag(fighter?.IsEnemy ?? true) + UIEmotionLabel.Escape(name);
    }

    private static string? Side(E_OccupyAreaStatus status) => status switch
    {
        E_OccupyAreaStatus.LeftSide => HudText.Ally + Text("BattleRoomUI_73"),
        E_OccupyAreaStatus.RightSide => HudText.Enemy + Text("BattleRoomUI_72"),
        _ => null,
    };

    private static string StreakName(TitleWordEnum streak) =>
        multiKillInfo.TryGetValue(streak, out var info) ? info.Tag + Text(info.Key) : "";

    private static string Text(string key) => Language.GetValue(key);
}
