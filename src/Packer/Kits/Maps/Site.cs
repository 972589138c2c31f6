namespace Packer.Maps;

/// <summary>A map's layers, each with its own material, culling and shadow settings.</summary>
internal enum MapLayer
{
    Ground,
    /// <summary>Paint on the ground that shows only in battles with a bomb.</summary>
    BombSites,
    /// <summary>What stands in the arena and right around it.</summary>
    Town,
    /// <summary>Distant scenery.</summary>
    Far,
    /// <summary>What rocks on the water.</summary>
    Afloat,
    Birds,
    Sea,
}

/// <summary>A box that stops fighters and shots.</summary>
internal sealed record MapSolid(Vector3 Center, Vector3 Size, Vector3 Euler, int Layer, string Tag, int Line);

/// <summary>
/// The context in which a map part is built: its geometry, its solids and the parameters of its line. Local space has its origin at the
/// footprint's centre, y up, and the front facing +z.
/// </summary>
internal sealed class Site(MapLine line, Sculpt shape, List<MapSolid> solids)
{
    public const int Default = 0, NeverHit = 2, Metal = 9;

    /// <summary>The tags of the floor, and of what sounds of wood when a shot strikes it.</summary>
    public const string Ground = "ground", Board = "board";

    private readonly HashSet<string> asked = [];

    public Sculpt Shape { get; } = shape;
    public Random Random { get; } = new(line.Seed * 7919);

    /// <summary>Returns width, height and depth. Map files write width, depth, height.</summary>
    public Vector3 Size(float width, float depth, float height)
    {
        if (Value("size") is not { } text)
            return new(width, height, depth);
        var n = Array.ConvertAll(text.Split(','), MapFile.Number);
        return new(n[0], n.Length > 2 ? n[2] : height, n.Length > 1 ? n[1] : n[0]);
    }

    public float Number(string key, float usual) => Value(key) is { } text ? MapFile.Number(text) : usual;
    public string Text(string key, string usual) => Value(key) ?? usual;
    public bool Has(string key) => Value(key) != null;

    private string? Value(string key)
    {
        asked.Add(key);
        return line.Values.GetValueOrDefault(key);
    }

    /// <summary>After the part is built: a parameter that it never asked for is misspelt.</summary>
    public void CheckParameters()
    {
        if (line.Values.Keys.FirstOrDefault(key => !asked.Contains(key)) is { } unknown)
            throw new FormatException($"'{line.Part}' has no '{unknown}', only {string.Join(", ", asked.Order())}, turn and y");
    }

    public Paint Paint(string usual, float shine = 0.1f, string key = "color") => new(Color.Hex(Text(key, usual)), shine);

    public float Range(float from, float to) => from + (to - from) * Random.NextSingle();
    public T Pick<T>(params ReadOnlySpan<T> choices) => choices[Random.Next(choices.Length)];

    /// <summary>Jitters a colour's brightness, to break up rows of equal parts.</summary>
    public Paint Vary(Paint paint, float by = 0.06f)
    {
        var light = 1 + Range(-by, by);
        return paint with { Color = new(paint.Color.R * light, paint.Color.G * light, paint.Color.B * light) };
    }

    public void Solid(Vector3 center, Vector3 size, int layer = Default, Vector3 euler = default, string tag = "") =>
        solids.Add(new(
            line.Place + Mathx.Euler(0, line.Turn, 0).Rotate(center), size, euler with { Y = (euler.Y + line.Turn) % 360 }, layer, tag,
            line.Number));

    /// <summary>
    /// Whether a battle ever sees a side of this part that is turned by so many degrees from its front: the camera looks south.
    /// </summary>
    public bool Faces(float turn) => MathF.Cos((line.Turn + turn) * Mathx.Deg2Rad) > -0.4f;

    /// <summary>A solid that stands on the ground.</summary>
    public void Block(Vector3 size, int layer = Default, string tag = "") => Solid(new(0, size.Y / 2, 0), size, layer, tag: tag);

    /// <summary>An octagon that stands on the ground: the ends of four boxes across are its sides.</summary>
    public void Round(float radius, float height)
    {
        foreach (var turn in (ReadOnlySpan<int>)[0, 45, 90, 135])
            Solid(new(0, height / 2, 0), new(radius * 1.848f, height, radius * 0.765f), euler: new(0, turn, 0));
    }
}
