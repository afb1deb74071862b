#pragma once

#include "game/core/MenuPage.h"
#include "game/menus/gacha/GachaWidgets.h"

namespace solvane {

// The page with the result of a draw. From here the player can draw again.
class GachaResultUI final : public MenuPage {
public:
    Ref<ItemList<GachaResultData::StyleResultData>> _gacha_item_list;
    // Shown if the player has points of this gacha.
    Ref<SceneObject> _exchange_point;
    Ref<Label> _before_exchange_point_num_label, _after_exchange_point_num_label;
    Ref<UseItemInfo> _use_item_info;
    Ref<CustomButton> _gacha_result_ok_button, _draw_again_button;
    // Called when this page closes, just before the gacha menu reappears.
    Callback<> closed;

    // Loads the page's texts. Call it once, before anything else.
    Task<> Setup();
    // `before` is the number of exchange points that the player had before the draw.
    void Show(const GachaResultData& result, const GachaInfo& gacha, int before);
    // Ignores presses until the player has paused. Call this function when the page has become visible: the
    // player may still be pressing the skip button of the draw's animation, and the button of the gem shop is
    // in the same place.
    Task<> IgnoreHastyPresses();
    void Close() { GoBack(); }

protected:
    void OnCreate() override;
    void GoBack() override;
    void SetupController(ControllerData& data) override;

private:
    void ShowStyle(const GachaResultData::StyleResultData& drawn);

    // The usual position of the list. If the styles don't fill a row, the list is centred instead.
    glm::vec2 list_place_ = {0, 0};
};

}
