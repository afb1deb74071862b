#include "game/battle/ui/DropItemEvent.h"

#include "engine/core/Ranges.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/main/MainUtility.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/FieldAPI.h"
#include "game/world/ObjectManager.h"

namespace solvane {

void DropItemEvent::Use() {
    PickUp(field_parameter->id).Forget();
    CheckPointEvent::Use();
}

Task<> DropItemEvent::PickUp(int generate_id) {
    const auto temp = GameDataAccessor::instance()->temp;
    temp->use_generate_id_list.push_back(generate_id);
    // Besides `generate_id`, send the ids from earlier requests that failed or still wait for a reply.
    const std::vector<int> sent = temp->use_generate_id_list;
    auto api = std::make_shared<ClientAPI::AdjectFieldAPI>();
    api->SetRequestParam(sent);
    if (!co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api, true)) co_return;
    MainUtility::ItemAcquisition(api->response()->reward);
    // Items that the player can't carry have been sent as presents. Show them as well.
    MainUtility::ItemAcquisition(api->response()->reward.presentList);
    const auto is_settled = [&](int id) { return Contains(sent, id); };
    std::erase_if(temp->field_move_parameter.fieldObjects,
                  [&](const auto& object) { return is_settled(object.generateId); });
    std::erase_if(temp->use_generate_id_list, is_settled);
    temp->field_move_parameter.coolDownObjects = api->response()->onceFieldGenerateIdDataList;
    if (const auto objects = ObjectManager::instance())
        co_await objects->object_generator->CreateCoolDownObjectForAPI();
}

}
