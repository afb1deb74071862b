#include "game/field/main/KeyBindingMainActions.h"

#include "game/data/GameDataAccessor.h"
#include "game/field/main/PlayerUI.h"
#include "game/ui/TipsType.h"

namespace solvane {

void KeyBindingMainActions::Push(Context context, Button button) const {
    if (context.Started()) hud->PushActionButton(button);
}

void KeyBindingMainActions::Push(Context context, Button pressed, Button released) const {
    Push(context, pressed);
    if (context.Canceled()) hud->PushActionButton(released);
}

void KeyBindingMainActions::PushAfterTutorial(Context context, Button button) const {
    if (GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialEnd)) Push(context, button);
}

void KeyBindingMainActions::OnCharacterMove(Context context) {
    hud->move_horizontal = context.value.x;
    hud->move_vertical = context.value.y;
}

void KeyBindingMainActions::OnCameraMove(Context context) {
    hud->camera_horizontal = context.value.x;
    hud->camera_vertical = context.value.y;
}

void KeyBindingMainActions::OnInformation(Context context) {
    if (context.Started()) hud->PushMenuButton(PlayerUI::MenuButtonID::Information);
}

}
