/*
 * Checks pop-ups and the parts inside them with touch, mouse, keyboard and gamepad. `PopupScreen`
 * runs a whole game with an empty screen. A typical test makes a pop-up there from its template,
 * initializes it with data and a callback, opens it, presses something and compares what the
 * callback stored. Opening and closing take several frames, and an opening window blocks buttons,
 * so `Open` and `UntilClosed` wait. Other tests disturb these steps on purpose: they hide or
 * remove the screen, interrupt an animation or let a service fail.
 */
#include "engine/device/LocalDevice.h"
#include "engine/input/Input.h"
#include "engine/ui/Build.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SceneManager.h"
#include "game/core/SoundManager.h"
#include "game/data/master/ItemRows.h"
#include "game/data/SaveDataManager.h"
#include "game/input/PageCursor.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "game/menus/daily/SkipResultPopup.h"
#include "game/platform/TimeUtility.h"
#include "game/title/UserGuidePopup.h"
#include "game/ui/BannerList.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/EquipPopup.h"
#include "game/ui/EventBannerListCtrl.h"
#include "game/ui/FilterPopup.h"
#include "game/ui/InfoCheckWindow.h"
#include "game/ui/ItemReceiptPopup.h"
#include "game/ui/ItemSendWindow.h"
#include "game/ui/SkillPopup.h"
#include "game/ui/SortPopup.h"
#include "game/ui/SoundOptionPopup.h"
#include "game/ui/SuggestIcon.h"
#include "game/ui/WebCamera.h"
#include "game/ui/WebViewPopup.h"
#include "tests/support/Pad.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

// `game` is declared before `root` because the scene can be opened only once the game exists.
// `root` is the parent of what `Make` creates, so hiding or removing it affects the pop-ups too.
struct PopupScreen {
    Game game;
    SceneObject& root = ui::Screen(Scene::Open("test", nullptr), "Screen", 900).object();

    template <class T> T& Make(const char* key) {
        return AuthoredTemplate::Find(key)->Instantiate(root).GetRequired<T>();
    }
    // Returns once the opening is over. A test that acts during the opening calls the pop-up's own
    // Open instead.
    template <class T> void Open(T& popup) {
        popup.Open();
        REQUIRE(game.Until([&] { return !popup.IsOpening(); }));
        game.StepFrames(2);
    }
    void Click(const Behaviour& part) {
        game.fingers.Click(part);
        game.StepFrames(2);
    }
    // This only waits, so the closing must have been started before.
    void UntilClosed(const Behaviour& popup) {
        REQUIRE(game.Until([&] { return !popup.IsActive(); }));
    }
    // Holds the control for one frame and releases it for another, so that two calls in a row
    // count as two presses.
    void Press(std::string_view control) {
        Input::Set(control, 1);
        game.StepFrames(1);
        Input::Set(control, 0);
        game.StepFrames(1);
    }
};

// Creates toggles whose texts are their bit numbers.
FilterData Options(int group, int firstBit, int count) {
    // The bits are consecutive: Options(1, 9, 1) is group 1 with the single toggle "9" for bit 9.
    // `_index` starts at 0 in each group, but `_bitNum` goes on across groups.
    FilterData data{._index = group};
    for (int i = 0; i < count; ++i)
        data._toggleDatas.push_back(
            {._index = i, ._text = std::to_string(firstBit + i), ._bitNum = firstBit + i});
    return data;
}

// Finds a toggle only if the pop-up has a cell for it at the moment. Toggles without data are
// skipped, because their labels don't stand for an option.
ToggleItem& Shown(const Behaviour& popup, const std::string& text) {
    for (auto& item : popup.object().GetAllInChildren<ToggleItem>())
        if (item->isData() && item->_label->text == text) return *item;
    throw Error("there is no toggle {}", text);
}

// Bit 0 comes first, so {false, true} becomes "01".
std::string Bits(const std::vector<bool>& bits) {
    std::string text;
    for (bool bit : bits)
        text += bit ? '1' : '0';
    return text;
}

}

