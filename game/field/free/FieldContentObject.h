#pragma once

#include "game/field/free/FieldMessageObject.h"

namespace solvane {

// Opens another game mode from the field. The object's id selects it: 1 is the arena, 2 the daily quests, 3
// the team conflicts. Hidden until the player has finished that mode's tutorial.
class FieldContentObject final : public FieldMessageObject {
public:
    static constexpr const char* FIELD_MESSAGE_TABLE = "FieldMessage";

    Task<> InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) override;

protected:
    void OnPlayerEnter() override;

private:
    struct Content;
    static const Content* Find(int id);
    Task<> Invite();
    void Reaction();

    const Content* content = nullptr;
};

}
