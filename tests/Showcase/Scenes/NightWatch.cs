namespace Showcase.Scenes;

/// <summary>
/// A yard at night lit by lightmaps alone. The lamps are baked once, shadows included; the beacon's sweep is written into a second, live
/// lightmap each frame.
/// </summary>
public sealed class NightWatch : IShowcaseScene
{
    private const int Tile = 32, TilesInRow = 8, MapSize = Tile * TilesInRow;

    private static readonly Vector3 Beacon = new(0, 4.2f, 7);
    private static readonly (Vector3 Place, Vector3 Light)[] StudioLights =
        [(new(-5.5f, 3.4f, 4.5f), new(9, 6, 2.9f)), (new(5.5f, 3.4f, 11), new(3.2f, 5.5f, 8))];

    private readonly List<(Vector3 Point, Vector3 Normal)> spots = [];
    private readonly List<(Vector3 Foot, Vector3 Size, float Yaw)> crates = [(new(-2.4f, 0, 4), new(1.5f), 15),
        (new(2.6f, 0, 5.2f), new(1.2f, 2.2f, 1.2f), 40), (new(3.9f, 0, 9), new(1.6f), 5), (new(-3.6f, 0, 10), new(1.3f, 1.8f, 2.2f), 70)];
    private int tiles;

    public string About => "worked-out light, and a live lightmap that changes each frame";

    public void Open()
    {
        var eye = new SceneObject("Eye") { Tag = "MainCamera", Position = new(0, 3.4f, -4.5f), Euler = new(12, 0, 0) };
        var camera = eye.Add<Camera>();
        camera.Clear = ClearMode.Color;
        camera.Background = Color.Hex("0B1222");
        var night = eye.Add<Atmosphere>();
        night.Ambient = 0.02f;
        night.FogStrength = 0;
        eye.Add<Light>().Intensity = 0.01f;

        spots.Capacity = MapSize * MapSize;
        tiles = 0;
        spots.Clear();
        Color stone = Color.Hex("B9AF9C"), plaster = Color.Hex("A9B4BE"), wood = Color.Hex("C08A50");
        for (var x = -6; x <= 6; x += 4)
        {
            for (var z = 0; z <= 12; z += 4)
                Plate(new(x, 0, z), new(90, 0, 0), new(4), stone);
            Plate(new(x, 2.5f, 14), Vector3.Zero, new(4, 5), plaster);
        }
        for (var z = 0; z <= 12; z += 4)
        {
            Plate(new(-8, 2.5f, z), new(0, 270, 0), new(4, 5), plaster);
            Plate(new(8, 2.5f, z), new(0, 90, 0), new(4, 5), plaster);
        }
        foreach (var (foot, size, yaw) in crates)
        {
            var crate = new SceneObject("Crate") { Position = foot + new Vector3(0, size.Y / 2, 0), Euler = new(0, yaw, 0) };
            crate.Add<BoxCollider>().Size = size * 0.98f;
            Plate(foot + new Vector3(0, size.Y, 0), new(90, yaw, 0), new(size.X, size.Z), wood);
            for (var side = 0; side < 4; side++)
            {
                var turn = new Vector3(0, yaw + side * 90, 0);
                var (width, depth) = side % 2 == 0 ? (size.X, size.Z) : (size.Z, size.X);
                Plate(crate.Position - Mathx.Euler(turn).Rotate(Mathx.Forward) * (depth / 2), turn, new(width, size.Y), wood);
            }
        }
        foreach (var (place, light) in StudioLights)
            Lamp(place, new(light.X / 9, light.Y / 9, light.Z / 9));
        Lamp(Beacon, Color.Hex("FF5038"));

        var ambient = new Vector3(0.012f, 0.016f, 0.03f);
        var baked = spots.Select(spot => StudioLights.Aggregate(ambient, (sum, lamp) => sum + lamp.Light * Reach(lamp.Place, spot)));
        Lightmap.All = [new(Map([.. baked]))];
        eye.Add<Sweep>()
            .Begin([.. spots.Select(spot => (Reach(Beacon, spot), MathF.Atan2(spot.Point.X - Beacon.X, spot.Point.Z - Beacon.Z)))]);
    }

