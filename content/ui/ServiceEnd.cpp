/*
 * Three variants of the notice that the service has ended are built here under separate names. Two
 * of them show a web page in a large frame, and the one for PCs shows a fixed text with buttons.
 * All three store a label for the player's ID, made by PlayerIdLine so that it looks the same
 * everywhere.
 */
#include "content/ui/Windows.h"
#include "game/ui/ServiceEndPopup.h"

using namespace solvane;

static Label& PlayerIdLine(LayoutGroup& rows) {
    return ui::Text(rows, "PlayerId", "",
                    {.size = theme.small, .color = theme.faint, .horizontal = Align::Middle});
}

static const AuthoredTemplate serviceEndPhone("UI/ServiceEndPopup2", [](SceneObject& root) {
    root.Add<Rect>().Fill();
    auto& popup = root.Add<ServiceEndPopup2>();
    // The window is a component of the child "Frame" here, so PopupFrame builds on that child and
    // not on the root. In serviceEndWeb the pop-up on the root is itself the window.
    popup.service_end_window = &ui::Area(root, "Frame").object().Add<ServiceEndWindow>();
    auto& room = parts::PopupFrame(*popup.service_end_window, {1560, 940});
    popup._web_view = &parts::Page(room);
    popup._error_log_label =
        &ui::Text(room, "Error", "", {.color = theme.warning, .horizontal = Align::Middle});
    popup._playeridLabel = &PlayerIdLine(room);
    // Only this variant starts hidden, so its user must activate the root. It is switched off
    // last, when all parts exist.
    root.SetActive(false);
});

static const AuthoredTemplate serviceEndWeb("UI/ServiceEndPopup", [](SceneObject& root) {
    auto& popup = root.Add<ServiceEndPopup>();
    auto& room = parts::PopupFrame(popup, {1560, 940});
    popup._web_view = &parts::Page(room);
    popup._playeridLabel = &PlayerIdLine(room);
});

static const AuthoredTemplate serviceEndPc("UI/ServiceEndPopupForPC", [](SceneObject& root) {
    auto& popup = root.Add<ServiceEndPopupForPC>();
    auto [background, rows, animation] = parts::Window(root, {1320, 640});
    popup._animationPlayer = &animation;
    popup._titleLabel = &parts::Title(rows);
    auto& room = ui::Column(rows, "Room", {.spacing = 32, .along = Align::Middle, .grow = 1});
    // No field refers to this text, so it stays as written here, unlike the title and the ID.
    ui::Text(room, "Body",
             "ゲームのサービスは終了しました。\nこれまで遊んでいただき、ありがとうございました。",
             {.horizontal = Align::Middle});
    popup.webButton =
        &ui::PushButton<CustomButton>(room, "Web", "詳しいお知らせを読む", ui::ButtonKind::Main, {560, 80});
    popup._playeridLabel = &PlayerIdLine(rows);
    auto& buttons = parts::Buttons(rows);
    popup.infoButton = &ui::PushButton<CustomButton>(buttons, "Information", "");
    popup.inquiryButton = &ui::PushButton<CustomButton>(buttons, "Inquiry", "");
    // The loop dereferences the three fields, so it must come after all of them are set.
    for (auto& button : {popup.webButton, popup.infoButton, popup.inquiryButton})
        parts::ButtonGlyph(*button);
});
