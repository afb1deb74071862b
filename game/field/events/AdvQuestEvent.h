#pragma once

#include "game/field/events/FieldStory.h"
#include "game/field/events/QuestBaseEvent.h"

namespace solvane {

// A quest step that plays a story over the field.
class AdvQuestEvent final : public QuestBaseEvent {
public:
    // Selects the story script to play. With the id 0 no story plays, and this quest step ends at once.
    void SetScrpitID(int id) { script_id = id; }
    // The character or thing that the player talks to; may be null.
    void SetFieldObject(Ref<FieldObject> in_object) { script_FieldObject = std::move(in_object); }
    // With `in_ignore_turn`, the character whom the player talks to doesn't turn to the player.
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
    // The icons over the field, if this event has hidden them. `Exit` shows them again.
    Ref<SceneObject> hidden_icons;
};

}
