#pragma once

#include "game/net/api/CommonRecords.h"
#include "game/ui/WindowBase.h"

namespace solvane {

class ItemIcon;

struct LoginBonusRewardInitData : WindowInitDataBase {
    std::vector<ItemData> item_data_list;
};

// Names what the day has brought. `Ask` answers Other when the player wants to see no more of this bonus.
class LoginBonusRewardPopup final : public WindowBase<LoginBonusRewardInitData, PopupTransition> {
public:
    // Two have room.
    std::array<Ref<ItemIcon>, 2> _item_icons;
    Ref<Label> _body_label;
    Ref<CustomButton> _any_input_button, _skip_button;

    void Initialize(const LoginBonusRewardInitData& data) override;

protected:
    void OnCreate() override;
    void OnController() override;
};

}
