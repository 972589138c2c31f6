namespace Showcase.Scenes;

/// <summary>An attribute: what it comes to, and how much of that was added to its base.</summary>
public sealed class ValueRow : Component
{
    private Label _value = null!, _change = null!;
    private ProgressBar _bar = null!;

    public Func<float> Value = null!, Start = null!;
    public string Format = "0.##";

    /// <summary>What fills the bar.</summary>
    public float Full;

    public bool LessIsBetter;

    protected override void WhenStarted()
    {
        Object.Find("Name")!.Get<Label>()!.Text = Object.Name;
        (_value, _change, _bar) = (Object.Find("Value")!.Get<Label>()!, Object.Find("Change")!.Get<Label>()!, Object.Find("Bar")!.Get<ProgressBar>()!);
    }

    protected override void EachFrame()
    {
        var (value, change) = (Value(), Value() - Start());
        _value.Text = value.ToString(Format);
        _change.Text = MathF.Abs(change) < 0.005f ? "" : change.ToString($"+{Format};−{Format}");
        _change.Color = change > 0 != LessIsBetter ? UiTheme.Good : UiTheme.Accent;
        _bar.Value = value / Full;
    }
}

/// <summary>Something that acts on the fighter, or could.</summary>
public sealed class EffectRow : Component
{
    internal FighterTrial Trial = null!;
    internal SkillEffectData Effect = null!;

    private SceneObject _accent = null!;
    private Sprite _icon = null!;
    private Label _seconds = null!;

    protected override void WhenStarted()
    {
        var row = Effect.ConfigData!;
        (_accent, _icon, _seconds) = (Object.Find("Accent")!, Object.Find("Icon")!.Get<Sprite>()!, Object.Find("Seconds")!.Get<Label>()!);
        _icon.SpriteName = Sign(Effect.EffectType);
        Object.Find("Text")!.Get<Label>()!.Text = row.Intro;
        Get<Button>()!.Clicked.Add(() => Trial.Toggle(Effect));
    }

    protected override void EachFrame()
    {
        var isOn = Trial.Hero.GetBuffById(Effect.Id) != null;
        var left = Trial.SecondsLeft(Effect);
        _accent.SetActive(isOn);
        _icon.Color = isOn ? UiTheme.Accent : UiTheme.QuietText;
        _seconds.Text = left > 0 ? left.ToString("0.0") : "";
    }

    private static string Sign(SkillEffectType type) => type switch
    {
        SkillEffectType.MoveSpeed => "Main_icon_buffspeed",
        SkillEffectType.ShootSpeed => "4005",
        SkillEffectType.MaxHpUp => "4001",
        SkillEffectType.Defense => "4003",
        SkillEffectType.MagazineCapacityPlus => "4006",
        SkillEffectType.ReloadSpeedPlus => "4007",
        SkillEffectType.Shield or SkillEffectType.Invincible => "Main_icon_buffshield",
        SkillEffectType.Stun or SkillEffectType.Constraint => "Lock",
        SkillEffectType.Invisible => "EyeOff",
        _ => "Main_icon_buffskill",
    };
}

/// <summary>A skill's button: uses saved up, and the clock that runs after a cast.</summary>
public sealed class SkillRow : Component
{
    internal FighterTrial Trial = null!;
    internal SkillData Skill = null!;

    private SceneObject _clock = null!, _rim = null!;
    private Sprite _icon = null!, _hand = null!;
    private Label _seconds = null!, _uses = null!;

    protected override void WhenStarted()
    {
        var button = Object.Find("Button")!;
        (_clock, _rim) = (button.Find("Clock")!, button.Find("Rim")!);
        (_icon, _hand, _seconds) = (button.Find("Icon")!.Get<Sprite>()!, _clock.Get<Sprite>()!, _clock.Find("Seconds")!.Get<Label>()!);
        _icon.SpriteName = $"Skill_{Skill.ConfigData!.ImgId}";
        _uses = Object.Find("Uses/Count")!.Get<Label>()!;
        _uses.Object.Parent!.SetActive(Skill.IsChargeSkill);
        Object.Find("Name")!.Get<Label>()!.Text = Skill.ConfigData.Name;
        button.Get<Button>()!.Clicked.Add(() => Trial.Cast(Skill));
    }

    protected override void EachFrame()
    {
        var left = Trial.TimeLeft(Skill);
        var canCast = Trial.CanCast(Skill);
        _icon.Alpha = canCast ? 1 : 0.35f;
        _rim.SetActive(canCast);
        _clock.SetActive(left > 0);
        _hand.FillAmount = (float)left / Skill.CdTime;
        _seconds.Text = left > 1000 ? $"{(left + 999) / 1000}" : $"{left / 1000f:0.0}";
        _uses.Text = $"{Skill.CurrentChargeTimes}";
    }
}
