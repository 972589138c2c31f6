/*
 * Builds a random name by joining a first name that depends on sex to a last name, both drawn from
 * lists that are filtered from the table once and then kept.
 */
namespace Vyr.Tables;

/// <summary>Makes up names for new players.</summary>
public partial class SystemNameCfgMgr
{
    private const int Female = 0;

    private string[]? femaleFirstname;
    private string[]? maleFirstname;
    private string[]? lastname;

    public string RandomName(int sex)
    {
        // The last name list is assigned last, so a non-null value means that all three are ready.
        if (lastname == null)
        {
            femaleFirstname = Names(row => row.FemaleFirstname);
            maleFirstname = Names(row => row.MaleFirstname);
            lastname = Names(row => row.Lastname);
        }
        var last = Draw(lastname);
        // Any sex other than 0 draws from the male list.
        return Draw(sex == Female ? femaleFirstname! : maleFirstname!) + last;
    }

    /// <summary>
    /// Columns may be of unequal length, so blank cells are dropped.
    /// </summary>
    private string[] Names(Func<SystemNameVo, string> column) => [.. Rows.Select(column).Where(name => !string.IsNullOrEmpty(name))];

    private static string Draw(string[] names) => names[Rand.Range(0, names.Length)];
}
