namespace Vyr.Tests;

public sealed class LobbyNeedsTests
{
    [Fact]
    public void EveryTemplateOfAnAccountsHeroesIsNamedOnce()
    {
        // Skin 2 shares the body of skin 1, skin 3 has a gun without a model and so no effects, skin 4 no gun at all.
        SkinCfgMgr.instance.With("id,hero_id,shape_id,gun_effect_id", "1|7|10|20", "2|7|10|20", "3|7|11|21", "4|7|99|99");
        GunEffectCfgMgr.instance.With("id,prefab_id", "20|12", "21|0");
        PrefabShapeCfgMgr.instance.With("id,prefab_name", "10|nova", "11|nova_b", "12|rail");
        UiModelEffectCfgMgr.instance.With("id,hero_id,skin_id,performance_id", "1|7|1|30", "2|7|3|31", "3|7|4|32", "4|7|4|33");
        PerformanceCfgMgr.instance.With("id,effect_id", "30|40", "31|41", "32|42", "33|0");
        PrefabEffectCfgMgr.instance.With("id,prefab_name", "40|Halo", "41|Never", "42|Sparks");

        var needs = LobbyNeeds.Of([7]);
        Assert.Equal(["UIs/Players/nova_D", "UIs/Players/nova_b_D"], needs.Characters);
        Assert.Equal(["UIs/Weapons/rail_D"], needs.Weapons);
        Assert.Equal(["UIs/Effects/Halo", "UIs/Effects/Sparks"], needs.Effects);
    }
}
