#pragma once

#include "game/menus/equipment/EquipMenuScene.h"
#include "game/world/ModelGenerator.h"

namespace solvane {

struct MultiCoopEquipMenuSceneInitParameter final : EquipMenuSceneInitParameter {
    // In which he stands there.
    ModelGenerator::CostumeDatas costumes;
};

// What somebody is to wear in co-op battles. It stays in `multicoop_change_equip`, where the opener has put
// what he wears now, until the player decides for him.
class MultiCoopEquipMenuScene final : public EquipMenuScene {
public:
    Task<bool> ChangeEquip(std::vector<ClientAPI::StyleEquipData> slots) override;

protected:
    Task<> Begin() override;
    std::vector<PartyStyleParameter> Members() const override;

private:
    ModelGenerator::CostumeDatas costumes_;
};

}
