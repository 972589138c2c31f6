namespace Vyr;

[Flags]
public enum LogLevel
{
    None = 0,
    ERROR = 1,
    WARN = 2,
    INFO = 4,
    DEBUG = 8,
}

/// <summary>The levels that pass, as a mask of <see cref="LogLevel"/> bits.</summary>
public enum E_TraceLevel
{
    None = 0,
    Error = 1,
    Warn = 3,
    All = 15,
}