    private static void Lamp(Vector3 place, Color color)
    {
        Blocks.Add("Lamp", place, new(0.3f, 0.3f, 0.3f), color, mark: 2);
        Blocks.Add("Post", place with { Y = 0 }, new(0.12f, place.Y, 0.12f), Color.Hex("39424F"));
    }

    /// <summary>A flat piece with its own tile in both lightmaps.</summary>
    private void Plate(Vector3 middle, Vector3 euler, Vector2 size, Color color)
    {
        var plate = new SceneObject("Plate") { Position = middle, Euler = euler }.Add<MeshRenderer>();
        var data = Shapes.Quad(size.X, size.Y, stands: true, color);
        data.Uv2 = data.Uv;
        data.Uv = [];
        plate.Mesh = new(data);
        plate.SharedMaterial = Blocks.Solid;
        // From the centre of the first texel to the centre of the last, so that neighbouring tiles don't bleed in.
        var place = new Vector4(Tile - 1, Tile - 1, tiles % TilesInRow * Tile + 0.5f, tiles / TilesInRow * Tile + 0.5f) / MapSize;
        plate.LightmapIndex = 0;
        plate.LightmapPlace = place;
        plate.LiveLightIndex = 0;
        plate.LiveLightPlace = place;
        tiles++;
        for (var i = 0; i < Tile * Tile; i++)
        {
            var at = new Vector3((i % Tile / (Tile - 1f) - 0.5f) * size.X, (i / Tile / (Tile - 1f) - 0.5f) * size.Y, 0);
            spots.Add((middle + plate.Object.Rotation.Rotate(at), -plate.Object.Forward));
        }
    }

    /// <summary>The share of a lamp's light that arrives, with soft edges where something stands between.</summary>
    private static float Reach(Vector3 lamp, (Vector3 Point, Vector3 Normal) spot)
    {
        var way = lamp - spot.Point;
        var facing = Vector3.Dot(Mathx.Normalize(way), spot.Normal);
        if (facing <= 0)
            return 0;
        var free = 0;
        for (var i = 0; i < 4; i++)
        {
            if (!Physics.LineCast(spot.Point + spot.Normal * 0.03f, lamp + new Vector3((i & 1) - 0.5f, 0, (i >> 1) - 0.5f) * 0.4f))
                free++;
        }
        return facing * free / 4 / (1 + way.LengthSquared() * 0.35f);
    }

    private static Texture Map(Vector3[] light)
    {
        var map = new Texture(MapSize, MapSize) { Filter = TextureFilter.Bilinear, Wrap = TextureWrap.Clamp };
        Write(map, new uint[MapSize * MapSize], light.Length, i => light[i]);
        return map;
    }

    /// <summary>Spots come tile by tile; a map's pixels come row by row, from the top.</summary>
    private static void Write(Texture map, uint[] pixels, int count, Func<int, Vector3> light)
    {
        for (var i = 0; i < count; i++)
        {
            var (tile, x, y) = (i / (Tile * Tile), i % Tile, i / Tile % Tile);
            var seen = Vector3.SquareRoot(light(i)) / 2;
            pixels[(MapSize - 1 - tile / TilesInRow * Tile - y) * MapSize + tile % TilesInRow * Tile + x] =
                new Color(seen.X, seen.Y, seen.Z).ToRgba8();
        }
        map.SetPixels(0, 0, MapSize, MapSize, pixels);
    }

    private sealed class Sweep : Component
    {
        private static readonly Vector3 Red = new(26, 3.2f, 1.4f);

        private readonly uint[] pixels = new uint[MapSize * MapSize];
        private readonly Texture map = Map([]);
        private (float Reach, float Angle)[] spots = [];
        private Func<int, Vector3> light = _ => default;

        public void Begin((float Reach, float Angle)[] seen)
        {
            spots = seen;
            light = Light;
            Lightmap.Live = [map];
        }

        private Vector3 Light(int spot)
        {
            var beam = MathF.Abs(MathF.Cos(spots[spot].Angle - Clock.GameTime * 1.3f));
            beam *= beam * beam;
            return Red * (spots[spot].Reach * beam * beam * beam);
        }

        protected override void EachFrame() => Write(map, pixels, spots.Length, light);
    }
}
