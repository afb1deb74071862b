/*
 * Tests the pop-up with the settings of a new room: what it saves, how the keyboard leads through
 * it and where a gamepad moves the cursor. Room loads the texts and provides a bare screen, and
 * its Open creates a new pop-up there. Ask returns an answer that is done once the player has
 * decided, so the tests call it before they press a button or key that ends the dialog.
 */
#include "game/multiplayer/menus/RoomPopups.h"
#include "engine/input/Input.h"
#include "engine/ui/Build.h"
#include "game/core/LocalizeManager.h"
#include "game/data/SaveDataManager.h"
#include "game/input/PageCursor.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/CustomToggle.h"
#include "tests/support/Doctest.h"
#include "tests/support/Pad.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

struct Room : Game {
    const Ref<SceneObject> screen = &ui::Screen(Scene::Open("test", nullptr), "Screen", 900).object();

    Room() { Run(LocalizeManager::instance()->LoadStringTableAsync("Multiplay")); }
    // Run waits until the pop-up has been created, and WaitForWindow until it is shown. A test can
    // call this repeatedly, after the previous pop-up has been answered.
    MultiplayConditionSetting& Open() {
        auto popup = Run(CreatePopup<MultiplayConditionSetting>(MultiplayConditionSetting::address, screen,
                                                                WindowInitDataBase()));
        popup->Open();
        return WaitForWindow<MultiplayConditionSetting>();
    }
};

}

TEST_CASE("the settings of a new room are remembered if the player has chosen to keep them") {
    Room game;
    struct Case {
        const char* power;
        const char* password;
        bool keepsPower, keepsPassword, decides;
        int terms;
        MultiplayRoomSetting kept;
    };
    const MultiplayRoomSetting both = {true, 12000, true, "0417"};
    // The cases share one game and build on each other, so their order matters. The third is
    // cancelled and must leave the 12000 and "0417" of the second untouched. The fourth keeps the
    // power of 500 but not the password, which is therefore saved as empty with its flag off. In
    // the last, an empty power field counts as 0 and is kept as such.
    for (const Case& c : {Case{"", "", false, false, true, 0, {}},
                          {"12000", "0417", true, true, true, 12000, both},
                          {"500", "1", false, false, false, 500, both},
                          {"500", "", true, false, true, 500, {true, 500, false, ""}},
                          {"", "99", true, true, true, 0, {true, 0, true, "99"}}}) {
        CAPTURE(c.power);
        auto& popup = game.Open();
        // The pop-up can open with a remembered power, such as 12000 in the third case, so the
        // field is emptied before anything is typed.
        popup.terms_input_field->SetText("");
        popup.terms_input_field->Type(c.power);
        popup.passward_input_field->SetText(c.password);
        popup.terms_use_next->SetOn(c.keepsPower);
        popup.passward_use_next->SetOn(c.keepsPassword);
        CHECK(popup.GetInputTerms() == c.terms);
        CHECK(popup.GetInputPassward() == c.password);
        const auto answer = popup.Ask();
        game.fingers.Click(*(c.decides ? popup.GetButton2() : popup.GetButton1()));
        CHECK(game.Run(answer) == (c.decides ? Choice::Ok : Choice::Cancel));
        // Loads the saved file again, so that the checks see what was really stored and not just
        // what is in memory.
        SaveDataManager::instance()->Load();
        const MultiplayRoomSetting& kept = PlayerData().multiplay_room_setting;
        CHECK(kept.recommend_combat_power_flag == c.kept.recommend_combat_power_flag);
        CHECK(kept.recommend_combat_power == c.kept.recommend_combat_power);
        CHECK(kept.passward_flag == c.kept.passward_flag);
        CHECK(kept.passward_text == c.kept.passward_text);
        game.StepFrames(2);
    }
}

TEST_CASE("a new room's settings can be entered and confirmed with the keyboard alone") {
    Room game;
    // Uses the keyboard once before the pop-up opens, while none of its text fields can receive
    // the letter.
    Input::Set("<Keyboard>/x", 1);
    Input::Set("<Keyboard>/x", 0);
    game.StepFrames(2);
    // Requires a focused text field, so each call also checks that the previous step has moved the
    // focus to one.
    const auto type = [&](const char* text) {
        REQUIRE(TextInput::Focused());
        Input::TypeText(text);
        TextInput::Focused()->Press(EditKey::Enter);
        game.StepFrames(2);
    };
    struct Case {
        const char* password;
        bool uses_arrow_key = false;
    };
    for (const auto [password, uses_arrow_key] : {Case{"0417"}, {""}, {"", true}}) {
        CAPTURE(password);
        CAPTURE(uses_arrow_key);
        auto& popup = game.Open();
        const auto answer = popup.Ask();
        game.StepFrames(2);
        if (uses_arrow_key) {
            Input::TypeText("500");
            // Like Enter, the down arrow leads to the next text field.
            PressKey(game, "<Keyboard>/downArrow");
        } else {
            type("500");
        }
        // Enter in the power field must lead on to the password and not confirm the dialog.
        CHECK_FALSE(answer.IsDone());
        type(password);
        CHECK(popup.GetInputTerms() == 500);
        CHECK(popup.GetInputPassward() == password);
        // In an empty password field, Enter only moves the cursor to the OK button. A second Enter presses
        // the button.
        if (password == std::string()) {
            CHECK(popup.object().GetRequired<PageCursor>().Focused() == &popup._button2->object());
            PressKey(game, "<Keyboard>/enter");
        }
        // With the password "0417", the Enter sent by type has already confirmed the dialog, so no
        // other key is needed.
        CHECK(game.Run(answer) == Choice::Ok);
        game.StepFrames(2);
    }
}

TEST_CASE("a gamepad can move the cursor to every control in a new room's settings") {
    Room game;
    Pad pad(game);
    auto& popup = game.Open();
    auto& cursor = popup.object().GetRequired<PageCursor>();
    // Text fields, buttons and toggles are held as their common type Control, so that one table
    // can list them all.
    const Ref<Control> power = popup.terms_input_field, password = popup.passward_input_field;
    const Ref<Control> decide = popup._button2, again = popup.terms_use_next, too = popup.passward_use_next;
    struct Step {
        Ref<Control> from;
        const char* way;
        Ref<Control> to;
    };
    // Up and down wrap around between the power field and the OK button. The toggles are beside
    // the text fields, and down from a toggle leads to the next control of the main column: from
    // the power's toggle to the password, and from the password's toggle to the OK button.
    for (const Step& step : {Step{power, "up", decide},
                             {decide, "down", power},
                             {power, "down", password},
                             {password, "down", decide},
                             {decide, "up", password},
                             {power, "right", again},
                             {again, "down", password},
                             {too, "down", decide}}) {
        // Every step puts the cursor in place itself, so a failed step doesn't spoil the ones
        // after it.
        cursor.MoveTo(step.from);
        pad.Press(fmt::format("dpad/{}", step.way));
        INFO(step.from->object().name, " ", step.way, " ", cursor.Focused()->name);
        CHECK(cursor.Focused() == &step.to->object());
    }
}
