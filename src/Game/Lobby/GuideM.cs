namespace Vyr;

/// <summary>The guides that lead a new player through the lobby.</summary>
public static class GuideM
{
    public static ScriptTable? curGuiding { get; set; }

    public static void Clear() => curGuiding = null;
}
