/*
 * Registers the looks of the title screen's menu and of its pop-ups for downloading, recovering,
 * deleting and linking data. Most of the pop-ups ask a question and share TitleQuestionLook, which
 * builds the window, fills in the component's fields and chooses the buttons according to a
 * QuestionLook. LinkFieldsLook continues in the column which that function returns and adds two
 * input fields. The pop-up about restoring data and the menu build their windows directly.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/input/ControllerElements.h"
#include "game/input/PageCursor.h"
#include "game/title/DataLinkPopups.h"
#include "game/title/Title2Menu.h"

using namespace solvane;

// The defaults give two answers, each with its own gamepad button, in a window that fits its text.
// Keep the order of the fields, as the templates below name them in initialisers, which C++
// accepts only in the order of declaration.
struct QuestionLook {
    // Whether the pop-up has a third button.
    bool offersMore = false;
    // Whether the gamepad moves a cursor between the answers. Otherwise each answer has its own gamepad
    // button.
    bool walked = false;
    // Before deleting or overwriting data, the game asks the player twice, in two pop-ups.
    bool isFirstOfTwo = false;
    // This also gives the "OK" button the look of a dangerous action.
    bool isSecondOfTwo = false;
};
// Returns the column with the text, so that the caller can add more below.
static LayoutGroup& TitleQuestionLook(TitleQuestionPopup& popup, QuestionLook look = {}) {
    // If the player is asked twice, give both pop-ups the same height. The second pop-up has "Cancel" where
    // the first has "OK", so that an accidental double tap on "OK" cancels.
    constexpr float pairHeight = 700;
    const bool isPaired = look.isFirstOfTwo || look.isSecondOfTwo;
    auto [background, rows, animation] =
        parts::Window(popup.object(), {look.offersMore ? 1400.0f : 1240.0f, isPaired ? pairHeight : 0});
    // The window got a height of 0 above, so its height has to come from its content. The windows
    // of a pair keep their 700.
    if (!isPaired) parts::FitHeight(animation);
    popup._animationPlayer = &animation;
    popup._backgroundButton = &background;
    popup._titleLabel = &parts::Title(rows);
    // This column grows. In a pair's fixed height it takes the spare room, and the warning and the
    // buttons stay at the lower end. Whatever a caller adds to it appears between the body and the
    // warning.
    auto& middle =
        ui::Column(rows, "Middle", {.padding = {0, 28}, .along = Align::Middle, .stretch = true, .grow = 1});
    popup._bodyLabel = &ui::Text(middle, "Body", "", {.horizontal = Align::Middle});
    popup._warningLabel = &ui::Text(
        rows, "Warning", "", {.size = theme.small, .color = theme.warning, .horizontal = Align::Middle});
    auto& buttons = parts::Buttons(rows);
    // The row shows the buttons in the order in which they are made: normally "Cancel", then the
    // third button if there is one, then "OK". Here "OK" comes first, which leaves the last place
    // to "Cancel" as long as there is no third button.
    if (look.isSecondOfTwo)
        popup._okButton = &ui::PushButton<CustomButton>(buttons, "Ok", "", ui::ButtonKind::Danger);
    popup._canselButton = &ui::PushButton<CustomButton>(buttons, "Cancel", "");
    if (look.offersMore) popup._otherButton = &ui::PushButton<CustomButton>(buttons, "Other", "");
    if (!look.isSecondOfTwo)
        popup._okButton = &ui::PushButton<CustomButton>(buttons, "Ok", "", ui::ButtonKind::Main);
    // "Cancel" has its own gamepad button in every question. In the second pop-up of a pair the
    // cursor can reach it, too, so that "OK" isn't the only answer to stop at.
    parts::ButtonGlyph(*popup._canselButton);
    if (look.isSecondOfTwo) parts::ButtonCursor(*popup._canselButton, theme.radius);
    for (auto& button : {popup._otherButton, popup._okButton}) {
        // Without `offersMore` there is no third button, and its reference is null.
        if (!button) continue;
        if (look.walked)
            parts::ButtonCursor(*button, theme.radius);
        else
            parts::ButtonGlyph(*button);
    }
    return middle;
}

static const AuthoredTemplate batchDownload("Title/Popup/BatchDownloadPopup2", [](SceneObject& root) {
    TitleQuestionLook(root.Add<BatchDownloadPopup2>());
});
static const AuthoredTemplate dataRecovery("Title/Popup/DataRecoveryPopup2", [](SceneObject& root) {
    TitleQuestionLook(root.Add<DataRecoveryPopup2>());
});
static const AuthoredTemplate dataDelete("Title/Popup/UserDataDeletePopup2", [](SceneObject& root) {
    TitleQuestionLook(root.Add<UserDataDeletePopup2>(), {.isFirstOfTwo = true});
});
// Forms a pair with UserDataDeletePopup2, so their flags must change together.
static const AuthoredTemplate
    dataDeleteFinal("Title/Popup/UserDataDeleteFinalConfirmationPopup2", [](SceneObject& root) {
        TitleQuestionLook(root.Add<UserDataDeleteFinalConfirmationPopup2>(),
                          {.walked = true, .isSecondOfTwo = true});
    });

static const AuthoredTemplate dataLink("Title/Popup/DataLinkPopup2", [](SceneObject& root) {
    TitleQuestionLook(root.Add<DataLinkPopup2>(), {.offersMore = true});
});
// The cursor moves between the third button and "OK", while "Cancel" keeps its gamepad button.
static const AuthoredTemplate dataLinkSelect("Title/Popup/DataLinkSelectPopup2", [](SceneObject& root) {
    TitleQuestionLook(root.Add<DataLinkSelectPopup2>(), {.offersMore = true, .walked = true});
});
static const AuthoredTemplate dataLinkMethod("Title/Popup/DataLinkMethodPopup2", [](SceneObject& root) {
    TitleQuestionLook(root.Add<DataLinkMethodPopup2>(), {.offersMore = true});
});
static const AuthoredTemplate dataLinkCheck("Title/Popup/DataLinkCheckPopup", [](SceneObject& root) {
    TitleQuestionLook(root.Add<DataLinkCheckPopup>(), {.isFirstOfTwo = true});
});
// Forms a pair with DataLinkCheckPopup, in the same way as the two pop-ups for deleting data.
static const AuthoredTemplate
    dataLinkOverwrite("Title/Popup/DataLinkOverwriteCheckPopup2", [](SceneObject& root) {
        TitleQuestionLook(root.Add<DataLinkOverwriteCheckPopup2>(), {.walked = true, .isSecondOfTwo = true});
    });
static const AuthoredTemplate dataLinkRescission("Title/Popup/DataLinkRescissionPopup",
                                                 [](SceneObject& root) {
                                                     TitleQuestionLook(root.Add<DataLinkRescissionPopup>());
                                                 });

// Adds an input field at which the gamepad's cursor can stop. The column stretches its children,
// so the field is in a row of its own, which keeps it 640 wide and in the middle.
static TextInput& WalkedField(LayoutGroup& rows, const char* name) {
    auto& field = ui::Field(ui::Row(rows, "Line", {.along = Align::Middle}), name, "", 640);
    auto& element = field.object().Add<Controller>();
    element.InputField = &field;
    element.ParentCursor = &parts::CursorFrame(field, theme.radius);
    return field;
}

// Adds the first field, the second text and the second field below the body, in this order.
// Neither caller sets `walked`, so the answers keep their gamepad buttons and the cursor serves
// the fields.
static void LinkFieldsLook(DataLinkFieldsPopup& popup, QuestionLook look = {}) {
    auto& rows = TitleQuestionLook(popup, look);
    popup._input1Field = &WalkedField(rows, "Input1");
    popup._body2Label = &ui::Text(rows, "Body2", "", {.horizontal = Align::Middle});
    popup._input2Field = &WalkedField(rows, "Input2");
}

static const AuthoredTemplate dataLinkInput("Title/Popup/DataLinkInputPopup2", [](SceneObject& root) {
    LinkFieldsLook(root.Add<DataLinkInputPopup2>());
});
static const AuthoredTemplate
    dataLinkPassword("Title/Popup/DataLinkPasswordSettingPopup2", [](SceneObject& root) {
        LinkFieldsLook(root.Add<DataLinkPasswordSettingPopup2>(), {.offersMore = true});
    });

// A message without an answer: the component gets no button, not even the background's, so the
// player has nothing to close it with. The two spacers share the free height, which keeps the body
// in the middle between them.
static const AuthoredTemplate dataRestoring("Title/Popup/DataRestoring", [](SceneObject& root) {
    auto& popup = root.Add<DataRestoringPopup>();
    auto [background, rows, animation] = parts::Window(root, {960, 360});
    popup._animationPlayer = &animation;
    popup._label1 = &parts::Title(rows);
    ui::Spacer(rows);
    popup._label2 = &ui::Text(rows, "Body", "", {.horizontal = Align::Middle});
    ui::Spacer(rows);
});

static const AuthoredTemplate titleMenu("Title/Title2Menu", [](SceneObject& root) {
    auto& menu = root.Add<Title2Menu>();
    auto [background, rows, animation] = parts::Window(root, {1500, 720});
    menu._animationPlayer = &animation;
    menu._backgroundButton = &background;
    parts::Title(rows).text = "メニュー";
    // Three cells fit side by side, as 3 * 430 + 2 * 28 = 1346. A fourth would need 1804, more
    // than the window's width of 1500.
    auto& grid = ui::Grid(rows, "Items", {430, 96}, {.spacing = 28, .padding = {6, 16}});
    ui::Sized(grid, {-1, 100}, 1);
    for (const Title2Menu::Item& item : Title2Menu::items) {
        auto& button = ui::PushButton<CustomButton>(grid, item.textKey, "");
        parts::ButtonCursor(button, theme.radius, 0);
        // The buttons are stored in the order of Title2Menu::items, so a button and its item have
        // the same index.
        menu.select_button_items.push_back(&button);
    }
    // The cursor wraps around within the grid only. The "Close" button is outside it and has its
    // own gamepad button instead.
    root.Add<PageCursor>().WrapAround(&grid.object(), PageCursor::WrapAxis::Both);
    menu._closeButton = &ui::PushButton<CustomButton>(parts::Buttons(rows), "Close", "");
    parts::ButtonGlyph(*menu._closeButton);
});
