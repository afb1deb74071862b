#pragma once

#include "engine/scene/Behaviour.h"

namespace solvane {

class InteractionPrompt;

// Offers a talk, except while the quest step of the QuestEventObject on the same scene object is current.
class AddQuestOffTalkEventObject final : public Behaviour {
public:
    // The story to play.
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
