/*
 * The scene in which players enter serial codes is built here, with its input pop-up, its success
 * pop-up and the cell for a reward. The scene itself holds little more than a fade animation and
 * an empty area for pop-ups. The pop-ups are registered under the address that their own class
 * declares, while the success pop-up finds the reward cell by its name.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/rewards/SerialCodeMenuScene.h"

using namespace solvane;

// This menu has no background, so that the menu below stays visible.
static const AuthoredScene serialCodeMenu("Assets/Scenes/Menu/SerialCodeMenu", [](Scene& scene) {
    auto& menu = ui::Screen(scene, "SerialCodeMenu").object().Add<SerialCodeMenuScene>();
    SceneObject& screen = menu.object();
    menu._canvasList = {&screen.GetRequired<Canvas>()};
    screen.Add<CanvasGroup>();
    screen.Add<StateAnimation>().AddInOut(FadeSheet());
    menu._animationPlayer = &screen.Add<UISimpleAnimationPlayer>();
    menu._popups = &ui::Area(screen, "Popups").object();
});

// The fixed height reserves the space even while the text is empty, so the other rows don't move
// when a message appears.
static Label& Note(LayoutGroup& rows, const char* name, float height, Color color) {
    auto& note = ui::Text(rows, name, "", {.size = theme.small, .color = color, .horizontal = Align::Middle});
    ui::Sized(note, {-1, height});
    return note;
}

static const AuthoredTemplate codeInputPopup(SerialCodeInputPopup::address, [](SceneObject& root) {
    auto& popup = root.Add<SerialCodeInputPopup>();
    auto& rows = parts::PopupFrame(popup, {1100, 640});
    popup._input_field = &parts::PopupField(popup, rows, 640);
    // This is set on the finished field, so it replaces whatever limit PopupField may have chosen.
    popup._input_field->characterLimit = 20;
    popup._inputWarning = &Note(rows, "Letters", 40, theme.faint);
    popup._warningText = &Note(rows, "Warning", 76, theme.warning);
});

// The success pop-up below passes this same name to parts::Items, so change both together.
static const AuthoredTemplate codeRewardCell("SerialCode/RewardCell", [](SceneObject& root) {
    parts::SizedRoot(root, {144, 144});
    auto& cell = root.Add<SerialCodeRewardCell>();
    cell._icon = &parts::Icon(root, "Icon", 144);
    // The icon follows the size of the cell from here on, instead of keeping its 144 units.
    Rect::Of(cell._icon->object())->Fill();
});

static const AuthoredTemplate codeSuccessPopup(SerialCodeSuccessPopup::address, [](SceneObject& root) {
    auto& popup = root.Add<SerialCodeSuccessPopup>();
    auto& rows = parts::PopupFrame(popup, {1100, 760});
    rows.spacing = 20;
    popup._bodyLabel = &ui::Text(rows, "Body", "", {.horizontal = Align::Middle});
    ui::Sized(*popup._bodyLabel, {-1, 48});
    popup._rewards_label =
        &ui::Text(rows, "Rewards", "", {.weight = FontWeight::Bold, .horizontal = Align::Middle});
    ui::Sized(*popup._rewards_label, {-1, 96});
    auto& room = ui::Area(rows, "Room");
    // The minimum height of 160 holds one row of the 144-unit reward cells.
    ui::Sized(room, {-1, 160}, 1);
    popup._items = &parts::Items<ItemData>(room, "Items", "SerialCode/RewardCell", 6);
});
