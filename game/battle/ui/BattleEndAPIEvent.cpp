#include "game/battle/ui/BattleEndAPIEvent.h"

#include "game/battle/pawn/BattleParameter.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/PlayerRankUpEvent.h"
#include "game/field/main/MainUtility.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/OwnedThings.h"

namespace solvane {

Ref<BattleEndAPIEvent> BattleEndAPIEvent::Create() {
    return EventManager::instance()->CreateEvent<BattleEndAPIEvent>(EventData("BattleEndAPIEvent"));
}

Task<> BattleEndAPIEvent::Run(int generate_id, bool applies, Callback<const Reply&> end_action) {
    auto api = std::make_shared<ClientAPI::BattleEndAPI>();
    api->SetRequestParam(generate_id);
    if (!co_await Request(api)) co_return;
    const Reply& reply = *api->response();
    if (applies) Apply(reply);
    end_action(reply);
}

void BattleEndAPIEvent::Apply(const Reply& reply) {
    const auto data = GameDataAccessor::instance();
    const int exp = SystemUtility::GetRewardPlayerExp(reply.reward);
    SystemUtility::SetCharacterExp(reply.characterExpList);
    PlayerRankUpEvent::Create(exp).Forget();
    for (const auto& member : data->game->party)
        member->UpdateStatus();
    MainUtility::ItemAcquisition(reply.reward, exp, reply.characterExpList);
}

}
