/*
 * Turns experience reports into experience, level and talents. Grow stores the new numbers and
 * raises them as actions, while refreshLevel looks up the next threshold and rebuilds the talents
 * of the current level. Talents come from growth rows found by battle level and hero id, with id 0
 * for the rows that all heroes share, and ReadTalents parses their cells. Choices made by the
 * player take a separate path through updateIOChoiceRelatedTalents.
 */
using System.Globalization;
using Vyr.Battle.Flow;
using Vyr.Battle.Skills;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Battle.Actors;

/// <summary>Experience, levels and the talents that come with them.</summary>
public partial class BattleCharacterBase
{
    protected virtual bool LearnsTalents => true;

    public void refreshExp()
    {
        if (fightId.Length > 0 && BattleDataMgr.mapStatsCharacters.TryGetValue(fightId, out var stats))
            stats.exp = BattleExp;
    }

    public void refreshLevel()
    {
        if (BattleLevel == 0)
            return;
        // At the highest level there is no next row; BattleCurrentMaxExp then keeps its value and
        // the talents are still rebuilt.
        if (FightLvCfgMgr.instance.GetConfig(BattleLevel + 1) is { } next)
            BattleCurrentMaxExp = (ushort)next.Exp;
        updateBattleLevelRelatedTalents();
    }

    private void Grow(OutPlayerExpChange change)
    {
        BattleExp = change.exp;
        if (change.expLv != BattleLevel)
        {
            var level = AgentActionFactory.Create<AgentActionLevelUpdate>();
            // Read before BattleLevel changes, so going from 3 to 4 the action carries 3 while
            // listeners already find 4 on the fighter.
            level.CurrentLevel = BattleLevel;
            BattleLevel = change.expLv;
            ActionAdd(level);
        }
        var exp = AgentActionFactory.Create<AgentActionExpUpdate>();
        exp.CurrentExp = BattleExp;
        ActionAdd(exp);
    }

    /// <summary>The talents that all heroes get at this level, then the hero's own.</summary>
    public void updateBattleLevelRelatedTalents()
    {
        if (!LearnsTalents)
            return;
        // The list is rebuilt from nothing, so calling this twice at one level doesn't add the
        // same talents twice.
        BattleTalentList?.Clear();
        addTalentByHeroId(0);
        if (configData != null)
            addTalentByHeroId(configData.Id);
    }

    public void addTalentByHeroId(int heroId)
    {
        if (getGrowVoByLevelNHeroId(BattleLevel, heroId) is not { } growth)
            return;
        foreach (var talent in ReadTalents(growth.TalentParm))
            AddBattleTalent(talent);
    }

    /// <summary>
    /// Scans the whole table and returns the first match, or null when the hero has no row for that
    /// level.
    /// </summary>
    public FightHeroGrowVo? getGrowVoByLevelNHeroId(int level, int heroId)
    {
        foreach (var growth in FightHeroGrowCfgMgr.instance.ItemTable.Values)
            if (growth.Level == level && growth.HeroId == heroId)
                return growth;
        return null;
    }

    /// <summary>Adds what the player has chosen since the last time.</summary>
    public void updateIOChoiceRelatedTalents(Dictionary<uint, List<byte>>? ioChoiceTalentDic)
    {
        // Nothing here remembers earlier choices: a pair that is passed again is added again.
        if (!LearnsTalents || owner == null || ioChoiceTalentDic?.GetValueOrDefault(owner.matchId) is not { } choices)
            return;
        addIOChoiceTalentByHeroId(0, choices);
        if (configData != null)
            addIOChoiceTalentByHeroId(configData.Id, choices);
    }

    /// <param name="ioChoiceTalent">Pairs of battle level and choice; a level without its choice counts for nothing.</param>
    public void addIOChoiceTalentByHeroId(int heroId, List<byte> ioChoiceTalent)
    {
        // With 3, 1, 5, 2, 7 the row of level 3 gives TalentGrow1, the row of level 5 gives
        // TalentGrow2, and the lone 7 is dropped.
        for (var i = 0; i + 1 < ioChoiceTalent.Count; i += 2)
        {
            if (getGrowVoByLevelNHeroId(ioChoiceTalent[i], heroId) is not { TalentParm.Length: > 0 } growth)
                continue;
            // A 0 in either cell skips the whole row, even if the chosen cell names talents.
            if (growth.TalentGrow1 == "0" || growth.TalentGrow2 == "0")
                continue;
            foreach (var talent in ReadTalents(ioChoiceTalent[i + 1] == 1 ? growth.TalentGrow1 : growth.TalentGrow2))
                AddIOChoiceTalent(talent);
        }
    }

    /// <summary>A cell such as 400020:2,400101:1, talents and their levels. 0 and an empty cell name none.</summary>
    private IEnumerable<TalentData> ReadTalents(string cell)
    {
        if (cell is "" or "0")
            yield break;
        foreach (var entry in cell.Split(','))
        {
            // A malformed entry is logged and the rest of the cell is still read: 400020:2,400101
            // yields the first talent at level 2 and logs the second. A well-formed id without a
            // table row is skipped silently.
            if (entry.Split(':') is not [var idText, var levelText] || !Number(idText, out var id) || !Number(levelText, out var level))
                Log.Write(LogLevel.ERROR, "'{0}' is no talent and level", entry);
            else if (TalentCfgMgr.instance.GetConfig(id) is { } row)
                yield return new TalentData((uint)id, row, level) { Owner = this };
        }

        static bool Number(string text, out int number) =>
            int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out number);
    }
}
