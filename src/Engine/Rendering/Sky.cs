namespace Engine;

/// <summary>The procedural sky of cameras that clear with <see cref="ClearMode.Sky"/>.</summary>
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

    // A full-screen triangle on the far plane, so that the depth test rejects covered pixels.
    private static Mesh MakeMesh()
    {
        var mesh = new Mesh("sky");
        mesh.SetPositions([new(-1, -1, 1), new(-1, 3, 1), new(3, -1, 1)]);
        mesh.SetTriangles([0, 1, 2]);
        return mesh;
    }

    public static void Reset() => material = null;
}
