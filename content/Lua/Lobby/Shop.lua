-- What things cost, and buying them.
Shop = { item = EnumToInt(GoodsType.Item), hero = EnumToInt(GoodsType.Hero), skin = EnumToInt(GoodsType.Skin) }

local gold = EnumToInt(GoodsType.Gold)

local currencies = { [gold] = "Lobby_Gold", [EnumToInt(GoodsType.Pearls)] = "Lobby_Pearls" }

function Shop.price(offer)
  return offer.Price == 0 and text "Lobby_Free" or thousands(offer.Price) .. " " .. text(currencies[offer.PriceType])
end

-- Nil for what isn't sold.
function Shop.offer(kind, id)
  for _, offer in pairs(ShopCfgMgr.instance.ItemTableLuaTable) do
    if offer.GoodsType == kind and offer.GoodsId == id then return offer end
  end
end

-- Asks for confirmation first. The goods arrive by their own messages; then "bought" is called, if given.
function Shop.buy(offer, name, bought)
  Shop.ask(name, offer, function() Shop.pay("BuyGoods", bought, offer.Id, 1) end)
end

-- Sends a request that costs money; the coins are heard once it is granted.
function Shop.pay(request, granted, ...)
  MsgM.ask(request, function(answer)
    playSound "ui_buy"
    if granted then granted(answer) end
  end, ...)
end

function Shop.canPay(offer)
  local player = Model.instance().player
  return offer.Price <= (offer.PriceType == gold and player.gold or player.stone)
end

-- Confirms anything that has a price, or says at once what it costs and how to earn that. "question" and the word after it replace the
-- texts for a plain purchase.
function Shop.ask(name, offer, agreed, question, word)
  if not Shop.canPay(offer) then
    return PromptBox.refuse(name .. " · " .. Shop.price(offer) .. "\n" .. text(offer.PriceType == gold and "ErrorList_8" or "ErrorList_9"))
  end
  question = question or text("Lobby_BuyAsk", name, Shop.price(offer))
  PopupM.ShowBoolDialog(name, question, word or text "Lobby_Buy", text "Popup_02", agreed, nil)
end
