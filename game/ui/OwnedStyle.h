#pragma once

#include "game/data/MasterTable.h"
#include "game/data/SystemParameters.h"
#include "game/ui/ItemList.h"
#include "game/ui/StyleSort.h"

namespace solvane {

class StyleIcon;
struct StyleMasterData;

// One of the player's styles, with the values by which lists sort it.
struct OwnedStyle : IStyleSort {
    OwnedStyle() = default;
    OwnedStyle(const StyleParameter& style, MasterRow<StyleMasterData> master);
    // Returns all styles of the player. The string table "StyleName_Sort" must be loaded.
    static std::vector<OwnedStyle> All();

    MasterRow<StyleMasterData> _styleMasterData;
    StyleParameter _styleParameter;
};

class OwnedStyleCell final : public ItemCell<OwnedStyle> {
public:
    Ref<StyleIcon> _style_icon;

    void Show(const OwnedStyle& style) override;
};

}