TEST_CASE("choices in a filter window take effect only when the player presses OK") {
    PopupScreen screen;
    auto& popup = screen.Make<FilterPopup>("UI/FilterPopup");
    std::string result;
    FilterPopupInitData data;
    // `_bitArray` was stored by an older version of the filter. Since then, option 7 was removed, and option
    // 9 was added.
    data._bitArray = {false, true, false, false, false, false, false, true};
    data._datas = {Options(0, 0, 7), Options(1, 9, 1)};
    data._onEndEvent = [&](const std::vector<bool>& bits) { result = Bits(bits); };
    popup.Initialize(data);
    // With three toggles in a row, the 7 options of the first group take three rows and the single
    // option of the second group takes one. These are the cells of size 32, and a space of 40 lies
    // between two rows.
    std::string sizes;
    for (int i = 0; i < popup.GetNumberOfCells(*popup._scroller); ++i)
        sizes += fmt::format("{} ", popup.GetCellViewSize(*popup._scroller, i));
    CHECK(sizes == "56 23 32 40 32 40 32 54 56 23 32 ");

    screen.Open(popup);
    CHECK_FALSE(Shown(popup, "1")._toggle->IsOn());
    screen.Click(*Shown(popup, "0")._toggle);
    screen.Click(*popup._cancelButton);
    screen.UntilClosed(popup);
    // Cancelling hands back the stored bits in their old length of 8, without the click on "0".
    CHECK(result == "01000001");

    popup.Initialize(data);
    screen.Open(popup);
    screen.Click(*Shown(popup, "0")._toggle);
    // A tap between two rows counts for the nearer toggle.
    const Rect& upper = *Rect::Of(Shown(popup, "1").object());
    screen.game.fingers.Click(upper.ToScreen() *
                              glm::vec3(upper.ActualSize().x / 2, upper.ActualSize().y + 15, 1));
    screen.Click(*popup._okButton);
    screen.UntilClosed(popup);
    // There are 10 bits now, because option 9 was added. Bit 7 is still set although no toggle
    // shows it, so a removed option keeps its stored value.
    CHECK(result == "1000000100");
}

TEST_CASE("a window that opens on a hidden screen doesn't block the buttons of other screens") {
    PopupScreen screen;
    auto& popup = screen.Make<SortPopup>("UI/SortPopup");
    // An opening window normally blocks the buttons until it is open. This one can't be seen yet,
    // so the buttons must stay enabled, and the opening must still come to an end once the screen
    // is shown.
    screen.root.SetActive(false);
    popup.Open();
    CHECK(CustomButton::InputEnabled());
    screen.root.SetActive(true);
    REQUIRE(screen.game.Until([&] { return !popup.IsOpening(); }));
    CHECK(CustomButton::InputEnabled());
}

TEST_CASE("if a screen is removed while a window is loading, the loading is cancelled without an error") {
    PopupScreen screen;
    const auto popup =
        CreatePopup<ItemReceiptPopup>("UI/ItemReceiptPopup", &screen.root, WindowInitDataBase());
    SceneObject::RemoveNow(&screen.root);
    REQUIRE(screen.game.Until([&] { return popup.IsDone(); }));
    // A cancelled task counts as done, and asking for its result throws.
    CHECK_THROWS_AS(popup.Result(), Cancelled);
}

TEST_CASE("a window can be closed even if the window's opening animation was interrupted") {
    PopupScreen screen;
    auto& popup = screen.Make<SortPopup>("UI/SortPopup");
    popup.Open();
    // "Out" replaces the opening animation before it has finished, and "In" is then played without
    // a new call of Open. The window must still leave its opening state, and Close must work
    // afterwards.
    popup._animationPlayer->Play("Out");
    screen.game.StepFrames(2);
    popup._animationPlayer->Play("In");
    CHECK(screen.game.Until([&] { return !popup.IsOpening(); }));
    popup.Close();
    screen.UntilClosed(popup);
}

TEST_CASE("a pop-up grows with its text up to the height of the screen") {
    for (const char* key : {"UI/CommonPopup_Small", "UI/CommonPopup", "UI/CommonPopup_Large"}) {
        CAPTURE(key);
        PopupScreen screen;
        auto& popup = screen.Make<CommonWindow>(key);
        // Returns the height of the window's frame for a text with this number of lines. It closes
        // the window again, so that the next call can open it with another text.
        const auto height = [&](int lines) {
            CommonWindowInitData data;
            data._bodyText = "line";
            for (int i = 1; i < lines; ++i)
                data._bodyText += "\nline";
            popup.Initialize(data);
            screen.Open(popup);
            const float frame = Rect::Of(popup._animationPlayer->object())->ActualSize().y;
            // The buttons stay inside the window.
            const Rect& button = *Rect::Of(popup._button2->object());
            // Screen y grows downwards, so the button's lower right corner must have a smaller y
            // than the lower edge of the frame, which is the middle plus half the height. `frame`
            // is in canvas units, and the canvas scale turns it into screen units.
            CHECK((button.ToScreen() * glm::vec3(button.ActualSize(), 1)).y <
                  Fingers::MiddleOf(popup._animationPlayer->object()).y +
                      frame / 2 * button.canvas()->Scale());
            popup.Close();
            screen.UntilClosed(popup);
            return frame;
        };
        const float one = height(1), three = height(3);
        CHECK(one < 420);
        // Two more lines add between 60 and 110, so a line takes at least 30. Sixty lines would
        // then need more than 1,700, but the height must stop at 900.
        CHECK(three - one > 60);
        CHECK(three - one < 110);
        CHECK(height(60) == 900);
    }
}

