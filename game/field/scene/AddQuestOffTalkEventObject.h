#pragma once

#include "engine/scene/Behaviour.h"

namespace solvane {

class FieldOffer;

// A talk for the time in which no quest goes on here. When a quest object stands on the same place, its own
// step comes first.
class AddQuestOffTalkEventObject final : public Behaviour {
public:
    // Of the story.
    int event_id = 0;

protected:
    void OnCreate() override;
    void OnTriggerStay(Collider& other) override;
    void OnTriggerLeave(Collider& other) override;

private:
    bool IsQuestHere() const;
    Ref<FieldOffer> offer;
};

}
