#pragma once

#include "game/input/ControllerData.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/WindowBase.h"

namespace solvane {

// Base of the title's windows. Each sets its controls for gamepad and keyboard in OnController:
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

    // Creates new controller data for the window. Call this first, and then bind the inputs.
    void SetControllerData(KeyGuideType key_guide_type, std::string controller_key);
    void SetOkCancel(const Ref<CustomButton>& ok, const Ref<CustomButton>& cancel);
};

}
