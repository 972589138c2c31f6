-- One language to choose, written as its speakers write it.
LanguageItem = {}

function LanguageItem.fill(page, row, language)
  local isChosen = SystemSettings.instance.SystemLanguage == language.Value
  page:label(row, "Label").Text = language.Name
  page:find(row, "Mark"):SetActive(isChosen)
  if isChosen then UiCamera.Selected = row end -- the keyboard, too, is for this list now
  page:click(row, function()
    SystemSettings.instance.SystemLanguage = language.Value
    page:close()
  end)
end
