/*
 * Registers the templates of three developer tools and creates one of them, the debug menu, at run
 * time. Each template builds its canvas and gives the component on the root references to the
 * parts that it fills or shows. The step at the end runs in the Frame phase and waits for the
 * SceneManager.
 */
#include "game/devtools/DebugMenu.h"
#include "content/ui/Widgets.h"
#include "engine/core/Phases.h"
#include "engine/ui/Build.h"
#include "game/devtools/BatcherProfiler.h"
#include "game/devtools/debug_menu/MenuView.h"
#include "game/devtools/QuestDebugView.h"

using namespace solvane;

namespace {

// The sorting order of the menu's canvas: above everything that the game shows, but below the image that
// darkens or brightens the whole screen (BrightnessManager).
constexpr int order = 9000;

const AuthoredTemplate debugMenu("DevTools/DebugMenu", [](SceneObject& root) {
    auto& screen = ui::Screen(root, order);
    auto& shown = ui::Fill(screen, "Shown", theme.dim);
    auto& area = ui::Area(shown, "Menu");
    // The menu leaves 112 units free below it. The help line needs 80 of them: 48 for its height
    // and 32 for its distance from the edge.
    area.Fill(0, 48, 0, 112);
    auto& menu = root.Add<DebugMenu>();
    menu.menu_ = &area.object().Add<debug_menu::view::Menu>();
    // The menu gets the "Shown" object and not the root, so switching that object off leaves the
    // DebugMenu component active.
    menu.menu_->screen = &shown.object();
    auto& help = ui::Text(shown, "Help", "↑↓ 選ぶ　　←→ 数値　　Enter 決定　　Backspace 戻る　　F1 閉じる",
                          {.size = theme.small, .horizontal = Align::Middle});
    help.rect().AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 32}).size = {1600, 48};
});

const AuthoredTemplate batcherProfiler("DevTools/BatcherProfiler", [](SceneObject& root) {
    // One below the menu's order, so the menu covers this display when both are open.
    auto& screen = ui::Screen(root, order - 1);
    auto& plate = ui::Fill(screen, "Plate", theme.dim);
    plate.hittable = false;
    plate.rect().AnchorAt({1, 1}, {1, 1}, {-24, -24}).size = {300, 130};
    auto& text = ui::Text(plate, "Text", "", {.size = theme.small});
    text.rect().Fill(16, 8, 16, 8);
    root.Add<BatcherProfiler>().text = &text;
});

const AuthoredTemplate questDebugView("DevTools/QuestDebugView", [](SceneObject& root) {
    auto& screen = ui::Screen(root, order - 1);
    auto& view = root.Add<QuestDebugView>();
    auto& plate = ui::Fill(parts::SafeArea(screen), "Plate", theme.dim);
    // The plate is only for reading and must not catch clicks meant for the game below it.
    plate.hittable = false;
    plate.rect().AnchorAt({0, 1}, {0, 1}, {24, -24}).size = {1100, 360};
    // `above` and `below` are the margins inside the plate of 360 units. "Quest" gets 360 - 8 -
    // 256 = 96 units, and "Places" gets 240 under it, with a gap of 8.
    auto text = [&](const char* name, float above, float below) {
        auto& label = ui::Text(plate, name, "", {.size = theme.small});
        label.rect().Fill(16, above, 16, below);
        return &label;
    };
    view.current_main_quest_text = text("Quest", 8, 256);
    view.map_quest_text = text("Places", 112, 8);
});

// Creates the menu in the managers' scene, as soon as there is a SceneManager.
const PhaseStep come(Phase::Frame, [] {
    // The check for an instance keeps later frames from creating a second menu.
    const auto scenes = SceneManager::instance();
    if (scenes && !DebugMenu::instance())
        debugMenu.Find("DevTools/DebugMenu")->Instantiate(*scenes->object().scene());
});

}
