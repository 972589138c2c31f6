namespace Vyr.Ui;

/// <summary>Batches the requests for floating damage and heal numbers, builds their meshes and takes them back after a second.</summary>
public sealed class FloatEntryManager : SceneSingleton<FloatEntryManager>
{
    private const int FramesPerBatch = 5, MaxPending = 128;

    /// <summary>From the middle of a number to that of its neighbour: three digits and a gap.</summary>
    private const int ColumnGlyphs = 4;

    public Atlas? uiAtlas;

    /// <summary>A number's lifetime in seconds.</summary>
    public float totalTime = 1;

    private readonly List<FloatValue> floats = [];
    private readonly List<FloatEntry> runningEntries = [];
    private readonly Stack<FloatEntry> freeEntries = [];
    private readonly Dictionary<FloatEntryType, MultiFloatMetaInfo?> metaInfos = [];
    private int index;

    /// <summary>Oldest first.</summary>
    public IReadOnlyList<FloatEntry> Running => runningEntries;

    // A hit that arrives before the page has opened makes a manager without an atlas.
    protected override void WhenCreated() => BecomeInstance();

    protected override void AfterFrame()
    {
        if (!uiAtlas.IsAlive())
            return;
        if (Clock.FrameNumber % FramesPerBatch == 0)
            CollectFloatValue(uiAtlas);
        DestroyFloatValue();
    }

    public void AddEntry(
        Vector3 initPos, bool isFacingRight, FloatEntryType floatType, int value, Vector3 dir, SceneObject target_, bool isShow_)
    {
        // The layer is off while the player is blinded; those hits must not all show at once afterwards.
        if (IsActiveAndEnabled && floats.Count < MaxPending)
            floats.Add(new(initPos, isFacingRight, value, floatType, dir, target_, isShow_));
    }

    public void ClearData()
    {
        CloseOldest(runningEntries.Count);
        floats.Clear();
    }

    internal MultiFloatMetaInfo? MetaInfoOf(FloatEntryType type)
    {
        if (!metaInfos.TryGetValue(type, out var info))
            metaInfos[type] = info = Assets.Find<Template>($"VertexFrame/{type}")?.Instantiate(Object).Get<MultiFloatMetaInfo>();
        return info;
    }

    private void CollectFloatValue(Atlas atlas)
    {
        for (var i = 0; i < floats.Count; i++)
        {
            var request = floats[i];
            if (!request.target_.IsAlive())
                continue;
            var entry = freeEntries.TryPop(out var free) ? free : new(this);
            entry.OnBeforeAdd(request with { pos = request.pos + BesideEarlier(i) }, atlas, ++index);
            runningEntries.Add(entry);
        }
        floats.Clear();
    }

    /// <summary>Numbers without a direction rise on one of two tracks. Those of the same batch would cover each other.</summary>
    private Vector3 BesideEarlier(int number)
    {
        var request = floats[number];
        if (request.dir != Vector3.Zero)
            return default;
        var columns = 0;
        for (var i = 0; i < number; i++)
            if (floats[i].dir == Vector3.Zero && floats[i].target_ == request.target_ && floats[i].isFacingRight == request.isFacingRight)
                columns++;
        var offset = columns * ColumnGlyphs * (MetaInfoOf(request.floatType)?.width ?? 0);
        return new(request.isFacingRight ? offset : -offset, 0, 0);
    }

    private void DestroyFloatValue()
    {
        var expired = 0;
        while (expired < runningEntries.Count && Clock.GameTime - runningEntries[expired].curStartTimePoint > totalTime)
            expired++;
        CloseOldest(expired);
    }

    private void CloseOldest(int count)
    {
        for (var i = 0; i < count; i++)
        {
            runningEntries[i].OnClose();
            freeEntries.Push(runningEntries[i]);
        }
        runningEntries.RemoveRange(0, count);
    }
}
