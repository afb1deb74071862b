/*
 * Builds the windows of the title screen: two for downloads, the entry of a user name, the
 * agreement and a menu of four items. Each builder gets a window with a column of rows from
 * parts::Window, adds the component that runs the window to the root, then creates the rows from
 * top to bottom and stores their addresses in that component. The texts start empty, to be filled
 * through those pointers. The static objects tie a template path to a builder, and the two
 * download builders can also be called directly.
 */
#include "content/ui/TitleWindows.h"
#include "content/ui/Widgets.h"
#include "engine/device/LocalDevice.h"
#include "game/input/PageCursor.h"
#include "game/title/TitlePopups.h"

using namespace solvane;

// The default arguments are read from the theme at each call, not once at start-up, so a label
// follows the theme as it stands when its window is built.
static Label& Centred(LayoutGroup& rows, std::string name, float size = theme.body,
                      Color color = theme.text) {
    return ui::Text(rows, std::move(name), "", {.size = size, .color = color, .horizontal = Align::Middle});
}

namespace solvane::parts {

Downloading2& DownloadProgress(SceneObject& root) {
    // The window keeps addresses taken from these bindings after this function returns, so Window
    // has to hand out references to parts that the scene owns.
    auto [background, rows, animation] = Window(root, {1200, 400});
    // Make the background transparent, so that the film behind the window stays visible.
    background.object().GetRequired<Image>().color = {0, 0, 0, 0};
    auto& window = root.Add<Downloading2>();
    window._animationPlayer = &animation;
    window.titleLabel = &Title(rows);
    window.bodyLabel = &Centred(rows, "Body");
    auto& bar = ui::Row(rows, "Bar", {.along = Align::Middle});
    ui::Sized(bar, {-1, 24});
    window.gauge = &ui::Gauge(bar, "Gauge", {960, 18});
    auto& progress = ui::Row(rows, "Progress", {.spacing = 20, .along = Align::Middle});
    TurningLoadingRing(progress, 36).color = theme.accent;
    window.percentLabel = &Centred(progress, "Percent", theme.small);
    return window;
}

UpdateDownloadPopup& DownloadQuestion(SceneObject& root) {
    auto [background, rows, animation] = Window(root, {1160, 560});
    auto& window = root.Add<UpdateDownloadPopup>();
    window._animationPlayer = &animation;
    window.background = &background;
    window.titleLabel = &Title(rows);
    window.bodyLabel = &Centred(rows, "Body");
    window.sizeLabel = &Centred(rows, "Size", theme.heading);
    window.warningLabel = &Centred(rows, "Warning", theme.small, theme.warning);
    // The spacer takes the spare height, which keeps the buttons at the lower edge however short
    // the texts are.
    ui::Spacer(rows);
    auto& buttons = Buttons(rows);
    window.cancelButton = &ui::PushButton<CustomButton>(buttons, "Cancel", "");
    window.okButton = &ui::PushButton<CustomButton>(buttons, "Ok", "", ui::ButtonKind::Main);
    for (auto& button : {window.cancelButton, window.okButton})
        ButtonGlyph(*button);
    return window;
}

}

static const AuthoredTemplate downloadProgress("Title/Downloading2",
                                               [](SceneObject& root) { parts::DownloadProgress(root); });
static const AuthoredTemplate downloadQuestion("Title/Popup/UpdateDownloadPopup",
                                               [](SceneObject& root) { parts::DownloadQuestion(root); });

