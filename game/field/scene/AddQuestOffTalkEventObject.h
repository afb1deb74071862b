#pragma once

#include "engine/scene/Behaviour.h"

namespace solvane {

class InteractionPrompt;

// Offers a talk. If the same scene object has a QuestEventObject, the talk isn't offered during the quest
// step of that QuestEventObject.
class AddQuestOffTalkEventObject final : public Behaviour {
public:
    // The ID of the story script that contains the talk.
    int event_id = 0;

protected:
    void OnCreate() override;
    void OnTriggerStay(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

private:
    bool IsQuestHere() const;
    Ref<InteractionPrompt> prompt;
};

}
