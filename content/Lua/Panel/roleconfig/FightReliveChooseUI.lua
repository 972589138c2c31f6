-- In some brawls the fallen choose their next hero. The page goes when the wait is over.
FightReliveChooseUI = Page.new("FightReliveChooseUI", "UIs/Results/HeroChoice")
FightReliveChooseUI.isLoose = true

local partsPage = 1

-- Called by the client, with the seconds until the respawn.
function FightReliveChooseUI.ShowFrame(parent, seconds, heroId) FightReliveChooseUI:open { seconds = seconds, heroId = heroId } end

function FightReliveChooseUI:built() self:on("LuaBattleEnd", self.close) end

function FightReliveChooseUI:shown(wait)
  self:mark(wait.heroId)
  self:animate(wait.seconds, function(share)
    self:label("Board/Title").Text = text("Result_ChooseHero", math.ceil(wait.seconds * (1 - share)))
    if share == 1 then self:close() end
  end)
end

function FightReliveChooseUI:mark(heroId)
  HeroAndSkinSelector.show(self, "Board/Heroes", heroId, function(choice)
    BattleDataMgr.instance:SendChangeHeroRequest(choice.id, choice.skinId, partsPage)
    self:mark(choice.id)
  end)
end
