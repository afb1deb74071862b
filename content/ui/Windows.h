#pragma once

#include "engine/ui/Build.h"
#include "game/core/MenuSceneBase.h"
#include "game/ui/KeyGuide.h"
#include "game/ui/WebViewPopup.h"

namespace solvane {
class DuskBackdrop;
class SoundVolumes;
}

// Parts that several templates share.
namespace solvane::parts {

// The sky behind a menu or a page. It covers the whole screen, also outside a phone's safe area.
DuskBackdrop& Backdrop(ui::Parent screen);
// A menu's screen with its background, and the part of it that no notch or corner of a phone hides.
SceneObject& MenuRoom(Scene& scene, std::string name);
// The way in which a menu there comes and goes.
void MenuLook(MenuSceneBase& menu);
// On the object of that part the menu stands, so that all that is used lies there.
template <class Menu> Menu& MenuScreen(Scene& scene, std::string name) {
    auto& menu = MenuRoom(scene, std::move(name)).template Add<Menu>();
    MenuLook(menu);
    return menu;
}
// A page of a menu, hidden until it is visited. Its way back is placed last, over whatever it has.
template <class T> T& Page(ui::Parent screen, const char* name) {
    SceneObject& root = ui::Area(screen, name).object();
    root.SetActive(false);
    root.Add<CanvasGroup>();
    root.Add<StateAnimation>().AddInOut(FadeSheet(0.15f));
    auto& page = root.Add<T>();
    page._animationPlayer = &root.Add<UISimpleAnimationPlayer>();
    return page;
}
// The whole screen behind it, for pictures.
SceneObject& Behind(const MenuSceneBase& menu);

// A window's frame in the middle of the screen, with its animations "In" and "Out"; the rows go below.
struct WindowFrame {
    CustomButton& background;
    LayoutGroup& rows;
    UISimpleAnimationPlayer& animation;
};
WindowFrame Window(SceneObject& root, glm::vec2 size);
// Makes a window's frame as high as its contents. At the highest, the rows that can grow have to shrink.
void FitHeight(ui::Parent frame, float highest = 900);
// A title with a line below.
Label& Title(LayoutGroup& rows);
// What the next rows are about, in a row of its own.
Label& Heading(LayoutGroup& row);
// On a button, or on what tells of it, where the gamepad button shows that presses it.
KeyGuideImage& ButtonGlyph(ui::Parent button);
// The same where a text begins close behind it: long names of keys go over the button's edge.
KeyGuideImage& TightGlyph(ui::Parent button, float end = 64);
// For what the player watches: a tap anywhere goes on, and the button leaves out the rest.
CustomButton& TapAnywhere(ui::Parent screen);
CustomButton& SkipButton(ui::Parent screen);
// A row for the window's buttons, at its lower end.
LayoutGroup& Buttons(LayoutGroup& rows);
// The standard pop-up, with its title and buttons. What it shows goes into the rows between them.
LayoutGroup& PopupLook(CommonWindow& window, glm::vec2 size);
// There a text, and a field for a line that the player types.
TextInput& PopupField(CommonWindow& window, LayoutGroup& rows, float width);
// A web page that takes the room left over.
WebView& Page(LayoutGroup& rows);
// The four volumes, each with a slider and a button that mutes it.
void VolumeRows(LayoutGroup& rows, SoundVolumes& volumes);

}
