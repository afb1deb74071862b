/*
 * Gives a window new controller data in place of the old, then binds its OK and cancel buttons.
 * SetControllerData must run before SetOkCancel, which writes to that data.
 */
#include "game/title/TitleWindow.h"

namespace solvane {

void TitleWindow::SetControllerData(KeyGuideType key_guide_type, std::string controller_key) {
    RemoveControllerData(true);
    _controllerData = ControllerData::New(key_guide_type, std::move(controller_key));
}

void TitleWindow::SetOkCancel(const Ref<CustomButton>& ok, const Ref<CustomButton>& cancel) {
    _controllerData->SetUICommonButton(UICommonType::Decide, ok, &ok->object());
    _controllerData->SetUICommonButton(UICommonType::Cancel, cancel, &cancel->object());
}

}
