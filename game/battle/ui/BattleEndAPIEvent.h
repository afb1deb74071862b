#pragma once

#include "game/field/events/FieldAPIEvent.h"
#include "game/net/api/DailyQuestAPI.h"

namespace solvane {

// Tells the server that the enemies of a slot are beaten.
class BattleEndAPIEvent final : public FieldAPIEvent {
public:
    using Reply = ClientAPI::ResponseBattleEndData;

    static Ref<BattleEndAPIEvent> Create();
    // `in_show` tells the player at once what he gets for it; else whoever hears of it does. The action runs
    // after that, and only with a reply.
    void StartEvent(int in_generate_id, bool in_show, Callback<const Reply&> in_end_action) {
        Run(in_generate_id, in_show, std::move(in_end_action)).Forget();
    }
    static void Show(const Reply& reply);
    // The beaten don't come back before their time.
    static void TakeOutOfField(int generate_id, const Reply& reply);

private:
    Task<> Run(int generate_id, bool shows, Callback<const Reply&> end_action);
};

}
