namespace Vyr.Controls;

/// <summary>What a player can ask for in a battle, whatever the device. The settings list them in this order.</summary>
public enum BattleCommand
{
    Move,
    Fire,
    Reload,
    MainSkill,
    SubSkill,
    Grenade,
    Roll,
    Cancel,

    /// <summary>Plant, defuse or ride: whichever is offered.</summary>
    Use,

    /// <summary>The bomb, or the mecha.</summary>
    Drop,

    Talent1,
    Talent2,
    Scores,
    Map,
    Chat,
    WatchPrevious,
    WatchNext,
    Settings,

    /// <summary>In lessons.</summary>
    Handbook,

    /// <summary>While it is held, the mouse points at buttons instead of aiming.</summary>
    FreePointer,

    FullScreen,
}

/// <summary>A command's key and controller button, and what their caps read. An empty cap says that the device has none.</summary>
public readonly record struct KeyBinding(Key Key, string KeyCap, Key Button, string ButtonCap);

/// <summary>The one table from which keys are read, key caps are labelled and the settings are filled.</summary>
public static class KeyBindings
{
    public static KeyBinding Of(BattleCommand command) => command switch
    {
        BattleCommand.Move => new(Key.None, "WASD", Key.None, "LS"),
        BattleCommand.Fire => new(Key.MouseLeft, "LMB", Pad.RT, "RT"),
        BattleCommand.Reload => new(Key.R, "R", Pad.X, "X"),
        BattleCommand.MainSkill => new(Key.Q, "Q", Pad.RB, "RB"),
        BattleCommand.SubSkill => new(Key.E, "E", Pad.LB, "LB"),
        BattleCommand.Grenade => new(Key.G, "G", Pad.LT, "LT"),
        BattleCommand.Roll => new(Key.Space, "Space", Pad.A, "A"),
        BattleCommand.Cancel => new(Key.MouseRight, "RMB", Pad.B, "B"),
        BattleCommand.Use => new(Key.F, "F", Pad.Y, "Y"),
        BattleCommand.Drop => new(Key.X, "X", Pad.Down, "Down"),
        BattleCommand.Talent1 => new(Key.Digit1, "1", Pad.Left, "Left"),
        BattleCommand.Talent2 => new(Key.Digit2, "2", Pad.Right, "Right"),
        BattleCommand.Scores => new(Key.Tab, "Tab", Pad.Back, "Back"),
        BattleCommand.Map => new(Key.M, "M", Pad.Up, "Up"),
        BattleCommand.Chat => new(Key.Enter, "Enter", Key.None, ""),
        BattleCommand.WatchPrevious => new(Key.A, "A", Pad.LB, "LB"),
        BattleCommand.WatchNext => new(Key.D, "D", Pad.RB, "RB"),
        BattleCommand.Settings => new(Key.Escape, "Esc", Pad.Start, "Start"),
        BattleCommand.Handbook => new(Key.H, "H", Pad.Back, "Back"),
        BattleCommand.FreePointer => new(Key.LeftControl, "Ctrl", Key.None, ""),
        BattleCommand.FullScreen => new(Key.F11, "F11", Key.None, ""),
        _ => throw new ArgumentOutOfRangeException(nameof(command)),
    };
}
