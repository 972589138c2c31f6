namespace Vyr.Tables;

/// <summary>How the tables write what the game counts in metres and seconds.</summary>
public static class TableUnits
{
    /// <summary>This speed is one metre a second.</summary>
    public const float Speed = 50;
}
