#pragma once

namespace solvane {

// A place in a quest's template where a step of the quest becomes an event. When it does, those who derive
// from this decide.
class QuestEventObject : public Behaviour {
public:
    // Set by the template.
    int quest_id = 0, quest_step = 1;

protected:
    // A battle, whose starter stands on this object.
    void StartQuestEvent();
};

// As soon as the player is in the field.
class StartingQuestEventObject final : public QuestEventObject {
protected:
    void OnStart() override { StartQuestEvent(); }
};

}
