using static Vyr.Battle.Actors.CHARACTER_ACTION;

namespace Showcase.Scenes;

/// <summary>Every outfit in both camps from the battle camera: the camp must be known at a glance.</summary>
public sealed class FighterLooks : IShowcaseScene
{
    private const int Turret = 330001, Drone = 341001;
    private const int GoldenBubble = 240011;

    public string About => "all outfits in both camps; behind a wall, as a ghost, aimed at, marked and dying; a turret and a drone";

    public void Open()
    {
        var hero = DrillYard.Open();
        var skins = SkinCfgMgr.instance.ItemTable.Values
            .Where(skin => HeroCfgMgr.instance[skin.HeroId]!.HeroType != (int)E_HeroType.Mecha).ToList();
        for (var i = 0; i < skins.Count; i++)
        {
            var x = 11.25f - i * 1.5f;
            DrillYard.Remote(skins[i], DrillYard.Theirs, new(x, 0, -5.5f));
            DrillYard.Remote(skins[i], DrillYard.Ours, new(x, 0, -2.5f));
        }

        DrillYard.Solid("Wall", new(7, 0, 3), new(6, 3, 0.6f), "3F8F93");
        DrillYard.Remote(skins[2], DrillYard.Ours, new(9, 0, 2));
        DrillYard.Remote(skins[4], DrillYard.Theirs, new(7, 0, 2));
        DrillYard.Remote(skins[6], DrillYard.Theirs, new(5.5f, 0, 2)).IsInvisible = true;
        DrillYard.Remote(skins[14], DrillYard.Ours, new(2, 0, 2)).IsInvisible = true;
        var target = DrillYard.Remote(skins[10], DrillYard.Theirs, new(-2, 0, 2));
        var victim = DrillYard.Remote(skins[12], DrillYard.Theirs, new(-4.5f, 0, 2));
        DrillYard.Remote(SkinCfgMgr.instance[3001001]!, DrillYard.Ours, new(-8, 0, 2));
        hero.agent!.CallLater(2.2f, () => hero.AgentHumanCtrl!.Target = target.agent);
        hero.agent.CallEvery(2.2f, 7, () => DrillYard.Tell(victim, ACTION_DIE));
        hero.agent.CallEvery(7, 7, () => DrillYard.Tell(victim, ACTION_REBORN));

        DrillYard.Machine(Turret, DrillYard.Ours, new(1, 0, 4.5f), target);
        DrillYard.Machine(Drone, DrillYard.Theirs, new(-5, 0, 4.5f), hero);
        hero.agent.CallEvery(1, 7, () => hero.AddSkillEffect(Effect(SkillEffectType.TransportMark, GoldenBubble)));
        hero.agent.CallEvery(5, 7, () => hero.AddSkillEffect(Effect(SkillEffectType.Transport, 0)));
    }

    // No skill of the tables marks a fighter for a transport.
    private static SkillEffectData Effect(SkillEffectType type, int performanceId) =>
        new(0, 0, 0) { ConfigData = new() { EffectType = (int)type }, EffectActPerformance = performanceId };
}
