/*
 * Lays guards, a belt and bags over the lofts that the constructor of Figure has made. A place on
 * a loft is a turn around it, with 0 at the front, and a ring number that may fall between two
 * rings, so the pieces follow the girths of the hero. Limb pieces are modelled once, on the right,
 * and OnBoth gives them to both sides; the belt and the pouches go through On.
 */
namespace Packer.Characters;

// Pieces that many outfits share; each hero's own shapes stand in its file.
public sealed partial class Figure
{
    /// <summary>A bowl over each shoulder, with a rim.</summary>
    public void Pauldrons(Paint paint, Paint rim, Vector3 radius, float raise = 0.01f, float tilt = 0)
    {
        var center = Bones["arm_R"] + new Vector3(0.008f, raise, 0);
        // The weights are the same over the whole bowl, so it moves as one piece, and only partly
        // with the arm: 0.45 of it stays with the clavicle.
        OnBoth(Skin.Custom(_ => [("clavicle_R", 0.45f), ("arm_R", 0.55f)]), () =>
        {
            Sculpt.Dome(center, radius * 0.97f, new(-30 + tilt, 90, 0), 175, 125, rim, new(0.006f, 0.004f, 0.8f));
            Sculpt.Dome(center, radius, new(-36 + tilt, 90, 0), 150, 100, paint, new(0.012f, 0.010f, 0.75f, 0.004f));
        });
    }

    /// <summary>Guards for the forearms, wider towards the elbow.</summary>
    public void Gauntlets(Paint paint, Paint trim, float thick = 0.014f)
    {
        OnBoth(ArmSkin, () =>
        {
            // The turns run past 1 to keep the outline in one span across the front seam: 0.58 of
            // a turn wide at the wrist, 0.66 near the elbow.
            Sculpt.Plate(Arm, paint, new(thick, 0.010f, 0.35f, 0.006f), (0.98f, 0.25f), (0.94f, 2.55f), (1.60f, 2.55f), (1.56f, 0.25f));
            Sculpt.Add(Arm.Part(-0f, 0.35f, 0.010f), trim, 10, 1);
        });
    }

    /// <summary>
    /// Rings 2.55 to 3.5 straddle the knee at ring 3; ShinGuards stop at 2.45, so the two leave a
    /// gap there.
    /// </summary>
    public void KneeGuards(Paint paint, float thick = 0.022f) => OnBoth(LegSkin, () =>
        Sculpt.Plate(Leg, paint, new(thick, 0.012f, 0.55f, 0.012f), (-0.15f, 2.55f), (-0.13f, 3.5f), (0.13f, 3.5f), (0.15f, 2.55f)));

    public void ShinGuards(Paint paint, float thick = 0.016f, float low = 0.5f) => OnBoth(LegSkin, () =>
        Sculpt.Plate(Leg, paint, new(thick, 0.010f, 0.3f, 0.008f), (-0.15f, low), (-0.21f, 2.45f), (0.21f, 2.45f), (0.15f, low)));

    /// <summary>Around the waist, with a buckle.</summary>
    public void Belt(Paint paint, Paint buckle, float at = 2.1f, float width = 0.32f, float thick = 0.014f) => On(TorsoSkin, () =>
    {
        Sculpt.Add(Torso.Part(at, at + width, thick), paint, 18, 1);
        Sculpt.Plate(Torso, buckle, new(thick + 0.012f, 0.006f, 0.2f), -0.035f, 0.035f, at - 0.04f, at + width + 0.04f);
    });

    /// <summary>Small bags on the belt, by turns around it.</summary>
    public void Pouches(Paint paint, Paint flap, float size, params float[] around) => On("hips", () =>
    {
        foreach (var turn in around)
        {
            // The height is fixed at ring 1.95 and does not follow the "at" of Belt.
            var place = Torso.At(turn, 1.95f, size * 0.35f);
            // Dropping Y from the normal keeps the bags upright where the hips slope.
            Sculpt.Within(place, Mathx.LookRotation(Torso.Normal(turn, 2) with { Y = 0 }), () =>
            {
                Sculpt.Box(Vector3.Zero, new(size, size * 1.1f, size * 0.6f), paint, 0.008f);
                Sculpt.Box(new(0, size * 0.36f, 0.004f), new(size * 1.06f, size * 0.42f, size * 0.66f), flap, 0.008f);
            });
        }
    });
}
