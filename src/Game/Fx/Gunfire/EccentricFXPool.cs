namespace Vyr.Rendering;

/// <summary>A pooled effect with its quality filter.</summary>
public sealed class EccentricFXCache : FXDataCache
{
    public EccentricLODFilter lodFilter = null!;

    public override bool IsOver => base.IsOver && lodFilter.IsOver;
}

/// <summary>An effect pool that applies the effect quality at every play, and shows the local player's effects in full.</summary>
public sealed class EccentricFXPool : FXPool<EccentricFXCache>
{
    public override EccentricFXCache? Spawn()
    {
        var record = base.Spawn();
        record?.lodFilter = record.fxObject.GetOrAdd<EccentricLODFilter>();
        return record;
    }

    public void Play(Vector3 pos, Vector3 dir, bool isOwner)
    {
        if (Place(pos, dir) is not { } record)
            return;
        record.lodFilter.SetLOD(isOwner);
        PlayFX(record);
    }

    protected override bool Advance(EccentricFXCache record)
    {
        var isOver = record.IsOver;
        record.lodFilter.Advance(isOver);
        return isOver;
    }
}
