using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.Lobby;

namespace Vyr.Ui;

/// <summary>One player's entry in the "Balance" of a battle's result. The public fields are the members of its JSON object.</summary>
public sealed class PlayerRenderData
{
    private static readonly string[] DamageSources = ["Guns", "Bomb", "Skills"];

    /// <summary>The fight id.</summary>
    public string? PlayerOnlyId;

    public string? Icon;
    public string? PlayerName;
    public int Camp;
    public int KillNum;
    public int DeadNum;
    public int AssistsTimes;
    public int Score;

    /// <summary>The player left before the end.</summary>
    public bool Escape;

    public int BearDamage;
    public int Rank;
    public int BattleLv;
    public int Exp;

    /// <summary>The grade in a boss fight; 1 is the best.</summary>
    public int FightScoreLv;

    public int DamagePercent;

    /// <summary>A bot that poses as a matched player.</summary>
    public bool IsMatch;

    public bool IsRobot;

    /// <summary>By "Guns", "Bomb" and "Skills", and in each by the id of what dealt it.</summary>
    [JsonIgnore] public JToken? Damage;

    /// <summary>By title id: 1 if it was earned in this battle.</summary>
    [JsonIgnore] public JToken? Title;

    [JsonIgnore] public JToken? data_;
    [JsonIgnore] public uint friendOnlyId;
    [JsonIgnore] public int maxDamageGunId;

    public static PlayerRenderData From(JToken entry)
    {
        var player = LobbyJson.Read<PlayerRenderData>(entry);
        player.SetPlayerRenderData(entry);
        player.GetFriendId();
        return player;
    }

    /// <summary>The account's player id in a fight id; 0, which no player has, if there is none.</summary>
    public static uint PlayerIdOf(string? fightId) =>
        fightId?.Split('_') is [_, var number, ..] && uint.TryParse(number, CultureInfo.InvariantCulture, out var id) ? id : 0;

    public void SetPlayerRenderData(JToken data)
    {
        data_ = data;
        Damage = data["Damage"] as JObject;
        Title = data["Title"] as JObject;
    }

    public uint GetFriendId() => friendOnlyId = PlayerIdOf(PlayerOnlyId);

    /// <summary>True when there is no point in offering friendship.</summary>
    public bool CheckIsFriendShow() =>
        CheckIsSelfShow() || Model.instance().friendListDatas.ContainsKey(friendOnlyId) || (IsRobot && !IsMatch);

    public bool CheckIsSelfShow() => PlayerOnlyId == Model.instance().player?.fightId;

    public bool CheckIsMatchRobot() => IsMatch;

    public bool CheckIsApplyFriend() => !CheckIsSelfShow() && Model.instance().applyListDatas.ContainsKey(friendOnlyId);

    public bool CheckIsBlackListFriend() => !CheckIsSelfShow() && Model.instance().blackListDatas.ContainsKey(friendOnlyId);

    public int GetTotalDamage() => DamageSources.Sum(source => Damage?[source]?.Sum(damage => damage.AsInt) ?? 0);

    /// <summary>Null when the entry has no titles at all.</summary>
    public List<int>? GetTitleIconId() => Title?.Children<JProperty>().Where(title => title.AsInt == 1).Select(IdOf).ToList();

    /// <summary>Of two guns with the same damage the later one; 0 without any.</summary>
    public int GetMaxDamageGunId() =>
        maxDamageGunId = Damage?["Guns"]?.Children<JProperty>().Reverse().MaxBy(gun => gun.AsInt) is { } best ? IdOf(best) : 0;

    private static int IdOf(JProperty member) => int.Parse(member.Name, CultureInfo.InvariantCulture);
}
