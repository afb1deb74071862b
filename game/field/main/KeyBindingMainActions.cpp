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

// Detects flicks of a gamepad's stick. A stick can't be lifted like a finger, so a flick is several quick
// pushes in the same direction, between which the stick returns to the middle.
void KeyBindingMainActions::CheckFlick(Flick& flick, Context context) const {
    if (context.Canceled()) return flick.AddNeutralFlickCount();
    if (context.Started() && !flick.IsCheck()) flick.CheckStart(context.value);
    if (!context.Performed() || !flick.IsCheck() || context.value == glm::vec2(0)) return;
    flick.AddCheckPos(context.value);
    if (const auto way = flick.CheckEndfromGamePad()) hud->FlickAction(*way);
}

void KeyBindingMainActions::OnCharacterMove(Context context) {
    if (hud->game_pad_flick) CheckFlick(*hud->game_pad_flick, context);
    hud->move_horizontal = context.value.x;
    hud->move_vertical = context.value.y;
}

void KeyBindingMainActions::OnCameraMove(Context context) {
    hud->camera_horizontal = context.value.x;
    hud->camera_vertical = context.value.y;
}

// The home key works if the home button is shown or all tutorials are finished.
void KeyBindingMainActions::OnHome(Context context) {
    if (hud->buttons->home->IsActive())
        Push(context, Button::Hume);
    else
        PushAfterTutorial(context, Button::Hume);
}

void KeyBindingMainActions::OnInformation(Context context) {
    if (context.Started()) hud->PushMenuButton(PlayerUI::MenuButtonID::Information);
}

}
