#pragma once

#include "game/ui/StatusItemCells.h"

namespace solvane {

// What a style brings to its character's stats at a level, and what they come to in a fight.
class StyleUpgradeStatusAddItemCellCanvas final : public Behaviour {
public:
    // The first ones show both, the others only what the style brings.
    std::vector<Ref<StatusAddItemCell>> _cells;

    void SetParameterData(int style_id, int level) { Show(style_id, level, &StatusAddItemCell::SetData); }
    // A look ahead, with what changes from the level above in another colour.
    void SetUpgradeParameterData(int style_id, int level) {
        Show(style_id, level, &StatusAddItemCell::SetUpgradeData);
    }

private:
    void Show(int style_id, int level,
              void (StatusAddItemCell::*show)(const std::string& name, int value, std::optional<int> total));
};

}
