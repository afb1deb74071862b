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
    // Waits until a scene change has destroyed this event, and then throws Cancelled. If StartEvent returned
    // normally instead, the quest step would count as finished.
    Task<> WaitForSceneChange();
};

}
