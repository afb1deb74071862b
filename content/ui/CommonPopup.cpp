#include "engine/ui/Build.h"
#include "game/ui/CommonWindow.h"

using namespace solvane;

// The standard pop-up in its three sizes: a dimmed background, a title, a text that may scroll, and a row of
// buttons.
static void BuildCommonPopup(SceneObject& root, glm::vec2 size) {
    root.Add<Rect>().Fill();
    auto& back = ui::Fill(root, "Background", theme.dim);
    auto& frame = ui::Panel(root, "Window", size);
    frame.object().Add<CanvasGroup>();
    auto& rows = ui::Column(frame, "Rows", {.spacing = 24, .padding = {48, 40}, .stretch = true});
    auto& title = ui::Text(rows, "Title", "",
                           {.size = theme.heading, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    auto& line = ui::Fill(rows, "Line", theme.line);
    ui::Sized(line, {-1, 2});
    auto& body = ui::Text(rows, "Body", "", {.horizontal = Align::Middle});
    body.autoSize = true;
    body.minSize = 18;
    body.maxSize = theme.body;
    ui::Sized(body, {-1, 100}, 1);
    auto& buttons = ui::Row(rows, "Buttons", {.spacing = 32, .along = Align::Middle});
    ui::Sized(buttons, {-1, theme.buttonHeight});
    auto& window = root.Add<CommonWindow>();
    window._backgroundButton = &back.object().Add<CustomButton>();
    window._backgroundButton->_buttonAnimation = false;
    window._backgroundButton->tints.fill(Color(1));
    window._titleLabel = &title;
    window._bodyLabel = &body;
    window._button1 = &ui::PushButton<CustomButton>(buttons, "Button1", "");
    window._button2 = &ui::PushButton<CustomButton>(buttons, "Button2", "", ui::ButtonKind::Main);
    window._button3 = &ui::PushButton<CustomButton>(buttons, "Button3", "");
    frame.object().Add<StateAnimation>().AddInOut(PopSheet());
    window._animationPlayer = &frame.object().Add<UISimpleAnimationPlayer>();
    root.SetActive(false);
}

static const AuthoredTemplate commonPopupSmall("UI/CommonPopup_Small",
                                               [](SceneObject& root) { BuildCommonPopup(root, {960, 480}); });
static const AuthoredTemplate commonPopup("UI/CommonPopup",
                                          [](SceneObject& root) { BuildCommonPopup(root, {1400, 640}); });
static const AuthoredTemplate commonPopupLarge("UI/CommonPopup_Large", [](SceneObject& root) {
    BuildCommonPopup(root, {1560, 900});
});
