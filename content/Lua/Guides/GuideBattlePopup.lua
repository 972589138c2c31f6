-- The end of a lesson: on to the lobby, or to another lesson.
GuideBattlePopup = Page.new("GuideBattlePopup", "UIs/Guide/LessonOver")
GuideBattlePopup.opensWith = false

-- Called by the client when a tutorial is over.
function GuideBattlePopup.ShowFrame(lesson, isFailed)
  if not isFailed then GuideM.SetStep(GuideBattleOperate.guides[lesson], -1) end
  GuideUI.EndFrame()
  playSound(isFailed and "ui_defeat" or "ui_reward")
  GuideBattlePopup:open(isFailed and "Lesson_Failed" or "Lesson_Done")
end

function GuideBattlePopup:built()
  self:texts { ["Body/Text"] = "Lesson_More", ["Body/Lobby/Label"] = "Lesson_ToLobby" }
  self:click("Body/Lobby", self.goBack)
end

function GuideBattlePopup:goBack() GuideBattleOperate.toLobby() end

function GuideBattlePopup:shown(headline)
  if headline then self:label("Body/Title").Text = text(headline) end
  self:rows("Body/Lessons", GuideBattleOperate.guides, function(row, guide, lesson)
    self:label(row, "Name").Text = text("Lesson_Name" .. lesson)
    self:label(row, "About").Text = text("Lesson_Text" .. lesson)
    self:find(row, "Done"):SetActive(GuideM.IsFinish(guide))
    self:find(row, "Go"):SetActive(not GuideM.IsFinish(guide))
    self:click(row, function() GuideBattleOperate.play(lesson) end)
  end)
end
