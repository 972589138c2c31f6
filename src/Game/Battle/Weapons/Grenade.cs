// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Battle.Weapons;

/// <summary>A pooled object that flies along an arc to where it was thrown.</summary>
public sealed class Grenade : ObjectInPool
{
    /// <summary>Half the gravity of the arc, in units per second squared.</summary>
    public const float halfOfG = 9.5f;

    [NotAuthored] public Vector3 startPos;
    [NotAuthored] public Vector3 normalizedDirInXZ;
    [NotAuthored] public float totalTime;
    [NotAuthored] public float startTime;
    [NotAuthored] public float vx;
    [NotAuthored] public float vy;

    /// <summary>A place too high for the angle can't be reached: the grenade stays where it is.</summary>
    public void Throw(Vector3 dest, float angleInDegrees)
    {
        Object.Parent = null;
        startPos = Object.Position;
        startTime = Clock.GameTime;
        var offset = dest - startPos;
        var onGround = Utils.NewY(offset, 0);
        normalizedDirInXZ = Mathx.Normalize(onGround);
        var distance = onGround.Length();
        var slope = MathF.Tan(angleInDegrees * Mathx.Deg2Rad);
        var drop = distance * slope - offset.Y;
        Enabled = drop >= 0;
        if (!Enabled)
        {
            Log.Write(LogLevel.ERROR, "Failed to calculate duration, start {0}, dest {1}", startPos, dest);
            return;
        }
        totalTime = MathF.Sqrt(drop / halfOfG);
        vx = totalTime > 0 ? distance / totalTime : 0;
        vy = slope * vx;
    }

    public void Explode()
    {
        Kill();
        Enabled = false;
    }

    protected override void AfterFrame()
    {
        var time = Clock.GameTime - startTime;
        if (time > totalTime)
            return;
        Object.Position = startPos + normalizedDirInXZ * (time * vx) + new Vector3(0, time * vy - time * (time * halfOfG), 0);
    }
}
