/*
 * Lists the heroes with their builders, weapon holds and ways of moving, and turns an entry into a
 * model or into clips. Make runs the builder anew at each call, so no figure is kept between
 * calls. MakeModel builds one outfit at two levels of detail, while MakeClips builds both outfits
 * only to learn their bones.
 */
namespace Packer.Characters;

/// <summary>What the kits need to build a hero. Names and ids are those of the tables.</summary>
/// <param name="Make">Builds the figure; the flags choose the second outfit and the coarse LOD.</param>
internal sealed record Hero(string Name, int Id, Func<bool, bool, Figure> Make, params Hold[] Holds)
{
    /// <summary>
    /// An entry that sets no Gait or Temper keeps these defaults, and one that sets some values
    /// keeps the defaults of the rest.
    /// </summary>
    public Gait Gait { get; init; } = new();
    public Temper Temper { get; init; } = new();

    /// <summary>
    /// Holds only references to the Make methods; loading the list builds no figures.
    /// </summary>
    public static readonly Hero[] All =
    [
        new("nova", 300000, Nova.Make, Hold.Rifle) { Temper = new() { ShowOff = ShowOff.Salute } },
        new("rook", 300001, Rook.Make, Hold.Hip, Hold.Flame)
        {
            Gait = new() { Cycle = 0.64f, Bounce = 0.045f, Lean = 9, Sway = 12, Width = 0.9f, Lift = 0.24f },
            Temper = new() { Wide = 1.5f, Low = 0.05f, Hunch = 5, ShowOff = ShowOff.Flex },
        },
        new("vesper", 300002, Vesper.Make, Hold.Sniper)
        {
            Gait = new() { Bounce = 0.028f, Width = 0.4f },
            Temper = new() { Wide = 0.85f, ShowOff = ShowOff.Bow },
        },
        new("lumen", 300003, Lumen.Make, Hold.Compact, Hold.Electric)
        {
            Gait = new() { Cycle = 0.54f, Lean = 9 },
            Temper = new() { Wide = 0.85f, Low = 0.02f, ShowOff = ShowOff.Wave },
        },
        new("cog", 300004, Cog.Make, Hold.Shotgun)
        {
            Gait = new() { Cycle = 0.46f, Bounce = 0.03f, Width = 0.8f, Lift = 0.20f },
            Temper = new() { Wide = 1.15f, ShowOff = ShowOff.Flex },
        },
        new("juno", 300005, Juno.Make, Hold.Pair, Hold.Funnel)
        {
            Gait = new() { Lean = 14, Width = 0.4f },
            Temper = new() { Wide = 0.9f, ShowOff = ShowOff.Point },
        },
        new("thorn", 300006, Thorn.Make, Hold.Launcher, Hold.Crossbow)
        {
            Gait = new() { Crouch = 0.11f, Lean = 17 },
            Temper = new() { Wide = 1.35f, Low = 0.13f, Hunch = 16, ShowOff = ShowOff.Prowl },
        },
        new("shade", 300007, Shade.Make, Hold.Pair)
        {
            Gait = new() { Crouch = 0.07f, Lean = 20, Width = 0.35f, Bounce = 0.022f },
            Temper = new() { Wide = 1.1f, Low = 0.06f, Hunch = 7, ShowOff = ShowOff.Prowl },
        },
        new("atlas", 300100, Walker.Make, Hold.Cannon)
        {
            Gait = new()
            {
                Scale = Walker.Scale,
                Cycle = 0.84f,
                Contact = 0.34f,
                Bounce = 0.03f,
                Lean = 7,
                Sway = 7,
                Width = 1,
                Lift = 0.16f,
            },
            Temper = new() { Wide = 1.2f, Low = 0.05f, ShowOff = ShowOff.Flex },
        },
    ];

    public ModelData MakeModel(bool second)
    {
        var figure = CampTrim.Apply(Make(second, false));
        // The skeleton comes from the fine figure and also serves the coarse geometry. Both must
        // therefore be built with the same outfit flag, and a builder must not let its bones
        // depend on the coarse flag.
        return figure.Bones.MakeModel(figure.Sculpt, CampTrim.Apply(Make(second, true)).Sculpt);
    }

    /// <summary>Both outfits move by the same clips.</summary>
    public List<AnimationClip> MakeClips()
    {
        // Only the bones are used here, so the coarse figure is enough.
        var bones = Make(false, true).Bones;
        // An outfit may hang cloth on bones that the other lacks. Juno's scarf exists only in the
        // second one, so without this step the clips would have no scarf bones to move.
        bones.AddTailsOf(Make(true, true).Bones);
        return HumanClips.Make(bones, Holds, Gait, Temper);
    }
}
