#pragma once

#include "game/field/events/FieldAPIEvent.h"
#include "game/net/api/DailyQuestAPI.h"

namespace solvane {

// Tells the server that the enemies of a slot are beaten.
class BattleEndAPIEvent final : public FieldAPIEvent {
public:
    using Reply = ClientAPI::ResponseBattleEndData;

    static Ref<BattleEndAPIEvent> Create();
    // `in_apply` gives the player at once what he gets for it. The action runs after that, and only with a
    // reply.
    void StartEvent(int in_generate_id, bool in_apply, Callback<const Reply&> in_end_action) {
        Run(in_generate_id, in_apply, std::move(in_end_action)).Forget();
    }
    static void Apply(const Reply& reply);

private:
    Task<> Run(int generate_id, bool applies, Callback<const Reply&> end_action);
};

}
