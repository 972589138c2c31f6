-- Words that players can't use in names and chat.
Words = {}

SensitiveWordCfgMgr.instance:Init(LuaHelper.LoadText("Database/sensitive_word"))

-- Replaces them with asterisks, ignoring case.
function Words.mask(sentence)
  for _, row in pairs(SensitiveWordCfgMgr.instance.ItemTableLuaTable) do
    local word, from = row.Word:lower(), 1
    while true do
      local first, last = sentence:lower():find(word, from, true)
      if not first then break end
      sentence = sentence:sub(1, first - 1) .. ("*"):rep(last - first + 1) .. sentence:sub(last + 1)
      from = last + 1
    end
  end
  return sentence
end
