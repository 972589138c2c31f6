namespace Vyr.Battle;

/// <summary>A seat of a room, before its battle.</summary>
public enum SeatStatus
{
    Free,
    Closed,
    Taken,
    Ready,
}
