-- The result of a free-for-all: everybody by place. The members of a crew share theirs.
TangledResultView = {}

local level = { "Result_Level", function(player) return player.BattleLv end }
local experience = { "Lobby_Experience", function(player) return thousands(player.Exp) end }

-- The first third of the field: three of ten fighters, one of three crews.
local function isSuccess(record)
  local camps, count = {}, 0
  for _, player in ipairs(record.result.Balance) do
    if not camps[player.Camp] then count = count + 1 end
    camps[player.Camp] = true
  end
  return record.own.Rank <= math.max(math.floor(count / 3), 1)
end

-- Called by the client.
function TangledResultView.ShowFrame(data)
  local record = ResultSheet.read(data)
  local own = record.own
  ResultSheet:open {
    record = record,
    isWin = isSuccess(record),
    outcome = text("Result_Place", own.Rank),
    score = thousands(record.result.Score[own.Camp] or own.Exp),
    columns = { level, ResultSheet.kills, ResultSheet.deaths, experience },
    placeOf = function(player) return player.Rank end,
    players = sorted(record.result.Balance, function(a, b)
      if a.Rank ~= b.Rank then return a.Rank < b.Rank end
      if a.Camp ~= b.Camp then return a.Camp < b.Camp end
      return a.Exp > b.Exp
    end),
  }
end
