namespace Showcase.Scenes;

/// <summary>Does for one fighter what the room server does in battle: sets it up, lets effects begin and end, answers its casts.</summary>
internal sealed class FighterTrial
{
    public const int Slots = 6, BestPart = 3;

    // Slowed, stunned, and what talents give.
    private static readonly int[] Common = [700112, 700222, 701001, 701003, 701006, 701007, 701005, 701004];
    private const int Rows = 8;

    private readonly Dictionary<uint, uint> ends = [];
    private readonly Dictionary<SkillData, uint> casts = [];

    public BattleHero Hero { get; private set; } = null!;
    public GunData Gun => Hero.GetGunInfo()!;

    /// <summary>Fitted parts, from 0 for none to the best.</summary>
    public int[] Parts { get; } = new int[Slots];

    /// <summary>What can act on the hero: first what its own skills do for it.</summary>
    public SkillEffectData[] Effects { get; private set; } = [];

    private static uint Now => RakNetManager.currentTime;

    public void Choose(int heroId, int level)
    {
        var row = HeroCfgMgr.instance[heroId]!;
        Hero = new BattleHero(1, default, row)
        {
            HpBase = row.Hp,
            DefBase = row.Def,
            SpdBase = row.Spd / 50,
            CritBase = row.Crit,
            InteBase = row.Inte
        };
        Hero.RefreshProperties();
        Hero.health = Hero.CHp;
        Hero.EquippedWeapons!.AddGun(GunData.Create((uint)row.GunId, row.GunId, 1)!);
        Hero.SetCurrentWeapon((uint)row.GunId);
        Hero.refillMagzineBox();
        Hero.resetSkillStatus();
        Effects = [.. OwnEffects().Concat(Common.Select(id => new SkillEffectData((uint)id, id, 1)))
            .DistinctBy(effect => (effect.EffectType, effect.ConfigData!.EffectBase > 0)).Take(Rows)];
        ends.Clear();
        casts.Clear();
        Array.Clear(Parts);
        SetLevel(level);
    }

    public void SetLevel(int level)
    {
        EachTalent((effect, talent) => AgentsAttributeManager.RemoveAgentBuffAttribute(effect.Id, Hero, talent));
        Hero.BattleLevel = (ushort)level;
        EachTalent((effect, talent) => AgentsAttributeManager.UpdateAgentBuffAttribute(Hero, effect, Hero, null, talent));
    }

    public void Toggle(SkillEffectData effect)
    {
        if (Hero.GetBuffById(effect.Id) == null)
            Begin(effect);
        else
            End(effect.Id);
    }

    public float SecondsLeft(SkillEffectData effect) => ends.TryGetValue(effect.Id, out var end) ? (int)(end - Now) / 1000f : 0;

    /// <summary>The next better part, or none after the best.</summary>
    public void FitPart(int slot)
    {
        Fit(slot, -1);
        Parts[slot] = (Parts[slot] + 1) % (BestPart + 1);
        Fit(slot, 1);
    }

    public bool CanCast(SkillData skill) => !casts.ContainsKey(skill) && !Hero.CheckForbidden((E_InterruptActionType)skill.SkillActionConfig!.Type)
        && (skill.IsChargeSkill ? skill.CurrentChargeTimes > 0 : skill.GetCdLeft(Now) == 0);

    /// <summary>Milliseconds until the skill can be cast again, or has saved up one more use.</summary>
    public int TimeLeft(SkillData skill) => !skill.IsChargeSkill ? skill.GetCdLeft(Now)
        : skill.CurrentChargeTimes > 0 ? 0 : skill.CdTime - skill.ChargedTime;

    public void Cast(SkillData skill)
    {
        if (!CanCast(skill))
            return;
        casts[skill] = Now;
        skill.SetSkillPhase(E_SkillActionPhase.StartUp);
    }

    /// <summary>Once per physics step.</summary>
    public void Step()
    {
        Hero.Update();
        foreach (var (id, end) in ends)
            if ((int)(end - Now) <= 0)
                End(id);
        foreach (var (skill, start) in casts)
            Play(skill, (int)(Now - start));
    }

    private void Play(SkillData skill, int time)
    {
        var action = skill.SkillActionConfig!;
        if (skill.CurrentSkillPhase == E_SkillActionPhase.StartUp && time >= action.StartupTime)
        {
            skill.SetSkillPhase(E_SkillActionPhase.Active);
            skill.Cast();
            foreach (var effect in skill.SkillEffectList.Where(ActsOnCaster))
                Begin(Utils.Clone(effect));
        }
        if (time < action.StartupTime + action.ActiveTime + action.RecoverTime)
            return;
        skill.SetSkillPhase(E_SkillActionPhase.Finish);
        casts.Remove(skill);
    }

    private void Begin(SkillEffectData effect)
    {
        AgentsAttributeManager.UpdateAgentBuffAttribute(Hero, effect, Hero, null, null);
        if (effect.ConfigData!.EffectTime > 0)
            ends[effect.Id] = Now + (uint)effect.ConfigData.EffectTime;
    }

    private void End(uint id)
    {
        ends.Remove(id);
        AgentsAttributeManager.RemoveAgentBuffAttribute(id, Hero, null);
    }

    private void Fit(int slot, int sign)
    {
        if (Parts[slot] == 0)
            return;
        var part = PartAttrCfgMgr.instance[slot * BestPart + Parts[slot]]!;
        foreach (var id in Enum.GetValues<E_GunParamID>())
        {
            if (part[$"{id}"] is float amount)
                AgentsAttributeManager.CalSelectedWeaponProperty(Gun, id, amount * sign, Kind(part[$"{id}Type"]));
        }
        Hero.SpdRatioPlus += part.Spd * sign;
        Hero.RefreshProperties();

        static AgentsAttributeManager.ParamModifierType Kind(object? type) =>
            type is 1 ? AgentsAttributeManager.ParamModifierType.Percent : AgentsAttributeManager.ParamModifierType.RealNum;
    }

    private void EachTalent(Action<SkillEffectData, TalentData> act)
    {
        foreach (var talent in Hero.BattleTalentList?.Values ?? Enumerable.Empty<TalentData>())
            talent.SkillEffectList.ForEach(effect => act(effect, talent));
    }

    private IEnumerable<SkillEffectData> OwnEffects() =>
        Hero.SkillList.Values.SelectMany(skill => skill.SkillEffectList).Where(ActsOnCaster);

    private static bool ActsOnCaster(SkillEffectData effect) =>
        effect is { TargetCamp: E_SkillEffectTargetCamp.Friend, ConfigData: { EffectTime: > 0 } row } && row.EffectActtimes <= 1;
}
