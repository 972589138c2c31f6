using Vyr.Tables;

namespace Vyr.Battle;

/// <summary>The fighters that the local player has snared: the mini map shows them meanwhile, wherever they hide.</summary>
public sealed partial class MapModel
{
    /// <summary>The ids of the constraints that hold a fighter, by its fight id.</summary>
    public Dictionary<string, List<uint>> PlayerBuffs { get; } = [];

    public void updatePlayerDeBuffStatus(BaseObject? caster, BattleCharacterBase? receiver, SkillEffectData? effect)
    {
        if (receiver == null || effect?.EffectType != SkillEffectType.Constraint) return;
        var fighter = caster as BattleCharacterBase ?? (caster as MapEntity)?.Creator;
        var isLocalPlayer = fighter != null && fighter.fightId == BattleDataMgr.instance?.BattleHero?.fightId;
        if (!isLocalPlayer) return;
        PlayerBuffs.TryAdd(receiver.fightId, []);
        PlayerBuffs[receiver.fightId].Add(effect.Id);
    }

    public void removePlayerDeBuffStatus(BattleCharacterBase receiver, uint effectId)
    {
        if (!PlayerBuffs.TryGetValue(receiver.fightId, out var effects)) return;
        effects.Remove(effectId);
        if (effects.Count == 0) PlayerBuffs.Remove(receiver.fightId);
    }
}
