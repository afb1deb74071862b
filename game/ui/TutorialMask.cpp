#include "game/ui/TutorialMask.h"

namespace solvane {

void TutorialMask::OnCreate() {
    _button->AddClickEvent({this, [this] { std::exchange(_tapAction, {})(); }});
}

Task<> TutorialMask::Initialize() {
    SetMask(false);
    ResetTutorial();
    co_return;
}

void TutorialMask::ResetTutorial() {
    _mask->hole = {};
    SetText("");
    SetButton(false);
    _tapAction = {};
}

}
