namespace Vyr;

/// <summary>Hands the lobby's messages to code and scripts.</summary>
public static class MsgM
{
    public static void Init() { }
}
