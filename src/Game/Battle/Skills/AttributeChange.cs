namespace Vyr.Battle.Skills;

/// <summary>An amount added to one input of an attribute. It knows its target, so it can be undone exactly.</summary>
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