TEST_CASE("repeated or held presses don't confirm a pop-up that costs money") {
    PopupScreen screen;
    Input::ConnectGamepad(true, true);
    auto& popup = screen.Make<CommonWindow>("UI/CommonPopup");
    CommonWindowInitData data;
    data._ignoresHastyPresses = true;
    popup.Initialize(data);
    const char *enter = "<Keyboard>/enter", *south = "<Gamepad>/buttonSouth";
    // Turns a control into a function of "pressed or not", so that keys and the finger can go
    // through the same loop.
    const auto press_key = [](const char* key) { return [key](bool pressed) { Input::Set(key, pressed); }; };
    // Looks up the button's place at each call, because the button can move while the window
    // opens.
    const auto tap = [&](bool pressed) {
        Input::SetPointer({0, Fingers::MiddleOf(popup._button2->object()), pressed});
    };
    for (const std::function<void(bool)>& press :
         {std::function<void(bool)>(press_key(enter)), {press_key(south)}, {tap}}) {
        // Press repeatedly, or hold the button all the time.
        for (const int pause : {6, 0}) {
            // With a pause of 6, the input is released for 6 frames and pressed for the next 6,
            // over 300 frames. With a pause of 0, `frame % 12 >= 0` is true in each frame, so the
            // input is held for 120 frames.
            CAPTURE(pause);
            popup.Open();
            for (int frame = 0; frame < (pause > 0 ? 300 : 120); ++frame) {
                press(frame % 12 >= pause);
                screen.game.StepFrames(1);
            }
            press(false);
            screen.game.StepFrames(2);
            CHECK_FALSE(popup.IsClosing());
            // The button looks disabled as long as it ignores presses.
            CHECK_FALSE(popup._button2->IsUsable());
            // Once the window is open, a new press counts.
            REQUIRE(screen.game.Until([&] { return !popup.IsOpening(); }, 1));
            CHECK(popup._button2->IsUsable());
            // A single press and release, starting from a released input, is enough to close the
            // window.
            for (const bool pressed : {true, false}) {
                press(pressed);
                screen.game.StepFrames(1);
            }
            CHECK(popup.IsClosing());
            screen.UntilClosed(popup);
        }
    }
    // A player who walks while attacking holds a key all the time.
    Input::Set("<Keyboard>/w", 1);
    popup.Open();
    // A press takes 2 frames, so with a pause of 8 the presses are 10 frames apart, and 25 of them
    // keep the window in its opening state for 250 frames. A pause of 60 gives the window time to
    // open between two presses, so a later press closes it.
    const auto press_often = [&](int times, int pause) {
        for (int press = 0; press < times; ++press) {
            screen.Press(enter);
            screen.game.StepFrames(pause);
        }
    };
    press_often(25, 8);
    CHECK(popup.IsOpening());
    // If that key is stuck, or a thumb rests on the screen, the player can still press a button.
    press_often(3, 60);
    CHECK_FALSE(popup.IsActive());
}

TEST_CASE("if a window opens while the player is tapping repeatedly, the taps don't close the window") {
    PopupScreen screen;
    // Opens the window without waiting and clicks its closing button 30 times. The window is
    // removed at the end so that it can't cover the next one, and must not be used after this
    // call.
    const auto check = [&](WindowTransition& window, const CustomButton& close) {
        CAPTURE(window.object().name);
        window.Open();
        for (int i = 0; i < 30; ++i)
            screen.Click(close);
        CHECK(window.IsActive());
        CHECK_FALSE(window.IsClosing());
        SceneObject::RemoveNow(&window.object());
    };
    auto& presents = screen.Make<ItemSendWindow>("Home/ItemSendPopup");
    check(presents, *presents._window_button);
    auto& notices = screen.Make<InfoCheckWindow>("System/InfoCheckPopup");
    notices.Initialize(true);
    check(notices, *notices._button);
    auto& skipped = screen.Make<SkipResultPopup>(SkipResultPopup::address);
    skipped.Initialize(SkipResultPopupInitData());
    check(skipped, *skipped._button1);
}

