-- The upper edge that all pages share: the way back, the page's name and the player's money.
TopbarUI = {}

-- "title" is a language key.
function TopbarUI.build(page, title)
  page:texts { ["Top/Title"] = title }
  page:click("Top/Back", page.close)
  TopbarUI.showMoney(page, "Top/Purse")
end

-- From now on, for as long as the page exists.
function TopbarUI.showMoney(page, purse)
  local function show()
    local player = Model.instance().player
    if not player then return end
    page:label(purse .. "/Gold").Text = thousands(player.gold)
    page:label(purse .. "/Pearls").Text = thousands(player.stone)
  end
  show()
  page:on("PlayerAttr", show)
end
