#pragma once

#include "game/core/MenuPage.h"
#include "game/ui/OwnedStyle.h"

namespace solvane {

class SortFilterButtons;
class StylePreview;

struct ProfileMenuFavoriteStyleChangeScrollViewCellData : OwnedStyle {
    // The one that others see now.
    bool _select = false;
};

class ProfileMenuStyleIcon final : public ItemCell<ProfileMenuFavoriteStyleChangeScrollViewCellData> {
public:
    Ref<StyleIcon> _style_icon;
    Ref<SceneObject> _partySetFrame;

    void Show(const ProfileMenuFavoriteStyleChangeScrollViewCellData& style) override;
};

// The player chooses the style that stands for him.
class ProfileMenuFavoriteStyleChange final : public MenuPage {
public:
    using CellData = ProfileMenuFavoriteStyleChangeScrollViewCellData;

    Ref<ItemList<CellData>> _scroll_view;
    Ref<SortFilterButtons> _sort_filter_buttons;
    Ref<CustomButton> _change_button;
    // Shows whomever he taps.
    Ref<StylePreview> _preview;

    // None when he leaves it at that.
    Task<std::optional<int>> Choose(int favorite);

protected:
    void SetupController(ControllerData& data) override { order_->Drive(data); }

private:
    void SetupButtons();
    void ShowStyles();

    std::vector<CellData> _datas;
    int _select_style_id = 0;
    bool _is_change = false;
    Own<StyleListOrder> order_;
};

}
