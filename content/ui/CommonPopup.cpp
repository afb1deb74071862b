/*
 * Supplies the shared frames of menus and pop-ups, and the common pop-up templates made from them.
 * MenuRoom builds a screen with layers for the backdrop, for things behind the menu and for the
 * menu itself, and MenuLook and Behind later find these from the menu's object. Window builds a
 * dimmed background and a framed column, PopupFrame adds the title, room and buttons that
 * CommonWindow needs, and each template fills the room with its own content. Windows are built
 * inactive, so they stay hidden until something activates them.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/ui/CommonPopup_Large.h"
#include "game/ui/DuskBackdrop.h"

using namespace solvane;

namespace solvane::parts {

DuskBackdrop& Backdrop(ui::Parent screen) {
    auto& place = ui::Area(screen, "Background").Fill(-400, -400, -400, -400);
    return place.object().Add<DuskBackdrop>();
}

// Returns the inner menu area and not the screen. The order of the calls sets the layers: backdrop
// first, then "Behind", then the menu on top. The canvas and the animation player stay on the
// screen, where MenuLook looks for them.
SceneObject& MenuRoom(Scene& scene, std::string name) {
    SceneObject& screen = ui::Screen(scene, std::move(name)).object();
    Backdrop(screen);
    ui::Area(screen, "Behind");
    // Keep the menu invisible until it is ready, so that the screen below stays visible.
    screen.Add<CanvasGroup>().alpha = 0;
    screen.Add<StateAnimation>().AddInOut(FadeSheet());
    screen.Add<UISimpleAnimationPlayer>();
    return MenuArea(screen).object();
}

CustomButton& TapAnywhere(ui::Parent screen) {
    // The fill gives the button an area as large as the screen, with an alpha too low to be
    // noticed.
    auto& tap = ui::Fill(screen, "Tap", {0, 0, 0, 0.01f}).object().Add<CustomButton>();
    tap._buttonAnimation = false;
    tap._isSilent = true;
    return tap;
}

CustomButton& SkipButton(ui::Parent screen) {
    auto& skip = ui::PushButton<CustomButton>(screen, "Skip", "スキップ", ui::ButtonKind::Plain, {260, 72});
    Rect::Of(skip.object())->AnchorAt({1, 1}, {1, 1}, {-48, -32});
    ButtonGlyph(skip);
    return skip;
}

// Expects the menu's object to be a direct child of the screen. The parent is used without a
// check, so call this only after the menu has been put in its place.
void MenuLook(MenuSceneBase& menu) {
    SceneObject& screen = *menu.object().Parent();
    menu._canvasList = {&screen.GetRequired<Canvas>()};
    menu._animationPlayer = &screen.GetRequired<UISimpleAnimationPlayer>();
}

// Works only on screens that have a "Behind" child, such as those from MenuRoom, because the
// result of Find isn't checked.
SceneObject& Behind(const MenuSceneBase& menu) { return *menu.object().Parent()->Find("Behind"); }

WindowFrame Window(SceneObject& root, glm::vec2 size) {
    root.Add<Rect>().Fill();
    auto& background = ui::Fill(root, "Background", theme.dim).object().Add<CustomButton>();
    // Extend the background beyond the phone's safe area, up to the edges of the screen.
    Rect::Of(background.object())->Fill(-400, -400, -400, -400);
    background._buttonAnimation = false;
    background._isSilent = true;
    // The same white tint for every state keeps the dimming even when the background is pressed.
    background.tints.fill(Color(1));
    auto& frame = ui::Panel(root, "Window", size);
    // Windows taller than this are moved up, so that they don't cover the key guide.
    constexpr float tallest = 940;
    // Moving up by half of the excess keeps the lower edge where that of a window 940 high would
    // be. A height of 1000 moves the window up by 30. A height of 0, used by windows that fit
    // their content, leaves it in place.
    if (size.y > tallest) Rect::Of(frame.object())->position.y += (size.y - tallest) / 2;
    frame.object().Add<CanvasGroup>();
    auto& rows = ui::Column(frame, "Rows", {.spacing = 24, .padding = {48, 40}, .stretch = true});
    frame.object().Add<StateAnimation>().AddInOut(PopSheet());
    root.SetActive(false);
    // PopupFrame unpacks these three by position, so their order matters. The player is on the
    // frame and not on the root, so the animation leaves the dimmed background alone.
    return {background, rows, frame.object().Add<UISimpleAnimationPlayer>()};
}

// Makes a window as high as its content, up to `maxHeight`. It needs the frame from Window,
// because it looks for the "Rows" child. The templates below reach that frame through the window's
// animation player.
void FitHeight(ui::Parent frame, float maxHeight) {
    auto& group = frame.object.Add<LayoutGroup>();
    group.fitHeight = true;
    group.maxHeight = maxHeight;
    ui::Sized(frame.object.Find("Rows")->GetRequired<LayoutGroup>(), {-1, -1}, 1);
}

// Also adds the dividing line, so it must be called before anything that belongs below the title.
Label& Title(LayoutGroup& rows) {
    auto& title = ui::Text(rows, "Title", "",
                           {.size = theme.heading, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    ui::Sized(ui::Fill(rows, "Line", theme.line), {-1, 2});
    return title;
}

// Changes the spacing of the row it is given, so the row should hold nothing but this heading.
Label& Heading(LayoutGroup& row) {
    row.spacing = 16;
    auto& bar = ui::Picture(row, "Bar", {8, 34});
    bar.color = theme.accent;
    bar.radius = 4;
    return ui::Text(row, "Title", "", {.weight = FontWeight::Bold});
}

LayoutGroup& Buttons(LayoutGroup& rows) {
    auto& buttons = ui::Row(rows, "Buttons", {.spacing = 32, .along = Align::Middle});
    ui::Sized(buttons, {-1, theme.buttonHeight});
    return buttons;
}

WebView& Page(LayoutGroup& rows) {
    auto& sheet = ui::Fill(rows, "Page", Color(1));
    sheet.radius = 12;
    ui::Sized(sheet, {-1, 100}, 1);
    auto& view = sheet.object().Add<WebView>();
    view.BackColor = &sheet;
    auto& scroll = ui::Scroll(sheet, "Scroll");
    Rect::Of(scroll.object())->Fill(40, 32, 40, 32);
    view.page = &ui::Text(*scroll.content, "Text", "", {.color = ParseColor("#1B2233")});
    // The spinner belongs to the sheet and not to the scrolled content, so it stays in place when
    // the page is scrolled.
    auto& spinner = TurningLoadingRing(sheet, 72);
    spinner.color = theme.accent;
    view.LoadingSpinner = &spinner;
    return view;
}

// Returns the empty room between the title and the buttons, which grows to take the height they
// leave. The caller has to fill it and set `_bodyLabel`, because this function doesn't.
LayoutGroup& PopupFrame(CommonWindow& window, glm::vec2 size) {
    auto [background, rows, animation] = Window(window.object(), size);
    window._animationPlayer = &animation;
    window._backgroundButton = &background;
    window._titleLabel = &Title(rows);
    auto& room = ui::Column(rows, "Room", {.stretch = true, .grow = 1});
    auto& buttons = Buttons(rows);
    window._button1 = &ui::PushButton<CustomButton>(buttons, "Button1", "");
    window._button2 = &ui::PushButton<CustomButton>(buttons, "Button2", "", ui::ButtonKind::Main);
    window._button3 = &ui::PushButton<CustomButton>(buttons, "Button3", "");
    for (auto& button : {window._button1, window._button2, window._button3})
        ButtonGlyph(*button);
    return room;
}

// Lays out the room from PopupFrame for text input and sets `_bodyLabel` itself, so callers add no
// body of their own. Only the field is returned.
TextInput& PopupField(CommonWindow& window, LayoutGroup& rows, float width) {
    rows.spacing = 20;
    rows.along = Align::Middle;
    window._bodyLabel = &ui::Text(rows, "Body", "", {.horizontal = Align::Middle});
    ui::Sized(*window._bodyLabel, {-1, 60});
    auto& middle = ui::Row(rows, "Middle", {.along = Align::Middle});
    ui::Sized(middle, {-1, 88});
    return ui::Field(middle, "Field", "", width);
}

}

// The space above and below a pop-up's text.
static const Margins bodyPadding = {0, 28};

// A pop-up with only a title, a text and buttons.
static void PlainPopup(SceneObject& root, float width) {
    auto& window = root.Add<CommonWindow>();
    // The height of 0 is a placeholder, since FitHeight below takes the height from the content.
    auto& room = parts::PopupFrame(window, {width, 0});
    room.padding = bodyPadding;
    parts::FitHeight(*window._animationPlayer);
    auto& body = ui::Text(room, "Body", "", {.horizontal = Align::Middle});
    body.autoSize = true;
    body.maxSize = theme.body;
    ui::Sized(body, {-1, -1}, 1);
    window._bodyLabel = &body;
}

static const AuthoredTemplate commonPopupSmall("UI/CommonPopup_Small",
                                               [](SceneObject& root) { PlainPopup(root, 960); });
static const AuthoredTemplate commonPopup("UI/CommonPopup",
                                          [](SceneObject& root) { PlainPopup(root, 1400); });
static const AuthoredTemplate commonPopupLarge("UI/CommonPopup_Large", [](SceneObject& root) {
    // Long text scrolls here at its normal size, where the plain pop-ups shrink it to fit.
    auto& window = root.Add<CommonPopup_Large>();
    auto& room = parts::PopupFrame(window, {1560, 0});
    room.padding = bodyPadding;
    parts::FitHeight(*window._animationPlayer);
    window.scroll = &ui::Scroll(room, "Scroll");
    window.room = &ui::Sized(*window.scroll, {-1, 0}, 1);
    window._bodyLabel = &ui::Text(*window.scroll->content, "Body", "", {.horizontal = Align::Middle});
});

static const AuthoredTemplate webViewPopup("UI/WebViewPopup", [](SceneObject& root) {
    root.Add<Rect>().Fill();
    auto& popup = root.Add<WebViewPopup>();
    // The window is a child here, so there are two objects to activate before the pop-up is seen:
    // PopupFrame hides "Frame", and the last line hides the root.
    popup._common_window = &ui::Area(root, "Frame").object().Add<CommonWindow>();
    // This height is fixed and FitHeight isn't called, because the page has no natural height and
    // takes whatever is left. 940 is also the most a window can have without being moved up.
    auto& room = parts::PopupFrame(*popup._common_window, {1560, 940});
    popup._web_view = &parts::Page(room);
    popup._error_log_label =
        &ui::Text(room, "Error", "", {.color = theme.warning, .horizontal = Align::Middle});
    root.SetActive(false);
});
