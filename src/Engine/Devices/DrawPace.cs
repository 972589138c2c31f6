namespace Engine;

/// <summary>Decides which frames of a running game are drawn. All others run in full, the network included.</summary>
internal struct DrawPace
{
    public const int UnseenFramesPerSecond = 60;

    private const double IdleSeconds = 0.1;

    private double nextIdle;

    public bool IsDue(double now, bool isMinimised, bool isIdle)
    {
        if (isMinimised || isIdle && now < nextIdle)
            return false;
        nextIdle = now + IdleSeconds;
        return true;
    }
}
