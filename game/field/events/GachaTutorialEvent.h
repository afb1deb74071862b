#pragma once

#include "game/field/events/ISeamlessQuestEventObject.h"
#include "game/field/events/QuestBaseEvent.h"

namespace solvane {

// The player draws his first companion, and takes him into his party. Each happens in a place of its own;
// when he comes back, the step begins anew with what is left of it.
class GachaTutorialEvent final : public QuestBaseEvent, public ISeamlessQuestEventObject {
    Task<> StartEvent() override;
    bool UpdateEvent() override { return true; }
    Task<> EndEvent() override { co_return; }
    Task<> Draw();
    Task<> FormParty();
    // The scene goes, and this with it.
    Task<> Leave();
};

}
