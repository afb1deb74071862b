#pragma once

#include "game/field/events/ISeamlessQuestEventObject.h"
#include "game/field/events/QuestBaseEvent.h"

namespace solvane {

class TutorialMask;
enum class TipsType;

// A step of a quest that teaches the player something in the field.
class TutorialBaseEvent : public QuestBaseEvent, public ISeamlessQuestEventObject {
public:
    void Exit() override;

protected:
    // The server stores finished tutorials by this id.
    explicit TutorialBaseEvent(TipsType in_id) : id(in_id) {}
    virtual Task<> RunTutorial() = 0;
    // Dims the screen around what is being explained.
    Ref<TutorialMask> tutorial_mask;

private:
    Task<> StartEvent() final;
    bool UpdateEvent() final;
    Task<> EndEvent() final { co_return; }
    Task<> Run();
    void ReleaseMask();

    const TipsType id;
    Task<> tutorial_task;
};

}
