namespace Vyr.Tables;

/// <summary>Cover that fights. No code loads this table.</summary>
[Table("bunker", FilledByScripts = true)]
public partial class BunkerVo
{
    [Key] public int Id { get; set; }
    public string Name { get; set; }
    public string Intro { get; set; }
    public int Icon { get; set; }
    public int BunkerType { get; set; }
    public int AiType { get; set; }
    public int Camp { get; set; }
    public int Hp { get; set; }
    public int Atk { get; set; }
    public int Def { get; set; }
    public int Spd { get; set; }
    public int Atkspd { get; set; }
    public int ShapeId { get; set; }
    public int Skill1 { get; set; }
    public int Skill2 { get; set; }
    public int Skill3 { get; set; }
    public int Skill4 { get; set; }
    public int Skill5 { get; set; }
    public float SpyRange { get; set; }
    public float FollowRange { get; set; }
    public float Passparam { get; set; }
    public float CollisionLength { get; set; }
    public float CollisionWidth { get; set; }
    public int CollisionType { get; set; }
}
