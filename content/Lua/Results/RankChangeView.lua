-- Between a battle and its result: the stars that a ranked battle won or cost. Other battles pass straight through.
RankChangeView = Page.new("RankChangeView", "UIs/Results/RankChange")
RankChangeView.opensWith = false

local mostStarsShown = 5
local unlit = Color(0.2, 0.25, 0.35, 1)
local holdSeconds = 0.8

-- Called by the client, which then knows the result to show next. Scripts name it.
function RankChangeView.ShowFrame(parent, _, data, showResult)
  local record = ResultSheet.read(data)
  RankChangeView.showResult = showResult or ResultUIMgr.ShowResult
  if record.map.FightType == EnumToInt(FightMode.Rank) then RankChangeView:open(record) else RankChangeView.showResult() end
end

function RankChangeView:built()
  self:texts { ["Next/Label"] = "Result_Next" }
  self:click("Next", self.goBack)
end

function RankChangeView:goBack()
  self:close()
  self.showResult()
end

function RankChangeView:shown(record)
  local before, after = record.before, record.after
  self:showRank(before)
  self:label("Change").Text = ""
  self:animate(holdSeconds, function(share)
    if share < 1 then return end
    self:showRank(after)
    UiCamera.Selected = self:find("Next") -- Enter goes on, but only now that there is something to see
    self:find("Emblem"):Get(TweenScale):Restart()
    local ranks, stars = after.rank_index - before.rank_index, after.stars - before.stars
    local change = self:label("Change")
    change.Text = ranks > 0 and text "Result_Promoted" or ranks < 0 and text "Result_Demoted"
      or text("Result_Stars", stars == 0 and "±0" or string.format("%+d", stars))
    change.Color = (ranks > 0 or ranks == 0 and stars > 0) and UiTheme.Good or UiTheme.QuietText
  end)
end

-- The highest rank collects stars without end, and shows their number.
function RankChangeView:showRank(state)
  local rank = RankInfoCfgMgr.instance:GetConfig(state.rank_index)
  local isEndless = rank.RankStar > mostStarsShown
  self:sprite("Emblem").SpriteName = "Rank_" .. rank.Icon
  self:label("Name").Text = isEndless and text("Play_Stars", rank.Name, state.stars) or rank.Name
  local lit = {}
  for i = 1, isEndless and 1 or rank.RankStar do lit[i] = i <= state.stars and UiTheme.Accent or unlit end
  self:rows("Stars", lit, function(star, color) self:sprite(star).Color = color end)
end
