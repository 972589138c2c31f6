using Vyr.Battle;
using Vyr.Protocol;

namespace Vyr.Servers.Battle;

/// <summary>
/// Camp 1 against a boss, within the time. The score is the share of the boss's health, in percent, that is gone and that is left.
/// </summary>
internal sealed class BossHuntMode(Room room) : RoomMode(room)
{
    private const int Hunters = (int)CAMP_ENUM.CAMP_ATTACK, BossCamp = (int)CAMP_ENUM.CAMP_DEFENSE;

    private Fighter? boss;
    private BossBrain? brain;

    public override IReadOnlyList<int> Scores
    {
        get
        {
            var left = (int)MathF.Ceiling(100 * (boss?.Body.HealthShare ?? 1));
            return [100 - left, left];
        }
    }

    /// <summary>Only a boss that comes after the round's start makes its entrance.</summary>
    public override void BeginCountDown()
    {
        var spots = Array.FindAll(Room.Spots, spot => (E_MapEntityType)spot.Type == E_MapEntityType.boss);
        var bossId = Room.Order.BossId > 0 ? Room.Order.BossId : spots.First(spot => spot.Display > 0).EntityId;
        var lair = Array.Find(spots, spot => spot.EntityId == bossId) ?? spots[0];
        var seat = new Seat { FightId = $"0_{bossId}", Camp = BossCamp, HeroId = bossId, Difficulty = Room.Order.BossDifficulty };
        boss = Room.AddNpc(seat, FighterRole.Boss, lair.Place(), Ground.FromYaw(lair.RotatingY));
        boss.Brain = brain = new(Room, boss);
        Room.Introduce(boss, new OutMidWayJoin { playerId = boss.Id });
    }

    public override void OnDeath(Fighter victim, Fighter? killer)
    {
        base.OnDeath(victim, killer);
        if (victim == boss)
            Room.Decide(Hunters);
    }

    public override void OnTimeUp() => Room.Decide(BossCamp);

    public override BotGoal? Direct(Bot bot) =>
        bot.Target == null && boss != null ? new(boss.Position, Math.Min(bot.Fighter.Body.Gun!.Reach, 10) * 0.7f) : null;

    public override bool Threatens(Vector2 place, Bot bot) => brain?.Threatens(place, bot) == true;
}
