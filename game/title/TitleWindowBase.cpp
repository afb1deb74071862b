/*
 * Swaps in new controller data for a title window and ties Decide and Cancel to two of its
 * buttons, neither of which may be null, as both are dereferenced.
 */
#include "game/title/TitleWindowBase.h"

namespace solvane {

void TitleWindowBase::SetControllerData(KeyGuideType key_guide_type, std::string controller_key) {
    RemoveControllerData(true);
    _controllerData = ControllerData::New(key_guide_type, std::move(controller_key));
}

void TitleWindowBase::SetOkCancel(const Ref<CustomButton>& ok, const Ref<CustomButton>& cancel) {
    _controllerData->SetUICommonButton(UICommonType::Decide, ok, &ok->object());
    _controllerData->SetUICommonButton(UICommonType::Cancel, cancel, &cancel->object());
}

}
