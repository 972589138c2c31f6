namespace Packer;

/// <summary>A white picture that says one thing, under all the names by which the game asks for it.</summary>
internal sealed record Sign(string Names, Action<Pen> Draw)
{
    public static readonly Sign[] All = [.. HeroSkills.All, .. CommonSkills.All, .. Talents.All, .. InterfaceSigns.All, .. BattleSigns.All, .. Relations.All];

    public static Sign Find(string name) => Array.Find(All, sign => sign.Names.Split(' ').Contains(name)) ?? throw new ArgumentException($"there is no sign '{name}'");

    public void AddTo(AtlasPainter painter) => painter.Add(Names, (int)Pen.Size, (int)Pen.Size, canvas => Draw(new(canvas)));
}
