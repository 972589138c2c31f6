-- The top bar that all pages share: back button, title and the player's money.
TopbarUI = {}

-- "title" is a language key.
function TopbarUI.build(page, title)
  page:texts { ["Top/Title"] = title }
  page:click("Top/Back", page.close)
  TopbarUI.showMoney(page, "Top/Purse")
end

-- Keeps the amounts up to date for as long as the page exists.
function TopbarUI.showMoney(page, purse)
  for name, currency in pairs { Gold = "gold", Pearls = "stone" } do
    local path = purse .. "/" .. name
    local function amount()
      local player = Model.instance().player
      return player and thousands(player[currency]) or ""
    end
    page:texts { [path] = amount }
    page:on("PlayerAttr", function() page:label(path).Text = amount() end)
  end
end
