/*
 * Draws two arena plans as PNG pictures. Harbour and Dock hand their drawing steps to Paint, which
 * sets the canvas to metres with the origin in the middle and passes in a Chart. Chart's methods
 * take x to the east and z to the north, and negate z because the canvas counts downwards. Later
 * shapes cover earlier ones, so ground comes first, then buildings, then markers.
 */
using SkiaSharp;

namespace Packer;

/// <summary>The arenas from above, north up: what the mini map and the large map lie on. Places are metres from the middle.</summary>
internal static class MapPictures
{
    /// <summary>
    /// In metres: x reaches from -40 to 40 and z from -30 to 30. A scale of 8 gives 640 by 480
    /// pixels.
    /// </summary>
    private const int Width = 80, Height = 60;

    /// <param name="scale">Pixels per metre.</param>
    public static byte[] Harbour(int scale) => Paint(scale, map =>
    {
        // Water and its railing in the north.
        map.Area(0, 25, 80, 10, "2B5C86", 0.55f);
        // Waves 5 m long, 11 m apart, with odd ones shifted 3 m east and rows cycling through z =
        // 23.5, 25.3 and 27.1. For i = 1 the line runs from x = -22 to -17 at z = 25.3.
        for (var i = 0; i < 7; i++)
            map.Line(-36 + i * 11 + i % 2 * 3, 23.5f + i % 3 * 1.8f, -31 + i * 11 + i % 2 * 3, 23.5f + i % 3 * 1.8f, "9CCBEA", 0.35f, 0.25f);
        map.Area(0, 0, 60, 40, "3A4962", 1);
        map.Area(0, 0, 18, 20, "46566F", 1); // plaza
        map.Ring(0, 0, 8.6f, "5A6B86", 0.3f);
        map.Edge(0, 0, 60, 40);

        // x and z are both 1, then both -1: the first house stands at (-13.5, 7.5) and again at
        // (13.5, -7.5).
        map.Twice((x, z) =>
        {
            map.House(x * -13.5f, z * 7.5f, 9, 5, x > 0 ? "B58A4E" : "B58A4E");
            map.House(x * -13.5f, z * -7.5f, 9, 5, "4E8E96");
            // z is left out where a pair at plus and minus the same distance is already symmetric;
            // x alone carries it to the other side.
            map.Wall(x * -23, 4.75f, 1, 4.5f);
            map.Wall(x * -23, -4.75f, 1, 4.5f);
            map.Wall(x * -24.5f, 7, 3, 1);
            map.Wall(x * -24.5f, -7, 3, 1);
            map.House(x * -10.5f, z * 17.5f, 6, 2.4f, "B5534A");
            map.House(x * 7, z * 13, 2.4f, 5, "4A78B5");
            map.Wall(0, z * 17, 2.4f, 2.4f);
            map.Low(-6, z * 10, 6, 0.6f);
            map.Low(6, z * 10, 6, 0.6f);
            map.Low(x * -5.5f, z * 5.5f, 3, 1);
            map.Low(x * -5.5f, z * -4.5f, 1, 3);
            map.Low(x * -13, z * 2, 2, 2);
            map.Low(x * -16, z * -2.5f, 1.5f, 3);
        });
        map.Disc(0, 0, 1.8f, "7FB8DC", 0.9f);
        map.Disc(0, 0, 0.7f, "C8E6F8", 0.9f);
        // Both sites lie in the east, so they stay outside Twice, which would repeat them in the
        // west.
        map.Site(16, 13.5f, 'A');
        map.Site(16, -13.5f, 'B');
    });

    public static byte[] Dock(int scale) => Paint(scale, map =>
    {
        map.Area(0, 0, 52, 40, "28405C", 0.7f);
        // Nested decks of 48 by 36, 46 by 34 and 44 by 32 m in alternating tones; each leaves a 1
        // m rim of the one below.
        for (var step = 0; step < 3; step++)
            map.Area(0, 0, 48 - step * 2, 36 - step * 2, step % 2 == 0 ? "4C5B73" : "3F4D64", 1);
        map.Area(0, 0, 42, 30, "3A4962", 1);
        map.Line(-19, 0, 19, 0, "5A6B86", 1, 0.35f);
        for (var i = -4; i <= 4; i++)
            map.Line(i * 4.2f, -1.2f, i * 4.2f, 1.2f, "5A6B86", 1, 0.5f);
        map.Edge(0, 0, 44, 32);
        map.Twice((x, z) =>
        {
            // Two calls in two passes give four barriers, at x = 8 and -8 and z = 6 and -6.
            map.Low(x * 8, 6, 4, 0.8f);
            map.Low(x * 8, -6, 4, 0.8f);
        });
        map.Ring(10, 0, 4, "FF5A5A", 0.5f);
    });

