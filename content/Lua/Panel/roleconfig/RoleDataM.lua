-- The heroes that the player may change to in a battle.
RoleDataM = {}

function RoleDataM.choices()
  local choices = {}
  for id, hero in each(Model.instance().heroes) do
    if hero.HasObtained or ShopData.isLent(id) then
      choices[#choices + 1] = { id = id, row = hero.configData, skinId = WarehouseData.outfitOf(hero) }
    end
  end
  return sorted(choices, function(a, b) return a.id < b.id end)
end
