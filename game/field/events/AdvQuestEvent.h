#pragma once

#include "game/field/events/FieldStory.h"
#include "game/field/events/QuestBaseEvent.h"

namespace solvane {

// A step of a quest that is a story.
class AdvQuestEvent final : public QuestBaseEvent {
public:
    // 0 tells nothing, and the quest goes on.
    void SetScrpitID(int id) { script_id = id; }
    // Whom the player talks to, if anybody; he turns to him unless he is to stay as he is.
    void SetFieldObject(Ref<FieldObject> in_object) { script_FieldObject = std::move(in_object); }
    void SetTurnInfo(bool in_ignore_turn) { script_FieldObjectTurne = in_ignore_turn; }

    void Exit() override;

protected:
    Task<> StartEvent() override;
    bool UpdateEvent() override { return story->IsOver(); }
    Task<> EndEvent() override;

private:
    int script_id = 0;
    Ref<FieldObject> script_FieldObject;
    bool script_FieldObjectTurne = false;
    Own<FieldStory> story = Make<FieldStory>();
    // What hung over the field stays away until the quest has moved on.
    Ref<SceneObject> hidden;
};

}
