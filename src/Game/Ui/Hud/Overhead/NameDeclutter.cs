namespace Vyr.Ui;

/// <summary>
/// Keeps a crowd readable: a name fades out while it would cover another fighter's health, or a name that came first. The player's own
/// name never does, or he would lose himself.
/// </summary>
[Rank(AfterFrame = AfterFrameRank.Overhead + 1)]
public sealed class NameDeclutter : Component
{
    private const float FadeSeconds = 0.12f;

    private readonly List<BloodBarCtrl> bars = [];
    private BloodBarCtrl? own;

    /// <summary>The health strips and names that are on screen in this frame.</summary>
    private readonly List<Rect> occupied = [];

    public void Add(BloodBarCtrl bar, bool isOwn)
    {
        bars.Remove(bar);
        bars.Insert(isOwn ? 0 : bars.Count, bar);
        if (isOwn)
            own = bar;
        else if (own == bar)
            own = null;
    }

    protected override void AfterFrame()
    {
        // Bars in the pool stay listed; they are inactive.
        bars.RemoveAll(static bar => !bar.IsAlive());
        occupied.Clear();
        foreach (var bar in bars)
            if (bar.IsActiveAndEnabled)
                occupied.Add(AreaOf(bar.bloodBg, bar.bloodBg.Size));

        var ownStrip = 0;
        foreach (var bar in bars)
        {
            if (!bar.IsActiveAndEnabled)
                continue;
            var name = bar.nameLabel;
            var area = AreaOf(name, new(name.PrintedSize.X, name.FontSize));
            var isClear = IsClear(area, except: ownStrip++) || bar == own;
            if (isClear)
                occupied.Add(area);
            name.Alpha = Mathx.MoveTowards(name.Alpha, isClear ? 1 : 0, Clock.FrameTime / FadeSeconds);
        }
    }

    private bool IsClear(Rect area, int except)
    {
        for (var i = 0; i < occupied.Count; i++)
            if (i != except && area.Overlaps(occupied[i]))
                return false;
        return true;
    }

    private Rect AreaOf(Widget centred, Vector2 size)
    {
        var centre = Object.ToLocal(centred.Object.Position);
        size *= centred.Object.Parent!.LocalScale.X;
        return new(centre.X - size.X / 2, centre.Y - size.Y / 2, size.X, size.Y);
    }
}
