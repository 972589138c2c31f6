namespace Vyr.Ui;

/// <summary>How one kind of floating number moves. The curves are sampled at four keyframes; the vertex shader interpolates.</summary>
public class FloatEntryMetaInfo : Component
{
    public Curve x_offsetCurve = Flat(0, 0, 0, 0), y_offsetCurve = Flat(0, 6, 7, 8);
    public Curve x_scaleCurve = Flat(0.3f, 1, 1, 1), y_scaleCurve = Flat(0.3f, 1, 1, 1);
    public Curve alphaCurve = Flat(1, 1, 0.5f, 0);

    /// <summary>Seconds.</summary>
    public float[] timePoint = [0, 0.2f, 0.7f, 1];

    /// <summary>Of one glyph.</summary>
    public float width = 3, height = 3;

    /// <summary>The random spread around the hit's direction, in degrees.</summary>
    public int minAngle = -45, maxAngle = 45;

    private static Curve Flat(params float[] values) => new([.. values.Select((value, second) => new CurveKey(second, value))]);
}

/// <summary>Packs a number's keyframes into the vertex channels that "Custom/VertexAnimation" reads.</summary>
public sealed class MultiFloatMetaInfo : FloatEntryMetaInfo
{
    /// <summary>Adds the quad of one glyph, all but its texture coordinates.</summary>
    public void Fill(MeshDrawCall into, in FloatValue number, Vector2 dir, int slot, int slots)
    {
        Span<Vector3> corners = stackalloc Vector3[16];
        for (var key = 0; key < 4; key++)
            GetVertexKeyFrameArray(corners.Slice(key * 4, 4), number, dir, slot, slots, timePoint[key]);
        var alphas = new Color(Alpha(1), Alpha(2), Alpha(3), Alpha(0)).ToRgba8();
        for (var i = 0; i < 4; i++)
        {
            Vector3 second = corners[4 + i], third = corners[8 + i], last = corners[12 + i];
            into.verts.Add(corners[i]);
            into.vertex1.Add(new(second.X, second.Y, timePoint[1]));
            into.vertex2.Add(new(third.X, third.Y, timePoint[2], last.X));
            into.vertex3.Add(new(last.Y, timePoint[3]));
            into.cols.Add(alphas);
        }
    }

    /// <summary>Bottom left, top left, top right, bottom right.</summary>
    public void GetVertexKeyFrameArray(Span<Vector3> corners, in FloatValue number, Vector2 dir, int slot, int slots, float time)
    {
        var size = new Vector2(width * x_scaleCurve.Evaluate(time), height * y_scaleCurve.Evaluate(time));
        var way = dir != Vector2.Zero ? dir : new(number.isFacingRight ? 1 : -1, 1);
        var offset = new Vector2(x_offsetCurve.Evaluate(time), y_offsetCurve.Evaluate(time)) * way;
        var center = number.pos + new Vector3(offset.X + (slot + 0.5f - slots / 2f) * size.X, offset.Y, 0);
        var half = size / 2;
        corners[0] = center + new Vector3(-half.X, -half.Y, 0);
        corners[1] = center + new Vector3(-half.X, half.Y, 0);
        corners[2] = center + new Vector3(half.X, half.Y, 0);
        corners[3] = center + new Vector3(half.X, -half.Y, 0);
    }

    private float Alpha(int key) => alphaCurve.Evaluate(timePoint[key]);
}
