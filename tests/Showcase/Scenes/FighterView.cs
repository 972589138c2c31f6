namespace Showcase.Scenes;

/// <summary>Shows a <see cref="FighterTrial"/> and takes the clicks.</summary>
public sealed class FighterView : Component
{
    /// <summary>Where the fighter stands: in the middle of a slab.</summary>
    public static readonly Vector3 Place = new(1.5f, 0, 1.5f);

    private const int LastLevel = 12;

    private static readonly string[] PartNames = ["barrel", "scope", "muzzle", "clip", "stock", "core"];

    private readonly FighterTrial _trial = new();
    private readonly List<SceneObject> _ofThisHero = [];
    private readonly List<SceneObject> _rings = [];
    private readonly Sprite[] _parts = new Sprite[FighterTrial.Slots];
    private int _level = 1;

    protected override void WhenStarted()
    {
        for (var i = 0; i < Fighters.All.Length; i++) AddHead(i);
        for (var i = 0; i < _parts.Length; i++) AddPart(i);
        Click("Hero/Less", () => SetLevel(_level - 1));
        Click("Hero/More", () => SetLevel(_level + 1));

        var hero = () => _trial.Hero;
        Value("Hero", "Armour", 80, () => hero().CDef, () => hero().DefBase);
        Value("Hero", "Speed, m/s", 8, () => hero().CSpd, () => hero().SpdBase);
        Value("Hero", "Critical hits, %", 20, () => hero().CCrit, () => hero().CritBase);
        var gun = () => _trial.Gun;
        Value("Gun", "Damage", 300, () => gun().MaxDamage, () => gun().DamBase);
        Value("Gun", "Shots a second", 15, () => gun().FireSpeed / 10, () => gun().FireSpdBase / 10);
        Value("Gun", "Magazine", 100, () => gun().Magazine, () => gun().BoxMagazineBase);
        Value("Gun", "Reload, s", 4, () => gun().ReloadSpeed, () => gun().ReloadBase, lessIsBetter: true);
        Value("Gun", "Range, m", 50, () => gun().Range, () => gun().RangeBase);
        Value("Gun", "First shot within, °", 15, () => gun().InitDispersion, () => MathF.Abs(15 - gun().AccuBase * 0.15f), lessIsBetter: true);
        Value("Gun", "Critical hits, %", 20, () => gun().MaxCrit, () => gun().CritBase);
        Value("Gun", "Armour ignored, %", 50, () => gun().MaxArmorPass, () => gun().ArmorPassBase);
        Choose(0);
    }

    protected override void EachStep() => _trial.Step();

    protected override void EachFrame()
    {
        var hero = _trial.Hero;
        Text("Hero/Level", $"Level {_level}");
        Text("Hero/Health", $"{hero.health:#,0}[96A4BC] / {hero.CHp:#,0}[-]");
        Text("Hero/Shield", hero.Shield > 0 ? $"Shield {hero.Shield}" : "");
        Object.Find("Hero/HealthBar")!.Get<ProgressBar>()!.Value = (float)hero.health / hero.CHp;
        for (var i = 0; i < _parts.Length; i++)
        {
            _parts[i].SpriteName = $"part_{PartNames[i]}_{Math.Max(_trial.Parts[i], 1)}";
            _parts[i].Alpha = _trial.Parts[i] > 0 ? 1 : 0.2f;
        }
    }

    private void Choose(int index)
    {
        _trial.Choose(Fighters.All[index].Id, _level);
        for (var i = 0; i < _rings.Count; i++) _rings[i].SetActive(i == index);
        _ofThisHero.ForEach(made => SceneObject.Destroy(made));
        _ofThisHero.Clear();
        _ofThisHero.Add(Fighters.Add(index, false, Place, 172).Object);
        for (var i = 0; i < _trial.Effects.Length; i++) AddEffect(i);
        AddSkill(_trial.Hero.SubSkill!, -120);
        AddSkill(_trial.Hero.CurrentSkill!, 0);
        AddSkill(_trial.Hero.SubSkillTwo!, 120);

        var row = _trial.Hero.configData!;
        Text("Hero/Name", row.Name);
        Text("Hero/Role", row.Intro2);
        Text("Gun/Name", _trial.Gun.Name!);
        Object.Find("Gun/Sign")!.Get<Sprite>()!.SpriteName = $"Gun_{_trial.Gun.IconId}";
    }

    private void SetLevel(int level)
    {
        _level = Math.Clamp(level, 1, LastLevel);
        _trial.SetLevel(_level);
    }

    private void AddHead(int index)
    {
        var head = Make("HeadButton", "Heads", new((index - 3.5f) * 64, 0));
        head.Get<Sprite>()!.SpriteName = $"Head_{Fighters.All[index].Id}";
        head.Get<Button>()!.Clicked.Add(() => Choose(index));
        _rings.Add(head.Find("Ring")!);
    }

    private void AddPart(int slot)
    {
        var place = Make("PartSlot", "Gun/Parts", new((slot % 3 - 1) * 124, slot / 3 * -72));
        place.Get<Button>()!.Clicked.Add(() => _trial.FitPart(slot));
        _parts[slot] = place.Find("Icon")!.Get<Sprite>()!;
    }

    private void AddEffect(int index)
    {
        var made = Make("EffectRow", "Effects/Rows", new(0, index * -40));
        var row = made.Add<EffectRow>();
        (row.Trial, row.Effect) = (_trial, _trial.Effects[index]);
        _ofThisHero.Add(made);
    }

    private void AddSkill(SkillData skill, float x)
    {
        var made = Make("NamedSkill", "Skills", new(x, 14));
        var row = made.Add<SkillRow>();
        (row.Trial, row.Skill) = (_trial, skill);
        _ofThisHero.Add(made);
    }

    private void Value(string panel, string name, float full, Func<float> value, Func<float> start, bool lessIsBetter = false)
    {
        var rows = Object.Find(panel + "/Rows")!;
        var made = Make("ValueRow", panel + "/Rows", new(0, rows.Children.Count * -42));
        made.Name = name;
        var row = made.Add<ValueRow>();
        (row.Full, row.Value, row.Start, row.LessIsBetter) = (full, value, start, lessIsBetter);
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
