-- One language to choose, written as its speakers write it.
LanguageItem = {}

function LanguageItem.fill(page, row, language)
  local isChosen = SystemSettings.instance.SystemLanguage == language.Value
  page:label(row, "Label").Text = language.Name
  page:find(row, "Mark"):SetActive(isChosen)
  page:click(row, function()
    SystemSettings.instance.SystemLanguage = language.Value
    SystemSettings.instance:UpdateAllSettingData()
    page:close()
  end)
end