    private static byte[] Paint(int scale, Action<Chart> draw) => Paper.Clear(Width * scale, Height * scale, canvas =>
    {
        // Scaling comes first so that the translation counts in metres; the other way round, the
        // origin would move by just 40 by 30 pixels.
        canvas.Scale(scale);
        canvas.Translate(Width / 2f, Height / 2f);
        draw(new(canvas));
    });

    private sealed class Chart(SKCanvas canvas)
    {
        /// <summary>The plan is the same after half a turn.</summary>
        public void Twice(Action<float, float> draw)
        {
            // Flipping both signs is a half turn, not a mirror image. A callback has to apply the
            // factors itself, or its shapes land twice on the same spot.
            draw(1, 1);
            draw(-1, -1);
        }

        public void Area(float x, float z, float width, float depth, string tone, float alpha) =>
            canvas.DrawRect(Place(x, z, width, depth), new SKPaint { IsAntialias = true, Color = Paper.Ink(tone, alpha) });

        /// <summary>
        /// The rectangle grows by the stroke's width, so the border lies just outside the area: for
        /// a width of 60 it covers 30 to 30.5 m from the middle.
        /// </summary>
        public void Edge(float x, float z, float width, float depth) =>
            canvas.DrawRect(Place(x, z, width + 0.5f, depth + 0.5f), new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 0.5f, Color = Paper.Ink("A9BAD2") });

        /// <summary>
        /// The shadow goes first so that the walls cover all but its offset strip; the lighter half
        /// is the northern one.
        /// </summary>
        public void House(float x, float z, float width, float depth, string tone)
        {
            var place = Place(x, z, width, depth);
            Shadow(place, 0.5f);
            canvas.DrawRect(place, new SKPaint { IsAntialias = true, Color = Paper.Mix(tone, "8C9DB8", 0.35f) });
            // The ridge of the roof.
            canvas.DrawRect(place.Left, place.Top, place.Width, place.Height / 2, new SKPaint { IsAntialias = true, Color = SKColors.White.WithAlpha(28) });
        }

        public void Wall(float x, float z, float width, float depth)
        {
            var place = Place(x, z, width, depth);
            Shadow(place, 0.4f);
            canvas.DrawRect(place, new SKPaint { IsAntialias = true, Color = Paper.Ink("A9BAD2") });
        }

        /// <summary>Something to fire over.</summary>
        public void Low(float x, float z, float width, float depth) => Area(x, z, width, depth, "74869F", 1);

        public void Disc(float x, float z, float radius, string tone, float alpha) => canvas.DrawCircle(x, -z, radius, new SKPaint { IsAntialias = true, Color = Paper.Ink(tone, alpha) });

        public void Ring(float x, float z, float radius, string tone, float width) =>
            canvas.DrawCircle(x, -z, radius, new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width, Color = Paper.Ink(tone) });

        public void Line(float x, float z, float toX, float toZ, string tone, float alpha, float width) =>
            canvas.DrawLine(x, -z, toX, -toZ, new SKPaint { IsAntialias = true, StrokeWidth = width, Color = Paper.Ink(tone, alpha) });

        /// <summary>A place for the bomb.</summary>
        public void Site(float x, float z, char letter)
        {
            Area(x, z, 4, 6, "FFB826", 0.22f);
            canvas.DrawRect(Place(x, z, 4, 6), new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 0.25f, Color = Paper.Ink("FFB826", 0.8f) });
            using var shape = Lettering.Shape(letter.ToString(), 3);
            canvas.Save();
            // Shape puts the letter's upper left corner at the origin, so this centres it:
            // sideways by its bounds, and vertically by half of its 3 m height.
            canvas.Translate(x - shape.Bounds.MidX, -z - 1.5f);
            canvas.DrawPath(shape, new SKPaint { IsAntialias = true, Color = Paper.Ink("FFB826") });
            canvas.Restore();
        }

        private void Shadow(SKRect place, float by)
        {
            // SKRect is a struct, so this moves a copy and the caller's rectangle stays in place.
            // The shadow falls to the south-east.
            place.Offset(by, by);
            canvas.DrawRect(place, new SKPaint { IsAntialias = true, Color = Paper.Ink("0A0E16", 0.35f) });
        }

        /// <summary>
        /// Turns a centre and size into a canvas rectangle. A 4 by 6 place at (16, 13.5) gets left
        /// 14 and top -16.5.
        /// </summary>
        private static SKRect Place(float x, float z, float width, float depth) => SKRect.Create(x - width / 2, -z - depth / 2, width, depth);
    }
}
