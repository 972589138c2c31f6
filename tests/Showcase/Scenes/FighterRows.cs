namespace Showcase.Scenes;

/// <summary>An attribute: what it comes to, and how much of that was added to its base.</summary>
public sealed class ValueRow : Component
{
    private Label value = null!, change = null!;
    private ProgressBar bar = null!;

    public Func<float> Value = null!, Start = null!;
    public string Format = "0.##";

    /// <summary>What fills the bar.</summary>
    public float Full;

    public bool LessIsBetter;

    protected override void WhenStarted()
    {
        Object.Find("Name")!.Get<Label>()!.Text = Object.Name;
        (value, change, bar) =
            (Object.Find("Value")!.Get<Label>()!, Object.Find("Change")!.Get<Label>()!, Object.Find("Bar")!.Get<ProgressBar>()!);
    }

    protected override void EachFrame()
    {
        var (value, change) = (Value(), Value() - Start());
        this.value.Text = value.ToString(Format);
        this.change.Text = MathF.Abs(change) < 0.005f ? "" : change.ToString($"+{Format};−{Format}");
        this.change.Color = change > 0 != LessIsBetter ? UiTheme.Good : UiTheme.Accent;
        bar.Value = value / Full;
    }
}

/// <summary>Something that acts on the fighter, or could.</summary>
public sealed class EffectRow : Component
{
    internal FighterTrial Trial = null!;
    internal SkillEffectData Effect = null!;

    private SceneObject accent = null!;
    private Sprite icon = null!;
    private Label seconds = null!;

    protected override void WhenStarted()
    {
        var row = Effect.ConfigData!;
        (accent, icon, seconds) = (Object.Find("Accent")!, Object.Find("Icon")!.Get<Sprite>()!, Object.Find("Seconds")!.Get<Label>()!);
        icon.SpriteName = Sign(Effect.EffectType);
        Object.Find("Text")!.Get<Label>()!.Text = row.Intro;
        Get<Button>()!.Clicked.Add(() => Trial.Toggle(Effect));
    }

    protected override void EachFrame()
    {
        var isOn = Trial.Hero.GetBuffById(Effect.Id) != null;
        var left = Trial.SecondsLeft(Effect);
        accent.SetActive(isOn);
        icon.Color = isOn ? UiTheme.Accent : UiTheme.QuietText;
        seconds.Text = left > 0 ? left.ToString("0.0") : "";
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

/// <summary>A skill's button: its charges and its cooldown.</summary>
public sealed class SkillRow : Component
{
    internal FighterTrial Trial = null!;
    internal SkillData Skill = null!;

    private SceneObject clock = null!, rim = null!;
    private Sprite icon = null!, hand = null!;
    private Label seconds = null!, uses = null!;

    protected override void WhenStarted()
    {
        var button = Object.Find("Button")!;
        clock = button.Find("Clock")!;
        rim = button.Find("Rim")!;
        icon = button.Find("Icon")!.Get<Sprite>()!;
        hand = clock.Get<Sprite>()!;
        seconds = clock.Find("Seconds")!.Get<Label>()!;
        icon.SpriteName = $"Skill_{Skill.ConfigData!.ImgId}";
        uses = Object.Find("Uses/Count")!.Get<Label>()!;
        uses.Object.Parent!.SetActive(Skill.IsChargeSkill);
        Object.Find("Name")!.Get<Label>()!.Text = Skill.ConfigData.Name;
        button.Get<Button>()!.Clicked.Add(() => Trial.Cast(Skill));
    }

    protected override void EachFrame()
    {
        var left = Trial.TimeLeft(Skill);
        var canCast = Trial.CanCast(Skill);
        icon.Alpha = canCast ? 1 : 0.35f;
        rim.SetActive(canCast);
        clock.SetActive(left > 0);
        hand.FillAmount = (float)left / Skill.CdTime;
        seconds.Text = left > 1000 ? $"{(left + 999) / 1000}" : $"{left / 1000f:0.0}";
        uses.Text = $"{Skill.CurrentChargeTimes}";
    }
}
