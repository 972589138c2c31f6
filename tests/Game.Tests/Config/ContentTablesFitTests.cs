using System.Globalization;
using System.Text.RegularExpressions;

namespace Vyr.Tests;

/// <summary>What the figures of the real tables must be to each other and to the texts. A failure lists every row to mend.</summary>
public sealed partial class ContentTablesFitTests : IDisposable
{
    private readonly Func<int> currentLanguage = Language.CurrentLanguageId;

    public ContentTablesFitTests()
    {
        foreach (var (name, table) in ConfigDataManager.instance.configTypeDic)
            table.Init(SourceTree.Table("Database/" + name));
        for (var id = 0; id < (int)Language.E_LanguageId.MAX_COUNT; id++)
            Language.addLanguageText(SourceTree.Table("language/language_" + id), id);
    }

    public void Dispose()
    {
        Language.CurrentLanguageId = currentLanguage;
        Language.Forget();
    }

    /// <summary>Such as 260/310/360 for the levels of a skill, or the seconds of an effect.</summary>
    [Fact]
    public void TextsTellTheFiguresOfTheirRows()
    {
        var wrong = new List<string>();
        var partAttributes = Enum.GetNames<RemouldPageData.PartAttrParamID>();
        for (var id = 0; id < (int)Language.E_LanguageId.MAX_COUNT; id++)
        {
            var language = id;
            Language.CurrentLanguageId = () => language;
            foreach (var skill in SkillCfgMgr.instance.ItemTable.Values)
                Check($"skill {skill[0].SkillId}", skill[0].Intro, [.. FiguresOf(skill)]);
            foreach (var row in SkillEffectCfgMgr.instance.ItemTable.Values.SelectMany(levels => levels).Where(row => row.Intro != "0"))
                Check($"skill_effect {row.EffectId}/{row.Lv}", row.Intro, [Figure(row.EffectBase), Figure(row.EffectBase / 1000)]);
            foreach (var part in PartAttrCfgMgr.instance.ItemTable.Values)
                Check($"part_attr {part.Id}", part.Intro, [.. partAttributes.Select(name => Figure((float)part[name]!))]);
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        void Check(string row, string text, HashSet<string> figures) => wrong.AddRange(
            from Match told in Told().Matches(text)
            where !figures.Contains(told.Value.Replace(',', '.'))
            select $"{row} has no {told.Value}: {text}");
    }

    [Fact]
    public void NoSkillIsReadyBeforeItsActionHasEnded() => Assert.Empty(
        from skill in SkillCfgMgr.instance.ItemTable.Values.SelectMany(levels => levels)
        let action = SkillActionCfgMgr.instance.GetConfig(skill.SkillActionId)
        where skill.CdTime > 0 && action != null && skill.CdTime < action.StartupTime + action.ActiveTime + action.RecoverTime
        select $"{skill.SkillId}/{skill.Lv}");

    /// <summary>Otherwise a fighter that only crosses the zone would suffer as long as one that stays in it.</summary>
    [Fact]
    public void WhatAZoneDoesAgainAndAgainEndsBeforeTheNextTime() => Assert.Empty(
        from zone in TriggersCfgMgr.instance.ItemTable.Values
        let pause = int.Parse(zone.CdTime, CultureInfo.InvariantCulture)
        where zone.TriggerTimes > 1 && pause > 0 && zone.SkillLv > 0
        from effect in SkillCfgMgr.instance[zone.ParaId]!.SelectMany(EffectsOf).SelectMany(levels => levels)
        where (SkillEffectType)effect.EffectType is SkillEffectType.MultiDamage or SkillEffectType.MultiHeal && effect.EffectTime > pause
        select $"{zone.TriggerId}: {effect.EffectId}/{effect.Lv}");

    /// <summary>Talents of a battle level take the place of those before.</summary>
    [Fact]
    public void NoLevelTakesGrowthAway() => Assert.Empty(
        from level in FightLvCfgMgr.instance.ItemTable.Keys
        let rows = FightHeroGrowCfgMgr.instance.ItemTable.Values
        where level > 1 && !rows.Any(growth => growth.Level == level && growth.HeroId == 0 && growth.TalentParm != "0")
        select level);

    /// <summary>What the lobby and battles ask of every hero, beyond what its own row names.</summary>
    [Fact]
    public void EveryHeroIsComplete()
    {
        const int player = 1, traitPlace = 0, idle = 1, presented = 2;
        var missing = new List<string>();
        foreach (var hero in HeroCfgMgr.instance.ItemTable.Values)
        {
            foreach (var type in (int[])[idle, presented])
                Need(UiModelEffectCfgMgr.instance.ItemTable.Values.Any(row => row.HeroId == hero.Id && row.Type == type),
                    $"ui_model_effect of type {type}");
            if (hero.HeroType != player)
                continue;

            var skills = HeroSkillCfgMgr.instance.ItemTable.Values.Where(row => row.HeroId == hero.Id).ToList();
            foreach (var place in (int[])[traitPlace, 1, 2, 3])
                Need(skills.Exists(row => row.SkillPos == place), $"hero_skill at place {place}");
            var traits = skills.Where(row => row.SkillPos == traitPlace).Select(row => SkillCfgMgr.instance[row.SkillId]?[0].TalentId).ToList();
            var talents = TalentCfgMgr.instance.ItemTable.Values.Count(row => row.HeroId == hero.Id && !traits.Contains(row.TalentId));
            Need(talents == 3, $"talent, three besides the trait: there are {talents}");
            Need(SkinCfgMgr.instance.ItemTable.Values.Count(row => row.HeroId == hero.Id) >= 2, "skin, two");
            Need(FightHeroGrowCfgMgr.instance.ItemTable.Values.Any(row => row.HeroId == hero.Id), "fight_hero_grow");

            void Need(bool isThere, string rows)
            {
                if (!isThere)
                    missing.Add($"hero {hero.Id} lacks rows of {rows}");
            }
        }
        Assert.True(missing.Count == 0, string.Join('\n', missing));
    }

    /// <summary>An outfit is a way to fight, and a fighter's gun is found by the look that the outfit names.</summary>
    [Fact]
    public void NoTwoOutfitsBringTheSameGun() => Assert.Empty(
        from skin in SkinCfgMgr.instance.ItemTable.Values
        group skin.Id by skin.GunEffectId into outfits
        where outfits.Count() > 1
        select $"gun_effect {outfits.Key}: skins {string.Join(", ", outfits)}");

    private static IEnumerable<string> FiguresOf(SkillVo[] levels)
    {
        var first = levels[0];
        yield return Figure(first.Charge);
        if (first.GroupId > 0)
            yield return Seconds(SkillCfgMgr.instance[SkillCfgMgr.instance.ComboSkillDic[first.GroupId][0]]![0].NextTime);
        yield return Each(levels, skill => skill.TargetRange);
        yield return Each(levels, skill => skill.TargetArea);
        if (SkillActionCfgMgr.instance.GetConfig(first.SkillActionId) is { } action)
            yield return Seconds(action.ActiveTime);
        if (TalentCfgMgr.instance.GetConfig(first.TalentId) is { } talent)
        {
            yield return talent.TriggerParm;
            yield return Seconds(int.Parse(talent.TriggerParm, CultureInfo.InvariantCulture));
            yield return Seconds(SkillEffectCfgMgr.instance[talent.Effect1Id]![0].EffectTime);
        }
        foreach (var effect in EffectsOf(first))
        {
            yield return Each(effect, level => level.EffectBase);
            yield return Each(effect, level => level.EffectTime / 1000f);
            foreach (var figure in FiguresOfWhatItPlaces((SkillEffectType)effect[0].EffectType, (int)effect[0].EffectBase))
                yield return figure;
        }
    }

    private static IEnumerable<string> FiguresOfWhatItPlaces(SkillEffectType type, int id)
    {
        if (type == SkillEffectType.SummonNpc)
            return [Seconds(NpcHeroCfgMgr.instance[id]![0].VehicleTime)];
        if (type == SkillEffectType.GenerateTrigger)
            id = SkillTriggersCfgMgr.instance[id]![0].NewTriggersId;
        else if (type != SkillEffectType.SetupTrap)
            return [];
        var thing = TriggersCfgMgr.instance.GetConfig(id)!;
        var mecha = HeroCfgMgr.instance.GetConfig(thing.ParaId);
        var ofItsUse = mecha != null ? [Seconds(mecha.VehicleTime)] : FiguresOf(SkillCfgMgr.instance[thing.ParaId]!);
        return [Figure(thing.LimitNum), Seconds(thing.DestroyTime), .. ofItsUse];
    }

    private static IEnumerable<SkillEffectVo[]> EffectsOf(SkillVo skill) =>
        from id in new[] { skill.Var1Effect, skill.Var2Effect, skill.Var3Effect } where id > 0 select SkillEffectCfgMgr.instance[id]!;

    private static string Each<T>(IEnumerable<T> levels, Func<T, float> figure) =>
        string.Join('/', levels.Select(level => Figure(figure(level))).Distinct());

    private static string Seconds(int milliseconds) => Figure(milliseconds / 1000f);

    /// <summary>Texts say "less", not a minus.</summary>
    private static string Figure(float value) => Math.Abs(value).ToString("0.###", CultureInfo.InvariantCulture);

    [GeneratedRegex(@"(?<![A-Za-z\d])\d+([.,]\d+)?(/\d+([.,]\d+)?)*")]
    private static partial Regex Told();
}
