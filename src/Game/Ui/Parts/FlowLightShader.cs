namespace Vyr.Ui;

/// <summary>A highlight that sweeps over a picture. This component sets the parameters of the widget's material.</summary>
public sealed class FlowLightShader : Component
{
    public Color LightColor = new(1, 0.6f, 0);
    public float Interval = 4, LoopTime = 3, LightLen = 0.75f, LightOffset = 0.15f;
    public float LightSpeed = 1, LightRotationAngle = 45, LightIntensity = 0.6f;
    public int LightRotation, LightRotationClockwise = 1;
    public Vector4 LightDirection = new(1, 0, 0, 0);

    private Material? material;

    protected override void WhenCreated()
    {
        if (Get<TextureWidget>() is not { Material: { } shared } texture)
            return;
        // A copy, because other pictures may share the material.
        material = new(shared);
        material.Set("_LightColor", LightColor);
        material.Set("_Interval", Interval);
        material.Set("_LoopTime", LoopTime);
        material.Set("_LightLen", LightLen);
        material.Set("_LightOffset", LightOffset);
        material.Set("_LightRotation", LightRotation);
        material.Set("_LightRotationClockwise", LightRotationClockwise);
        material.Set("_LightSpeed", LightSpeed);
        material.Set("_LightRotationAngle", LightRotationAngle);
        material.Set("_LightDirection", LightDirection);
        material.Set("_LightIntensity", LightIntensity);
        texture.Material = material;
    }

    protected override void WhenDestroyed() => material?.Release();
}

/// <summary>Marks pictures that designers tune.</summary>
public sealed class FlowLightShaderTool : Component;
