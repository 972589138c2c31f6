/*
 * Groups the fast commands by ModeType on the first request and keeps the result; an unknown mode
 * gives null.
 */
namespace Vyr.Tables;

public partial class FastCommandCfgMgr
{
    private Dictionary<int, List<FastCommandVo>>? fastCommandDataList;

    public List<FastCommandVo>? GetFastCommandModeData(int modeType) =>
        (fastCommandDataList ??= GroupBy(row => row.ModeType)).GetValueOrDefault(modeType);
}
