#pragma once

#include "game/menus/equipment/EquipMenuScene.h"
#include "game/world/ModelGenerator.h"

namespace solvane {

struct MultiCoopEquipMenuSceneInitParameter final : EquipMenuSceneInitParameter {
    // The costumes in which the character is shown.
    ModelGenerator::CostumeDatas costumes;
};

// Changes a character's equipment for co-op battles. The result stays in `multicoop_change_equip` until the
// player confirms the character. Before opening the menu, put the current equipment there.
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
