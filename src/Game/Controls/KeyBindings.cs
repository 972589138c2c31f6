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
/// <param name="KeyName">Null for a letter's key: what stands there depends on the player's keyboard layout.</param>
public readonly record struct KeyBinding(Key Key, string? KeyName, Key Button, string ButtonCap)
{
    public string KeyCap => KeyName ?? (Key == Key.None ? KeyBindings.WalkingKeys : Input.CharacterOn(Key).ToString());
}

/// <summary>The one table from which keys are read, key caps are labelled and the settings are filled.</summary>
public static class KeyBindings
{
    /// <summary>What stands on the keys that walk: WASD, or what has its place.</summary>
    public static string WalkingKeys => string.Concat(new[] { Key.W, Key.A, Key.S, Key.D }.Select(Input.CharacterOn));

    public static KeyBinding Of(BattleCommand command) => command switch
    {
        BattleCommand.Move => new(Key.None, null, Key.None, "LS"),
        BattleCommand.Fire => new(Key.MouseLeft, "LMB", Pad.RT, "RT"),
        BattleCommand.Reload => new(Key.R, null, Pad.X, "X"),
        BattleCommand.MainSkill => new(Key.Q, null, Pad.RB, "RB"),
        BattleCommand.SubSkill => new(Key.E, null, Pad.LB, "LB"),
        BattleCommand.Grenade => new(Key.G, null, Pad.LT, "LT"),
        BattleCommand.Roll => new(Key.Space, "Space", Pad.A, "A"),
        BattleCommand.Cancel => new(Key.MouseRight, "RMB", Pad.B, "B"),
        BattleCommand.Use => new(Key.F, null, Pad.Y, "Y"),
        BattleCommand.Drop => new(Key.X, null, Pad.Down, "Down"),
        BattleCommand.Talent1 => new(Key.Digit1, "1", Pad.Left, "Left"),
        BattleCommand.Talent2 => new(Key.Digit2, "2", Pad.Right, "Right"),
        BattleCommand.Scores => new(Key.Tab, "Tab", Pad.Back, "Back"),
        BattleCommand.Map => new(Key.M, null, Pad.Up, "Up"),
        BattleCommand.Chat => new(Key.Enter, "Enter", Key.None, ""),
        BattleCommand.WatchPrevious => new(Key.A, null, Pad.LB, "LB"),
        BattleCommand.WatchNext => new(Key.D, null, Pad.RB, "RB"),
        BattleCommand.Settings => new(Key.Escape, "Esc", Pad.Start, "Start"),
        BattleCommand.Handbook => new(Key.H, null, Pad.Back, "Back"),
        BattleCommand.FreePointer => new(Key.LeftControl, "Ctrl", Key.None, ""),
        BattleCommand.FullScreen => new(Key.F11, "F11", Key.None, ""),
        _ => throw new ArgumentOutOfRangeException(nameof(command)),
    };
}
