#pragma once

#include "game/net/api/CommonRecords.h"
#include "game/ui/WindowBase.h"

namespace solvane {

class ItemIcon;

struct LoginBonusRewardInitData : WindowInitDataBase {
    std::vector<ItemData> item_data_list;
};

// Shows the day's rewards of a login bonus. `Ask` returns Other if the player skips the animations and
// messages that follow.
class LoginBonusRewardPopup final : public WindowBase<LoginBonusRewardInitData, PopupTransition> {
public:
    std::array<Ref<ItemIcon>, 2> _item_icons;
    Ref<Label> _body_label;
    Ref<CustomButton> _any_input_button, _skip_button;

    void Initialize(const LoginBonusRewardInitData& data) override;

protected:
    void OnCreate() override;
    void OnController() override;
};

}
