/*
 * Four small windows are built here: the toast, the tutorial tips, the tutorial's mask with its
 * message and arrow, and the window for entering a name. The tips window takes its frame from
 * parts::Window and the input window from parts::PopupFrame. The toast and the mask fill the
 * screen themselves and differ in how they treat pointers: the toast lets them through, while the
 * mask catches them with an invisible button.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/ui/InputWindow.h"
#include "game/ui/KeyGuide.h"
#include "game/ui/TipsWindow.h"
#include "game/ui/Toast.h"
#include "game/ui/TutorialMask.h"

using namespace solvane;

static const AuthoredTemplate toastTemplate("UI/Toast/Toast", [](SceneObject& root) {
    root.Add<Rect>().Fill();
    // The layout places the pill inside the full-screen root. Without stretching, the pill keeps
    // its 1040 × 96 units, and the toast gets the layout to adjust it.
    auto& place = root.Add<LayoutGroup>();
    place.stretch = false;
    place.padding = {64, 160};
    auto& pill = ui::Panel(root, "Message", {1040, 96});
    pill.radius = 48;
    pill.hittable = false;
    auto& toast = root.Add<Toast>();
    toast._label = &ui::Text(pill, "Text", "", {.horizontal = Align::Middle});
    toast._label->autoSize = true;
    toast._label->maxSize = theme.body;
    Rect::Of(toast._label->object())->Fill(40, 8, 40, 8);
    toast._verticalLayoutGroup = &place;
    // The root covers the whole screen, so it must not block pointers. Otherwise the menu below
    // couldn't be used while a toast is visible.
    root.Add<CanvasGroup>().blocksPointers = false;
    // Both states share one fade. "In" runs it with -1, as the reverse of "Out".
    root.Add<StateAnimation>().AddState("Out", FadeSheet()).AddState("In", FadeSheet(), -1);
    toast._animationPlayer = &root.Add<UISimpleAnimationPlayer>();
});

static const AuthoredTemplate tipsWindow("UI/TutorialTips", [](SceneObject& root) {
    auto [background, rows, animation] = parts::Window(root, {1280, 800});
    // Some tips have no picture, so adapt the window's height to its contents.
    parts::FitHeight(animation);
    auto& tips = root.Add<TipsWindow>();
    tips._animationPlayer = &animation;
    tips._tips_image = &ui::Picture(rows, "Picture", {1180, 420});
    tips._tips_image->fit = PictureFit::Whole;
    tips._tips_image->color = Color(1);
    // This replaces the width of 1180 from the line that made the picture. Only the height stays
    // fixed, and the layout decides the width.
    ui::Sized(*tips._tips_image, {-1, 420});
    tips._main_text = &ui::Text(rows, "Text", "", {.horizontal = Align::Middle});
    tips._main_text->autoSize = true;
    tips._main_text->maxSize = theme.heading;
    ui::Sized(*tips._main_text, {-1, 140});
    auto& dots = ui::Row(rows, "Pages", {.along = Align::Middle});
    ui::Sized(dots, {-1, 24});
    tips._page_icon = &AuthoredTemplate::Find("UI/Common/DotIndicator")
                           ->Instantiate(dots.object())
                           .GetRequired<DotIndicator>();
    auto& buttons = ui::Row(rows, "Buttons");
    ui::Sized(buttons, {-1, theme.buttonHeight});
    // Returns the button and stores its label in `text`, so one call fills two fields of the
    // window.
    auto button = [&](const char* name, Ref<Label>& text, ui::ButtonKind kind) {
        auto& made = ui::PushButton<CustomButton>(buttons, name, "", kind);
        text = made.object().GetInChildren<Label>();
        return &made;
    };
    tips._prev_button = button("Previous", tips._prev_text, ui::ButtonKind::Plain);
    // The spacer keeps Previous on the left, apart from Next and Close on the right.
    ui::Spacer(buttons);
    tips._next_button = button("Next", tips._next_text, ui::ButtonKind::Main);
    tips._close_button = button("Close", tips._close_text, ui::ButtonKind::Main);
    parts::ButtonGlyph(*tips._close_button);
});

static const AuthoredTemplate tutorialExplain("UI/Tutorial/Explain", [](SceneObject& root) {
    root.Add<Rect>().Fill();
    auto& tutorial = root.Add<TutorialMask>();
    // The group is on the root, so it covers the mask, the message and the arrow together.
    tutorial._canvasGroup = &root.Add<CanvasGroup>();
    auto& mask = ui::Area(root, "Mask");
    tutorial._mask = &mask.object();
    // The plain layer and the layer with the hole have the same colour, so both dim the screen
    // equally.
    tutorial._dark = &ui::Fill(mask, "Dark", theme.dim);
    tutorial._unmask = &ui::Area(mask, "Guard").object().Add<GuardLayerImage>();
    tutorial._unmask->color = theme.dim;
    tutorial._key = &ui::Picture(mask, "Key", {44, 44});
    tutorial._key->fit = PictureFit::Whole;
    tutorial._key->color = Color(1);
    tutorial._key->hittable = false;
    // The fill is fully transparent and serves only as a surface that receives taps.
    auto& button = ui::Fill(root, "Tap", {0, 0, 0, 0});
    // Extend these parts beyond the phone's safe area, up to the edges of the screen. `button` and `_unmask`
    // must have the same size and position, because both compare taps with `_unmask->hole`.
    for (const SceneObject* part : {&tutorial._dark->object(), &tutorial._unmask->object(), &button.object()})
        Rect::Of(*part)->Fill(-400, -400, -400, -400);
    tutorial._button = &button.object().Add<CustomButton>();
    // This button is as large as the screen, so it shows no press animation and makes no sound.
    tutorial._button->_buttonAnimation = false;
    tutorial._button->_isSilent = true;

    auto& message = ui::Panel(root, "Message", {1080, 200});
    // Taps on the message must reach the button behind it.
    message.hittable = false;
    tutorial._message = Rect::Of(message.object());
    tutorial._label = &ui::Text<CustomRichText>(message, "Text", "", {.horizontal = Align::Middle});
    tutorial._label->autoSize = true;
    tutorial._label->maxSize = theme.heading;
    Rect::Of(tutorial._label->object())->Fill(48, 24, 48, 36);
    auto arrow = [](ui::Parent parent, const char* name, float size) -> Image& {
        auto& image = ui::Picture(parent, name, {size, size});
        // The background is transparent, so only the triangle is visible.
        image.sprite =
            Paint({.color = "#00000000", .textColor = "#F0B429", .text = "▼", .width = 96, .height = 96});
        image.color = Color(1);
        image.hittable = false;
        return image;
    };
    tutorial._messageArrow = &arrow(message, "Next", 40);
    // The arrow sits in the lower right corner of the message. The text above has a larger inset
    // at the bottom, 36 instead of 24, on the arrow's side.
    Rect::Of(tutorial._messageArrow->object())->AnchorAt({1, 0}, {1, 0}, {-16, 4});
    // The glyph's right edge is 24 units left of the arrow's centre. Half of the arrow is 20 wide,
    // so a gap of 4 remains.
    Rect::Of(parts::ButtonGlyph(*tutorial._messageArrow).object())
        ->AnchorAt({0.5f, 0.5f}, {1, 0.5f}, {-24, 0});
    // The anchor is the screen's upper left corner and the pivot is the centre, so a position
    // gives the distance from that corner to the middle of the arrow.
    auto& pointer = ui::Area(root, "Arrow").AnchorAt({0, 1}, {0.5f, 0.5f}, {0, 0});
    // Make `pointer` only as high as the visible part of the arrow's picture, so that the arrow is close to
    // the object that it points at.
    pointer.size = {96, 60};
    tutorial._arrow = &pointer.object().Add<TutorialArrow>();
    tutorial._arrow->_arrowRectTransform = &arrow(pointer, "Picture", 96).object();
});

static const AuthoredTemplate inputWindow("UI/InputWindow", [](SceneObject& root) {
    auto& popup = root.Add<InputWindow>();
    auto& rows = parts::PopupFrame(popup, {1080, 580});
    popup._input_field = &parts::PopupField(popup, rows, 960);
    // PopupField has already created the placeholder, so only its text is set here.
    parts::Localised(*popup._input_field->placeholder, "Menu", "PROFILE_NAME_CHANGE_INPUT_TEXT");
    popup._warning_label = &ui::Text(
        rows, "Warning", "", {.size = theme.small, .color = theme.faint, .horizontal = Align::Middle});
    // The warning keeps its 60 units while it is empty, so the field above doesn't move when a
    // text appears.
    ui::Sized(*popup._warning_label, {-1, 60});
});
