/*
 * Shows the icons of a login bonus's rewards with a sentence that names the first of them. Its two
 * buttons become the answers to Ask: Ok goes on, and Other skips the rest of the bonus. The
 * controller is bound to the same buttons, so both ways of input lead to the same answers.
 */
#include "game/menus/rewards/LoginBonusRewardPopup.h"

#include "engine/ui/Label.h"
#include "game/core/LocalizeManager.h"
#include "game/data/master/ItemRows.h"
#include "game/input/ControllerData.h"
#include "game/platform/DisplayNames.h"
#include "game/ui/CustomButton.h"
#include "game/ui/ItemIcon.h"

namespace solvane {

void LoginBonusRewardPopup::OnCreate() {
    SetAnswer(_any_input_button, Choice::Ok);
    SetAnswer(_skip_button, Choice::Other);
}

void LoginBonusRewardPopup::Initialize(const LoginBonusRewardInitData& data) {
    const auto& items = data.item_data_list;
    // Goes through the icons, not the items: with one reward the second icon is hidden, and a
    // third reward would get no icon.
    for (size_t i = 0; i < _item_icons.size(); ++i) {
        _item_icons[i]->object().SetActive(i < items.size());
        if (i < items.size())
            _item_icons[i]->SetData(items[i].itemId, ItemType(items[i].itemType), items[i].itemNum, false);
    }
    std::string name;
    // Without items the name stays empty. Where a bracket isn't found, `find` returns the largest
    // size_t, so the minimum below is the first bracket of either width, or else the full length.
    if (!items.empty()) {
        name = SystemUtility::GetItemName(items[0].itemId, ItemType(items[0].itemType));
        // The names of gems end with their kind in brackets. Leave the kind out.
        if (ItemType(items[0].itemType) == ItemType::Stone)
            name.resize(std::min({name.find('('), name.find("（"), name.size()}));
    }
    _body_label->text = LocalizeManager::instance()->GetLocalizedString("Menu", "ITEM_SEND_GIFT", {name});
}

void LoginBonusRewardPopup::OnController() {
    _controllerData = ControllerData::New(KeyGuideType::TutorialMask, "LoginBonusMenuPopup");
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Decide, _any_input_button);
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Sort, _skip_button,
                                       &_skip_button->object());
    _controllerData->SetFinished();
}

}
