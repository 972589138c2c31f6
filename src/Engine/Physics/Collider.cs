namespace Engine;

/// <summary>A collision shape for queries, character controllers and triggers. All its properties can change at run time.</summary>
public abstract class Collider : Component
{
    private Vector3 center;
    private RigidBody? body;

    /// <summary>In the object's own space.</summary>
    [Authored]
    public Vector3 Center
    {
        get => center;
        set => Change(ref center, value);
    }

    /// <summary>A trigger blocks nothing and only reports enter and exit.</summary>
    [Authored]
    public bool IsTrigger { get; set; }

    /// <summary>The world-space AABB.</summary>
    public Bounds Bounds
    {
        get
        {
            UpdateWorldShape(out var min, out var max);
            return Bounds.FromMinMax(min, max);
        }
    }

    /// <summary>The rigid body on this object or its nearest ancestor.</summary>
    public RigidBody? Body => body.OrNull();

    /// <summary>Its leaf in the broad phase; −1 while disabled.</summary>
    internal int Leaf { get; set; } = -1;
    internal int Slot { get; set; }
    internal bool IsStale { get; set; }

    /// <summary>Whether it can enter triggers.</summary>
    internal virtual bool IsMover => body != null;

    protected internal override void WhenEnabled()
    {
        body = BodyAbove();
        Object.Moved += MarkDirty;
        ColliderWorld.Add(this);
    }

    protected internal override void WhenDisabled()
    {
        Object.Moved -= MarkDirty;
        ColliderWorld.Remove(this);
        TriggerEvents.Forget(this);
    }

    /// <summary>Called when a rigid body is enabled or disabled on an ancestor.</summary>
    internal void FindBody()
    {
        body = BodyAbove();
        ColliderWorld.SortMover(this);
    }

    private RigidBody? BodyAbove() => Object.GetInParents<RigidBody>() is { IsActiveAndEnabled: true } body ? body : null;

    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkDirty(Object);
    }

    private void MarkDirty(SceneObject _)
    {
        if (Leaf >= 0 && !IsStale)
            ColliderWorld.MarkStale(this);
    }

    /// <summary>Recomputes the world-space shape and returns its AABB.</summary>
    internal abstract void UpdateWorldShape(out Vector3 min, out Vector3 max);

    /// <summary>The nearest hit of a ray of unit direction; false when the ray starts on or inside the shape.</summary>
    internal abstract bool Ray(Vector3 origin, Vector3 direction, float limit, ref RayHit hit);

    /// <summary>The first contact of a swept shape; at distance zero if they already touch and the direction points inwards.</summary>
    internal abstract bool Sweep(in Shape moving, Vector3 direction, float limit, ref RayHit hit);

    /// <summary>The signed distance to another shape, exact only up to the limit. The normal points to the other shape.</summary>
    internal abstract float Distance(in Shape other, float limit, out Vector3 normal, out Vector3 point);
}

/// <summary>A collider that is one convex shape.</summary>
public abstract class ConvexCollider : Collider
{
    private Shape shape;

    internal ref readonly Shape Shape => ref shape;

    private protected abstract Shape ToWorldShape(Vector3 center, Quaternion rotation, Vector3 scale);

    internal override void UpdateWorldShape(out Vector3 min, out Vector3 max)
    {
        shape = ToWorldShape(Object.ToWorld(Center), Object.Rotation, Vector3.Abs(Object.Scale));
        var extents = shape.Extents;
        min = shape.Center - extents;
        max = shape.Center + extents;
    }

    internal override bool Ray(Vector3 origin, Vector3 direction, float limit, ref RayHit hit)
    {
        if (!shape.Ray(origin, direction, limit, out hit.Distance, out hit.Normal))
            return false;
        hit.Point = origin + direction * hit.Distance;
        return true;
    }

    internal override bool Sweep(in Shape moving, Vector3 direction, float limit, ref RayHit hit) =>
        Closest.Sweep(moving, direction, limit, new Closest.Solid(shape), out hit.Distance, out hit.Normal, out hit.Point);

    internal override float Distance(in Shape other, float limit, out Vector3 normal, out Vector3 point) =>
        Closest.Between(other, shape, out normal, out point);
}

public sealed class BoxCollider : ConvexCollider
{
    private Vector3 size = Vector3.One;

    [Authored]
    public Vector3 Size
    {
        get => size;
        set => Change(ref size, value);
    }

    private protected override Shape ToWorldShape(Vector3 center, Quaternion rotation, Vector3 scale) =>
        new(center, rotation, Vector3.Abs(size) * scale / 2, 0);
}

public sealed class SphereCollider : ConvexCollider
{
    private float radius = 0.5f;

    [Authored]
    public float Radius
    {
        get => radius;
        set => Change(ref radius, value);
    }

    private protected override Shape ToWorldShape(Vector3 center, Quaternion rotation, Vector3 scale) =>
        Shape.Sphere(center, Math.Abs(radius) * Math.Max(scale.X, Math.Max(scale.Y, scale.Z)));
}

public sealed class CapsuleCollider : ConvexCollider
{
    private float radius = 0.5f, height = 2;
    private Axis axis = Axis.Y;

    public enum Axis { X, Y, Z }

    [Authored]
    public float Radius
    {
        get => radius;
        set => Change(ref radius, value);
    }

    /// <summary>The total length, including both caps.</summary>
    [Authored]
    public float Height
    {
        get => height;
        set => Change(ref height, value);
    }

    /// <summary>The local axis of the capsule's length.</summary>
    [Authored]
    public Axis Direction
    {
        get => axis;
        set => Change(ref axis, value);
    }

    private protected override Shape ToWorldShape(Vector3 center, Quaternion rotation, Vector3 scale)
    {
        switch (axis)
        {
            case Axis.X:
                rotation *= Mathx.Euler(0, 0, 90);
                scale = new(scale.Y, scale.X, scale.Z);
                break;
            case Axis.Z:
                rotation *= Mathx.Euler(90, 0, 0);
                scale = new(scale.X, scale.Z, scale.Y);
                break;
        }
        return Upright(center, rotation, scale, radius, height);
    }

    internal static Shape Upright(Vector3 center, Quaternion rotation, Vector3 scale, float radius, float height)
    {
        radius = Math.Abs(radius) * Math.Max(scale.X, scale.Z);
        return new(center, rotation, new(0, Math.Max(Math.Abs(height) * scale.Y / 2 - radius, 0), 0), radius);
    }
}
