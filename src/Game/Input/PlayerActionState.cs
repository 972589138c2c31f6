namespace Vyr.Controls;

/// <summary>The local player performs a skill action.</summary>
public partial class PlayerActionState
{
    public enum ActionState
    {
        None,
        StartUp,
        Active,
        Recover,
    }
}
