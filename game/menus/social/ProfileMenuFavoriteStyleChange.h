#pragma once

#include "game/core/MenuPage.h"
#include "game/ui/OwnedStyle.h"

namespace solvane {

class SortFilterButtons;
class StylePreview;

struct ProfileMenuFavoriteStyleChangeScrollViewCellData : OwnedStyle {
    // Whether this is the current favourite, which other players see.
    bool _select = false;
};

class ProfileMenuStyleIcon final : public ItemCell<ProfileMenuFavoriteStyleChangeScrollViewCellData> {
public:
    Ref<StyleIcon> _style_icon;
    Ref<SceneObject> _partySetFrame;

    void Show(const ProfileMenuFavoriteStyleChangeScrollViewCellData& style) override;
};

// The page where the player chooses a favourite style, which other players see.
class ProfileMenuFavoriteStyleChange final : public MenuPage {
public:
    using CellData = ProfileMenuFavoriteStyleChangeScrollViewCellData;

    Ref<ItemList<CellData>> _scroll_view;
    Ref<SortFilterButtons> _sort_filter_buttons;
    Ref<CustomButton> _change_button;
    // Shows the selected style.
    Ref<StylePreview> _preview;

    // Returns nullopt if the player keeps the old favourite.
    Task<std::optional<int>> Choose(int favorite);

protected:
    void SetupController(ControllerData& data) override { order_->BindInputs(data); }

private:
    void SetupButtons();
    void ShowStyles();

    std::vector<CellData> _datas;
    int _select_style_id = 0;
    bool _is_change = false;
    Own<StyleListOrder> order_;
};

}