static const AuthoredTemplate userName("Title/Popup/InputUserNamePopup", [](SceneObject& root) {
    auto [background, rows, animation] = parts::Window(root, {1160, 640});
    auto& window = root.Add<InputUserNamePopup>();
    window._animationPlayer = &animation;
    window._backgroundButton = &background;
    window._titleLabel = &parts::Title(rows);
    window._body1Label = &Centred(rows, "Body1");
    window._body2Label = &Centred(rows, "Body2", theme.small, theme.faint);
    ui::Spacer(rows);
    window._inputLabel = &Centred(rows, "InputLabel", theme.small, theme.faint);
    // The row holds the field in the middle at its width of 640, in a window 1160 wide.
    auto& line = ui::Row(rows, "Line", {.along = Align::Middle});
    window._inputField = &ui::Field(line, "Input", "", 640);
    window._inputField->characterLimit = 10;
    ui::Spacer(rows);
    window._warningLabel = &Centred(rows, "Warning", theme.small, theme.warning);
    auto& buttons = parts::Buttons(rows);
    window._canselButton = &ui::PushButton<CustomButton>(buttons, "Cancel", "");
    window._okButton = &ui::PushButton<CustomButton>(buttons, "Ok", "", ui::ButtonKind::Main);
    for (auto& button : {window._canselButton, window._okButton})
        parts::ButtonGlyph(*button);
});

static const AuthoredTemplate agreement("Title/Popup/TitleAgreementPopUp", [](SceneObject& root) {
    auto [background, rows, animation] = parts::Window(root, {1560, 980});
    bool phone = LocalDevice::CurrentPlatform() != LocalDevice::Platform::Desktop;
    // Both branches give a TitleAgreementPopup&, because the desktop class derives from it. The
    // shared code below can therefore fill in either one, and whatever is not Desktop counts as a
    // phone.
    auto& window = phone ? root.Add<TitleAgreementPopup>() : root.Add<TitleAgreementPopupForPC>();
    window._animationPlayer = &animation;
    window._backgroudButton = &background;
    window._titleLabel = &parts::Title(rows);
    window._bodyLabel = &Centred(rows, "Body");
    window._webView = &parts::Page(rows);
    window._errorLogLabel = &Centred(rows, "Error", theme.body, theme.warning);
    window._warningLabel = &Centred(rows, "Warning", theme.small, theme.faint);
    auto& buttons = parts::Buttons(rows);
    auto button = [&](const char* name, ui::ButtonKind kind = ui::ButtonKind::Plain) {
        auto& made = ui::PushButton<CustomButton>(buttons, name, "", kind);
        parts::ButtonGlyph(made);
        parts::ButtonCursor(made, theme.radius + 8);
        return &made;
    };
    // Succeeds for the desktop class alone. The extra button is made before the other two, so it
    // comes first in the row.
    if (auto* onDesktop = dynamic_cast<TitleAgreementPopupForPC*>(&window))
        onDesktop->_webButton = button("Web");
    window._button1 = button("NotAgree");
    window._button2 = button("Agree", ui::ButtonKind::Main);
});

static const AuthoredTemplate portalMenu("Title/Popup/TitleDmmMenuPopup", [](SceneObject& root) {
    auto [background, rows, animation] = parts::Window(root, {1000, 560});
    auto& window = root.Add<TitleDmmMenuPopup>();
    window._animationPlayer = &animation;
    window._backgroundButton = &background;
    window._titleLabel = &parts::Title(rows);
    // The items have a column of their own, so that the cursor set up below can wrap within it and
    // leave out the close button.
    auto& items = ui::Column(rows, "Items", {.spacing = rows.spacing, .stretch = true});
    for (int row = 0; row < 2; ++row) {
        auto& line = ui::Row(items, "Line", {.spacing = 32, .along = Align::Middle});
        for (int i = 0; i < 2; ++i) {
            auto& item = ui::PushButton<CustomButton>(line, "Item", "");
            parts::ButtonCursor(item, theme.radius + 8);
            // Items are stored row by row: the index is row * 2 + i, so the first item of the
            // second row has index 2.
            window.select_button_items.push_back(&item);
        }
    }
    root.Add<PageCursor>().WrapAround(&items.object(), PageCursor::WrapAxis::Both);
    ui::Spacer(rows);
    window._closeButton =
        &ui::PushButton<CustomButton>(parts::Buttons(rows), "Close", "", ui::ButtonKind::Main);
    parts::ButtonGlyph(*window._closeButton);
});
