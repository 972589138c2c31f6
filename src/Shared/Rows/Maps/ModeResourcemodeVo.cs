namespace Vyr.Tables;

/// <summary>Rules for capturing areas, by the row of the battle in the map table.</summary>
[Table("mode_resourcemode")]
public partial class ModeResourcemodeVo
{
    /// <summary>The progress at which an area that opens only for a while is taken.</summary>
    public const int TemporaryAreaPoints = 100;

    [RefersTo<MapVo>]
    [Key] public int Id { get; set; }

    /// <summary>Wins the match.</summary>
    public int ResourceScore { get; set; }

    public int ResourceUnitSpd { get; set; }
    public string ResourceUnitTime { get; set; }
    public string CaptureSpd { get; set; }

    /// <summary>Points that take an area.</summary>
    public int CaptureValue { get; set; }

    /// <summary>Percentage of them at which an area turns neutral.</summary>
    public int CaptureChangePercent { get; set; }

    public int CaptureSpdTime { get; set; }
    public string TempCaptureCdTime { get; set; }
    public int TempCaptureNum { get; set; }
    public int TempCaptureScore { get; set; }
    public string TempCaptureSpd { get; set; }
}
