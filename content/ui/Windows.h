#pragma once

#include "engine/ui/Build.h"
#include "game/ui/KeyGuide.h"
#include "game/core/MenuSceneBase.h"
#include "game/ui/WebViewPopup.h"

namespace solvane {
class SoundVolumes;
}

// Parts that several templates share.
namespace solvane::parts {

// Gives a menu's screen its background, and the way in which it comes and goes.
void MenuLook(MenuSceneBase& menu);
// A menu's screen, on whose object the menu stands.
template <class Menu> Menu& MenuScreen(Scene& scene, std::string name) {
    auto& menu = ui::Screen(scene, std::move(name)).object().template Add<Menu>();
    MenuLook(menu);
    return menu;
}

// A window's frame in the middle of the screen, with its animations "In" and "Out"; the rows go below.
struct WindowFrame {
    CustomButton& background;
    LayoutGroup& rows;
    UISimpleAnimationPlayer& animation;
};
WindowFrame Window(SceneObject& root, glm::vec2 size);
// A title with a line below.
Label& Title(LayoutGroup& rows);
// What the next rows are about, in a row of its own.
Label& Heading(LayoutGroup& row);
// On a button, where the gamepad button shows that presses it.
KeyGuideImage& ButtonGlyph(CustomButton& button);
// A row for the window's buttons, at its lower end.
LayoutGroup& Buttons(LayoutGroup& rows);
// The standard pop-up. Without a text there is room for something else above its buttons.
void PopupLook(CommonWindow& window, glm::vec2 size, LayoutGroup** room = nullptr);
CommonWindow& Popup(SceneObject& root, glm::vec2 size, LayoutGroup** room = nullptr);
// A web page that takes the room left over.
WebView& Page(LayoutGroup& rows);
// The four volumes, each with a slider and a button that mutes it.
void VolumeRows(LayoutGroup& rows, SoundVolumes& volumes);

}
