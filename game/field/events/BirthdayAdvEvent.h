#pragma once

#include "game/field/events/EventBase.h"
#include "game/field/events/FieldStory.h"

namespace solvane {

// Plays the story of a character's birthday and gives the player presents. Then the player leaves the field.
class BirthdayAdvEvent final : public EventBase {
public:
    // Takes the birthday's id, not the story's.
    void SetScrpitID(int in_birthday_id) { script_id = in_birthday_id; }
    void SetFieldObject(Ref<FieldObject> in_object) { script_FieldObject = std::move(in_object); }
    void SetTurnInfo(bool in_ignore_turn) { script_FieldObjectTurne = in_ignore_turn; }
    // `Play` waits until the player can act in the field, and then begins the story.
    void StartEvent() { play_task = Play(); }

    MainStateEvent Proc() override;
    void Exit() override;

private:
    Task<> Play();
    static Task<> ReceivePresents();

    int script_id = 0;
    Ref<FieldObject> script_FieldObject;
    bool script_FieldObjectTurne = false;
    Own<FieldStory> story = Make<FieldStory>();
    Task<> play_task;
};

}
