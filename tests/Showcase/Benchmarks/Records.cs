using System.Diagnostics;

namespace Showcase.Benchmarks;

/// <summary>Ten fighters with eight buffs each, as a full battle has them.</summary>
public sealed class Records : IBenchmark
{
    private const int Fighters = 10, Rounds = 50, Steps = 200;

    // Armour, speed, fire rate, magazine, reload time, health, range and a shield.
    private static readonly int[] Buffs = [701003, 701004, 701005, 701006, 701007, 701001, 701008, 700211];

    public IEnumerable<string> Run()
    {
        AtOnce.LoadTables();
        var heroes = HeroCfgMgr.instance.ItemTable.Values.ToArray();
        var fighters = Enumerable.Range(0, Fighters).Select(i => Fighter(heroes[i % heroes.Length])).ToArray();

        yield return Measure($"skills of {Fighters} fighters, per physics step", () =>
        {
            foreach (var fighter in fighters)
                fighter.Update();
        });
        var buff = new SkillEffectData(1, 702011, 1);
        yield return Measure("one buff put on and taken off", () =>
        {
            AgentsAttributeManager.UpdateAgentBuffAttribute(null, buff, fighters[0], null, null);
            AgentsAttributeManager.RemoveAgentBuffAttribute(buff.Id, fighters[0], null);
        });
        yield return Measure("one hit shown", () =>
        {
            fighters[1].OnDamage(null, fighters[0], 10, default, "", 1, 0);
            fighters[1].PostUpdate();
        });
    }

    private static BattleHero Fighter(HeroVo row)
    {
        var hero = new BattleHero(1, default, row) { HpBase = row.Hp, DefBase = row.Def, SpdBase = row.Spd / 50 };
        hero.RefreshProperties();
        hero.EquippedWeapons!.AddGun(GunData.Create((uint)row.GunId, row.GunId, 1)!);
        hero.SetCurrentWeapon((uint)row.GunId);
        hero.health = hero.CHp;
        foreach (var effect in Buffs)
            AgentsAttributeManager.UpdateAgentBuffAttribute(hero, new SkillEffectData((uint)effect, effect, 1), hero, null, null);
        foreach (var skill in hero.SkillList.Values)
        {
            skill.ResetStatus();
            skill.Cast(); // so that it charges
        }
        return hero;
    }

    /// <summary>The best round counts: the others were disturbed.</summary>
    private static string Measure(string what, Action step)
    {
        var best = TimeSpan.MaxValue;
        var allocated = long.MaxValue;
        for (var round = 0; round < Rounds; round++)
        {
            var (bytes, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
            for (var i = 0; i < Steps; i++)
                step();
            var time = Stopwatch.GetElapsedTime(start);
            allocated = Math.Min(allocated, GC.GetAllocatedBytesForCurrentThread() - bytes);
            if (time < best)
                best = time;
        }
        return $"{what,-48}{best.TotalMilliseconds / Steps * 1000,8:0.00} µs{allocated / Steps,8} bytes";
    }
}
