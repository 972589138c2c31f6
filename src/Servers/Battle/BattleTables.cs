using System.Collections.Concurrent;
using System.Globalization;
using Vyr.Battle;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>
/// The rows and maps that rooms play by. They are the server's own copies, read once and never changed: the client's belong to its main
/// thread and go whenever it restarts.
/// </summary>
internal sealed class BattleTables
{
    private readonly Func<string, string> readAsset;
    private readonly Dictionary<int, Arena> arenas = [];
    private readonly ConcurrentDictionary<(object Owner, int Level), SkillEffectVo[]> effectLists = [];
    private readonly Dictionary<int, SkillVo[]> skills;
    private readonly Dictionary<int, SkillEffectVo[]> effects;
    private readonly Dictionary<int, NpcHeroVo[]> npcs;
    private readonly Dictionary<int, Restraint> restraints;

    /// <param name="readAsset">Gives a text of the pack by its logical path.</param>
    public BattleTables(Func<string, string> readAsset)
    {
        this.readAsset = readAsset;
        skills = Load<SkillCfgMgr>("skill").ItemTable;
        effects = Load<SkillEffectCfgMgr>("skill_effect").ItemTable;
        npcs = Load<NpcHeroCfgMgr>("npc_hero").ItemTable;
        restraints = Load<SkillEffectInterruptCfgMgr>("skill_effect_interrupt").ItemTable.Values
            .ToDictionary(row => row.Id, row => new Restraint(ActionMask(row.InterruptId), ActionMask(row.Imprison)));
        Maps = Load<MapCfgMgr>("map").ItemTable;
        MapSpots = Load<MapEntitiesCfgMgr>("map_entities").ItemTable.Values.ToLookup(row => row.MapEntitiesGroupId);
        ModeSkills = [.. Load<MapModeSkillCfgMgr>("map_mode_skill").ItemTable.Values];
        AreaRules = Load<ModeResourcemodeCfgMgr>("mode_resourcemode").ItemTable;
        Brawls = Load<BrawlMapCfgMgr>("brawl_map").ItemTable;
        Heroes = Load<HeroCfgMgr>("hero").ItemTable;
        HeroSkills = Load<HeroSkillCfgMgr>("hero_skill").ItemTable.Values.ToLookup(row => row.HeroId);
        Skins = Load<SkinCfgMgr>("skin").ItemTable;
        Guns = Load<GunCfgMgr>("gun").ItemTable;
        NpcGuns = Load<NpcWeaponsCfgMgr>("npc_weapons").ItemTable;
        GunLooks = Load<GunEffectCfgMgr>("gun_effect").ItemTable;
        Projectiles = Load<ProjectileCfgMgr>("projectile").ItemTable;
        Items = Load<ItemCfgMgr>("item").ItemTable;
        PartBonuses = Load<PartAttrCfgMgr>("part_attr").ItemTable;
        Actions = Load<SkillActionCfgMgr>("skill_action").ItemTable;
        SkillLooks = Load<SkillPerformanceCfgMgr>("skill_performance").ItemTable;
        SkillTriggers = Load<SkillTriggersCfgMgr>("skill_triggers").ItemTable;
        Talents = Load<TalentCfgMgr>("talent").ItemTable;
        Triggers = Load<TriggersCfgMgr>("triggers").ItemTable;
        BattleLevels = Load<FightLvCfgMgr>("fight_lv").ItemTable;
        Growth = Load<FightHeroGrowCfgMgr>("fight_hero_grow").ItemTable.Values.ToDictionary(row => (row.HeroId, row.Level));
        KillDrops = [.. Load<KillDropCfgMgr>("kill_drop").ItemTable.Values];
        BotNames = [.. Load<NpcNameCfgMgr>("npc_name").ItemTable.Values];
        PlayableHeroes = [.. Heroes.Values.Where(row => row.HeroType == (int)E_HeroType.Normal).Select(row => row.Id)];
        BotHeroes = [.. npcs.Values.Where(rows => rows[0].NpcType == (int)EAgentType.Robot).Select(rows => rows[0].Id)];
        Settings = new(Load<GlobalValues>("global_var").ItemTable);
    }

    public IReadOnlyDictionary<int, MapVo> Maps { get; }

    /// <summary>By a map's entity group.</summary>
    public ILookup<int, MapEntitiesVo> MapSpots { get; }

    public MapModeSkillVo[] ModeSkills { get; }
    public IReadOnlyDictionary<int, ModeResourcemodeVo> AreaRules { get; }
    public IReadOnlyDictionary<int, BrawlMapVo> Brawls { get; }
    public IReadOnlyDictionary<int, HeroVo> Heroes { get; }
    public ILookup<int, HeroSkillVo> HeroSkills { get; }
    public IReadOnlyDictionary<int, SkinVo> Skins { get; }
    public IReadOnlyDictionary<int, GunVo> Guns { get; }
    public IReadOnlyDictionary<int, NpcWeaponsVo> NpcGuns { get; }
    public IReadOnlyDictionary<int, GunEffectVo> GunLooks { get; }
    public IReadOnlyDictionary<int, ProjectileVo> Projectiles { get; }
    public IReadOnlyDictionary<int, ItemVo> Items { get; }
    public IReadOnlyDictionary<int, PartAttrVo> PartBonuses { get; }
    public IReadOnlyDictionary<int, SkillActionVo> Actions { get; }
    public IReadOnlyDictionary<int, SkillPerformanceVo> SkillLooks { get; }
    public IReadOnlyDictionary<int, SkillTriggersVo[]> SkillTriggers { get; }
    public IReadOnlyDictionary<int, TalentVo> Talents { get; }
    public IReadOnlyDictionary<int, TriggersVo> Triggers { get; }
    public IReadOnlyDictionary<int, FightLvVo> BattleLevels { get; }

