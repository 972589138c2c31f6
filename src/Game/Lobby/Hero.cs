/*
 * Turns a hero's table row into lobby values that grow with the account's level, and adds up what
 * its talents give. createInstance ties the hero to the current player and calls
 * calculateProperties, which sends each attribute id through caculateHeroParam. The results are
 * stored in the Max members, so calculateProperties has to run again after the account's level
 * changes.
 */
using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Tables;

namespace Vyr.Lobby;

/// <summary>A hero in the lobby, owned or not. Its attributes scale with the account's level.</summary>
public class Hero(uint id, Vector3 position, HeroVo? config) : Character(id, position, config)
{
    public bool HasObtained;

    /// <summary>For scripts.</summary>
    public uint magazineCount;

    /// <summary>How often the talents were reset; each reset costs more.</summary>
    public int resetTalentTime;

    private List<TalentVo>? showTalents, allTalentsConfig;

    /// <summary>
    /// Looked up on first use and then kept; without a row it stays null.
    /// </summary>
    public List<TalentVo>? AllTalentsConfig =>
        allTalentsConfig ??= configData == null ? null : TalentCfgMgr.instance.GetTalentsByHeroId(configData.Id);

    /// <summary>A list that scripts fill with what they show.</summary>
    public List<TalentVo>? ShowTalents => AllTalentsConfig == null ? showTalents : showTalents ??= [];

    public static Hero createInstance(uint id, HeroVo row)
    {
        var model = Model.instance();
        var hero = new Hero(id, default, row) { playerId = model.playerId, owner = model.player, level = model.player?.lv ?? 0 };
        hero.calculateProperties();
        return hero;
    }

    public void calculateProperties()
    {
        foreach (var parameter in Enum.GetValues<E_CharacterParmID>())
            caculateHeroParam((int)parameter);
    }

    public void caculateHeroParam(int paraId)
    {
        if (configData is not { } row)
            return;
        var account = Model.instance().player?.lv ?? 0;
        // The row holds the values of level 1, so level 5 adds the growth four times. Level 0,
        // which also stands for no player, adds none instead of counting down from the row.
        float grown = account == 0 ? 0 : account - 1;
        switch ((E_CharacterParmID)paraId)
        {
            case E_CharacterParmID.Hp: MaxHp = row.Hp + grown * row.HpUp; break;
            case E_CharacterParmID.Def: MaxDef = row.Def + grown * row.DefUp; break;
            case E_CharacterParmID.Crit: MaxCrit = row.Crit + grown * row.CritUp; break;
            case E_CharacterParmID.Spd: MaxSpeed = row.Spd + grown * row.SpdUp; break;
            case E_CharacterParmID.Inte: MaxIntense = row.Inte + grown * row.InteUp; break;
        }
    }

    public float GetTalentProperty(int effectType)
    {
        if (TalentList == null)
            return 0;
        // An effect without a row fails the comparison, so the sum never meets a null.
        return TalentList.Values.SelectMany(talent => talent.SkillEffectList)
            .Where(effect => effect.ConfigData?.EffectType == effectType)
            .Sum(effect => effect.ConfigData!.EffectBase);
    }
}
