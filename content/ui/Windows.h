#pragma once

#include "engine/ui/Build.h"
#include "game/core/MenuSceneBase.h"
#include "game/ui/KeyGuide.h"
#include "game/ui/WebViewPopup.h"

namespace solvane {
class DuskBackdrop;
class SoundVolumes;
}

// Parts that several menus and windows have in common.
namespace solvane::parts {

// The sky behind a menu or a page. It covers the whole screen, also outside a phone's safe area.
DuskBackdrop& Backdrop(ui::Parent screen);
// Creates a menu's screen with a background. Returns the screen's safe area.
SceneObject& MenuRoom(Scene& scene, std::string name);
// Connects the menu with the canvas and the animations of the screen that MenuRoom has created.
void MenuLook(MenuSceneBase& menu);
// Creates a screen with MenuRoom, adds a `Menu` to the screen's safe area, and returns the menu.
template <class Menu> Menu& MenuScreen(Scene& scene, std::string name) {
    auto& menu = MenuRoom(scene, std::move(name)).template Add<Menu>();
    MenuLook(menu);
    return menu;
}
// A page of a menu, hidden until the menu opens it. Add the back button last, so that it lies above the rest.
template <class T> T& Page(ui::Parent screen, const char* name) {
    SceneObject& root = ui::Area(screen, name).object();
    root.SetActive(false);
    root.Add<CanvasGroup>();
    root.Add<StateAnimation>().AddInOut(FadeSheet(0.15f));
    auto& page = root.Add<T>();
    page._animationPlayer = &root.Add<UISimpleAnimationPlayer>();
    return page;
}
// Returns the object for pictures behind the menu. It covers the whole screen.
SceneObject& Behind(const MenuSceneBase& menu);

// A window's frame in the middle of the screen, with its animations "In" and "Out". The window's contents are
// added to `rows`.
struct WindowFrame {
    CustomButton& background;
    LayoutGroup& rows;
    UISimpleAnimationPlayer& animation;
};
WindowFrame Window(SceneObject& root, glm::vec2 size);
// Makes a window's frame as high as its contents, but not higher than `maxHeight`. If the contents don't
// fit, rows with a flexible height shrink.
void FitHeight(ui::Parent frame, float maxHeight = 900);
// A title with a dividing line below it.
Label& Title(LayoutGroup& rows);
// A heading for the rows below it. `row` must contain nothing else.
Label& Heading(LayoutGroup& row);
// Adds an image of the key or gamepad button to press. ControllerData usually sets the key, when a menu binds
// an input to `button`.
KeyGuideImage& ButtonGlyph(ui::Parent button);
// Like ButtonGlyph, for buttons whose text begins close to the key's image. The image's right edge is `end`
// units from the button's left edge, so that even a wide image doesn't cover the text.
KeyGuideImage& TightGlyph(ui::Parent button, float end = 64);
// For scenes that the player only watches: a tap anywhere continues, and the skip button skips the rest.
CustomButton& TapAnywhere(ui::Parent screen);
CustomButton& SkipButton(ui::Parent screen);
// A row for the window's buttons, at its lower end.
LayoutGroup& Buttons(LayoutGroup& rows);
// The standard pop-up, with its title and buttons. Add its contents to the returned column, which is between
// the title and the buttons.
LayoutGroup& PopupFrame(CommonWindow& window, glm::vec2 size);
// Adds a text, and a field in which the player types a line, to a pop-up made with PopupFrame.
TextInput& PopupField(CommonWindow& window, LayoutGroup& rows, float width);
// A web page that fills the remaining space.
WebView& Page(LayoutGroup& rows);
// The four volumes, each with a slider and a button that mutes it.
void VolumeRows(LayoutGroup& rows, SoundVolumes& volumes);

}
