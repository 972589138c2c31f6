namespace Vyr.Tables;

/// <summary>Makes up names for new players.</summary>
public partial class SystemNameCfgMgr
{
    private const int Female = 0;

    private LookUp<string[]> FemaleFirstnames => field ??= Names(row => row.FemaleFirstname);
    private LookUp<string[]> MaleFirstnames => field ??= Names(row => row.MaleFirstname);
    private LookUp<string[]> Lastnames => field ??= Names(row => row.Lastname);

    public string RandomName(int sex)
    {
        var last = Draw(Lastnames);
        return Draw(sex == Female ? FemaleFirstnames : MaleFirstnames) + last;
    }

    private LookUp<string[]> Names(Func<SystemNameVo, string> column) =>
        LookUp<string[]>(() => [.. Rows.Select(column).Where(name => !string.IsNullOrEmpty(name))]);

    private static string Draw(LookUp<string[]> names) => names.Value[Rand.Range(0, names.Value.Length)];
}
