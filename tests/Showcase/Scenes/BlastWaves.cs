namespace Showcase.Scenes;

/// <summary>What a blast does to the picture: rings that bend it, and now and then a blinding flash.</summary>
public sealed class BlastWaves : IShowcaseScene
{
    public string About => "image filters: waves of blasts and a flash over the yard";

    public void Open()
    {
        new SunnyYard().Open();
        Camera.Main!.Object.Add<Blasts>();
    }

    private sealed class Blasts : Component, IImageFilter
    {
        private const int Columns = 30, Rows = 25;

        private readonly Mesh _grid = MakeGrid();
        private readonly Material _material = new(Shader.Find("Dravlen/Image Effects/Screen Space Vertex Grid Based PostFX"));
        private float _next;
        private int _slot;

        protected override void EachFrame()
        {
            var flash = Math.Max(1 - Clock.GameTime % 5 / 1.2f, 0);
            _material.Set("_GlobalColor", Color.White * flash);
            if (Clock.GameTime < _next)
                return;
            _next = Clock.GameTime + 0.6f;
            _slot = (_slot + 1) % 4;
            _material.Set($"_Wave{_slot}ParamSet0", new Vector4(Rand.Range(0.2f, 0.8f), Rand.Range(0.3f, 0.7f), 1, 20));
            _material.Set($"_Wave{_slot}ParamSet1", new Vector4(1, 1.3f, Clock.GameTime, 1));
        }

        public void Filter(RenderTexture source, RenderTexture? target)
        {
            _material.MainTexture = source;
            Painter.Draw(_grid, Matrix4x4.Identity, _material, pass: 2);
        }

        private static Mesh MakeGrid()
        {
            var corners = new Vector2[Columns * Rows];
            List<int> triangles = [];
            for (var i = 0; i < corners.Length; i++)
            {
                var (row, column) = (i / Columns, i % Columns);
                corners[i] = new(column / (Columns - 1f), row / (Rows - 1f));
                if (row + 1 < Rows && column + 1 < Columns)
                    triangles.AddRange([i, i + Columns, i + Columns + 1, i, i + Columns + 1, i + 1]);
            }
            var mesh = new Mesh("screen grid");
            mesh.SetPositions(Array.ConvertAll(corners, corner => new Vector3(corner, 0)));
            mesh.SetUv(corners);
            mesh.SetTriangles([.. triangles]);
            return mesh;
        }
    }
}
