/*
 * Opens a confirmation popup with its third button enabled after a gamepad is connected, then
 * takes a picture of it with the key guide type for OK, cancel and cursor.
 */
#include "engine/input/Input.h"
#include "game/core/UIManager.h"
#include "game/ui/SystemUI.h"
#include "tests/support/Gallery.h"

using namespace solvane;

static const Exhibit keyGuides("key-guide", [](Gallery& gallery) {
    // The gamepad comes first, with two frames to notice it, so that the popup opens with it
    // present.
    Input::ConnectGamepad(true);
    gallery.game.StepFrames(2);
    CommonWindowInitData data;
    data._titleText = "確認";
    data._bodyText = "この操作は取り消せません。";
    data._button3Parameter._enable = true;
    data._button3Parameter._text = "詳細";
    data._key_guide_type = KeyGuideType::PopupOKCancelCursol;
    UIManager::instance()->OpenPopup(data);
    gallery.game.WaitForWindow<CommonWindow>();
    gallery.game.StepFrames(40);
    gallery.Take("popup");
});
