/*
 * Models what a hero wears under armour: the suit over the lofts of the figure, closed hands, and
 * boots. The suit only covers surfaces that exist already, while hands and feet get their own
 * shapes, placed from the hand_R and foot_R bones and scaled by HandSize and FootSize. Each part
 * is built inside On or OnBoth, which set the skin weights for it.
 */
namespace Packer.Characters;

// The base body: suit, hands and boots.
public sealed partial class Figure
{
    public void Suit(Paint torso, Paint arms, Paint legs)
    {
        On(TorsoSkin, () =>
        {
            // Trousers end at the belt.
            Sculpt.Add(Torso, (_, along) => along < 2.2f ? legs : torso, 16);
            Sculpt.Add(Neck, torso, 10, 1);
        });
        OnBoth(ArmSkin, () => Sculpt.Add(Arm, arms, 10));
        OnBoth(LegSkin, () => Sculpt.Add(Leg, legs, 12));
    }

    /// <summary>A hand closed around a grip.</summary>
    public void Hands(Paint palm, Paint fingers) => OnBoth("hand_R", () =>
    {
        // In the hand's own space: z along the forearm, y to the thumb, x out of the back of the hand.
        var k = Shape.HandSize;
        // The frame starts at the wrist bone and turns z along the arm, so the numbers below hold
        // for any arm direction; k scales them.
        Sculpt.Within(Bones["hand_R"], Mathx.LookRotation(Physique.ArmWay, Vector3.UnitZ), () =>
        {
            Sculpt.Add(new Loft(
                new(new(0, 0, -0.025f * k), 0.028f * k, 0.030f * k, 0.030f * k, 2.4f),
                new(new(0.004f * k, 0, 0.030f * k), 0.022f * k, 0.042f * k, 0.040f * k, 3),
                new(new(0.006f * k, 0, 0.078f * k), 0.019f * k, 0.046f * k, 0.044f * k, 3),
                new(new(0.000f, 0, 0.100f * k), 0.014f * k, 0.044f * k, 0.042f * k, 3))
            { Front = Vector3.UnitY }, palm, 10, 1);
            // The coarse model gets one box for the four fingers, and the return leaves out the
            // thumb as well.
            if (Sculpt.IsCoarse)
            {
                Sculpt.Box(new(-0.018f * k, 0, 0.100f * k), new Vector3(0.050f, 0.085f, 0.045f) * k, fingers);
                return;
            }
            for (var i = 0; i < 4; i++)
            {
                // Centres step down from the thumb side: 0.034, 0.0115, -0.011 and -0.0335, before
                // scaling.
                var y = (0.034f - i * 0.0225f) * k;
                // Only z uses the reach, so the two outer fingers are 6% shorter but just as thick
                // and as deeply curled.
                var reach = (i is 0 or 3 ? 0.94f : 1) * k;
                Sculpt.Tube(fingers, 0.0125f * k, 0.0105f * k,
                    [new(0.004f * k, y, 0.088f * reach), new(-0.012f * k, y, 0.118f * reach), new(-0.040f * k, y, 0.114f * reach),
                        new(-0.050f * k, y, 0.088f * reach), new(-0.036f * k, y, 0.072f * reach)], 6, 1, Vector3.UnitY);
            }
            Sculpt.Tube(fingers, 0.0155f * k, 0.012f * k,
                [new(-0.004f * k, 0.030f * k, 0.020f * k), new(-0.022f * k, 0.052f * k, 0.048f * k),
                    new(-0.044f * k, 0.050f * k, 0.074f * k), new(-0.052f * k, 0.040f * k, 0.092f * k)], 6, 1, Vector3.UnitY);
        });
    });

    /// <summary>Boots up to a ring of the leg, with a sole, a toe cap and a cuff.</summary>
    public void Boots(Paint leather, Paint sole, Paint cap, float top = 1.6f, float width = 1)
    {
        var k = Shape.FootSize;
        Vector3 ankle = Bones["foot_R"];
        var x = ankle.X + 0.004f;
        // Only half of a change in leg girth reaches the foot: a girth of 1.2 widens it by 1.1.
        float wide = 0.048f * k * width * (0.5f + Shape.LegGirth / 2);
        OnBoth(FootSkin, () =>
        {
            // From heel to toe; "front" is up.
            var foot = new Loft(
                new(new(x, 0.050f, ankle.Z - 0.062f * k), wide * 0.55f, 0.035f, 0.030f, 2.6f),
                new(new(x, 0.055f, ankle.Z - 0.040f * k), wide * 0.92f, 0.070f, 0.040f, 2.8f),
                new(new(x, 0.055f, ankle.Z + 0.020f * k), wide * 0.98f, 0.075f, 0.040f, 2.8f),
                new(new(x + 0.003f, 0.045f, ankle.Z + 0.085f * k), wide * 1.04f, 0.048f, 0.030f, 2.8f),
                new(new(x + 0.004f, 0.040f, ankle.Z + 0.145f * k), wide * 1.06f, 0.032f, 0.025f, 2.8f),
                new(new(x + 0.002f, 0.036f, ankle.Z + 0.190f * k), wide * 0.80f, 0.020f, 0.021f, 2.6f),
                new(new(x, 0.034f, ankle.Z + 0.205f * k), wide * 0.40f, 0.008f, 0.012f, 2.4f))
            { Front = Vector3.UnitY };
            // The loft has rings 0 to 6 from heel to toe, so the cap starts just behind ring 4.
            // Adding a ring before that would move it.
            Sculpt.Add(foot, (_, along) => along > 3.9f ? cap : leather, 12, 1);
            Sculpt.Add(new Loft(
                SoleRing(0, 0.94f), SoleRing(0.006f, 1.02f), SoleRing(0.026f, 1.02f), SoleRing(0.032f, 0.96f)), sole, 16, 1);
        });
        // The shaft follows the leg and the foot part follows foot and toe, so they are separate
        // meshes that overlap around the ankle.
        OnBoth(LegSkin, () =>
        {
            Sculpt.Add(Leg.Part(0, top, 0.010f, 7), leather, 12, 1);
            // The cuff lies at 0.017 over leather at 0.010 and passes its end by 0.02 of a ring,
            // which hides the edge. With top at 1.6 it covers rings 1.44 to 1.62.
            Sculpt.Add(Leg.Part(top - 0.16f, top + 0.02f, 0.017f), cap, 12, 1);
        });

        // Heights count from the ground and ignore the foot size; length and width follow it.
        Ring SoleRing(float y, float grow) =>
            new(new(x + 0.002f, y, ankle.Z + 0.070f * k), wide * 1.08f * grow, 0.140f * k * grow, 0.138f * k * grow, 3.2f);
    }
}
