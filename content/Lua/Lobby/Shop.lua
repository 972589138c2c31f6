-- What things cost, and buying them.
Shop = { item = 102, hero = 103, skin = 104 }

local currencies = { "Lobby_Gold", "Lobby_Pearls" }

function Shop.price(offer)
  return offer.Price == 0 and text "Lobby_Free" or thousands(offer.Price) .. " " .. text(currencies[offer.PriceType])
end

-- Nil for what isn't sold.
function Shop.offer(kind, id)
  for _, offer in pairs(ShopCfgMgr.instance.ItemTableLuaTable) do
    if offer.GoodsType == kind and offer.GoodsId == id then return offer end
  end
end

-- Asks first. What was bought comes by its own messages.
function Shop.buy(offer, name)
  Shop.ask(name, offer, function() MsgM.ask("BuyGoods", nil, offer.Id, 1) end)
end

-- For everything that has a price.
function Shop.ask(name, offer, agreed)
  PopupM.ShowBoolDialog(name, text("Lobby_BuyAsk", name, Shop.price(offer)), text "Lobby_Buy", text "Popup_02", agreed, nil)
end
