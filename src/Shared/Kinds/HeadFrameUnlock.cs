namespace Vyr.Battle;

/// <summary>How a head frame is won. The types above these take battles.</summary>
public enum HeadFrameUnlock
{
    Free,
    Level,
}