TEST_CASE("a gamepad reaches every option of a filter") {
    PopupScreen screen;
    Input::ConnectGamepad(true);
    screen.game.StepFrames(2);
    auto& popup = screen.Make<FilterPopup>("UI/FilterPopup");
    std::string result;
    FilterPopupInitData data;
    // These are 47 options: three rows for bits 0 to 6, and 14 rows for bits 7 to 46. The last row
    // has only the toggle for bit 46.
    data._datas = {Options(0, 0, 7), Options(1, 7, 40)};
    data._onEndEvent = [&](const std::vector<bool>& bits) { result = Bits(bits); };
    popup.Initialize(data);
    screen.Open(popup);
    auto press = [&](std::initializer_list<const char*> controls) {
        for (const char* control : controls)
            screen.Press(control);
    };
    const char *up = "<Gamepad>/dpad/up", *down = "<Gamepad>/dpad/down", *right = "<Gamepad>/dpad/right",
               *toggle = "<Gamepad>/buttonWest";
    // The cursor stops at the end of each row and of the list. The third row has only one toggle, so the
    // cursor moves to that toggle from the third column.
    press({up, right, right, right, toggle, down, down, toggle});
    // 14 presses reach the last row, and the other 6 must leave the cursor there, on bit 46.
    for (int i = 0; i < 20; ++i)
        press({down});
    press({toggle, "<Gamepad>/buttonSouth"});
    screen.UntilClosed(popup);
    CHECK(result == "0010001" + std::string(39, '0') + "1");
    // A closed window must not stay registered for controller input.
    CHECK_FALSE(SolvaneActionsAssessor::instance()->GetCurrentControllerData());
}

TEST_CASE("after the mouse scrolls a filter window, the keyboard cursor is still on the same option") {
    PopupScreen screen;
    auto& popup = screen.Make<FilterPopup>("UI/FilterPopup");
    FilterPopupInitData data;
    data._datas = {Options(0, 0, 47)};
    popup.Initialize(data);
    screen.Open(popup);
    // Lists the options whose cursor is visible, each followed by a space, so a second cursor
    // would be noticed as well as a missing one.
    const auto focused = [&] {
        std::string shown;
        for (const auto& item : popup.object().GetAllInChildren<ToggleItem>())
            if (item->cursorParent->IsActive()) shown += item->_label->text + " ";
        return shown;
    };
    screen.Press("<Keyboard>/rightArrow");
    CHECK(focused() == "1 ");
    // Turning the mouse wheel over the list scrolls it down and hides the cursor.
    Input::SetPointer({-1, Fingers::MiddleOf(popup._scroller->object()), false, -3});
    screen.game.StepFrames(1);
    CHECK(popup._scroller->ScrollPosition() > 0);
    CHECK(focused().empty());
    // The first key after scrolling only brings the cursor back to option 1, and must not switch
    // that option on as well.
    screen.Press("<Keyboard>/k");
    CHECK(focused() == "1 ");
    CHECK_FALSE(Shown(popup, "1")._toggle->IsOn());
}

TEST_CASE("a newly selected sort order takes effect only when the player presses OK") {
    PopupScreen screen;
    auto& popup = screen.Make<SortPopup>("UI/SortPopup");
    int result = -1;
    SortPopupInitData data;
    for (int i = 0; i < 7; ++i)
        data._datas.push_back({._index = i, ._text = std::to_string(i), ._isOn = i == 2});
    data._onEndEvent = [&](int index) { result = index; };
    popup.Initialize(data);
    screen.Open(popup);
    // Seven options need three rows of three places. The two empty places get no toggle.
    CHECK(popup.GetNumberOfCells(*popup._scroller) == 3);
    CHECK(popup.object().GetAllInChildren<CustomToggle>().size() == 7);
    // The second click must not switch the option off again, because a sort order can only be
    // replaced by another one.
    screen.Click(*Shown(popup, "6")._toggle);
    screen.Click(*Shown(popup, "6")._toggle);
    CHECK(Shown(popup, "6")._toggle->IsOn());
    CHECK_FALSE(Shown(popup, "2")._toggle->IsOn());
    // Closing without OK reports order 2, which was selected at first, and not the clicked one.
    popup.Close();
    screen.UntilClosed(popup);
    CHECK(result == 2);

    // `keys` are pressed on the gamepad one after another, and `result` is the order that the
    // window must report.
    struct Row {
        std::vector<const char*> keys;
        int result;
    };
    // The cursor starts at the first sort order, and can't move to empty places. The west button selects the
    // order at the cursor, the south button presses OK, and the east button cancels.
    Pad pad(screen.game);
    // From order 0, right leads to 1 and down to 4. The place below 4 is empty, so a second down
    // changes nothing. Moving the cursor without pressing the west button keeps order 2, and so
    // does cancelling after a selection.
    for (const auto& [keys, chosen] :
         {Row{{"buttonSouth"}, 2},
          {{"buttonWest", "buttonSouth"}, 0},
          {{"dpad/right", "dpad/down", "buttonWest", "buttonSouth"}, 4},
          {{"dpad/right", "dpad/down", "dpad/down", "buttonWest", "buttonSouth"}, 4},
          {{"dpad/right", "buttonSouth"}, 2},
          {{"buttonWest", "buttonEast"}, 2}}) {
        popup.Initialize(data);
        screen.Open(popup);
        for (const char* key : keys)
            pad.Press(key);
        screen.UntilClosed(popup);
        CHECK(result == chosen);
    }
}

