#pragma once

#include "game/ui/StatusItemCells.h"

namespace solvane {

// Shows by how many percent a style raises the character's stats at a level.
class StyleUpgradeStatusAddItemCellCanvas final : public Behaviour {
public:
    // One cell for each stat. The first seven cells also show the resulting value in battle.
    std::vector<Ref<StatusAddItemCell>> _cells;

    void SetParameterData(int style_id, int level) { Show(style_id, level, &StatusAddItemCell::SetData); }
    // Previews a level. Stats that would change have another colour.
    void SetUpgradeParameterData(int style_id, int level) {
        Show(style_id, level, &StatusAddItemCell::SetUpgradeData);
    }

private:
    void Show(int style_id, int level,
              void (StatusAddItemCell::*show)(const std::string& name, int value, std::optional<int> total));
};

}
