#pragma once

#include "game/menus/equipment/EquipMenuScene.h"

namespace solvane {

// What somebody is to wear in co-op battles. It stays in `multicoop_change_equip`, where the opener has put
// what he wears now, until the player decides for him.
class MultiCoopEquipMenuScene final : public EquipMenuScene {
public:
    Task<bool> ChangeEquip(std::vector<ClientAPI::StyleEquipData> slots) override;

protected:
    std::vector<PartyStyleParameter> Members() const override;
};

}