TEST_CASE("volume changes are heard and saved at once, and unmuting restores the previous volume") {
    PopupScreen screen;
    auto& popup = screen.Make<SoundOptionPopup>("Adventure/SoundPopup");
    // This refers to the player's own data, so it shows what the pop-up writes and also what Load
    // brings back later.
    auto& stored = GameDataAccessor::instance()->system->sound_data.volume;
    // An older version saved only three volumes.
    stored.resize(3);
    stored[0].volume_value = 3;
    auto heard = [](int category) {
        return SoundManager::instance()->GetCategoryVolume(SoundManager::VolumeCategory(category));
    };
    CommonWindowInitData data;
    int answer = -1;
    data._selectButtonEvent = [&](int button) { answer = button; };
    popup.Initialize(data);
    screen.Open(popup);
    // The pop-up has added the missing fourth entry, so `stored[3]` can be used below.
    REQUIRE(stored.size() == 4);
    auto& volumes = *popup.volumes;
    // Compares the picture on the mute button with the one that the icon keeps for this state.
    const auto shows = [&](int category, VolumeIcon::State state) {
        const VolumeIcon& icon = *volumes._volume_icon[size_t(category)];
        return icon._volume_button->object().GetRequired<Image>().sprite.picture ==
               icon._volume_icons[size_t(state)].picture;
    };
    CHECK(shows(0, VolumeIcon::State::Small));
    // The fraction is cut off, not rounded, so 7.6 becomes 7. A stored volume of 7 is heard as
    // 0.7.
    volumes.SetSoundVolume(1, 7.6f, false, false);
    CHECK(stored[1].volume_value == 7);
    CHECK(volumes._volume_text[1]->text == "7");
    CHECK(heard(1) == doctest::Approx(0.7));

    // Muting silences the category but keeps its volume of 7 in the data, so that unmuting can
    // restore it.
    screen.Click(*volumes._volume_icon[1]->_volume_button);
    CHECK(stored[1].is_mute);
    CHECK(heard(1) == 0);
    CHECK_FALSE(volumes._volume_slider[1]->IsUsable());
    // Empty the data in memory and load it again. The muting is still there, so the click alone
    // has saved it while the pop-up is open.
    GameDataAccessor::instance()->system->sound_data = {};
    SaveDataManager::instance()->Load();
    CHECK(stored[1].is_mute);
    CHECK(stored[1].volume_value == 7);
    // After unmuting, the button shows the volume again, even if the category was muted when the pop-up
    // opened.
    popup.Initialize(data);
    screen.Click(*volumes._volume_icon[1]->_volume_button);
    CHECK(heard(1) == doctest::Approx(0.7));
    CHECK(shows(1, VolumeIcon::State::Middle));

    // The cursor starts at the mute button that was touched last. Up and right lead to the first slider,
    // where right raises the volume.
    Input::ConnectGamepad(true);
    screen.game.StepFrames(2);
    // Up leads from the mute button of category 1 to that of category 0. The first press of right
    // leads to its slider, and the second raises the volume from 3 to 4.
    screen.Press("<Gamepad>/dpad/up");
    screen.Press("<Gamepad>/dpad/right");
    screen.Press("<Gamepad>/dpad/right");
    CHECK(stored[0].volume_value == 4);
    // Three presses lead from the first slider to that of category 3, and the fourth goes one
    // place further down. That is why a press of up leads back to this slider below.
    for (int i = 0; i < 4; ++i)
        screen.Press("<Gamepad>/dpad/down");
    screen.Press("<Gamepad>/dpad/right");
    CHECK(stored[3].volume_value == 10);
    // If a category is muted by touch while the cursor is on its slider, the cursor moves to the mute button.
    const auto& muted = volumes._volume_icon[3]->_volume_button;
    screen.Press("<Gamepad>/dpad/up");
    CHECK(popup.object().GetRequired<PageCursor>().Focused() == &volumes._volume_slider[3]->object());
    screen.Click(*muted);
    screen.game.StepFrames(10);
    CHECK(popup.object().GetRequired<PageCursor>().Focused() == &muted->object());
    screen.Click(*muted);
    // In this pop-up `_button2` sets the volume of category 0 from 4 back to 10 and leaves the
    // window open. The east button closes it and reports button 0.
    screen.Click(*popup._button2);
    CHECK(stored[0].volume_value == 10);
    CHECK(popup.IsActive());
    screen.Press("<Gamepad>/buttonEast");
    screen.UntilClosed(popup);
    CHECK(answer == 0);
}

