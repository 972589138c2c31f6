/*
 * Draws a textured rectangle by adding its four world-space corners to the quads of a camera's
 * draw queue. AddTo derives them from the object's axes, or from the camera's for a billboard, and
 * passes the texture through the material overrides. Size feeds both the corners and LocalBounds,
 * so its setter invalidates the bounds.
 */
namespace Engine;

/// <summary>A textured quad in the world, in its object's xy plane.</summary>
public sealed class SpriteRenderer : Renderer
{
    private Vector2 size = Vector2.One;

    public SpriteRenderer() => CastsShadow = false;

    [Authored] public Texture? Texture { get; set; }
    [Authored] public Color Color { get; set; } = Color.White;

    /// <summary>The texture rectangle, 0 to 1 from the lower left corner.</summary>
    [Authored] public Rect Part { get; set; } = new(0, 0, 1, 1);

    /// <summary>In world units.</summary>
    [Authored]
    public Vector2 Size
    {
        get => size;
        set
        {
            size = value;
            InvalidateBounds();
        }
    }

    [Authored] public bool IsFlipped { get; set; }

    /// <summary>Draws it as a billboard.</summary>
    [Authored] public bool FacesCamera { get; set; }

    protected override Material Fallback => EffectMaterials.Alpha;

    /// <summary>
    /// A billboard can turn any way, so its bounds reach half the diagonal in all directions: 2.5
    /// for a size of 3 by 4.
    /// </summary>
    public override Bounds LocalBounds => new(Vector3.Zero, FacesCamera ? new(size.Length() / 2) : new(size / 2, 0.01f));

    protected internal override void AddTo(DrawQueue queue)
    {
        if (queue.Camera is not { } camera)
            return;
        var toWorld = Object.LocalToWorld;
        // These matrix rows are the object's x and y axes in world space. Their lengths are its
        // scale, which a billboard keeps.
        Vector3 right = new(toWorld.M11, toWorld.M12, toWorld.M13), up = new(toWorld.M21, toWorld.M22, toWorld.M23);
        if (FacesCamera)
        {
            right = camera.Object.Right * right.Length();
            up = camera.Object.Up * up.Length();
        }
        right *= size.X / 2;
        up *= size.Y / 2;
        var middle = toWorld.Translation;
        // Flipping swaps the left and right texture edges and leaves the corners alone, so the
        // winding stays the same.
        var uv = IsFlipped ? new Vector4(Part.Right, Part.Y, Part.X, Part.Top) : new Vector4(Part.X, Part.Y, Part.Right, Part.Top);
        queue.Quads.Add(middle - right - up, middle - right + up, middle + right + up, middle + right - up, uv, Color.ToRgba8());
        if (Texture != null && Overrides?.GetTexture(Material.MainTextureId) != Texture)
            (Overrides ??= new()).Set(Material.MainTextureId, Texture);
        queue.AddQuads(MaterialOf(0));
    }
}
