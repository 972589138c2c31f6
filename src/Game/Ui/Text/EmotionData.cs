namespace Vyr.Ui;

/// <summary>An inline icon of a <see cref="UIEmotionLabel"/>: its range in the text, and where it is drawn.</summary>
public sealed class EmotionData
{
    public int start_index, end_index;
    public string? atlas_name, sprite_name;
    public float sprite_width;
    public int line_index;
    public Vector3 pos;
    public SceneObject? go;
}
