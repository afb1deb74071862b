/*
 * Moves the back button in and out together with the page's window, and gives derived pages
 * `SetController`, which binds the back button and the explanations to the controller.
 */
#include "game/menus/daily/DailyQuestPage.h"

#include "game/ui/BackButton.h"
#include "game/ui/TipsButton.h"

namespace solvane {

void DailyQuestPage::Open(std::string title) {
    _backButton->SetText(std::move(title));
    _backButton->In();
    WindowTransition::Open();
}

void DailyQuestPage::Close() {
    _backButton->Out();
    // Whatever opens next is driven at once.
    OffController();
    WindowTransition::Close();
}

void DailyQuestPage::SetController(KeyGuideType type, const char* name) {
    using Type = ControllerData::UICommonType;
    // Each call starts with a new ControllerData, so a page has to add its own bindings after this
    // call.
    _controllerData = ControllerData::New(type, name);
    _controllerData->SetUICommonButton(Type::Cancel, _backButton->GetButton(), &_backButton->object());
    _controllerData->SetUICommonButton(Type::Option, _tipsButton->_button, &_tipsButton->object());
}

}
