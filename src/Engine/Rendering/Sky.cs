namespace Engine;

/// <summary>The sky behind everything that a camera with <see cref="ClearMode.Sky"/> sees.</summary>
internal static class Sky
{
    private static readonly int Zenith = Shader.PropertyId("_Zenith"), Clouds = Shader.PropertyId("_Clouds");
    private static readonly Mesh Behind = MakeMesh();
    private static Material? material;

    public static void Draw()
    {
        material ??= new(Assets.Find<Shader>("Shaders/Sky"));
        material.Set(Zenith, Atmosphere.Current.Zenith);
        material.Set(Clouds, Atmosphere.Current.Clouds);
        Painter.Draw(Behind, Matrix4x4.Identity, material);
    }

    // On the far plane, so that only what nothing else covers is worked out.
    private static Mesh MakeMesh()
    {
        var mesh = new Mesh("sky");
        mesh.SetPositions([new(-1, -1, 1), new(-1, 3, 1), new(3, -1, 1)]);
        mesh.SetTriangles([0, 1, 2]);
        return mesh;
    }

    public static void Reset() => material = null;
}
