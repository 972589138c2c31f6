namespace Packer;

/// <summary>The area-weighted sum of squared distances to the planes around a point.</summary>
internal struct Quadric
{
    private double xx, xy, xz, xw, yy, yz, yw, zz, zw, ww;
    public double Weight;

    public void Add(Vector3 normal, Vector3 on, double weight)
    {
        double x = normal.X, y = normal.Y, z = normal.Z, w = -Vector3.Dot(normal, on);
        xx += x * x * weight;
        xy += x * y * weight;
        xz += x * z * weight;
        xw += x * w * weight;
        yy += y * y * weight;
        yz += y * z * weight;
        yw += y * w * weight;
        zz += z * z * weight;
        zw += z * w * weight;
        ww += w * w * weight;
        Weight += weight;
    }

    public void Add(in Quadric o)
    {
        xx += o.xx;
        xy += o.xy;
        xz += o.xz;
        xw += o.xw;
        yy += o.yy;
        yz += o.yz;
        yw += o.yw;
        zz += o.zz;
        zw += o.zw;
        ww += o.ww;
        Weight += o.Weight;
    }

    public readonly double At(Vector3 p) => Math.Max(0, xx * p.X * p.X + yy * p.Y * p.Y + zz * p.Z * p.Z + ww
        + 2 * (xy * p.X * p.Y + xz * p.X * p.Z + yz * p.Y * p.Z + xw * p.X + yw * p.Y + zw * p.Z));
}
