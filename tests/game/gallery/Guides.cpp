/*
 * Takes pictures of the parts that explain things or ask for text: tips, the input window, the
 * text field, the pause screen of the demo and the tutorial mask. They are built straight in the
 * gallery, without a player or a menu. Most exhibits take several pictures, changing the same
 * object in between, so the order of the calls decides what each one shows.
 */
#include "engine/input/Input.h"
#include "game/ui/InputWindow.h"
#include "game/ui/TipsType.h"
#include "game/ui/TipsWindow.h"
#include "game/ui/TutorialMaskOrganizer.h"
#include "tests/support/Gallery.h"
#include "tests/support/MasterContent.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

// The enum's value is also the id of the group in TipsMaster, so any type that has rows there can
// be shown.
static TipsWindow& ShowTips(Gallery& gallery, TipsType about) {
    UseMasterContent({"TipsMaster"});
    auto& window = gallery.AddWindow<TipsWindow>("UI/TutorialTips");
    TipsWindowInitData data;
    data.tips_group_id = int(about);
    data.connect = false;
    window.Initialize(data);
    return window;
}

static const Exhibit tips("tips", [](Gallery& gallery) {
    auto& window = ShowTips(gallery, TipsType::TeamConflictMenu);
    gallery.Take("first");
    gallery.game.fingers.Click(*window._next_button);
    gallery.Take("last");
});

static const Exhibit picturedTips("tips-with-picture", [](Gallery& gallery) {
    ShowTips(gallery, TipsType::MainStoryMenu);
    gallery.Take("");
});

static const Exhibit inputs("input-window", [](Gallery& gallery) {
    auto& window = gallery.AddWindow<InputWindow>("UI/InputWindow");
    window.Initialize({"PROFILE_NAME_CHANGE", "PROFILE_NAME_CHANGE_TEXT", "PROFILE_WARNING_TEXT", "さくら"});
    // Start the question but don't wait for its answer, because nobody gives one here and the
    // exhibit would hang.
    AskOnce(&window).Forget();
    gallery.Take("now");
    window._input_field->SetText("");
    gallery.Take("empty");
});

static const Exhibit fields("text-field", [](Gallery& gallery) {
    auto& field = ui::Field(*gallery.column, "Field", "");
    gallery.game.StepFrames(2);
    field.SetText("さくら");
    field.OnSubmit();
    gallery.Take("selected");
    field.Press(EditKey::Left);
    field.Compose("はるのひの", 2);
    gallery.Take("composed");
    // End the composition first, so that its unfinished text doesn't mix with the new one.
    field.Compose("", 0);
    // Much longer than the earlier text, to show how the field treats text that may not fit.
    field.SetText("とてもながいなまえのついた、はるのひのさくらもち");
    field.Press(EditKey::SelectAll);
    gallery.Take("long");
});

static const Exhibit pauses("demo-pause", [](Gallery& gallery) { gallery.AddScreen("DemoPaused"); });

static const Exhibit tutorials("tutorial", [](Gallery& gallery) {
    auto& button = ui::PushButton<CustomButton>(*gallery.column, "Upgrade", "強化する", ui::ButtonKind::Main);
    auto& organizer = gallery.column->object().Add<TutorialMaskOrganizer>();
    TutorialMaskOrganizer::TutorialStepData welcome{._isButton = true,
                                                    ._isShowText = true,
                                                    ._text =
                                                        "キャラクター強化のメニューです。\n経験値を使って、"
                                                        "キャラクターのレベルを上げられます。"};
    // The steps are copies, so each one lists only what differs from the step before. This one has
    // no button of its own and points at the upgrade button with a downward arrow.
    auto use = welcome;
    use._isButton = false;
    use._text = "「強化する」を押してみましょう。";
    use._isShowUnmask = use._arrowEnabled = use._arrowIsDown = true;
    use._unmask = Rect::Of(button.object());
    // The tutorial's last step dims the whole screen except for this round picture.
    auto& sign =
        ui::Picture(ui::Panel(*gallery.column, "Sign", {300, 200}), "Picture", {160, 160},
                    Paint({.color = "#F0B429", .text = "★", .width = 160, .height = 160, .radius = 80}));
    // Keeps the arrow and the unmasking from `use`, and changes only the text and the lit area.
    auto look = use;
    look._text = "形のあるものも、そのままの形で光ります。";
    look._unmask = Rect::Of(sign.object());
    // Open shows the first of these four steps, and each NextStep moves on by one. The third call
    // therefore returns to the welcome text.
    organizer._tutorialMaskDataList = {{"upgrade", {welcome, use, look, welcome}}};
    organizer.Open("upgrade", gallery.column->object().Parent());
    gallery.Take("welcome");
    organizer.NextStep();
    gallery.Take("use");
    organizer.NextStep();
    gallery.Take("picture");
    organizer.NextStep();
    // Without a gamepad and after a key press, the keyboard is the device in use, so the last
    // picture shows the step for keyboard players.
    Input::ConnectGamepad(false);
    PressKey(gallery.game, "<Keyboard>/w");
    gallery.Take("keyboard");
});
