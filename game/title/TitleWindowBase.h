#pragma once

#include "game/input/ControllerData.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/WindowBase.h"

namespace solvane {

// What the windows of the title flow share. Each has one record of how the gamepad and keyboard drive it:
//
//     void ItemPopup::OnController() {
//         SetControllerData(KeyGuideType::None, FullClassName(*this));
//         SetOkCancel(_okButton, _canselButton);
//         _controllerData->SetFinished();
//     }
class TitleWindowBase : public PopupTransition {
public:
    void InitiControllerData() { OnController(); }
    void ClearControllerData() { OffController(); }

protected:
    using UICommonType = ControllerData::UICommonType;

    // A new record in place of the old one; inputs are bound to it next.
    void SetControllerData(KeyGuideType key_guide_type, std::string controller_key);
    void SetOkCancel(const Ref<CustomButton>& ok, const Ref<CustomButton>& cancel);
};

}
