#include "game/battle/rules/FieldBattleRequests.h"

#include "engine/core/Ranges.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/ui/BattleEndAPIEvent.h"
#include "game/data/GameDataAccessor.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/FieldAPI.h"

namespace solvane::Battle::BattleContext {

Task<> FieldBattleRequest::Init(Ref<BattleContextDataBase> in_context_data) {
    battle_end = in_context_data.As<IBattleEndEvent>();
    generate_id = in_context_data->battle_enemy_group_id;
    ParticipateIf(bool(battle_end));
    co_return;
}

Task<> FieldBattleRequest::Exit() {
    if (battle_end->result == BattleResult::Clear) co_await Request(generate_id);
}

// Removes the defeated enemies from the field, but only after the battle: the object that holds the battle's
// rules is removed together with the enemies.
static Task<> TakeOutOfField(int generate_id, BattleEndAPIEvent::Reply reply) {
    const auto battle = BattleManager::instance();
    co_await Until([battle] { return !battle || !battle->IsBattle(); });
    if (battle) BattleEndAPIEvent::TakeOutOfField(generate_id, reply);
}

Task<> RequestFieldBattleEndAPIComponent::Request(int generate_id) {
    auto api = std::make_shared<ClientAPI::BattleEndAPI>();
    api->SetRequestParam(generate_id);
    if (!co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api, true)) co_return;
    BattleEndAPIEvent::Show(*api->response());
    TakeOutOfField(generate_id, *api->response()).Forget();
}

Task<> RequestAdjectFieldAPIComponent::Request(int generate_id) {
    const auto temp = GameDataAccessor::instance()->temp;
    temp->use_generate_id_list.push_back(generate_id);
    const std::vector<int> sent = temp->use_generate_id_list;
    auto api = std::make_shared<ClientAPI::AdjectFieldAPI>();
    api->SetRequestParam(sent);
    // Remove only the ids that were sent. Ids that were added during the request are sent next time.
    if (co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api, true))
        std::erase_if(temp->use_generate_id_list, [&](int id) { return Contains(sent, id); });
}

}
