/*
 * Keeps an object's position, rotation and scale relative to its parent and derives the world
 * values from them. Setters of world values convert to local ones through the parent, and a
 * changed local value ends in MarkMoved, which marks the object and its descendants dirty. The
 * next read of the matrix or the world rotation runs Refresh, which brings the ancestors up to
 * date first. So a clean object has clean ancestors, and MarkMoved relies on that to stop early.
 */
namespace Engine;

// The transform. Local values are stored; world values are computed lazily and cached.
public sealed partial class SceneObject
{
    private Vector3 localPosition, localScale = Vector3.One;
    private Quaternion localRotation = Quaternion.Identity;
    private Matrix4x4 localToWorld = Matrix4x4.Identity;
    private Quaternion rotation = Quaternion.Identity;
    /// <summary>
    /// Starts dirty, so the first read computes the cache. Until then changes neither raise Moved
    /// nor count in TransformVersion.
    /// </summary>
    private bool isTransformDirty = true;

    /// <summary>Changes whenever the world transform may have changed.</summary>
    public int TransformVersion { get; private set; }

    /// <summary>Raised when the cached world transform becomes dirty, and not again until it has been read.</summary>
    internal Action<SceneObject>? Moved { get; set; }

    public Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            // Assigning an equal value keeps the caches of the whole subtree and raises nothing.
            if (localPosition == value)
                return;
            localPosition = value;
            MarkMoved();
        }
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            if (localRotation == value)
                return;
            localRotation = value;
            MarkMoved();
        }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            if (localScale == value)
                return;
            localScale = value;
            MarkMoved();
        }
    }

    /// <summary>Degrees: x pitch, y yaw, z roll; read back as 0 to 360.</summary>
    public Vector3 LocalEuler
    {
        get => Mathx.ToEuler(localRotation);
        set => LocalRotation = Mathx.Euler(value);
    }

    public Matrix4x4 LocalToWorld
    {
        get
        {
            if (isTransformDirty)
                Refresh();
            return localToWorld;
        }
    }

    /// <summary>
    /// Inverted anew on each read. A scale of 0 on an axis makes the matrix singular, and the
    /// identity then stands in, so ToLocal returns its point unchanged.
    /// </summary>
    public Matrix4x4 WorldToLocal => Matrix4x4.Invert(LocalToWorld, out var inverse) ? inverse : Matrix4x4.Identity;

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = parent == null ? value : Vector3.Transform(value, parent.WorldToLocal);
    }

    public Quaternion Rotation
    {
        get
        {
            if (isTransformDirty)
                Refresh();
            return rotation;
        }
        // The conjugate of a unit quaternion is its inverse, so this takes the parent's rotation
        // off: under a parent with yaw 90, a world yaw of 120 is stored as 30.
        set => LocalRotation = parent == null ? value : Quaternion.Normalize(Quaternion.Conjugate(parent.Rotation) * value);
    }

    public Vector3 Euler
    {
        get => Mathx.ToEuler(Rotation);
        set => Rotation = Mathx.Euler(value);
    }

    /// <summary>The world scale. Approximate if an ancestor combines rotation with non-uniform scale.</summary>
    public Vector3 Scale
    {
        // Multiplied up the tree on each read, without the cache.
        get => parent == null ? localScale : parent.Scale * localScale;
        set
        {
            var above = parent?.Scale ?? Vector3.One;
            // Under a parent of world scale 2, a wanted 6 is stored as 3. Where the parent's scale
            // is 0 no quotient exists, and the wanted value is stored as it is.
            LocalScale = new(Divide(value.X, above.X), Divide(value.Y, above.Y), Divide(value.Z, above.Z));

            static float Divide(float a, float b) => b == 0 ? a : a / b;
        }
    }

    public Vector3 Forward
    {
        get => Rotation.Rotate(Mathx.Forward);
        set => Rotation = Mathx.LookRotation(value);
    }

    public Vector3 Right => Rotation.Rotate(Mathx.Right);
    public Vector3 Up => Rotation.Rotate(Mathx.Up);

    /// <summary>
    /// Points take scale, rotation and translation; the direction methods below only rotate, so
    /// they keep a vector's length.
    /// </summary>
    public Vector3 ToWorld(Vector3 localPoint) => Vector3.Transform(localPoint, LocalToWorld);
    public Vector3 ToLocal(Vector3 worldPoint) => Vector3.Transform(worldPoint, WorldToLocal);
    public Vector3 DirectionToWorld(Vector3 local) => Rotation.Rotate(local);
    public Vector3 DirectionToLocal(Vector3 world) => Quaternion.Conjugate(Rotation).Rotate(world);

    public void LookAt(Vector3 point) => LookAt(point, Mathx.Up);
    public void LookAt(Vector3 point, Vector3 up) => Rotation = Mathx.LookRotation(point - Position, up);

    /// <summary>Moves along the object's own axes, or the world's.</summary>
    public void Translate(Vector3 offset, bool inWorld = false) => Position += inWorld ? offset : Rotation.Rotate(offset);

    /// <summary>Rotates about the object's own axes, or the world's.</summary>
    public void Rotate(Vector3 degrees, bool inWorld = false)
    {
        var delta = Mathx.Euler(degrees);
        // In a quaternion product the right factor acts first: delta on the left turns about the
        // world's axes, on the right about the object's own.
        if (inWorld)
            Rotation = Quaternion.Normalize(delta * Rotation);
        else
            LocalRotation = Quaternion.Normalize(localRotation * delta);
    }

    public void SetPose(Vector3 position, Quaternion rotation)
    {
        Position = position;
        Rotation = rotation;
    }

    /// <summary>Sets position, rotation and scale with one invalidation. Animators call it for every bone in every frame.</summary>
    public void SetLocalPose(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        localPosition = position;
        localRotation = rotation;
        localScale = scale;
        // Runs even if the pose is unchanged, unlike in the single setters.
        MarkMoved();
    }

    private void MarkMoved()
    {
        // Already dirty means the descendants are dirty too, so the walk can end here. Two changes
        // without a read in between thus raise Moved and TransformVersion once; whoever watches
        // them must read the world transform to be told again.
        if (isTransformDirty)
            return;
        isTransformDirty = true;
        TransformVersion++;
        Moved?.Invoke(this);
        foreach (var child in children)
            child.MarkMoved();
    }

    private void Refresh()
    {
        localToWorld = Compose(localPosition, localRotation, localScale);
        if (parent == null)
        {
            rotation = localRotation;
        }
        else
        {
            // Vectors are rows here, so the local matrix stands left of the parent's. Quaternions
            // compose the other way round, with the parent on the left. Both reads refresh a dirty
            // parent first.
            localToWorld *= parent.LocalToWorld;
            rotation = Quaternion.Normalize(parent.Rotation * localRotation);
        }
        isTransformDirty = false;
    }

    internal static Matrix4x4 Compose(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        // Scaling the rows equals multiplying by a scale matrix from the left: scale acts first,
        // then rotation, then translation. With scale (2, 1, 1), no rotation and position (5, 0,
        // 0), the point (1, 0, 0) lands on (7, 0, 0).
        var m = Matrix4x4.CreateFromQuaternion(rotation);
        m.M11 *= scale.X;
        m.M12 *= scale.X;
        m.M13 *= scale.X;
        m.M21 *= scale.Y;
        m.M22 *= scale.Y;
        m.M23 *= scale.Y;
        m.M31 *= scale.Z;
        m.M32 *= scale.Z;
        m.M33 *= scale.Z;
        m.Translation = position;
        return m;
    }
}
