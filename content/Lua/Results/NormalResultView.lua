-- The result of two camps: the own one first, each by its players' scores.
NormalResultView = {}

-- Called by the client.
function NormalResultView.ShowFrame(data)
  local record = ResultSheet.read(data)
  local result, camp = record.result, record.own.Camp
  local isWin = result.WinCamp == camp
  ResultSheet:open {
    record = record,
    isWin = isWin,
    outcome = text(isWin and "Lobby_Victory" or result.WinCamp == 0 and "Lobby_Draw" or "Lobby_Defeat"),
    score = string.format("[57BEFF]%d[-] : [FF5A5A]%d[-]", result.Score[camp], result.Score[3 - camp]),
    columns = { ResultSheet.kills, ResultSheet.deaths, ResultSheet.assists, ResultSheet.damage },
    players = sorted(result.Balance, function(a, b)
      if a.Camp ~= b.Camp then return a.Camp == camp end
      return a.Score > b.Score
    end),
  }
end
