/*
 * Reports a won battle to the server and applies the reply. Run sends the request and passes the
 * reply on, and Show presents the rewards. TakeOutOfField isn't part of Run, so whoever receives
 * the reply has to call it.
 */
#include "game/battle/ui/BattleEndAPIEvent.h"

#include "game/battle/spawn/ObjectGenerator.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/PlayerRankUpEvent.h"
#include "game/field/main/MainUtility.h"
#include "game/platform/ItemHoldings.h"
#include "game/world/ObjectManager.h"

namespace solvane {

Ref<BattleEndAPIEvent> BattleEndAPIEvent::Create() {
    return EventManager::instance()->CreateEvent<BattleEndAPIEvent>(EventData("BattleEndAPIEvent"));
}

Task<> BattleEndAPIEvent::Run(int generate_id, bool shows, Callback<const Reply&> end_action) {
    auto api = std::make_shared<ClientAPI::BattleEndAPI>();
    api->SetRequestParam(generate_id);
    if (!co_await Request(api)) co_return;
    // The reply belongs to `api`, which this coroutine keeps alive only until it ends. A listener
    // that needs the reply for longer must copy it.
    const Reply& reply = *api->response();
    if (shows) Show(reply);
    end_action(reply);
}

void BattleEndAPIEvent::TakeOutOfField(int generate_id, const Reply& reply) {
    FieldMoveParameter& field = GameDataAccessor::instance()->temp->field_move_parameter;
    const auto beaten =
        std::ranges::find(field.enemyDatas, generate_id, &ClientAPI::EnemyDataAPI::generateId);
    if (beaten != field.enemyDatas.end()) field.enemyDatas.erase(beaten);
    field.coolDownObjects = reply.onceFieldGenerateIdDataList;
    // Without an ObjectManager, only the data is updated.
    if (const auto objects = ObjectManager::instance())
        objects->object_generator->CreateCoolDownObjectForAPI().Forget();
}

void BattleEndAPIEvent::Show(const Reply& reply) {
    // Not awaited, so the party and the rewards don't wait for this event to finish.
    PlayerRankUpEvent::Create(reply.playerExp).Forget();
    MainUtility::UpdateParty();
    MainUtility::ItemAcquisition(reply.reward, SystemUtility::GetRewardPlayerExp(reply.reward),
                                 reply.characterExpList);
}

}
