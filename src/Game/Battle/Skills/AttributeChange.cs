namespace Vyr.Battle;

/// <summary>An amount added to one input of an attribute. Whoever keeps it can take back exactly that, wherever it went.</summary>
internal readonly record struct AttributeChange(IAttributed Target, int Id, FuncParamType Input, float Amount)
{
    public void Apply() => Add(Amount);

    public void Undo() => Add(-Amount);

    private void Add(float amount)
    {
        Target.Attributes.Add(Id, Input, amount);
        Target.RefreshAttribute(Id);
    }
}
