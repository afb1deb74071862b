/*
 * Starts a quest's story once the field is ready, and hides the icons over the field until the
 * event exits.
 */
#include "game/field/events/AdvQuestEvent.h"

#include "game/core/UIManager.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/field/scene/WorldSpaceUI.h"

namespace solvane {

Task<> AdvQuestEvent::StartEvent() {
    log::Info("set script id:{}", script_id);
    if (script_id == 0) co_return;
    co_await FieldStory::WaitForField();
    // Icons that are already hidden aren't remembered, so Exit doesn't show what something else
    // has hidden.
    if (const auto labels = WorldLabels(); labels && labels->object().ActiveSelf()) {
        hidden_icons = &labels->object();
        hidden_icons->SetActive(false);
    }
    co_await story->Start(script_id, script_FieldObject, script_FieldObjectTurne);
}

Task<> AdvQuestEvent::EndEvent() {
    const bool stays_dark = LeadsElsewhere();
    // Darkens the screen before the story closes, so that the field doesn't appear in between.
    if (stays_dark) UIManager::instance()->FadeOut(0);
    return story->End(stays_dark);
}

void AdvQuestEvent::Exit() {
    QuestBaseEvent::Exit();
    if (hidden_icons) hidden_icons->SetActive(true);
    // Closes a story that was interrupted. After `EndEvent` this does nothing.
    story->End().Forget();
}

}
