using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>A fixed text that no page writes: its label shows it in the language of the moment at which it appears.</summary>
public sealed class LocalizedLabel : Component
{
    [Authored]
    public string Key
    {
        get;
        set
        {
            field = value;
            if (Object is { ActiveInTree: true }) Translate();
        }
    } = "";

    protected override void WhenEnabled() => Translate();

    private void Translate()
    {
        if (Key != "") Get<Label>()?.Text = Language.GetValue(Key);
    }
}