TEST_CASE("the skill pop-up and the equipment pop-up close by a tap or the back key") {
    PopupScreen screen;
    UseMasterContent({"SkillSetMaster", "SkillMaster", "AbilityMaster", "SkillEffectGroupMaster",
                      "AbilityEffectGroupMaster", "EquipMaster", "StatusEffectMaster"});
    SetMasterRows("ExtraAbilityMaster",
                  "extraAbilityId,effectType,minValue,maxValue\n1,1,200,700\n2,2,200,700\n");
    auto& skill = screen.Make<SkillPopup>("UI/SkillPopup");
    int closed = 0;
    skill.Initialize({.finishCloseEvent = [&] { ++closed; }});
    // SetData is a task that can take several frames, so it is run to its end before the labels
    // are read.
    screen.game.Run(skill.SetData(SkillParameter{10029, 3}));
    CHECK(skill._popupTitleLabel->text == "アビリティ");
    CHECK(skill._skillTextLabel->text ==
          "戦闘中、体力が50%以上のとき、自分の与えるダメージが17%アップする。");
    CHECK(skill._skillSprite->sprite);
    // A tap does nothing while the pop-up is still opening.
    skill.Open();
    skill.SetController("Test");
    // This point is near the corner of the screen. The same tap closes the pop-up once the pop-up
    // is open.
    screen.game.fingers.Click({20, 20});
    CHECK(skill.IsOpening());
    screen.Open(skill);
    screen.game.fingers.Click({20, 20});
    screen.UntilClosed(skill);
    CHECK(closed == 1);
    // Remove the callback that counts in `closed`.
    skill.Initialize({});
    // If the pop-up is hidden while it opens, the buttons must not stay blocked.
    skill.Open();
    CHECK_FALSE(CustomButton::InputEnabled());
    skill.object().SetActive(false);
    CHECK(CustomButton::InputEnabled());
    // A pop-up that was hidden while opening can be opened again. `closed` stays at 1, because the
    // callback has been removed.
    screen.Open(skill);
    screen.game.fingers.Click({20, 20});
    screen.UntilClosed(skill);
    CHECK(closed == 1);

    EquipParameter equip;
    equip.instance_id = 77;
    equip.equip_id = 102001;
    GameDataAccessor::instance()->system->equipments = {equip};
    auto& popup = screen.Make<EquipPopup>("UI/EquipPopup");
    popup.Initialize();
    // SetData looks for the `instance_id`, not for the `equip_id`. The player has no equipment
    // with the number 78, so the second call leaves the text of 77 in place.
    popup.SetData(77);
    std::string text = popup._equipTextLabel->text;
    CHECK_FALSE(text.empty());
    popup.SetData(78);
    CHECK(popup._equipTextLabel->text == text);
    screen.Open(popup);
    // The key isn't released, since pressing it is enough to close the pop-up.
    Input::Set("<Keyboard>/escape", 1);
    screen.UntilClosed(popup);
}

