#pragma once

#include "game/ui/StatusItemCells.h"

namespace solvane {

// Shows what a style adds to its character's stats at a certain level, and the resulting stats in battle.
class StyleUpgradeStatusAddItemCellCanvas final : public Behaviour {
public:
    // Each cell shows by how many percent the style raises a stat. The first seven cells also show the
    // resulting value.
    std::vector<Ref<StatusAddItemCell>> _cells;

    void SetParameterData(int style_id, int level) { Show(style_id, level, &StatusAddItemCell::SetData); }
    // Previews a level. Stats that differ from the present ones have another colour.
    void SetUpgradeParameterData(int style_id, int level) {
        Show(style_id, level, &StatusAddItemCell::SetUpgradeData);
    }

private:
    void Show(int style_id, int level,
              void (StatusAddItemCell::*show)(const std::string& name, int value, std::optional<int> total));
};

}
