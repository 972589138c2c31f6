namespace Showcase.Scenes;

/// <summary>Everything that stands on a map, at the size at which the battle camera shows it.</summary>
public sealed class MapThings : IShowcaseScene
{
    /// <summary>From the top of the screen down, with the depth of the row and the metres between its things.</summary>
    private static readonly (float Z, float Apart, string[] Names)[] Rows =
    [
        (-10.5f, 7.2f, ["zone_sunwell", "zone_bramble_enemy", "area_fixed", "sand", "area_temp"]),
        (-3.5f, 4.6f, ["awning", "gate", "gate_broken", "atlas_pod", "mark_goal", "target"]),
        (1, 2.4f, ["drum", "drum_burst", "crate", "gas_tank", "mine", "fire_vent", "trap_snap_enemy", "trap_snap_b", "bomb"]),
        (4.8f, 2.2f, ["station_heal", "station_shield", "station_speed", "box_medkit", "box_medkit_mid", "box_grenade",
            "box_flash", "box_fire", "orb"]),
    ];

    public string About => "pick-ups, hazards and zones from the battle camera, beside a hero";

    public void Open()
    {
        AtOnce.LoadTables();
        var eye = new SceneObject("Eye") { Tag = "MainCamera", Position = Mathx.Up, Euler = new(52, 180, 0) };
        eye.Translate(new(0, 0, -24));
        eye.Add<Camera>().FieldOfView = 36;
        Blocks.Add("Floor", new(0, -0.5f, 0), new(80, 0.5f, 80), Color.Hex("9C937F"));
        Assets.Find<ModelAsset>("Models/Players/nova")!.Instantiate().Position = new(1.1f, 0, 3.2f);
        AddBunker(new(-2.2f, 0, 3));
        foreach (var (z, apart, names) in Rows)
        {
            for (var i = 0; i < names.Length; i++)
                Place(names[i], new(((names.Length - 1) / 2f - i) * apart, 0.2f, z));
        }
    }

    /// <summary>A bunker brings neither model nor effect. This one is given both, and loses the effect after three seconds.</summary>
    private static void AddBunker(Vector3 position)
    {
        var cover = Blocks.Add("Bunker", position, new(2, 0.8f, 0.6f), Color.Hex("B59B6A"));
        var bunker = new MapBunkerEntity(1, new BunkerVo(), position) { model = cover, agent = cover.Add<MapBunkerEntityCtrl>() };
        var effect = Assets.Find<Template>("Effects/fx_burn")!.Instantiate(bunker.renderCtrl!.Position + Mathx.Up, Quaternion.Identity);
        effect.SetParent(cover);
        effect.GetOrAdd<PoolableParticleRecycle>();
        bunker.CurrentBodyEffect = effect;
        bunker.renderCtrl.CallLater(3, bunker.ForceStopSkill);
    }

    private static void Place(string name, Vector3 position)
    {
        Assets.Find<Template>("SceneEntities/" + name)!.Instantiate(position, Quaternion.Identity);
        var look = TriggersSkinCfgMgr.instance.ItemTable.Values.SelectMany(skins => skins)
            .FirstOrDefault(skin => PrefabHelper.GetPrefabNameByPrefabShapeId(skin.ModelId) == name.Replace("_enemy", ""));
        if (look is not { EffectId: > 0 })
            return;
        var effect = PrefabHelper.GetPrefabNameByPerformanceId(look.EffectId);
        Assets.Find<Template>("Effects/" + effect)!.Instantiate(position, Quaternion.Identity);
    }
}
