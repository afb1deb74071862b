#include "game/title/DownloadScene.h"
#include "engine/ui/Build.h"

using namespace solvane;

namespace {

Label& DownloadText(LayoutGroup& rows, std::string name, float size = theme.body) {
    return ui::Text(rows, std::move(name), "", {.size = size, .horizontal = Align::Middle});
}

Downloading2& ProgressWindow(ui::Parent parent) {
    auto& root = ui::Area(parent, "Downloading").object();
    auto& frame = ui::Panel(root, "Window", {1200, 360});
    frame.color = Faded(theme.surface, 0.9f);
    Rect::Of(frame.object())->At({0.5f, 0}, {0.5f, 0}, {0, 72});
    auto& rows = ui::Column(frame, "Rows", {.spacing = 18, .padding = 36, .stretch = true});
    auto& window = root.Add<Downloading2>();
    window.titleLabel = &DownloadText(rows, "Title", theme.heading);
    window.bodyLabel = &DownloadText(rows, "Body");
    auto& bar = ui::Row(rows, "Bar", {.along = Align::Middle});
    ui::Sized(bar, {-1, 24});
    window.gauge = &ui::Gauge(bar, "Gauge", {960, 18});
    window.percentLabel = &DownloadText(rows, "Percent", theme.small);
    window.tapLabel = &DownloadText(rows, "Tap", theme.small);
    root.SetActive(false);
    return window;
}

UpdateDownloadPopup& ConfirmWindow(ui::Parent parent) {
    auto& root = ui::Area(parent, "Confirm").object();
    auto& window = root.Add<UpdateDownloadPopup>();
    window.background = &ui::Fill(root, "Background", theme.dim).object().Add<CustomButton>();
    window.background->tints.fill(Color(1));
    window.background->_buttonAnimation = false;
    auto& frame = ui::Panel(root, "Window", {1160, 620});
    frame.object().Add<CanvasGroup>();
    auto& rows = ui::Column(frame, "Rows", {.spacing = 24, .padding = 48, .stretch = true});
    window.titleLabel = &DownloadText(rows, "Title", theme.heading);
    window.bodyLabel = &DownloadText(rows, "Body");
    window.sizeLabel = &DownloadText(rows, "Size", theme.heading);
    window.warningLabel = &DownloadText(rows, "Warning", theme.small);
    window.warningLabel->color = theme.warning;
    ui::Spring(rows);
    auto& buttons = ui::Row(rows, "Buttons", {.spacing = 32, .along = Align::Middle});
    ui::Sized(buttons, {-1, theme.buttonHeight});
    window.cancelButton = &ui::PushButton<CustomButton>(buttons, "Cancel", "");
    window.okButton = &ui::PushButton<CustomButton>(buttons, "Ok", "", ui::ButtonKind::Main);
    frame.object().Add<StateAnimation>().AddInOut(PopSheet());
    window._animationPlayer = &frame.object().Add<UISimpleAnimationPlayer>();
    root.SetActive(false);
    return window;
}

const AuthoredScene downloadScene("Assets/Scenes/Download", [](Scene& scene) {
    auto& screen = ui::Screen(scene, "DownloadScene");
    ui::Fill(screen, "Background", theme.background);
    auto& root = screen.object().Add<DownloadScene>();
    auto& film = ui::Fill(screen, "Movie", Color(1));
    film.keepAspect = true;
    root.movie_controller = &film.object().Add<MoviePlayer>();
    film.object().SetActive(false);
    root._downloadUI = &ProgressWindow(screen);
    root._downloadCheckUI = &ConfirmWindow(screen);
});

}
