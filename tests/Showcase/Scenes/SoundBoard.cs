using System.Text.Json;

namespace Showcase.Scenes;

/// <summary>All sounds of the pack as buttons. Music loops until it is pressed again, so that layers can be heard together.</summary>
public sealed class SoundBoard : IShowcaseScene
{
    private const int WaveWidth = 300, WaveHeight = 96;
    private const string Music = "Audios/BGM/";

    private readonly uint[] pixels = new uint[WaveWidth * WaveHeight];
    private Texture wave = null!;
    private Label name = null!;
    private AudioSource effects = null!;

    public string About => "Every sound and piece of music, with its wave and the level";

    public void Open()
    {
        SoundOutput.Open();
        new SceneObject("Ear").Add<AudioListener>();
        effects = new SceneObject("Effects").Add<AudioSource>();
        var root = UiKit.Open();
        var camera = root.Object.GetInChildren<Camera>()!;
        camera.Clear = ClearMode.Color;
        camera.Background = Color.Hex("1B2740");

        var sounds = Names().ToLookup(path => path.StartsWith(Music, StringComparison.Ordinal));
        var y = 330f;
        foreach (var path in sounds[true])
            AddMusic(root.Object, path, new(-505, y -= 46));
        AddSide(root.Object);

        const int Rows = 29;
        var index = 0;
        foreach (var path in sounds[false])
            Button(root.Object, path, new(-250 + index / Rows * 186, 336 - index++ % Rows * 24), new(182, 22), 12)
                .Clicked.Add(() => Play(path));
    }

    /// <summary>The pack's own list of what it holds.</summary>
    private static IEnumerable<string> Names()
    {
        if (AssetManager.Load<TextAsset>("config/asseturl", "Assets/RefResources/Config/assetUrl.txt", false) is not { } list)
            return [];
        using var json = JsonDocument.Parse(list.Text);
        return [.. json.RootElement.GetProperty("assetNames").EnumerateObject().Select(asset => asset.Name)
            .Where(name => name.StartsWith("Audios/", StringComparison.Ordinal) && Assets.Find<AudioClip>(name) != null)];
    }

    private void AddMusic(SceneObject parent, string path, Vector2 at)
    {
        var source = new SceneObject(path).Add<AudioSource>();
        source.Clip = Assets.Find<AudioClip>(path);
        source.Loop = true;
        var button = Button(parent, path, at, new(WaveWidth, 42), 16);
        var ground = button.Get<Sprite>()!;
        button.Clicked.Add(() =>
        {
            if (source.IsPlaying)
                source.Stop();
            else
                source.Play();
            ground.SpriteName = source.IsPlaying ? "ButtonBlue" : "ButtonQuiet";
            Show(source.Clip!);
        });
    }

    private void AddSide(SceneObject parent)
    {
        name = Text(parent, "Press a sound", new(-505, -38), WaveWidth, 14);
        wave = new(WaveWidth, WaveHeight);
        wave.SetPixels(0, 0, WaveWidth, WaveHeight, pixels);
        var picture = new SceneObject("Wave", parent) { LocalPosition = new(-505, -100, 0) }.Add<TextureWidget>();
        picture.Picture = wave;
        picture.Size = new(WaveWidth, WaveHeight);

        Text(parent, "Level", new(-505, -176), WaveWidth, 14);
        var meter = new SceneObject("Level", parent) { LocalPosition = new(-505, -196, 0) };
        var ground = meter.Add<Sprite>();
        ground.SpriteName = "BarGround";
        ground.Size = new(WaveWidth, 12);
        var fill = new SceneObject("Fill", meter).Add<Sprite>();
        fill.SpriteName = "Bar";
        fill.Color = UiTheme.Good;
        fill.Size = new(WaveWidth, 12);
        fill.Depth = 1;
        meter.Add<ProgressBar>().Fill = fill;
        meter.Add<Meter>();

        Text(parent, "Volume", new(-505, -236), WaveWidth, 14);
        var volume = Assets.Find<Template>("UIs/Common/Slider")!.Instantiate(parent);
        volume.LocalPosition = new(-505, -262, 0);
        volume.Get<Slider>()!.Value = AudioListener.Volume;
        volume.Get<Slider>()!.Changed.Add(value => AudioListener.Volume = value);
    }

    private void Play(string path)
    {
        var clip = Assets.Find<AudioClip>(path)!;
        effects.PlayOnce(clip);
        Show(clip);
    }

    private void Show(AudioClip clip)
    {
        var samples = clip.ToSamples();
        Array.Fill(pixels, Color.Hex("0A0E16").ToRgba8());
        for (var x = 0; x < WaveWidth; x++)
        {
            int from = (int)((long)x * samples.Length / WaveWidth), to = (int)((long)(x + 1) * samples.Length / WaveWidth);
            int low = 0, high = 0;
            foreach (var sample in samples.AsSpan(from..to))
            {
                low = Math.Min(low, sample);
                high = Math.Max(high, sample);
            }
            for (var y = Row(low); y <= Row(high); y++)
                pixels[y * WaveWidth + x] = UiTheme.Accent.ToRgba8();
        }
        wave.SetPixels(0, 0, WaveWidth, WaveHeight, pixels);
        name.Text = $"{Path.GetFileName(clip.Name)}  {clip.Length:0.00} s";

        static int Row(int sample) => (sample + 32768) * (WaveHeight - 1) / 65535;
    }

    private static Button Button(SceneObject parent, string path, Vector2 at, Vector2 size, float fontSize)
    {
        var o = new SceneObject(path, parent) { LocalPosition = new(at, 0) };
        var ground = o.Add<Sprite>();
        ground.SpriteName = "ButtonQuiet";
        ground.Type = SpriteType.Sliced;
        ground.Size = size;
        Text(o, Path.GetFileName(path), Vector2.Zero, (int)size.X - 12, fontSize);
        return o.Add<Button>();
    }

    private static Label Text(SceneObject parent, string text, Vector2 at, int width, float size)
    {
        var label = new SceneObject("Text", parent) { LocalPosition = new(at, 0) }.Add<Label>();
        label.Overflow = TextOverflow.Shrink;
        label.Size = new(width, size * 1.5f);
        label.FontSize = size;
        label.Depth = 10;
        label.Text = text;
        return label;
    }

    private sealed class Meter : Component
    {
        protected override void EachFrame() => Get<ProgressBar>()!.Value = SoundOutput.Level;
    }
}
