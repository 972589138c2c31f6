namespace Packer.Art;

// Shapes that several icons share.
internal sealed partial class Pen
{
    public const string Shield = "M24 4 L41 9 V23 C41 33.5 33 40.5 24 44.5 C15 40.5 7 33.5 7 23 V9 Z";
    public const string Heart =
        "M24 42 C10 32 4.5 25 4.5 17 C4.5 10.5 9.3 6.5 14.3 6.5 C18.5 6.5 22 9 24 13 C26 9 29.5 6.5 33.7 6.5 "
        + "C38.7 6.5 43.5 10.5 43.5 17 C43.5 25 38 32 24 42 Z";
    public const string Flame =
        "M25 3 C27 11 37 16 38.5 28 C39.5 37.5 32.5 45 24 45 C15.5 45 9 38.5 9.5 29.5 C9.8 23.5 13.5 20 14.5 15 "
        + "C17.5 16.5 18.8 19 19 22 C23 17.5 25.5 10 25 3 Z";
    public const string Bolt = "M28 3 L10 27 H21.5 L18 45 L38 19 H25.5 Z";

    /// <summary>A badge in the lower right corner that means "more of this".</summary>
    public void Plus(float x = 36, float y = 36) => At(x, y, 0, 1, () => FrontLine("M-7 0 H7 M0 -7 V7", 5.2f));

    public void Gear(float x, float y, float radius, int teeth, float hole)
    {
        for (var i = 0; i < teeth; i++)
            At(x, y, i * 360f / teeth, radius / 20, () => Fill("M-4.6 -14 L-3.2 -20.5 H3.2 L4.6 -14 Z"));
        Disc(x, y, radius * 0.78f);
        CutDisc(x, y, hole);
    }

    /// <summary>Flies upwards; the origin is its middle, it is 36 long.</summary>
    public void Rocket()
    {
        Fill("M0 -18 C5 -13 6.5 -7 6.5 -1 V9 H-6.5 V-1 C-6.5 -7 -5 -13 0 -18 Z");
        Fill("M-8.3 2 L-13 8 V14 L-8.3 11 Z M8.3 2 L13 8 V14 L8.3 11 Z");
        Fill("M-4 12 H4 L0 20 Z", Quiet);
        CutDisc(0, -4.5f, 2.6f);
    }

    /// <summary>A shoe that runs to the right, 36 wide.</summary>
    public void Shoe()
    {
        Fill("M-17 -12 C-13 -9 -9 -9.5 -5 -12.5 L3 -3 C8 1 17 1 18 7 V9 H-18 Z");
        CutLine("M-1.5 -5.5 L-5.5 -2.5 M3 -1 L-1 2", 2);
        Fill("M-18 11.5 H18 V13 C18 14 17 15 16 15 H-16 C-17 15 -18 14 -18 13 Z");
    }

    /// <summary>Upright, 22 wide and 36 high, bent forwards.</summary>
    public void Magazine(float rounds = 3)
    {
        Fill("M-9 -12 H9 C9 0 10.5 9 14 17 L-4.5 20 C-8 10 -9 0 -9 -12 Z");
        for (var i = 0; i < rounds; i++)
        {
            var y = -5.5f + i * 7.5f;
            At(i * 0.9f + 0.3f, y, -4 - i * 4, 1, () => CutLine("M-4.5 0 H4.5", 2.6f));
        }
        Fill("M-8 -15 V-18.5 C-8 -20 -6 -21 -4 -21 H7.5 V-15 Z");
    }

    /// <summary>Points up; the origin is its middle, it is 32 long.</summary>
    public void Bullet()
    {
        Fill("M-6.5 -4 C-6.5 -10 -3.5 -14 0 -17 C3.5 -14 6.5 -10 6.5 -4 Z");
        Fill("M-6.5 -0.8 H6.5 V11 H-6.5 Z");
        Fill("M-7.5 14 H7.5 V16 H-7.5 Z");
    }

    /// <summary>A stick figure.</summary>
    public void Figure(float headX, float headY, string body, string limbs)
    {
        Line(limbs, 5);
        Line(body, 7.5f);
        Disc(headX, headY, 5);
    }
}
