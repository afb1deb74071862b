/*
 * Builds the system scene: one canvas object whose SystemUI receives pointers to the layers,
 * controllers and camera, and two further objects for GameServiceManager and SystemRoot. The
 * helper functions give each feature its own canvas, build the widgets below it and wire them to
 * the component that drives them. From back to front the orders run: windows 3200, popups 3300,
 * key guide 3400, notices 4600, download 4700, loading 4800, fade 5000, connecting 5100, toasts
 * 5200, taps 5300. A new layer needs a number that puts it in the right place among these.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/core/SystemRoot.h"
#include "game/platform/GameServiceManager.h"
#include "game/platform/TapParticle.h"
#include "game/ui/SystemUI.h"
#include "game/ui/WebBrowser.h"

using namespace solvane;

namespace {

// Adds a canvas to the system UI. Canvases with a higher `order` are in front of others; menus have 1200 or
// more.
Canvas& SystemLayer(SceneObject& parent, std::string name, int order) {
    auto& canvas = ui::Area(parent, std::move(name)).object().Add<Canvas>();
    canvas.sortingOrder = order;
    return canvas;
}

// One hop in each loop of 0.9 seconds: up 36 units by 0.25, down again by 0.5, then at rest for
// the last 0.4. The first and last keys are both 0, so the loop restarts without a jump.
SheetPtr HopSheet() {
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = 0.9f;
    sheet->wrap = Wrap::Loop;
    sheet->tracks = {{"", Animated::MoveY, {{0, 0}, {0.25f, 36}, {0.5f, 0}, {0.9f, 0}}}};
    return sheet;
}

// The controller sits on the layer and switches the child `shown`, so hiding the ring does not
// deactivate the object that holds the controller.
ConnectingUIContoroller& Connecting(SceneObject& parent) {
    auto& layer = SystemLayer(parent, "Connecting", 5100).object();
    auto& shown = parts::SafeArea(layer).object();
    auto& ring = parts::LoadingRing(shown, 72);
    ring.color = theme.accent;
    // The ring is 72 wide and placed by its middle, so it covers 48 to 120 units from the right
    // edge and from the bottom edge of the safe area.
    Rect::Of(ring.object())->AnchorAt({1, 0}, {0.5f, 0.5f}, {-84, 84});
    auto& indicator = layer.Add<ConnectingUIContoroller>();
    indicator.loadUiCanvas = &shown;
    indicator.loadingPlayer = &parts::AnimationPlayer(ring.object(), "Loading", parts::TurnSheet(1));
    shown.SetActive(false);
    return indicator;
}

// As in Connecting, the controller stays on the layer while the child `shown` is switched. The
// backdrop fills the whole of `shown`, but the texts and the character go into the safe area
// inside it.
LoadingUIContoroller& LoadingScreen(SceneObject& parent) {
    auto& layer = SystemLayer(parent, "Loading", 4800).object();
    auto& shown = ui::Area(layer, "Shown").object();
    parts::Backdrop(shown);
    auto& safe = parts::SafeArea(shown);
    auto& screen = layer.Add<LoadingUIContoroller>();
    screen.loadUiCanvas = &shown;
    screen.shChara = &ui::Picture(safe, "Character", {160, 160});
    screen.shChara->color = Color(1);
    screen.shChara->fit = PictureFit::Whole;
    Rect::Of(screen.shChara->object())->AnchorAt({1, 0}, {1, 0}, {-96, 120});
    auto& topic = ui::Panel(safe, "Topic", {1200, 320});
    screen.topics_object = &topic.object();
    auto& rows = ui::Column(topic, "Rows", {.spacing = 20, .padding = 40, .stretch = true});
    screen.topics_title = &ui::Text(
        rows, "Title", "", {.size = theme.heading, .color = theme.accent, .weight = FontWeight::Bold});
    screen.topics_body = &ui::Text(rows, "Body", "");
    // This line is hidden on its own, separately from the rest of the screen, so activating
    // `shown` does not bring it up. The controller has to activate it through `waiting`.
    auto& waiting =
        ui::Text(safe, "Waiting", "",
                 {.size = theme.subheading, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    Rect::Of(waiting.object())->AnchorAt({0.5f, 0.5f}, {0.5f, 1}, {0, -200}).size = {1200, 64};
    parts::Localised(waiting, "Multiplay", "WAITING_FOR_OTHERS");
    screen.waiting = &waiting.object();
    waiting.object().SetActive(false);
    // The text ends 140 units from the right edge and the ring of Connecting begins at 120, which
    // leaves a gap of 20. Both are centred 84 units above the bottom edge, so they read as one
    // line.
    auto& loading = ui::Text(safe, "Text", "NOW LOADING",
                             {.size = theme.small, .color = theme.faint, .horizontal = Align::End});
    // Leave room on the right for the loading spinner, which is shown during requests to the server.
    Rect::Of(loading.object())->AnchorAt({1, 0}, {1, 0.5f}, {-140, 84}).size = {480, 48};
    shown.Add<CanvasGroup>();
    // Both states use the same kind of fade, and the -1 makes FadeOut run it backwards. The sheets
    // change the alpha of the CanvasGroup on this object, so the whole screen fades as one.
    shown.Add<StateAnimation>()
        .AddState("FadeIn", FadeSheet(0.06f))
        .AddState("FadeOut", FadeSheet(0.06f), -1);
    screen.wipePlayer = &shown.Add<UISimpleAnimationPlayer>();
    // Each call to HopSheet makes a new sheet, so the text and the character hop with the same
    // timing but share no data.
    screen.loadingPlayer = &parts::AnimationPlayer(loading.object(), "Loading", HopSheet());
    screen.sdCharaPlayer = &parts::AnimationPlayer(screen.shChara->object(), "SDAnim", HopSheet());
    shown.SetActive(false);
    return screen;
}

// A small panel in the bottom left corner with a gauge and a number. The controller updates both
// and shows or hides the whole panel through `downloadCanvas`.
BackDownloadUIContoroller& DownloadIndicator(SceneObject& parent) {
    auto& layer = SystemLayer(parent, "Download", 4700).object();
    auto& shown = ui::Panel(parts::SafeArea(layer), "Shown", {420, 88});
    Rect::Of(shown.object())->AnchorAt({0, 0}, {0, 0}, {32, 32});
    auto& rows = ui::Row(shown, "Row", {.spacing = 20, .padding = 20});
    // While the player walks in a field, the panel covers the virtual stick, so let touches through.
    shown.object().Add<CanvasGroup>().blocksPointers = false;
    auto& indicator = layer.Add<BackDownloadUIContoroller>();
    indicator.downloadCanvas = &shown.object();
    ui::Text(rows, "Text", "ダウンロード", {.size = theme.small});
    indicator.progressGauge = &ui::Gauge(rows, "Gauge", {120, 16});
    indicator.percentNumLabel = &ui::Text(rows, "Percent", "0.00", {.size = theme.small});
    shown.object().SetActive(false);
    return indicator;
}

// The two templates are looked up by name, one for taps that hit a button and one for the others.
// `tap_camera` is not set here: the caller has to fill it in, since this function does not know
// the camera.
TapParticle& TapEffects(SceneObject& parent) {
    auto& taps = SystemLayer(parent, "Taps", 5300).object().Add<TapParticle>();
    taps.hit_template = AuthoredTemplate::Find("UI/TapOnButton");
    taps.no_hit_template = AuthoredTemplate::Find("UI/TapElsewhere");
    taps.deleteTime = 0.4f;
    return taps;
}

// Returns nothing, because SystemUI holds no pointer to the notices: the manager itself gets the
// root and the notice.
void MissionNotices(SceneObject& parent) {
    auto& layer = SystemLayer(parent, "Notices", 4600).object();
    auto& manager = layer.Add<NoticeManager>();
    auto& root = parts::SafeArea(layer).object();
    manager.notice_root = &root;
    auto& notice = ui::Area(root, "Mission").object().Add<ChallengeNotice>();
    auto& rows = parts::NoticeLook(notice);
    // Fits between a menu's title on the left, the player's currencies on the right, and the tabs below.
    Rect::Of(notice.object())->AnchorAt({0, 1}, {0, 1}, {496, -16}).size = {492, 96};
    // The notice is only 96 units high and holds two lines of text, so the padding is small and
    // there is no space between the rows.
    rows.padding = {14, 8};
    rows.spacing = 0;
    notice._challenge_clear_text =
        &parts::NoticeText(rows, "Clear", {.size = theme.small, .color = theme.good});
    notice._challenge_name_text =
        &parts::NoticeText(rows, "Name", {.size = theme.small, .weight = FontWeight::Bold});
    manager.challenge_notice = &notice;
    notice.object().SetActive(false);
}

}

static const AuthoredScene systemScene("Assets/Scenes/System", [](Scene& scene) {
    auto& canvas = scene.Add("SystemCanvas");
    canvas.Add<Rect>().Fill();
    canvas.Add<WebBrowser>();
    auto& system = canvas.Add<SystemUI>();
    system._uiCamera = &canvas.AddChild("Camera").Add<Camera>();
    system._uiCamera->renderType = Camera::RenderType::Overlay;
    // This camera draws no objects itself, but other cameras can draw over its picture
    // (CameraOverlaySetting).
    system._uiCamera->layers = 0;
    // Never clear the picture: in some scenes this camera is a base camera, and would erase the world, which
    // has already been drawn.
    system._uiCamera->clear = Camera::Clear::Nothing;
    system._uiCamera->depth = 10;
    system._windowCanvas = &SystemLayer(canvas, "WindowCanvas", 3200);
    system._popupCanvas = &SystemLayer(canvas, "PopupCanvas", 3300);
    system._keyGuideCanvas = &SystemLayer(canvas, "KeyGuideCanvas", 3400);
    system._toastCanvas = &SystemLayer(canvas, "ToastCanvas", 5200);
    // The fade lies above the loading screen at 4800 but below the connecting ring, the toasts and
    // the taps, which therefore stay visible on a dark screen.
    system._systemFade = &SystemLayer(canvas, "Fade", 5000).object().Add<Fade>();
    auto& cover = ui::Area(*system._systemFade, "Cover").object().Add<FadeUI>();
    // Only the component is disabled here. Its object stays active, unlike the panels above, which
    // start as inactive objects.
    cover.SetEnabled(false);
    system._systemFade->_fade = &cover;
    system._connectCanvas = &Connecting(canvas);
    system._loadUICtrl = &LoadingScreen(canvas);
    system._backDownloadUICtrl = &DownloadIndicator(canvas);
    MissionNotices(canvas);
    TapEffects(canvas).tap_camera = system._uiCamera;
    // Popups of the service manager go onto the same canvas as those of SystemUI. `_popupCanvas`
    // is read here, so it must have been created by this point.
    scene.Add("GameServiceManager").Add<GameServiceManager>().popup_root = &system._popupCanvas->object();
    scene.Add("SystemRoot").Add<SystemRoot>();
});
