namespace Vyr.Battle.Flow;

/// <summary>The clips that every battle preloads, whatever its map and heroes.</summary>
internal static class CommonSounds
{
    private static readonly string[] Announcer =
    [
        "FirstBlood", "DoubleKill", "TribleKill", "QuadraKill", "PentaKill", "Aced", "Ownage", "KillingSpree", "Rampage",
        "Unstoppable", "Dominating", "Godlike", "Legendary", "Shutdown",
    ];

    private static readonly string[] Others =
    [
        "SceneEntities/sound_Objects_Pickup", "SceneEntities/sound_Objects_Discard", "sound_Switch_Rifles_Out",
        "sound_Switch_Lens_Out", "sound_Switch_Guns_Out", "sound_Switch_Flat_Out", "sound_Switch_Grenade_Out",
        "sound_Switch_Shotgun_Out", "SceneEntities/sound_Hit_Flesh_1", "SceneEntities/sound_Hit_Flesh_2",
        "SceneEntities/sound_Hit_Bone_1", "SceneEntities/sound_Hit_Bone_2", "SceneEntities/sound_Hit_Metal_1",
        "SceneEntities/sound_Hit_Metal_2", "SceneEntities/sound_Hit_Board_1", "SceneEntities/sound_Hit_Board_2",
        "SceneEntities/sound_Hit_Stone_1", "SceneEntities/sound_Hit_Stone_2", "SceneEntities/sound_Grenade_Normal_Fuze",
        "SceneEntities/sound_Grenade_Normal_Ballistic", "SceneEntities/sound_Grenade_Normal_Explode",
        "SceneEntities/sound_Grenade_Flare_Explode", "SceneEntities/sound_Grenade_Flare_Tinnitus",
        "SceneEntities/sound_Grenade_Smoke_Ground", "SceneEntities/sound_Grenade_Smoke_Tinnitus",
        "SceneEntities/Grenade_Firebombs_Ballistic", "SceneEntities/Grenade_Firebombs_burning", "SceneEntities/Grenade_Firebombs_Hit",
        "SceneEntities/Grenade_Firebombs_Out", "sound_battle_enter", "sound_battle_exit",
    ];

    public static IEnumerable<string> Paths =>
        Announcer.Select(call => "Narrator/CombatVoice_" + call).Concat(Others).Select(path => "Audios/SoundEffect/" + path);
}
