namespace Vyr.Tables;

/// <summary>Texts of the letters that the game itself sends.</summary>
[Table("mail_info")]
public partial class MailInfoVo
{
    public int Id { get; set; }
    [Key] public int Type { get; set; }
    [LanguageKey] public partial string Title { get; set; }
    [LanguageKey] public partial string Sender { get; set; }
    [LanguageKey] public partial string Content { get; set; }
    public string Remark { get; set; }
}
