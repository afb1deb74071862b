#pragma once

#include "game/field/events/EventBase.h"
#include "game/field/events/FieldStory.h"

namespace solvane {

// The story of a character's birthday, with presents for the player, who is then led home.
class BirthdayAdvEvent final : public EventBase {
public:
    // Of the birthday; the story is its own.
    void SetScrpitID(int in_birthday_id) { script_id = in_birthday_id; }
    void SetFieldObject(Ref<FieldObject> in_object) { script_FieldObject = std::move(in_object); }
    void SetTurnInfo(bool in_ignore_turn) { script_FieldObjectTurne = in_ignore_turn; }
    // As soon as the player is in the field.
    void StartEvent() { played = Play(); }

    MainStateEvent Proc() override;
    void Exit() override;

private:
    Task<> Play();
    static Task<> ReceivePresents();

    int script_id = 0;
    Ref<FieldObject> script_FieldObject;
    bool script_FieldObjectTurne = false;
    Own<FieldStory> story = Make<FieldStory>();
    Task<> played;
};

}
