#pragma once

#include "game/field/events/ISeamlessQuestEventObject.h"
#include "game/field/events/QuestBaseEvent.h"

namespace solvane {

// The player draws a first companion in the gacha, and then adds that character to the party. After each of
// these two parts the game builds the field again, and a new GachaTutorialEvent skips the finished parts.
class GachaTutorialEvent final : public QuestBaseEvent, public ISeamlessQuestEventObject {
    Task<> StartEvent() override;
    bool UpdateEvent() override { return true; }
    Task<> EndEvent() override { co_return; }
    Task<> Draw();
    Task<> FormParty();
    // Waits for the change to another scene, which destroys this event, and never returns. Otherwise
    // StartEvent would end, and the quest step would count as finished.
    Task<> WaitForSceneChange();
};

}
