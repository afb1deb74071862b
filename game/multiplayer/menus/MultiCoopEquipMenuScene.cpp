#include "game/multiplayer/menus/MultiCoopEquipMenuScene.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/TempParameters.h"

namespace solvane {

static auto& Changes() { return GameDataAccessor::instance()->temp->multicoop_change_equip; }

std::vector<PartyStyleParameter> MultiCoopEquipMenuScene::Members() const {
    PartyStyleParameter member = {.style_id = Changes().styleId};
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
