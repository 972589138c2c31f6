-- The result of a boss hunt: the hunters by their grades.
BossResultView = {}

local grades = { "S", "A", "B", "C" }
local grade = { "BossBattleResult_Score", function(player) return grades[player.FightScoreLv] or "" end }
local share = { "BossBattleResult_DamageRatio", function(player) return player.DamagePercent .. "%" end }

-- Called by the client.
function BossResultView.ShowFrame(data)
  local record = ResultSheet.read(data)
  local isWin = record.result.WinCamp == record.own.Camp
  ResultSheet:open {
    record = record,
    isWin = isWin,
    outcome = text(isWin and "BossBattleResult_Win" or "BossBattleResult_Lose"),
    score = text("Result_Grade", grade[2](record.own)),
    columns = { grade, ResultSheet.deaths, share, ResultSheet.damage },
    players = sorted(record.result.Balance, function(a, b)
      if a.FightScoreLv ~= b.FightScoreLv then return a.FightScoreLv < b.FightScoreLv end
      return a.damage > b.damage
    end),
  }
end
