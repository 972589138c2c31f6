namespace Vyr.Tests;

public class TableChecksTests
{
    private static string[] Check(Func<string, bool>? hasContent, params TextAsset[] files) =>
        [.. TableChecks.Run(path => files.FirstOrDefault(file => path.EndsWith("/" + file.Name)), hasContent)
            .Select(finding => finding.ToString()).Where(finding => !finding.EndsWith("is missing"))];

    [Fact]
    public void NamesEveryBrokenReference() => Assert.Equal(
        [
            "fight_hero_grow.csv, line 2: fight_hero_grow 1: talent_parm \"12:1,14:1\" names no row 14 of talent",
            "hero.csv, line 2: hero 1: gun_id \"8\" names no row 8 of gun",
            "skill.csv, line 3: skill 5/2: var_1_effect \"30\" names row 30 of skill_effect, which has no level 2",
            "triggers.csv, line 3: triggers 2: para_id \"6\" names no row 6 of skill",
        ], Check(null,
            TableRows.File("hero", "id,gun_id", "1|8", "2|7", "3|0"),
            TableRows.File("gun", "id", "7"),
            TableRows.File("talent", "talent_id,hero_id", "12|1"),
            TableRows.File("fight_hero_grow", "id,talent_parm", "1|12:1,14:1", "2|0", "3|"),
            TableRows.File("skill", "skill_id,lv,var_1_effect", "5|1|30", "5|2|30"),
            TableRows.File("skill_effect", "effect_id,lv", "30|1"),
            TableRows.File("triggers", "trigger_id,trigger_type,para_id,skill_lv", "1|10|3|0", "2|1|6|1", "3|1|5|2", "4|21|99|1")).Order());

    [Fact]
    public void NamesMissingTextsAndContent() => Assert.Equal(
        [
            "country.csv, line 2: country 1: country_name \"C_1\" has no text in Thai",
            "country.csv, line 3: country 2: country_name \"\" is empty, and players would read that",
            "gun_effect.csv, line 2: gun_effect 1: prefab_id \"1\" has no content at Weapons/Rifle",
            "prefab_effect.csv, line 2: prefab_effect 1: prefab_name \"Smoke\" has no content at Effects/Smoke",
        ], Check(path => path == "Effects/Fire",
            TableRows.File("country", "id,country_name", "1|C_1", "2|"),
            new TextAsset("language_1", "id,lang\r\nC_1,One"),
            new TextAsset("language_2", "id,lang"),
            TableRows.File("prefab_effect", "id,prefab_name", "1|Smoke", "2|Fire"),
            TableRows.File("prefab_shape", "id,prefab_name", "1|Rifle"),
            TableRows.File("gun_effect", "id,prefab_id", "1|1")).Order());

    [Fact]
    public void NamesListsThatCannotBeRead() => Assert.Equal(
        [
            "mini_map.csv, line 2: mini_map 1: fix_pos \"1,b\" holds \"b\", which is no number",
            "mini_map.csv, line 2: mini_map 1: world_fix_pos \"1,2,3\" holds 3 numbers instead of 2",
        ], Check(null, TableRows.File("mini_map", "map_id,fix_pos,world_fix_pos", "1|1,b|1,2,3", "2|1,-2.5|")).Order());

    [Fact]
    [Logs("TabFile", "Failed to init")]
    public void NamesTheLineOfAFaultInTheFileItself() => Assert.Equal(
        [
            "level.csv, line 1: has no column \"upg_exp\"",
            "level.csv, line 1: nothing reads the column \"upg_xep\"",
            "level.csv, line 4: level \"x\" is no number that fits",
            "level.csv, line 5: has 1 cells instead of 2",
            "level.csv, line 6: has the same key as line 2, 1",
        ], Check(null, new TextAsset("level", "level,upg_xep\r\n1,0\r\n\r\nx,0\r\n2\r\n1,0")).Order());
}
