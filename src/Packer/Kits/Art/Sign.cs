namespace Packer;

/// <summary>A white picture that says one thing, under all the names by which the game asks for it.</summary>
internal sealed record Sign(string Names, Action<Pen> Draw)
{
    public void AddTo(AtlasPainter painter) => painter.Add(Names, (int)Pen.Size, (int)Pen.Size, canvas => Draw(new(canvas)));
}
