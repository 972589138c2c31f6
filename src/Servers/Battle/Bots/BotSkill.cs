namespace Vyr.Servers.Battle;

/// <summary>How well a bot of one difficulty plays.</summary>
/// <param name="ReactionMs">From first seeing an enemy to the first shot.</param>
/// <param name="WanderDegrees">How far its aim strays to either side.</param>
/// <param name="SkillDelayMs">How long a fight must last before it thinks of a skill.</param>
/// <param name="OversightPercent">How many of a boss's warnings it notices too late.</param>
internal sealed record BotSkill(int ReactionMs, float WanderDegrees, int SkillDelayMs, int OversightPercent)
{
    private static readonly BotSkill Easy = new(ReactionMs: 600, WanderDegrees: 9, SkillDelayMs: 2500, OversightPercent: 45);

    private static readonly BotSkill Medium = new(ReactionMs: 400, WanderDegrees: 6.5f, SkillDelayMs: 1000, OversightPercent: 30)
    {
        Strafes = true,
        SnipesFromAfar = true,
        UsesMechaSkills = true,
        UsesSupplies = true,
    };

    private static readonly BotSkill Hard = Medium with
    {
        ReactionMs = 250,
        WanderDegrees = 6,
        SkillDelayMs = 400,
        OversightPercent = 10,
        LeadsTargets = true,
        Evades = true,
    };

    /// <summary>Keeps moving while it shoots; the others stand, and walk between their bursts.</summary>
    public bool Strafes { get; init; }

    /// <summary>The others come nearer with a scope, too: in the open, nobody who stands still could answer them.</summary>
    public bool SnipesFromAfar { get; init; }

    /// <summary>The others ride it for its gun alone: its shield and salvo, as strong as a person's, would decide their battles.</summary>
    public bool UsesMechaSkills { get; init; }

    /// <summary>Fetches first aid and throws grenades.</summary>
    public bool UsesSupplies { get; init; }

    public bool LeadsTargets { get; init; }

    /// <summary>Reloads in cover, and rolls there under fire.</summary>
    public bool Evades { get; init; }

    public static BotSkill Of(int difficulty) => difficulty switch
    {
        <= 1 => Easy,
        2 => Medium,
        _ => Hard,
    };
}

/// <summary>Where a mode wants a bot: within a radius of a place.</summary>
internal readonly record struct BotGoal(Vector2 Place, float Radius)
{
    /// <summary>It keeps going under fire.</summary>
    public bool IsUrgent { get; init; }

    /// <summary>Its task can't be done from a mecha.</summary>
    public bool IsOnFoot { get; init; }
}
