#pragma once

#include "game/data/MasterTable.h"
#include "game/data/SystemParameters.h"
#include "game/ui/ItemList.h"
#include "game/ui/StyleSort.h"

namespace solvane {

class StyleIcon;
struct StyleMasterData;

// One of the player's styles in a list.
struct OwnedStyle : IStyleSort {
    OwnedStyle() = default;
    OwnedStyle(const StyleParameter& style, MasterRow<StyleMasterData> master);
    // The table "StyleName_Sort" has to be there.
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
