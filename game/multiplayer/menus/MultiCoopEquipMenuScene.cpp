/*
 * Lets the equipment menu work on a pending set of equipment instead of a saved party. Members
 * builds the one character from the shared `multicoop_change_equip`, and ChangeEquip writes
 * changes back there without a request to the server.
 */
#include "game/multiplayer/menus/MultiCoopEquipMenuScene.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/TempParameters.h"

namespace solvane {

static auto& Changes() { return GameDataAccessor::instance()->temp->multicoop_change_equip; }

Task<> MultiCoopEquipMenuScene::Begin() {
    // Without a matching parameter the costumes stay as they are.
    if (const auto opened =
            MenuManager::instance()->GetSceneInitParameter<MultiCoopEquipMenuSceneInitParameter>())
        costumes_ = opened->costumes;
    return EquipMenuScene::Begin();
}

std::vector<PartyStyleParameter> MultiCoopEquipMenuScene::Members() const {
    PartyStyleParameter member = {.style_id = Changes().styleId, .costume_datas = costumes_};
    // Slot numbers start at 1, so slot 1 goes to index 0. A slot number of 0 or beyond the array
    // makes `at` throw.
    for (const ClientAPI::StyleEquipData& slot : Changes().styleEquipList)
        member.equip_instance_ids.at(size_t(slot.slotNum - 1)) = slot.equipInsId;
    return {member};
}

Task<bool> MultiCoopEquipMenuScene::ChangeEquip(std::vector<ClientAPI::StyleEquipData> slots) {
    for (const ClientAPI::StyleEquipData& slot : slots)
        Changes().styleEquipList.at(size_t(slot.slotNum - 1)) = slot;
    UpdateEquip();
    co_return true;
}

}
