-- The result of a free-for-all: everybody by place. The members of a crew share theirs.
TangledResultView = {}

local level = { "Result_Level", function(player) return player.BattleLv end }
local experience = { "Lobby_Experience", function(player) return thousands(player.Exp) end }

-- Called by the client.
function TangledResultView.ShowFrame(data)
  local record = ResultSheet.read(data)
  local own = record.own
  ResultSheet:open {
    record = record,
    isWin = own.Rank == 1,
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
