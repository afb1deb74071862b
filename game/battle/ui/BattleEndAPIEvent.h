#pragma once

#include "game/field/events/FieldAPIEvent.h"
#include "game/net/api/DailyQuestAPI.h"

namespace solvane {

// Reports to the server that the player has beaten a group of enemies.
class BattleEndAPIEvent final : public FieldAPIEvent {
public:
    using Reply = ClientAPI::ResponseBattleEndData;

    static Ref<BattleEndAPIEvent> Create();
    // Reports the victory over the enemy group `in_generate_id`. When the server has replied, shows the
    // rewards if `in_show` is true, and then calls `in_end_action`. If `in_show` is false, the caller has to
    // show the rewards. If the request fails, `in_end_action` isn't called.
    void StartEvent(int in_generate_id, bool in_show, Callback<const Reply&> in_end_action) {
        Run(in_generate_id, in_show, std::move(in_end_action)).Forget();
    }
    static void Show(const Reply& reply);
    // Removes the beaten enemies from the field's data, so that they don't return before their cooldown ends.
    static void TakeOutOfField(int generate_id, const Reply& reply);

private:
    Task<> Run(int generate_id, bool shows, Callback<const Reply&> end_action);
};

}
