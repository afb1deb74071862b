#pragma once

#include "game/field/free/FieldMessageObject.h"

namespace solvane {

// Leads from the field into another way to play, which its id names: the arena 1, the daily quests 2 or the
// conflicts of teams 3. Nobody is there before the player has been introduced to it.
class FieldContentObject final : public FieldMessageObject {
public:
    static constexpr const char* FIELD_MESSAGE_TABLE = "FieldMessage";

    Task<> InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) override;

protected:
    void PlayerComes() override;

private:
    struct Content;
    static const Content* Find(int id);
    Task<> Invite();
    void Reaction();

    const Content* content = nullptr;
};

}
