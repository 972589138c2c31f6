namespace Vyr;

[Table("mode_resourcemode")]
public partial class ModeResourcemodeVo
{
    [Key] public int Id { get; set; }
    public int ResourceScore { get; set; }
    public int ResourceUnitSpd { get; set; }
    public string ResourceUnitTime { get; set; }
    public string CaptureSpd { get; set; }
    public int CaptureValue { get; set; }
    public int CaptureChangePercent { get; set; }
    public int CaptureSpdTime { get; set; }
    public string TempCaptureCdTime { get; set; }
    public int TempCaptureNum { get; set; }
    public int TempCaptureScore { get; set; }
    public string TempCaptureSpd { get; set; }
}
