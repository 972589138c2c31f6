-- A row of heroes, of which one is marked.
HeroAndSkinSelector = {}

-- "choose" gets the entry of RoleDataM.choices that was tapped.
function HeroAndSkinSelector.show(page, target, chosenId, choose)
  page:rows(target, RoleDataM.choices(), function(row, choice)
    page:sprite(row, "Head").SpriteName = "Head_" .. choice.row.Icon
    page:label(row, "Name").Text = choice.row.Name
    page:find(row, "Mark"):SetActive(choice.id == chosenId)
    page:click(row, function() choose(choice) end)
  end)
end
