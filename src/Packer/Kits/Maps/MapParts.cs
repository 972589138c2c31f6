namespace Packer.Maps;

/// <summary>Everything that a map file can name.</summary>
internal static class MapParts
{
    public static readonly IReadOnlyDictionary<string, (MapLayer Layer, Action<Site> Build)> All =
        new Dictionary<string, (MapLayer, Action<Site>)>
        {
            ["floor"] = (MapLayer.Ground, Paving.Floor),
            ["paving"] = (MapLayer.Ground, Paving.Slabs),
            ["ring"] = (MapLayer.Ground, Paving.Ring),
            ["circles"] = (MapLayer.Ground, Paving.Circles),
            ["line"] = (MapLayer.Ground, Paving.Line),
            [BombSites.Part] = (MapLayer.BombSites, Paving.Site),
            ["manhole"] = (MapLayer.Ground, Paving.Manhole),
            ["drain"] = (MapLayer.Ground, Paving.Drain),
            ["rails"] = (MapLayer.Ground, Paving.Rails),
            ["hazard"] = (MapLayer.Ground, Paving.Hazard),
            ["chevrons"] = (MapLayer.Ground, Paving.Chevrons),
            ["stain"] = (MapLayer.Ground, Paving.Stain),
            ["compass"] = (MapLayer.Ground, Paving.Compass),
            ["weeds"] = (MapLayer.Ground, Paving.Weeds),
            ["shore"] = (MapLayer.Ground, Paving.Shore),
            ["tide"] = (MapLayer.Ground, Paving.Tide),
            ["ripples"] = (MapLayer.Ground, Paving.Ripples),
            ["slipway"] = (MapLayer.Ground, Paving.Slipway),
            ["bottom"] = (MapLayer.Ground, Paving.Bottom),
            ["rooftop"] = (MapLayer.Ground, Buildings.Rooftop), // drawn late, like the ground that hides most of it

            ["solid"] = (MapLayer.Town, site => site.Block(site.Size(1, 1, 1), (int)site.Number("layer", Site.Default))),
            ["house"] = (MapLayer.Town, Buildings.House),
            ["warehouse"] = (MapLayer.Town, Buildings.Warehouse),
            ["wall"] = (MapLayer.Town, Buildings.Wall),
            ["cottage"] = (MapLayer.Town, Buildings.Cottage),
            ["kiosk"] = (MapLayer.Town, Buildings.Kiosk),
            ["clock"] = (MapLayer.Town, Buildings.ClockTower),
            ["terrace"] = (MapLayer.Town, Buildings.Terrace),
            ["pillar"] = (MapLayer.Town, Buildings.Pillar),

            ["crates"] = (MapLayer.Town, Goods.Crates),
            ["container"] = (MapLayer.Town, Goods.Container),
            ["barrels"] = (MapLayer.Town, Goods.Barrels),
            ["sacks"] = (MapLayer.Town, Goods.Sacks),
            ["nets"] = (MapLayer.Town, Goods.Nets),
            ["stall"] = (MapLayer.Town, Goods.Stall),

            ["beacon"] = (MapLayer.Town, Hilltop.Beacon),
            ["garden"] = (MapLayer.Town, Hilltop.Garden),
            ["jars"] = (MapLayer.Town, Hilltop.Jars),
            ["oven"] = (MapLayer.Town, Hilltop.Oven),
            ["cypress"] = (MapLayer.Town, Hilltop.Cypress),

            ["keelblock"] = (MapLayer.Town, Shipyard.KeelBlock),
            ["reel"] = (MapLayer.Town, Shipyard.Reel),
            ["pipes"] = (MapLayer.Town, Shipyard.Pipes),
            ["dockgate"] = (MapLayer.Town, Shipyard.DockGate),

            ["slice"] = (MapLayer.Town, Breakers.Slice),
            ["ribs"] = (MapLayer.Town, Breakers.Ribs),
            ["boiler"] = (MapLayer.Town, Breakers.Boiler),
            ["funnel"] = (MapLayer.Town, Breakers.Funnel),
            ["lifeboat"] = (MapLayer.Town, Breakers.Lifeboat),
            ["plates"] = (MapLayer.Town, Breakers.Plates),
            ["propeller"] = (MapLayer.Town, Breakers.Propeller),
            ["wreck"] = (MapLayer.Town, Breakers.Wreck),
            ["stakes"] = (MapLayer.Town, Breakers.Stakes),
            ["dune"] = (MapLayer.Town, Breakers.Dune),
            ["palm"] = (MapLayer.Town, Breakers.Palm),

            ["fountain"] = (MapLayer.Town, Furniture.Fountain),
            ["planter"] = (MapLayer.Town, Furniture.Planter),
            ["bench"] = (MapLayer.Town, Furniture.Bench),
            ["lamp"] = (MapLayer.Town, Furniture.Lamp),
            ["walllamp"] = (MapLayer.Town, Furniture.WallLamp),
            ["tree"] = (MapLayer.Town, Furniture.Tree),
            ["bush"] = (MapLayer.Town, Furniture.Bush),
            ["awning"] = (MapLayer.Town, Furniture.Awning),
            ["banner"] = (MapLayer.Town, Furniture.Banner),
            ["flags"] = (MapLayer.Town, Furniture.Flags),

            ["quay"] = (MapLayer.Town, Harbour.Quay),
            ["railing"] = (MapLayer.Town, Harbour.Railing),
            ["bollard"] = (MapLayer.Town, Harbour.Bollard),
            ["crane"] = (MapLayer.Town, Harbour.Crane),
            ["boat"] = (MapLayer.Afloat, Harbour.Boat),
            ["ship"] = (MapLayer.Far, Harbour.Ship),
            ["lighthouse"] = (MapLayer.Far, Harbour.Lighthouse),
            ["pier"] = (MapLayer.Town, Harbour.Pier),
            ["sea"] = (MapLayer.Sea, Harbour.Sea),
            ["hill"] = (MapLayer.Far, Scenery.Hill),
            ["village"] = (MapLayer.Far, Scenery.Village),
            ["gulls"] = (MapLayer.Birds, Scenery.Gulls),
        };
}
