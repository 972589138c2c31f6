-- Small things that Lua lacks. They know nothing of the game.

-- A protected call: an error is logged with its traceback, and the caller goes on. True on success.
function attempt(f, ...)
  local arguments, count = { ... }, select("#", ...)
  local ok, message = xpcall(function() f(unpack(arguments, 1, count)) end, function(message)
    return debug.traceback(tostring(message), 2)
  end)
  if not ok then EngineLog.Error(message) end
  return ok
end

-- The values of a table in order. "less" compares two of them.
function sorted(values, less)
  local list = {}
  for _, value in pairs(values) do list[#list + 1] = value end
  table.sort(list, less)
  return list
end
