using Vyr.Content;

namespace Vyr.App;

/// <summary>The loading bar and its texts, over a background that changes each time it appears.</summary>
public sealed class LoadBarPanel : Component
{
    private const string Pictures = "Textures/UI/Loading_";

    [NotAuthored] public NScene? m_Owner;
    public ProgressBar progressBar = null!;
    public Sprite? barBg;
    public TextureWidget bg = null!;
    public Label content = null!;
    public Label resume = null!;
    public int RandomMin = 1;

    /// <summary>Exclusive upper bound of the background's number.</summary>
    public int RandomMax = 30;

    [NotAuthored] public Texture? loadingTexture;

    /// <summary>The current background; empty for the built-in one.</summary>
    public static string bgPath { get; private set; } = "";

    /// <summary>Binds the bar to a scene's load progress.</summary>
    public void SetOwner(NScene scene)
    {
        StartProgress("");
        SetProgress(0.01f, "");
        m_Owner = scene;
    }

    public void StartProgress(string _text)
    {
        Object.SetActive(true);
        SetProgress(0, _text);
    }

    public void SetProgress(float _value, string _text)
    {
        content.Text = _text;
        progressBar.Value = _value;
    }

    public void EndProgress()
    {
        SetResume("");
        Object.SetActive(false);
    }

    public void SetResume(string _text) => resume.Text = _text;

    protected override void WhenEnabled()
    {
        SetProgress(0, "");
        SetResume("");
        // Until the content is installed only the built-in background exists.
        if (Asset.GetReady())
            ChangePicture();
        else
            loadingTexture = Assets.TryFind<Texture>("Loading");
        bg.Picture = loadingTexture;
    }

    /// <summary>Pins the background's bundle, because a scene change unloads all others while it is on screen.</summary>
    private void ChangePicture()
    {
        var path = Pictures + Rand.Range(RandomMin, RandomMax);
        if (path == bgPath && loadingTexture.IsAlive())
            return;
        if (Asset.Load<Texture>(path, true) is not { } picture)
        {
            if (!loadingTexture.IsAlive())
                loadingTexture = Assets.TryFind<Texture>("Loading");
            return;
        }
        var old = bgPath;
        bgPath = path;
        loadingTexture = picture;
        if (old != "" && old != path)
            Asset.Unload(old, true);
    }

    protected override void EachFrame()
    {
        if (m_Owner.IsAlive() && m_Owner.Progress * 0.01f is < 1 and var part)
            SetProgress(part, "");
    }
}
