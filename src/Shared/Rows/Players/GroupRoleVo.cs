/*
 * Gives each role, by RoleId, its translated name, its rights and its level.
 */
namespace Vyr.Tables;

/// <summary>What members of a group may do.</summary>
[Table("group_role")]
public partial class GroupRoleVo
{
    [Key] public int RoleId { get; set; }
    [LanguageKey] public partial string RoleName { get; set; }
    /// <summary>
    /// Text, like RoleNum below, so a number in it has to be parsed before use.
    /// </summary>
    public string RoleRight { get; set; }
    public int RoleLevel { get; set; }
    public int CheckInLive { get; set; }
    public int AgainstLive { get; set; }
    public string RoleNum { get; set; }
}
