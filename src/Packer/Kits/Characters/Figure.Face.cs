/*
 * Models a bare head on the Head loft, with features and hair laid on as thin plates. Face builds
 * the skin, nose, mouth, eyes and brows from one FacePaint; Hair adds a close cut and can be
 * called on its own. Both run under HeadSkin, so the result follows the head bone alone. Positions
 * are turns and ring numbers, which ties them to the ring order set in the constructor.
 */
namespace Packer.Characters;

// Heads that are not hidden behind a helmet.
public sealed partial class Figure
{
    /// <param name="Soft">Fine brows, full lips.</param>
    public sealed record FacePaint(Paint Skin, Paint Hair, string Eyes, bool Soft = false);

    public void Face(FacePaint paint)
    {
        // The lips are the skin colour moved towards a red, 65% of the way when Soft and 40%
        // otherwise, so they suit any skin tone.
        var lips = new Paint(Color.Lerp(paint.Skin.Color, Color.Hex("9C2F3A"), paint.Soft ? 0.65f : 0.4f), 0.2f);
        var size = Shape.HeadSize;
        On(HeadSkin, () =>
        {
            Sculpt.Add(Head, paint.Skin, 18);
            // The nose: a narrow ridge that ends in a tip.
            Sculpt.Add(new Loft(
                new(Head.At(0, 2.75f, -0.012f * size / 0.25f), 0.012f, 0.016f, 0.01f),
                new(Head.At(0, 2.98f, -0.004f), 0.017f, 0.026f, 0.01f),
                new(Head.At(0, 3.5f, -0.004f), 0.011f, 0.016f, 0.01f),
                new(Head.At(0, 4.3f, -0.006f), 0.008f, 0.008f, 0.01f)), paint.Skin, 8, 1);
            Sculpt.Plate(Head, lips, new(0.004f, 0.003f, 0.9f, paint.Soft ? 0.004f : 0.002f), -0.045f, 0.045f, paint.Soft ? 1.66f : 1.78f,
                2.10f);
            Sculpt.BothSides(() =>
            {
                // The eye is a stack of plates told apart by thickness: white 0.0025, iris 0.0055,
                // pupil 0.0065. Each must stay thicker than the one it lies on, or it sinks into
                // it.
                Sculpt.Plate(Head, "F6F4EE", new(0.0025f, 0.002f, 0.9f, 0.002f),
                    (-0.128f, 3.72f), (-0.118f, 4.22f), (-0.048f, 4.16f), (-0.050f, 3.70f));
                Sculpt.Plate(Head, new Paint(Color.Hex(paint.Eyes), 0.9f), new(0.0055f, 0.001f, 1),
                    (-0.104f, 3.70f), (-0.104f, 4.20f), (-0.070f, 4.20f), (-0.070f, 3.70f));
                Sculpt.Plate(Head, "15120F", new(0.0065f, 0.001f, 1),
                    (-0.095f, 3.82f), (-0.095f, 4.08f), (-0.079f, 4.08f), (-0.079f, 3.82f));
                Sculpt.Plate(Head, paint.Hair.Dark(0.8f), new(0.0065f, 0.002f, 0.3f),
                    (-0.134f, 4.14f), (-0.128f, 4.32f), (-0.044f, 4.26f), (-0.046f, 4.12f));
                Sculpt.Plate(Head, paint.Hair, new(0.008f, 0.004f, 0.5f), (-0.145f, 4.62f), (-0.130f, paint.Soft ? 4.78f : 4.90f),
                    (-0.036f, paint.Soft ? 4.74f : 4.78f), (-0.036f, paint.Soft ? 4.62f : 4.50f));
                // Height and depth come from one side of the head and X from the opposite turn,
                // pushed out by 0.004; BothSides then makes the pair.
                Sculpt.Ball(Head.At(-0.25f, 3.6f) with { X = Head.At(0.25f, 3.6f).X + 0.004f }, new Vector3(0.012f, 0.030f, 0.020f),
                    paint.Skin, 8, 5);
            });
        });
    }

    /// <summary>Hair that lies close: over the top, down to a ring at the sides and the back, and in locks over the brow.</summary>
    public void Hair(Paint paint, float sides, float back, float thick = 0.020f) => On(HeadSkin, () =>
    {
        // Covers the turns from 0.12 over the back to 0.88 and leaves the front to the locks.
        Sculpt.Plate(Head, paint, new(thick, 0.014f, 0.3f, 0.006f), (0.17f, sides), (0.12f, 7.9f), (0.88f, 7.9f), (0.83f, sides));
        // Starts half a ring above the lower edge of the first plate, so no skin shows between
        // them; "back" should therefore lie below sides + 0.5.
        Sculpt.Plate(Head, paint, new(thick * 0.9f, 0.012f, 0.3f, 0.004f),
            (0.30f, back), (0.28f, sides + 0.5f), (0.72f, sides + 0.5f), (0.70f, back));
        for (var i = 0; i < 5; i++)
        {
            // Swept to one side, each lock over the one before.
            var low = -0.19f + i * 0.085f;
            // Thickness grows from 1.0 to 1.28 times "thick", which keeps overlapping locks from
            // sharing a surface. The i % 3 staggers the tips: rings 5.05, 5.23, 5.41, then 5.05
            // and 5.23 again.
            Sculpt.Plate(Head, i % 2 == 0 ? paint : paint.Dark(0.92f), new(thick * (1.0f + i * 0.07f), 0.010f, 0.45f, 0.005f),
                (low - 0.005f, 5.05f + i % 3 * 0.18f), (low - 0.09f, 7.9f), (low + 0.19f, 7.9f), (low + 0.075f, 5.30f + i % 3 * 0.15f));
        }
    });
}
