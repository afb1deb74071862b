#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/title/Title2Menu.h"
#include "game/title/TitleMenuPopups.h"

using namespace solvane;

static void TitleQuestionLook(TitleQuestionPopup& popup) {
    auto [background, rows, animation] = parts::Window(popup.object(), {1240, 780});
    popup._animationPlayer = &animation;
    popup._backgroundButton = &background;
    popup._titleLabel = &parts::Title(rows);
    ui::Spring(rows);
    popup._bodyLabel = &ui::Text(rows, "Body", "", {.horizontal = Align::Middle});
    ui::Spring(rows);
    popup._warningLabel = &ui::Text(
        rows, "Warning", "", {.size = theme.small, .color = theme.warning, .horizontal = Align::Middle});
    auto& buttons = parts::Buttons(rows);
    popup._canselButton = &ui::PushButton<CustomButton>(buttons, "Cancel", "");
    popup._okButton = &ui::PushButton<CustomButton>(buttons, "Ok", "", ui::ButtonKind::Main);
    for (auto& button : {popup._canselButton, popup._okButton})
        parts::ButtonGlyph(*button);
}

static const AuthoredTemplate batchDownload("Title/Popup/BatchDownloadPopup2", [](SceneObject& root) {
    TitleQuestionLook(root.Add<BatchDownloadPopup2>());
});
static const AuthoredTemplate dataRecovery("Title/Popup/DataRecoveryPopup2", [](SceneObject& root) {
    TitleQuestionLook(root.Add<DataRecoveryPopup2>());
});
static const AuthoredTemplate dataDelete("Title/Popup/UserDataDeletePopup2", [](SceneObject& root) {
    TitleQuestionLook(root.Add<UserDataDeletePopup2>());
});
static const AuthoredTemplate
    dataDeleteFinal("Title/Popup/UserDataDeleteFinalConfirmationPopup2", [](SceneObject& root) {
        TitleQuestionLook(root.Add<UserDataDeleteFinalConfirmationPopup2>());
    });

static const AuthoredTemplate dataRestoring("Title/Popup/DataRestoring", [](SceneObject& root) {
    auto& popup = root.Add<DataRestoringPopup>();
    auto [background, rows, animation] = parts::Window(root, {960, 360});
    popup._animationPlayer = &animation;
    popup._label1 = &parts::Title(rows);
    ui::Spring(rows);
    popup._label2 = &ui::Text(rows, "Body", "", {.horizontal = Align::Middle});
    ui::Spring(rows);
});

static const AuthoredTemplate titleMenu("Title/Title2Menu", [](SceneObject& root) {
    auto& menu = root.Add<Title2Menu>();
    auto [background, rows, animation] = parts::Window(root, {1500, 720});
    menu._animationPlayer = &animation;
    menu._backgroundButton = &background;
    parts::Title(rows).text = "メニュー";
    auto& grid = ui::Grid(rows, "Items", {430, 96}, {.spacing = 28, .padding = {6, 16}});
    ui::Sized(grid, {-1, 100}, 1);
    for (const Title2Menu::Item& item : Title2Menu::items) {
        auto& button = ui::PushButton<CustomButton>(grid, item.textKey, "");
        parts::ButtonCursor(button, theme.radius, 0);
        menu.select_button_items.push_back(&button);
    }
    menu._closeButton = &ui::PushButton<CustomButton>(parts::Buttons(rows), "Close", "");
    parts::ButtonGlyph(*menu._closeButton);
});
