namespace Showcase.Scenes;

/// <summary>Shows a <see cref="FighterTrial"/> and takes the clicks.</summary>
public sealed class FighterView : Component
{
    /// <summary>Where the fighter stands: in the middle of a slab.</summary>
    public static readonly Vector3 Place = new(1.5f, 0, 1.5f);

    private const int LastLevel = 12;

    private static readonly string[] PartNames = ["barrel", "scope", "muzzle", "clip", "stock", "core"];

    private readonly FighterTrial trial = new();
    private readonly List<SceneObject> ofThisHero = [];
    private readonly List<SceneObject> rings = [];
    private readonly Sprite[] parts = new Sprite[FighterTrial.Slots];
    private int level = 1;

    protected override void WhenStarted()
    {
        for (var i = 0; i < Fighters.All.Length; i++)
            AddHead(i);
        for (var i = 0; i < parts.Length; i++)
            AddPart(i);
        Click("Hero/Less", () => SetLevel(level - 1));
        Click("Hero/More", () => SetLevel(level + 1));

        var hero = () => trial.Hero;
        Value("Hero", "Armour", 80, () => hero().CDef, () => hero().DefBase);
        Value("Hero", "Speed, m/s", 8, () => hero().CSpd, () => hero().SpdBase);
        Value("Hero", "Critical hits, %", 20, () => hero().CCrit, () => hero().CritBase);
        var gun = () => trial.Gun;
        Value("Gun", "Damage", 300, () => gun().MaxDamage, () => gun().DamBase);
        Value("Gun", "Shots a second", 15, () => gun().FireSpeed / 10, () => gun().FireSpdBase / 10);
        Value("Gun", "Magazine", 100, () => gun().Magazine, () => gun().BoxMagazineBase);
        Value("Gun", "Reload, s", 4, () => gun().ReloadSpeed, () => gun().ReloadBase, lessIsBetter: true);
        Value("Gun", "Range, m", 50, () => gun().Range, () => gun().RangeBase);
        Value("Gun", "First shot within, °", 15, () => gun().InitDispersion,
            () => MathF.Abs(15 - gun().AccuBase * 0.15f), lessIsBetter: true);
        Value("Gun", "Critical hits, %", 20, () => gun().MaxCrit, () => gun().CritBase);
        Value("Gun", "Armour ignored, %", 50, () => gun().MaxArmorPass, () => gun().ArmorPassBase);
        Choose(0);
    }

    protected override void EachStep() => trial.Step();

    protected override void EachFrame()
    {
        var hero = trial.Hero;
        Text("Hero/Level", $"Level {level}");
        Text("Hero/Health", $"{hero.health:#,0}[96A4BC] / {hero.CHp:#,0}[-]");
        Text("Hero/Shield", hero.Shield > 0 ? $"Shield {hero.Shield}" : "");
        Object.Find("Hero/HealthBar")!.Get<ProgressBar>()!.Value = (float)hero.health / hero.CHp;
        for (var i = 0; i < parts.Length; i++)
        {
            parts[i].SpriteName = $"part_{PartNames[i]}_{Math.Max(trial.Parts[i], 1)}";
            parts[i].Alpha = trial.Parts[i] > 0 ? 1 : 0.2f;
        }
    }

    private void Choose(int index)
    {
        trial.Choose(Fighters.All[index].Id, level);
        for (var i = 0; i < rings.Count; i++)
            rings[i].SetActive(i == index);
        ofThisHero.ForEach(made => SceneObject.Destroy(made));
        ofThisHero.Clear();
        ofThisHero.Add(Fighters.Add(index, false, Place, 172).Object);
        for (var i = 0; i < trial.Effects.Length; i++)
            AddEffect(i);
        AddSkill(trial.Hero.SubSkill!, -120);
        AddSkill(trial.Hero.CurrentSkill!, 0);
        AddSkill(trial.Hero.SubSkillTwo!, 120);

        var row = trial.Hero.configData!;
        Text("Hero/Name", row.Name);
        Text("Hero/Role", row.Intro2);
        Text("Gun/Name", trial.Gun.Name!);
        Object.Find("Gun/Sign")!.Get<Sprite>()!.SpriteName = $"Gun_{trial.Gun.IconId}";
    }

    private void SetLevel(int level)
    {
        this.level = Math.Clamp(level, 1, LastLevel);
        trial.SetLevel(this.level);
    }

    private void AddHead(int index)
    {
        var head = Make("HeadButton", "Heads", new((index - 3.5f) * 64, 0));
        head.Get<Sprite>()!.SpriteName = $"Head_{Fighters.All[index].Id}";
        head.Get<Button>()!.Clicked.Add(() => Choose(index));
        rings.Add(head.Find("Ring")!);
    }

    private void AddPart(int slot)
    {
        var place = Make("PartSlot", "Gun/Parts", new((slot % 3 - 1) * 124, slot / 3 * -72));
        place.Get<Button>()!.Clicked.Add(() => trial.FitPart(slot));
        parts[slot] = place.Find("Icon")!.Get<Sprite>()!;
    }

    private void AddEffect(int index)
    {
        var made = Make("EffectRow", "Effects/Rows", new(0, index * -40));
        var row = made.Add<EffectRow>();
        row.Trial = trial;
        row.Effect = trial.Effects[index];
        ofThisHero.Add(made);
    }

    private void AddSkill(SkillData skill, float x)
    {
        var made = Make("NamedSkill", "Skills", new(x, 14));
        var row = made.Add<SkillRow>();
        row.Trial = trial;
        row.Skill = skill;
        ofThisHero.Add(made);
    }

    private void Value(string panel, string name, float full, Func<float> value, Func<float> start, bool lessIsBetter = false)
    {
        var rows = Object.Find(panel + "/Rows")!;
        var made = Make("ValueRow", panel + "/Rows", new(0, rows.Children.Count * -42));
        made.Name = name;
        var row = made.Add<ValueRow>();
        row.Full = full;
        row.Value = value;
        row.Start = start;
        row.LessIsBetter = lessIsBetter;
    }

    private SceneObject Make(string template, string parent, Vector2 at)
    {
        var made = Assets.Find<Template>("Pages/" + template)!.Instantiate(Object.Find(parent));
        made.LocalPosition = new(at, 0);
        return made;
    }

    private void Click(string path, Action answer) => Object.Find(path)!.Get<Button>()!.Clicked.Add(answer);

    private void Text(string path, string text) => Object.Find(path)!.Get<Label>()!.Text = text;
}
