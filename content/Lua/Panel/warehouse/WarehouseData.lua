-- What the player owns, for the pages of a battle.
WarehouseData = {}

-- The outfit that a hero wears; a hero that is only lent wears the plain one.
function WarehouseData.outfitOf(hero) return hero.HasObtained and hero.usedSkinId or hero.configData.DefaultSkin end
