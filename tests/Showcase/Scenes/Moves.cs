using System.Text;

namespace Showcase.Scenes;

/// <summary>One fighter goes through everything it can do; the next one follows.</summary>
public sealed class Moves : IShowcaseScene
{
    public string About => "a hero shows each of its clips by name";

    public void Open()
    {
        Fighters.Ground();
        Fighters.Look(new(1.3f, 1.7f, -4.2f), new(0, 0.95f, 0), 36);
        new SceneObject("Guide").Add<MovesGuide>();
    }
}

public sealed class MovesGuide : Component
{
    private Animator? animator;
    private AnimationSet clips = null!;
    private Label name = null!;
    private int hero = -1, clip;
    private float left;

    protected override void WhenStarted()
    {
        var note = new SceneObject("Name", UiRoot.Create(layer: 5).Object) { LocalPosition = new(0, -320, 0) };
        note.SetLayer(5);
        name = note.Add<Label>();
        name.FontSize = 21;
        name.Color = UiTheme.Text;
        name.Width = 900;
        name.Overflow = TextOverflow.Shrink;
    }

    protected override void EachFrame()
    {
        left -= Clock.FrameTime;
        if (left > 0)
            return;
        // Clips that are only added to others show nothing by themselves.
        do
        {
            if (animator == null || ++this.clip == clips.Clips.Count)
                NextHero();
        }
        while (clips.Clips[this.clip].Tracks.Length < 5);
        var clip = clips.Clips[this.clip];
        animator!.Object.Euler = new(0, 180, 0);
        animator.CrossFade(clip.Name, 0.1f);
        name.Text = $"{Fighters.All[hero].Name}  {clip.Name}  {clip.Length:0.00} s";
        left = clip.Loops ? Math.Max(clip.Length * 2, 1.6f) : clip.Length + 0.25f;
    }

    private void NextHero()
    {
        SceneObject.Destroy(animator?.Object);
        hero = (hero + 1) % Fighters.All.Length;
        clip = 0;
        var path = $"AnimationScriptObject/anims_{Fighters.All[hero].Id}";
        clips = Assets.Find<AnimationSet>(path)!;
        var states = new StringBuilder($"clips {path}\nlayer All\n");
        foreach (var clip in clips.Clips)
            states.Append($"  state {clip.Name}\n    clip {clip.Name}\n");
        animator = Fighters.Add(hero, false, Vector3.Zero, 180, new("Moves", states.ToString()));
    }
}
