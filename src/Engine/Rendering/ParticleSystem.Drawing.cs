/*
 * Turns the live particles into textured quads and keeps the box that encloses them. UpdateBounds
 * runs after particles have moved or been emitted, and stores the box in the space the particles
 * live in, world or local, so ComputeWorldBounds transforms it only for local ones. AddTo reads
 * the same particle array, builds one quad per particle from a pair of axes chosen by Facing, and
 * hands them to the queue with a single material.
 */
namespace Engine;

public sealed partial class ParticleSystem
{
    protected override Material Fallback => EffectMaterials.Alpha;

    public override Bounds LocalBounds => bounds;

    protected override Bounds ComputeWorldBounds() =>
        count == 0 ? new(Object.Position, Vector3.Zero) : IsInWorld ? bounds : base.ComputeWorldBounds();

    private void UpdateBounds()
    {
        var min = new Vector3(float.MaxValue);
        var max = new Vector3(float.MinValue);
        for (var i = 0; i < count; i++)
        {
            ref var p = ref particles[i];
            // At any rotation a square quad reaches about 0.71 of its size from its centre, so 1.5
            // leaves room for SizeOverLife to about double it.
            var reach = new Vector3(p.Size * 1.5f * Math.Max(Width, 1));
            if (Facing == ParticleFacing.Stretched)
                reach += Vector3.Abs(p.Velocity) * Stretch;
            min = Vector3.Min(min, p.Position - reach);
            max = Vector3.Max(max, p.Position + reach);
        }
        bounds = count > 0 ? Bounds.FromMinMax(min, max) : default;
        InvalidateBounds();
    }

    protected internal override void AddTo(DrawQueue queue)
    {
        if (count == 0 || queue.Camera is not { } camera)
            return;
        var toWorld = Object.LocalToWorld;
        // World particles had the object's scale applied when emitted; applying it here again
        // would count it twice.
        var scale = IsInWorld ? 1 : new Vector3(toWorld.M11, toWorld.M12, toWorld.M13).Length();
        var eye = camera.Object.Position;
        var (right, up) = Facing switch
        {
            ParticleFacing.Ground => (Vector3.UnitX, Vector3.UnitZ),
            ParticleFacing.Across => (Object.Right, Object.Up),
            ParticleFacing.Upright => (Mathx.Normalize(Vector3.Cross(Vector3.UnitY, camera.Object.Forward)), Vector3.UnitY),
            _ => (camera.Object.Right, camera.Object.Up),
        };
        int columns = Math.Max((int)Sheet.X, 1), rows = Math.Max((int)Sheet.Y, 1);
        for (var i = 0; i < count; i++)
        {
            ref var p = ref particles[i];
            var life = p.Age / p.Life;
            var at = IsInWorld ? p.Position : Vector3.Transform(p.Position, toWorld);
            var half = p.Size * scale * (SizeOverLife?.Evaluate(life) ?? 1) / 2;
            var color = ColorOverLife != null ? p.Color * ColorOverLife.Evaluate(life) : p.Color;
            if (Yields)
                color.A *= Clearings.OpacityOf(at, half, eye);
            if (CameraOffset > 0 && Facing == ParticleFacing.Camera && !camera.IsOrthographic)
            {
                // Moving a quarter of the way to the eye and shrinking by a quarter keeps the
                // apparent size in perspective. With half 0.5, CameraOffset 1 and distance 4,
                // nearer is 0.25. The cap stops a particle close to the eye from reaching it.
                var nearer = Math.Min(2 * half * CameraOffset / Vector3.Distance(at, eye), 0.5f);
                at = Vector3.Lerp(at, eye, nearer);
                half *= 1 - nearer;
            }
            Vector3 x, y;
            if (Facing == ParticleFacing.Stretched)
            {
                var velocity = IsInWorld ? p.Velocity : Vector3.TransformNormal(p.Velocity, toWorld);
                var direction = Mathx.Normalize(velocity);
                x = Mathx.Normalize(Vector3.Cross(direction, at - eye)) * (half * Width);
                y = direction * half + velocity * (Stretch / 2);
            }
            else
            {
                var (sin, cos) = MathF.SinCos(p.Angle);
                x = (right * cos + up * sin) * (half * Width);
                y = (up * cos - right * sin) * half;
            }
            queue.Quads.Add(at - x - y, at - x + y, at + x + y, at + x - y, SheetFrameUv(columns, rows, life, p.Seed), color.ToRgba8());
        }
        queue.AddQuads(MaterialOf(0));
    }

    private Vector4 SheetFrameUv(int columns, int rows, float life, float seed)
    {
        var count = columns * rows;
        if (count == 1)
            return new(0, 0, 1, 1);
        // The last remainder catches a product that reaches count, which would be one frame too
        // far. On a 4 by 2 sheet, life 0.7 with one cycle gives frame 5: column 1, row 1, so x is
        // 0.25 and y is 0, as v counts from the bottom.
        var frame = (int)((SheetCycles > 0 ? life * SheetCycles % 1 : seed) * count) % count;
        float width = 1f / columns, height = 1f / rows, x = frame % columns * width, y = 1 - (frame / columns + 1) * height;
        return new(x, y, x + width, y + height);
    }
}
