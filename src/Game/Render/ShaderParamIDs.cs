namespace Vyr;

/// <summary>Numbers of the shader properties that change in every frame.</summary>
public static class ShaderParamIDs
{
    public static void Initialize() { }
}