    /// <summary>Hero 0 stands for every hero.</summary>
    public IReadOnlyDictionary<(int HeroId, int Level), FightHeroGrowVo> Growth { get; }

    public KillDropVo[] KillDrops { get; }
    public NpcNameVo[] BotNames { get; }
    public int[] PlayableHeroes { get; }
    public int[] BotHeroes { get; }
    public BattleSettings Settings { get; }

    public static BattleTables FromPack(string folder) => new(path => PackFiles.ReadText(folder, path));

    /// <summary>The row of that level, or of the highest level below it.</summary>
    public SkillVo Skill(int id, int level) => AtLevel(skills[id], level, static row => row.Lv);
    public SkillEffectVo Effect(int id, int level) => AtLevel(effects[id], level, static row => row.Lv);
    public NpcHeroVo Npc(int id, int difficulty) => AtLevel(npcs[id], difficulty, static row => row.Difficulty);

    public SkillEffectVo[] EffectsOf(SkillVo skill) => EffectsOf(skill, skill.Lv, skill.Var1Effect, skill.Var2Effect, skill.Var3Effect);
    public SkillEffectVo[] EffectsOf(TalentVo talent, int level) => EffectsOf(talent, level, talent.Effect1Id, talent.Effect2Id);

    /// <summary>The skill ids of a combo, from its first step on.</summary>
    public int[] ComboSteps(int groupId) =>
        [.. skills.Values.Select(rows => rows[0]).Where(row => row.GroupId == groupId).OrderBy(row => row.GroupStep)
            .Select(row => row.SkillId)];

    public Restraint RestraintOf(SkillEffectVo effect) => restraints.GetValueOrDefault(effect.EffectType);

    public ProjectileVo? ProjectileOf(SkillVo skill) =>
        SkillLooks.TryGetValue(skill.SkillPerformanceId, out var look) ? Projectiles.GetValueOrDefault(look.Projectile) : null;

    public Arena ArenaOf(MapVo map)
    {
        lock (arenas)
        {
            if (!arenas.TryGetValue(map.MapId, out var arena))
                arenas[map.MapId] = arena = new(readAsset($"Scene/Level_{map.MapId}/Solids"));
            return arena;
        }
    }

    /// <summary>The number in a text cell; 0 for an empty one.</summary>
    public static int Whole(string? cell) => string.IsNullOrEmpty(cell) ? 0 : int.Parse(cell, CultureInfo.InvariantCulture);

    public static float[] Numbers(string cell) =>
        [.. cell.Split([',', '(', ')'], StringSplitOptions.RemoveEmptyEntries).Select(n => float.Parse(n, CultureInfo.InvariantCulture))];

    /// <summary>Reads "id:amount,id:amount"; "0" holds none.</summary>
    public static IEnumerable<(int Id, int Amount)> Pairs(string cell) =>
        cell.Split(',').Select(pair => pair.Split(':')).Where(pair => pair.Length == 2).Select(pair => (Whole(pair[0]), Whole(pair[1])));

    private SkillEffectVo[] EffectsOf(object owner, int level, params ReadOnlySpan<int> ids)
    {
        if (effectLists.TryGetValue((owner, level), out var known))
            return known;
        List<SkillEffectVo> rows = [];
        foreach (var id in ids)
            if (id > 0)
                rows.Add(Effect(id, level));
        return effectLists[(owner, level)] = [.. rows];
    }

    private static int ActionMask(string cell) =>
        cell.Split(':', StringSplitOptions.RemoveEmptyEntries).Aggregate(0, (mask, action) => mask | 1 << Whole(action));

    private static T AtLevel<T>(T[] rows, int level, Func<T, int> levelOf)
    {
        var best = rows[0];
        foreach (var row in rows)
            if (levelOf(row) <= level && levelOf(row) > levelOf(best))
                best = row;
        return best;
    }

    private T Load<T>(string name) where T : IConfigManager, new()
    {
        var table = new T();
        table.Init(new TextAsset(name, readAsset($"Database/{name}")));
        return table;
    }
}

/// <summary>What an effect breaks off and what it forbids while it lasts, as bits by <see cref="E_InterruptActionType"/>.</summary>
internal readonly record struct Restraint(int Interrupted, int Forbidden)
{
    public bool Interrupts(E_InterruptActionType action) => (Interrupted & 1 << (int)action) != 0;
}