TEST_CASE("a prompt's icon appears after a short delay, unless the prompt has ended by then") {
    PopupScreen screen;
    auto& check = screen.Make<CheckIcon>("UI/Suggest/CheckIcon");
    auto& left = screen.Make<CheckIcon>("UI/Suggest/CheckIcon");
    auto& talk = screen.Make<TalkIcon>("UI/Suggest/TalkIcon");
    CHECK_FALSE(check.IsActive());
    CHECK(talk.IsActive());
    // `left` is closed before its delay is over, so it must not appear later, while `check`
    // appears within 12 frames. The icon for talking is visible at once.
    left.Close();
    screen.game.StepFrames(12);
    CHECK(check.IsActive());
    CHECK_FALSE(left.IsActive());
    CHECK(screen.game.Until([&] { return check.label->text == "調べる"; }));
    // Set the second text while the table of the first text is still loading. The first text must not replace
    // the second text later.
    check.SetText("QuestNotice", "NOTICE_MAIN");
    check.SetText("FieldSystem", "ENTER");
    screen.game.StepFrames(20);
    CHECK(check.label->text == "入る");

    auto& timer = screen.Make<CoolDownIcon>("UI/Suggest/CoolDownIcon");
    // The end time is in milliseconds. The extra 500 keep the remaining time away from the change
    // of a second, so the expected text is visible long enough to be found.
    auto shows = [&](int seconds, std::string_view text) {
        timer.SetTimer(GameDataAccessor::instance()->system->GetNowTime() + seconds * 1000 + 500);
        return screen.game.Until([&] { return timer._timerText->text == text; }, 3);
    };
    // 3,723 seconds are 1 hour, 2 minutes and 3 seconds. Whole days are dropped, so 25 hours are
    // shown as 1 hour, and a time in the past is shown as zero.
    CHECK(shows(3723, "あと 01:02:03"));
    CHECK(shows(25 * 3600, "あと 01:00:00"));
    CHECK(shows(-5, "あと 00:00:00"));
}

TEST_CASE("the game shows the phone camera's picture only if the camera is available") {
    PopupScreen screen;
    auto& frame = ui::Area(screen.root, "Frame");
    auto& image = ui::Fill(frame, "Picture", Color(1));
    auto& camera = frame.object().Add<WebCamera>();
    camera._rawImage = &image;
    camera._rawImageParentRT = &frame;
    CHECK(screen.game.Run(camera.StartCamera()));
    CHECK(image.sprite);
    CHECK(frame.transform().LocalScale().x == 1);
    // After the change the frame has a horizontal scale of -1, which mirrors the picture.
    camera.ChangeCamera();
    CHECK(screen.game.Until([&] { return frame.transform().LocalScale().x == -1; }));
    camera.EndCamera();
    // If the answer never comes, StartCamera must still finish, return false and leave the picture
    // hidden.
    ServiceStubs::Set("camera", Outcome::NeverAnswer);
    CHECK_FALSE(screen.game.Run(camera.StartCamera()));
    CHECK_FALSE(image.IsActive());
    DeviceCamera::SetAll({});
    CHECK_FALSE(screen.game.Run(camera.StartCamera()));
}

TEST_CASE("an event's banner list omits outdated banners and banners for unavailable gachas") {
    PopupScreen screen;
    NewPlayer(screen.game);
    GameDataAccessor::instance()->system->res_login_utc_time = SystemUtility::GetUnixTime();
    auto& list = screen.Make<BannerList>("UI/Common/BannerList");
    auto& banners = list.object().Add<EventBannerListCtrl>();
    banners._bannerList = &list;
    banners._popupParent = &screen.root;
    // The expected order is 2, 4, 1, 7: banners 4 and 1 have the same priority, but 4 opened
    // later. Banner 3 leads to a gacha that isn't available, banner 6 was open for one day only,
    // and banner 5 isn't listed either.
    SetMasterRows("BannerMaster",
                  "bannerId,bannerImageId,transitionType,transitionValue,transitionUrl,priority,openDate,"
                  "closeDate,eventQuestId\n"
                  "1,Banner,Url,0,/{0}/a,2,2026-01-01 00:00:00,2036-01-01 00:00:00,5\n"
                  "2,Banner,Gacha,1,,1,2026-01-01 00:00:00,2036-01-01 00:00:00,5\n"
                  "3,Banner,Gacha,999,,1,2026-01-01 00:00:00,2036-01-01 00:00:00,5\n"
                  "4,Banner,Help,0,,2,2026-02-01 00:00:00,2036-01-01 00:00:00,5\n"
                  "5,Banner,Event,0,,0,2026-01-01 00:00:00,2036-01-01 00:00:00,5\n"
                  "6,Banner,Url,0,,0,2026-01-01 00:00:00,2026-01-02 00:00:00,5\n"
                  "7,Banner,Info,0,bugs,3,2026-01-01 00:00:00,2036-01-01 00:00:00,5\n");
    std::string chosen;
    banners.Initialize(5,
                       [&](const BannerMasterData& banner) { chosen += std::to_string(banner.banner_id); });
    // Try until the banners have loaded: no banner can be chosen before.
    REQUIRE(screen.game.Until([&] {
        // Without a banner this call chooses nothing, so the loop ends with exactly one number in
        // `chosen`.
        list.SelectController();
        return !chosen.empty();
    }));
    screen.game.StepFrames(2);
    CHECK(chosen == "2");
    // The banners are sorted by priority, and then from the newest to the oldest.
    for (int i : {1, 2, 3}) {
        Input::RemovePointer(0);
        screen.Click(*list._rightButton);
        screen.game.StepFrames(40);
        list.SelectController();
        // In the second round the list is at banner 1, whose type is Url. Its action opens a
        // window that asks the player first, and `over` becomes true when the action has ended.
        if (i != 2) continue;
        bool over = false;
        banners.ExecuteBannerAction([&] { over = true; });
        auto& ask = screen.game.WaitForWindow<CommonWindow>();
        screen.Click(*ask._button2);
        REQUIRE(screen.game.Until([&] { return over; }));
    }
    CHECK(chosen == "2417");
    // No row belongs to event quest 6, so the list hides itself.
    banners.Initialize(6, {});
    CHECK(screen.game.Until([&] { return !list.IsActive(); }));
}

