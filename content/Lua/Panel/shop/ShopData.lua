-- What the shop lends, for the pages of a battle.
ShopData = {}

-- A lent hero is the player's in a battle only if the battle began with it.
function ShopData.isLent(id) return Model.instance().player.selectedHero.configData.Id == id end
