/*
 * Models the reward boxes and a sack as 3D props, each with its names, its turn and a function
 * that builds it. Three of the boxes are the same Chest in different paints, and the others are
 * put together in place. Parts overlap on purpose: frames, bands and ribbons are a little larger
 * than what they wrap, so they stand out from it.
 */
namespace Packer.Art;

/// <summary>Reward boxes.</summary>
internal static class Boxes
{
    private static readonly Paint Steel = Paint.Metal("A3AEBB"), Gold = Paint.Metal("F2B53A"), Iron = Paint.Metal("4A5362");

    public static readonly Prop[] All =
    [
        new("Box_1001", new(18, 34, 0), s =>
        {
            Paint wood = Paint.Cloth("B98550"), frame = Paint.Cloth("8A5C34");
            s.Box(Vector3.Zero, new(0.98f, 0.98f, 0.98f), wood, 0.01f);
            // The same two offsets serve as y for the bottom and top plates and, paired with the
            // inner loop, as x and z for the four corner posts.
            foreach (var side in (ReadOnlySpan<float>)[-0.46f, 0.46f])
            {
                s.Box(new(0, side, 0), new(1.08f, 0.14f, 1.08f), frame, 0.02f);
                foreach (var other in (ReadOnlySpan<float>)[-0.46f, 0.46f])
                    s.Box(new(side, 0, other), new(0.15f, 1.0f, 0.15f), frame, 0.02f);
            }
            // At 45 degrees a brace of 1.12 spans about 0.79 each way, enough to reach the frame
            // around an opening of about 0.78. The front is braced by a roll, the +x side by a
            // pitch.
            s.Within(new Vector3(0, 0, 0.49f), new Vector3(0, 0, 45), () => s.Box(Vector3.Zero, new(0.13f, 1.12f, 0.05f), frame, 0.012f));
            s.Within(new Vector3(0.49f, 0, 0), new Vector3(45, 0, 0), () => s.Box(Vector3.Zero, new(0.05f, 1.12f, 0.13f), frame, 0.012f));
        }),
        new("Box_1002 Award_106", new(18, 32, 0), s => Chest(s, new(Color.Hex("3B7E92"), 0.3f), Steel, Gold)),
        new("Box_1003", new(18, 32, 0), s => Chest(s, new(Color.Hex("A83440"), 0.35f), Gold, Paint.Glow("FFE9A0"))),
        new("Box_1004", new(18, 32, 0), s => Chest(s, new(Color.Hex("5A3FA8"), 0.45f), Paint.Metal("D9E6FA"), Paint.Glow("8FE8FF"))),
        new("Box_1005", new(18, 34, 0), s =>
        {
            Paint paper = new(Color.Hex("F5F1E8"), 0.2f), ribbon = new(Color.Hex("FF8A2A"), 0.4f);
            s.Box(new(0, -0.08f, 0), new(1.0f, 0.76f, 1.0f), paper, 0.02f);
            s.Box(new(0, 0.36f, 0), new(1.10f, 0.20f, 1.10f), paper, 0.025f);
            s.Box(new(0, 0.02f, 0), new(0.20f, 0.98f, 1.13f), ribbon, 0.015f);
            s.Box(new(0, 0.02f, 0), new(1.13f, 0.98f, 0.20f), ribbon, 0.015f);
            // Mirrors one loop of the bow to both sides. It starts and ends at the same point,
            // where the ball below hides the joint.
            foreach (var side in (ReadOnlySpan<float>)[-1, 1])
                s.Tube(ribbon, 0.09f, 0.09f, [new(0, 0.52f, 0), new(side * 0.22f, 0.78f, 0.05f),
                    new(side * 0.42f, 0.74f, 0.05f), new(side * 0.30f, 0.56f, 0.02f), new(0, 0.52f, 0)], 10, 0.45f);
            s.Ball(new(0, 0.54f, 0), new(0.11f, 0.09f, 0.11f), ribbon.Dark(0.85f), 12, 8);
        }),
        new("Award_102", new(16, 26, 0), s =>
        {
            Paint cloth = Paint.Cloth("C98B3E"), flap = Paint.Cloth("A46B2B");
            s.Lathe(cloth, 20, (0.36f, -0.62f), (0.52f, -0.52f), (0.56f, -0.10f),
                (0.46f, 0.26f), (0.22f, 0.42f), (0.20f, 0.48f), (0.34f, 0.68f), (0.26f, 0.70f));
            s.Lathe(flap, 20, (0.22f, 0.40f), (0.25f, 0.44f), (0.22f, 0.48f));
            // The sack is about 0.56 deep here and the plus sign ends at 0.565, so its middle
            // barely shows while its arms stand out more where the sack curves away.
            s.Box(new(0, -0.12f, 0.52f), new(0.40f, 0.13f, 0.09f), Gold, 0.02f);
            s.Box(new(0, -0.12f, 0.52f), new(0.13f, 0.40f, 0.09f), Gold, 0.02f);
        }),
    ];

    /// <summary>With a rounded lid, bands and a lock.</summary>
    private static void Chest(Sculpt s, Paint wood, Paint band, Paint light)
    {
        s.Box(new(0, -0.22f, 0), new(1.20f, 0.56f, 0.80f), wood, 0.03f);
        Lid(wood, 0.40f, -0.60f, 0.60f);
        // Each band is a box around the body and a matching strip over the lid, 0.03 larger in
        // radius than the wood.
        foreach (var x in (ReadOnlySpan<float>)[-0.52f, 0, 0.52f])
        {
            s.Box(new(x, -0.22f, 0), new(0.13f, 0.60f, 0.86f), band, 0.02f);
            Lid(band, 0.43f, x - 0.065f, x + 0.065f);
        }
        // Covers the seam between body and lid.
        s.Box(new(0, 0.06f, 0), new(1.24f, 0.07f, 0.86f), Iron, 0.015f);
        s.Box(new(0, 0.02f, 0.45f), new(0.26f, 0.28f, 0.08f), band, 0.03f);
        s.Barrel(light, 14, (0.06f, 0.48f), (0.06f, 0.505f));

        // A barrel along z, turned to lie along x, with from and to as its ends. The scale
        // flattens the radius of 0.40 to a height of 0.34. Only the upper half shows, as the lower
        // half is sunk into the body.
        void Lid(Paint paint, float radius, float from, float to) => s.Within(new Vector3(0, 0.08f, 0), new Vector3(0, 90, 0), () =>
            s.Within(Matrix4x4.CreateScale(1, 0.85f, 1), () =>
                s.Barrel(paint, 28, (radius - 0.03f, from), (radius, from + 0.02f), (radius, to - 0.02f), (radius - 0.03f, to))));
    }
}