TEST_CASE("if a web page can't be loaded, an error message is shown instead of the page") {
    PopupScreen screen;
    auto& popup = screen.Make<WebViewPopup>("UI/WebViewPopup");
    popup.Open(WebViewPopup::WebID::License);
    const auto& view = *popup._web_view;
    // The page must also be enabled, so the right text in a hidden page doesn't count.
    const auto shows = [&](const std::string& text) {
        return screen.game.Until([&] { return view.page->text == text && view.page->Enabled(); }, 10);
    };
    REQUIRE(screen.game.Until([&] { return !view.page->text.empty(); }));
    const std::string licence = view.page->text;
    // The second round checks that the pop-up can fail and recover more than once.
    for (int time = 0; time < 2; ++time) {
        ServiceStubs::Set("webview", Outcome::Fail);
        popup._web_view->LoadURL(WebViewPopup::GetURL(WebViewPopup::WebID::License).url);
        CHECK(shows(LocalizeManager::instance()->GetLocalizedString("Menu", "WEB_PAGE_FAILED")));
        CHECK_FALSE(view.LoadingSpinner->IsActive());
        ServiceStubs::Set("webview", Outcome::Succeed);
        // While the message is shown, escape leads back to the page instead of closing the pop-up,
        // so the service has to work again before the press. With the page visible, the next
        // escape closes the pop-up.
        screen.Press("<Keyboard>/escape");
        CHECK(shows(licence));
    }
    screen.Press("<Keyboard>/escape");
    CHECK(screen.game.Until([&] { return !popup._common_window->IsActive(); }));
}

TEST_CASE("the user guide's button for deleting the account first asks the player for confirmation") {
    PopupScreen screen;
    NewPlayer(screen.game);
    auto& guide = screen.Make<UserGuidePopup>("UI/UserGuidePopup");
    guide.Initialize();
    screen.Open(guide);
    screen.Click(*guide._termsOfUseButton);
    // The page is shown inside a common window, and the parent object of that window carries the
    // `WebViewPopup`.
    auto& page = *screen.game.WaitForWindow<CommonWindow>().object().Parent()->Get<WebViewPopup>();
    CHECK(screen.game.Until([&] { return !page._web_view->page->text.empty(); }));
    // Escape stays down until the page is gone. The guide underneath must not react to the same
    // press, so it is still active afterwards.
    Input::Set("<Keyboard>/escape", 1);
    REQUIRE(screen.game.Until([] { return !Game::Find<WebViewPopup>(); }));
    CHECK(guide.IsActive());
    Input::Set("<Keyboard>/escape", 0);
    screen.game.StepFrames(2);

    // Opens the confirmation window anew for each attempt, because the first attempt is cancelled
    // and its window disappears.
    auto ask = [&]() -> AccountDeletePopup& {
        screen.Click(*guide._requestAccountDeleteButton);
        return screen.game.WaitForWindow<AccountDeletePopup>();
    };
    screen.Click(*ask()._canselButton);
    REQUIRE(screen.game.Until([] { return !Game::Find<AccountDeletePopup>(); }));
    auto& popup = ask();
    // As long as the toggle is off, OK must do nothing. The 20 frames leave time for a closing
    // that shouldn't happen.
    screen.Click(*popup._okButton);
    screen.game.StepFrames(20);
    CHECK(popup.IsActive());
    screen.Click(*popup._toggle);
    screen.Click(*popup._okButton);
    auto& told = screen.game.WaitForWindow<CommonWindow>();
    // The last window offers a single button, which leads back to the scene TITLE2.
    CHECK_FALSE(told._button1->IsActive());
    screen.Click(*told._button2);
    CHECK(screen.game.Until([] {
        return SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_ ==
               SceneManager::Scene::TITLE2;
    }));
}
