namespace Vyr;

[Table("global_var")]
public partial class GlobalVarVo
{
    [Key] public string K { get; set; }
    public string VString { get; set; }
    public string Remark { get; set; }
}
