namespace Vyr.Servers.Battle;

/// <summary>An obstacle seen from above: a turned rectangle.</summary>
/// <param name="Axis">The direction of its own x axis.</param>
/// <param name="Top">Its height in metres, for what is thrown over it.</param>
internal readonly record struct Solid(Vector2 Center, Vector2 Axis, Vector2 HalfSize, float Top)
{
    /// <summary>0 inside.</summary>
    public float DistanceTo(Vector2 point) => Vector2.Max(Vector2.Abs(ToLocal(point - Center)) - HalfSize, Vector2.Zero).Length();

    /// <summary>The nearest place at which a circle no longer overlaps it.</summary>
    public Vector2 PushOut(Vector2 point, float radius)
    {
        var local = ToLocal(point - Center);
        var nearest = Vector2.Clamp(local, -HalfSize, HalfSize);
        var distance = local.DistanceTo(nearest);
        if (distance >= radius)
            return point;

        var depth = HalfSize - Vector2.Abs(local);
        if (distance > 0)
            local = nearest + (local - nearest) * (radius / distance);
        else if (depth.X < depth.Y)
            local.X = MathF.CopySign(HalfSize.X + radius, local.X);
        else
            local.Y = MathF.CopySign(HalfSize.Y + radius, local.Y);
        return Center + Axis * local.X + Axis.Left() * local.Y;
    }

    /// <summary>How far a ray runs until it enters; infinity for a miss, 0 from inside.</summary>
    public float Raycast(Vector2 origin, Vector2 direction)
    {
        var start = ToLocal(origin - Center);
        var along = ToLocal(direction);
        var enter = 0f;
        var leave = float.PositiveInfinity;
        var isHit = Clip(start.X, along.X, HalfSize.X, ref enter, ref leave) && Clip(start.Y, along.Y, HalfSize.Y, ref enter, ref leave);
        return isHit ? enter : float.PositiveInfinity;
    }

    private Vector2 ToLocal(Vector2 vector) => new(Vector2.Dot(vector, Axis), Vector2.Dot(vector, Axis.Left()));

    /// <summary>One axis of the slab test.</summary>
    private static bool Clip(float start, float along, float half, ref float enter, ref float leave)
    {
        if (MathF.Abs(along) < 1e-6f)
            return MathF.Abs(start) <= half;
        var face = MathF.CopySign(half, along);
        var near = (-face - start) / along;
        var far = (face - start) / along;
        if (near > enter)
            enter = near;
        if (far < leave)
            leave = far;
        return enter <= leave;
    }
}
