using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>Fills its label with the localised text of a key whenever it is enabled.</summary>
internal sealed class LocalizedLabel : Component
{
    [Authored]
    public string Key
    {
        get;
        set
        {
            field = value;
            if (Object is { ActiveInTree: true })
                Translate();
        }
    } = "";

    protected override void WhenEnabled() => Translate();

    private void Translate()
    {
        if (Key != "")
            Get<Label>()?.Text = Language.GetValue(Key);
    }
}
