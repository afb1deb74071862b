#pragma once

#include "game/core/MenuPage.h"
#include "game/menus/gacha/GachaWidgets.h"

namespace solvane {

// What a draw has brought. The menu draws again from here.
class GachaResultUI final : public MenuPage {
public:
    Ref<ItemList<GachaResultData::StyleResultData>> _gacha_item_list;
    // Shown once the gacha's draws have earned points.
    Ref<SceneObject> _exchange_point;
    Ref<Label> _before_exchange_point_num_label, _after_exchange_point_num_label;
    Ref<UseItemInfo> _use_item_info;
    Ref<CustomButton> _gacha_result_ok_button, _draw_again_button;
    // Before what lies below is seen again.
    Callback<> left;

    // Once, before all else.
    Task<> Setup();
    // `before` is the number of points before the draw.
    void Show(const GachaResultData& result, const GachaInfo& gacha, int before);
    void Close() { GoBack(); }

protected:
    void OnCreate() override;
    void GoBack() override;
    void SetupController(ControllerData& data) override;

private:
    void ShowStyle(const GachaResultData::StyleResultData& drawn);

    // Where it stands when its rows are full.
    glm::vec2 list_place_ = {0, 0};
};

}
