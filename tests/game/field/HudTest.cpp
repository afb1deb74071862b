/*
 * Checks how the HUD turns touches, keys and game events into actions, and when it shows, hides or
 * releases its parts. Most tests use `BareHud`, which puts the HUD into a scene without a player:
 * simulated input reaches the HUD as frames are stepped, and the HUD reports actions through
 * `push_action` into the `pushed` list that the tests compare. `Come()` has to run before a test
 * that relies on a visible HUD. Tests that need real characters, damage or saved positions use
 * `FieldGame` or `Arena` instead.
 */
#include "engine/core/Ranges.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/BattlePartyCharaButton.h"
#include "game/battle/ui/TargetIndicator.h"
#include "game/battle/ui/TargetOutlineComponent.h"
#include "game/data/master/FieldRows.h"
#include "game/field/main/FreeTalkWindow.h"
#include "game/field/main/PlayerUI.h"
#include "game/input/Joystick.h"
#include "game/ui/KeyGuide.h"
#include "game/ui/TutorialMask.h"
#include "tests/support/Arena.h"
#include "tests/support/FieldGame.h"
#include "tests/support/Fingers.h"

using namespace solvane;

namespace {

using Push = ButtonActionMapping;

// The HUD over an empty scene.
struct BareHud : GameState {
    explicit BareHud(bool has_gamepad = false) : GameState({"FieldSystem"}), has_gamepad(has_gamepad) {
        // The pointer starts lifted in the corner, so the first press of a test is a new touch.
        fingers.Move({0, 0}, false);
        // The callback keeps `this`, so a `BareHud` must stay where it was created.
        hud.push_action = [this](Push action) { pushed.push_back(action); };
    }
    // This is static because it runs while the members are still being initialized, before the HUD
    // and the fingers exist.
    static SceneObject& AddInput() {
        Input::ConnectGamepad(true);
        SceneObject& made = Scene::Open("Input").Add("Input");
        made.Add<SolvaneActionsAssessor>();
        return made;
    }
    // A count of 0 steps nothing, which the test of the idle HUD uses.
    void Frames(int count) {
        for (; count > 0; --count)
            engine.Step();
    }
    void Come() {
        hud.Load();
        Frames(40);
        // `IsWaiting()` only says that no fade is running. It is also true for a HUD that has
        // finished fading out, so it doesn't replace `IsSeen()`.
        REQUIRE(hud.visibility->IsWaiting());
    }
    // All parts of the HUD fade in and out together, so checking one part is enough.
    bool IsSeen() const {
        // A HUD that is still fading counts as not seen, because its alpha must be above 0.99.
        return hud.object().Get<Canvas>()->Enabled() &&
               hud.SafeAreaObject->Find("Left")->GetRequired<CanvasGroup>().alpha > 0.99f;
    }
    // Presses the button for this action, and returns the action that the HUD then reports.
    Push Reach(Push action) {
        hud.PushActionButton(action);
        // This relies on the HUD reporting a button without a function as `None`. If it reported
        // nothing, the result would be the action from an earlier press.
        return pushed.back();
    }
    // Builds a party of at most three members, as there are three styles to choose from, and waits
    // until the buttons show it. Callers set `player_controller_index` first, since it decides
    // which button is hidden. The returned pointers let a test change the HP that the buttons
    // watch.
    PartyButtons::Party AddParty(size_t count) {
        UseMasterContent(
            {"StyleMaster", "AnotherCharacterMaster", "CharacterMaster", "CharacterGalleryMaster"});
        PartyButtons::Party party;
        for (int style : {1001, 2001, 3001}) {
            // The test comes before the member is added, so a count of 2 gives the styles 1001 and
            // 2001.
            if (party.size() == count) break;
            GameStyleParameter parameter;
            parameter.style_id = style;
            parameter.style_level = parameter.character_level = 1;
            party.push_back(std::make_shared<BattleParameter>(parameter, BattleStatus{.hp = 100}));
            party.back()->Reset();
        }
        const auto reset = hud.party_buttons->ResetPartyButtonData(party);
        // Filling the buttons takes several frames, so the engine is stepped until the operation
        // reports its end.
        engine.StepUntil([&] { return reset.IsDone(); });
        Frames(2);
        return party;
    }

    // AddInput creates the SolvaneActionsAssessor that the HUD looks for at its start, so `input` must be
    // declared before `hud`.
    const bool has_gamepad;
    // This reads the member `has_gamepad`, which must therefore be declared first. Without a
    // gamepad, no assessor is created and `input` stays null.
    SceneObject* input = has_gamepad ? &AddInput() : nullptr;
    PlayerUI& hud =
        AuthoredTemplate::Find("Main/PlayerUI")->Instantiate(Scene::Open("Hud")).GetRequired<PlayerUI>();
    Fingers fingers{engine};
    std::vector<Push> pushed;
};

}

TEST_CASE("after several calls of In() and Out(), the last call decides whether the HUD is visible") {
    BareHud test;
    CHECK_FALSE(test.IsSeen());
    CHECK_FALSE(test.hud.isLoaded());
    test.hud.Load();
    // `Out()` follows in the same frame as `Load()`, before the fade-in has begun, and still wins.
    test.hud.Out();
    test.Frames(60);
    CHECK(test.hud.visibility->IsWaiting());
    CHECK_FALSE(test.IsSeen());
    test.hud.In();
    // Three frames are too few to finish the fade, so the next two calls arrive in the middle of
    // it.
    test.Frames(3);
    test.hud.Out();
    test.hud.In();
    test.Frames(60);
    CHECK(test.IsSeen());
    test.hud.Out();
    test.Frames(60);
    // An enemy begins a battle.
    test.hud.BattleStart();
    test.Frames(60);
    CHECK(test.IsSeen());
}

TEST_CASE("in free mode the HUD fades out while the player is idle, but not during a battle") {
    BareHud test;
    test.Come();
    test.hud.visibility->freemode_ui_fade_frame = 120;
    const auto awaken = {std::function<void()>([&] { test.hud.move_horizontal = 0.1f; }),
                         std::function<void()>([&] { test.hud.PushActionButton(Push::Take); })};
    for (const auto& act : awaken) {
        // The limit is 120 idle frames. After 100 the HUD is still there, and 60 more pass the
        // limit and leave 40 frames for the fade.
        test.Frames(100);
        CHECK(test.IsSeen());
        test.Frames(60);
        CHECK_FALSE(test.IsSeen());
        act();
        test.Frames(30);
        CHECK(test.IsSeen());
        // A stick that stays tilted counts as activity, so the HUD would not fade in the next
        // round.
        test.hud.move_horizontal = 0;
    }
    // The buttons of the faded HUD can still be pressed.
    test.Frames(160);
    CHECK_FALSE(test.IsSeen());
    test.fingers.Click(*test.hud.buttons->home);
    CHECK(test.pushed.back() == Push::Hume);
    test.Frames(30);
    CHECK(test.IsSeen());
    // The HUD is visible during and after a battle, also if it had faded before.
    for (const int idle : {0, 160}) {
        CAPTURE(idle);
        test.Frames(idle);
        CHECK(test.IsSeen() == (idle == 0));
        test.hud.BattleStart();
        // 200 frames are well over the limit of 120, so the HUD would have faded if idle time
        // counted in a battle.
        test.Frames(200);
        CHECK(test.IsSeen());
        test.hud.BattleEnd();
        // Checking after each frame also catches a short flicker. The 60 frames stay below the
        // idle limit, which starts anew when the battle ends.
        for (int frame = 0; frame < 60; ++frame) {
            test.Frames(1);
            CHECK(test.IsSeen());
        }
    }
}

TEST_CASE("the HUD's buttons have different functions in the field and in a battle") {
    BareHud test;
    test.Come();
    // One step of a sequence: `change` alters the HUD, and each pair then holds a pressed action
    // and the action that the HUD must report for it.
    struct Case {
        const char* when;
        std::function<void()> change;
        std::vector<std::pair<Push, Push>> meanings;
    };
    PlayerUI& hud = test.hud;
    const std::vector<std::pair<Push, Push>> field = {
        {Push::Take, Push::Take},         {Push::AttackStarted, Push::None}, {Push::SubMenu, Push::None},
        {Push::SubMenu2, Push::SubMenu2}, {Push::Pause, Push::SubMenu},      {Push::MiniMap, Push::MiniMap}};
    const std::vector<std::pair<Push, Push>> battle = {
        {Push::Take, Push::AttackStarted}, {Push::AttackStarted, Push::AttackStarted},
        {Push::SubMenu, Push::Pause},      {Push::SubMenu2, Push::None},
        {Push::Hume, Push::None},          {Push::MiniMap, Push::Toast}};
    // The cases share one HUD and build on each other, so their order matters. For example, "he
    // gets up" shows that the battle's functions return after `Trample` had replaced `Take`.
    const std::vector<Case> cases = {
        {"play begins", [&] { hud.NotBattleOverrideActionMapping(); }, field},
        {"a battle begins", [&] { hud.BattleStart(); }, battle},
        // A retry calls BattleStart a second time.
        {"and again", [&] { hud.BattleStart(); }, battle},
        {"somebody lies there", [&] { hud.TrampleEnable(true); }, {{Push::Take, Push::Trample}}},
        {"he gets up", [&] { hud.TrampleEnable(false); }, battle},
        {"the members change",
         [&] { hud.SetPartyButtonActive(false); },
         {{Push::OnCharacterChangeUp, Push::None}, {Push::TeamAttackDown, Push::None}}},
        {"they have changed",
         [&] { hud.SetPartyButtonActive(true); },
         {{Push::OnCharacterChangeUp, Push::OnCharacterChangeUp}}},
        {"it is over", [&] { hud.BattleEnd(); }, field},
    };
    for (const Case& one : cases) {
        CAPTURE(one.when);
        one.change();
        for (auto [pushed, meaning] : one.meanings) {
            CAPTURE(int(pushed));
            CHECK(test.Reach(pushed) == meaning);
        }
    }
}

TEST_CASE("the player can switch to a waiting party member by tapping the member's button") {
    BareHud test;
    test.Come();
    test.hud.BattleStart();
    test.Frames(30);
    // This is a reference to the game's own data, so the loop variable directly sets which member
    // the player controls.
    int& steered = GameDataAccessor::instance()->temp->player_controller_index;
    // The rows stand for the controlled member and the columns for the tapped one. The first
    // waiting member is reached by Up and the second by Down: if member 1 is controlled, member 0
    // is Up and member 2 is Down.
    const Push expected[3][3] = {{Push::None, Push::OnCharacterChangeUp, Push::OnCharacterChangeDown},
                                 {Push::OnCharacterChangeUp, Push::None, Push::OnCharacterChangeDown},
                                 {Push::OnCharacterChangeUp, Push::OnCharacterChangeDown, Push::None}};
    for (steered = 0; steered < 3; ++steered) {
        const auto party = test.AddParty(3);
        for (int place = 0; place < 3; ++place) {
            CAPTURE(steered);
            CAPTURE(place);
            const auto button = test.hud.party_buttons->At(place);
            // The controlled member has no button of its own.
            CHECK(button->object().IsActive() == (place != steered));
            test.pushed.clear();
            if (place != steered) test.fingers.Click(*button->button);
            // Comparing the whole list also shows that one tap reports no more than one action.
            CHECK(test.pushed ==
                  (place == steered ? std::vector<Push>() : std::vector{expected[steered][place]}));
        }
    }
    // The loop has left the index at 3, which is outside the party.
    steered = 0;
    const auto party = test.AddParty(2);
    CHECK_FALSE(test.hud.party_buttons->At(2)->object().IsActive());
    // Defeated members and members in their cooldown can't be chosen.
    const auto button = test.hud.party_buttons->At(1);
    // Returns how many actions one tap causes. The two frames let the button take over a change of
    // HP or cooldown before the tap.
    const auto taps = [&] {
        test.pushed.clear();
        test.Frames(2);
        test.fingers.Click(*button->button);
        return test.pushed.size();
    };
    CHECK(taps() == 1);
    party[1]->SetCurrentHp(0);
    CHECK(taps() == 0);
    party[1]->SetCurrentHp(50);
    // A check that the button works again follows each refusal, so that the next refusal has a
    // cause of its own.
    CHECK(taps() == 1);
    button->StartCharaChangeCoolTime();
    CHECK(taps() == 0);
    button->EndCharaChangeCoolTime();
    CHECK(taps() == 1);
    // The team attack button covers the member's own button, so a tap there doesn't change the character.
    button->SetTeamAttackButtonActive(true);
    test.pushed.clear();
    test.Frames(2);
    test.fingers.Click(*button->team_attack_button);
    CHECK(test.pushed.empty());
}

TEST_CASE("the buttons of waiting party members show their keys, except in co-op, where these do nothing") {
    FieldGame game;
    Input::Set("<Keyboard>/w", 1);
    for (const bool is_coop : {false, true}) {
        CAPTURE(is_coop);
        // The flag is set before `SetController()`, so that the key guides are set up for the mode
        // under test.
        GameDataAccessor::instance()->game->multiplay2 = is_coop;
        game.hud.SetController();
        game.StepFrames(3);
        const auto button = game.hud.party_buttons->At(1)->button;
        CHECK(button->object().GetInChildren<KeyGuideImage>(true)->_image->Enabled() == !is_coop);
    }
}

TEST_CASE("outside battles, the attack button offers the interaction that became possible most recently") {
    BareHud test;
    HudButtons& buttons = *test.hud.buttons;
    using Offer = HudButtons::FieldActionType;
    // The value of the offer is also the index of its icon. The button can be pressed only if
    // there is an offer, so `DEFAULT` expects a disabled button.
    const auto shows = [&](Offer offer, std::string text) {
        const bool isOffered = offer != Offer::DEFAULT;
        return buttons.attack_button->skill_icon->sprite.picture ==
                   buttons.field_action_icons[size_t(offer)].picture &&
               buttons.attack_button_text->text == text &&
               buttons.attack_button->button->interactable == isOffered;
    };
    CHECK(shows(Offer::DEFAULT, ""));
    for (Offer offer : {Offer::TALK, Offer::SHOP}) {
        buttons.PushAttackButtonSprite(offer);
        buttons.SetAttackButtonEneble(true);
    }
    CHECK(shows(Offer::SHOP, "買い物"));
    buttons.PopAttackButtonSprite();
    // One of two offers has ended, and the button must stay usable for the other. `shows` checks
    // this, because `TALK` is an offer.
    buttons.SetAttackButtonEneble(false);
    CHECK(shows(Offer::TALK, "話す"));
    test.hud.BattleStart();
    // In a battle the button shows the normal attack, but the offers are kept: `TALK` is back
    // afterwards without being pushed again.
    CHECK(buttons.attack_button->skill_icon->sprite.picture == buttons.normal_attack_icon.picture);
    CHECK(buttons.attack_button->button->interactable);
    test.hud.BattleEnd();
    CHECK(shows(Offer::TALK, "話す"));
    // The first round removes the last offer. The second one pops when there is nothing left,
    // which must change nothing.
    for (int more = 0; more < 2; ++more) {
        buttons.PopAttackButtonSprite();
        CHECK(shows(Offer::DEFAULT, ""));
    }
}

TEST_CASE("a question in a talk accepts one answer, by touch or by keyboard") {
    BareHud test(true);
    test.Come();
    FreeTalkWindow& talk = *test.hud.talk_window;
    std::string answers;
    const auto press = [&](const std::string& key) {
        // The key goes down and up again, with two frames for each, so that repeated keys count as
        // separate presses.
        for (float value : {1.0f, 0.0f}) {
            Input::Set("<Keyboard>/" + key, value);
            test.Frames(2);
        }
    };
    const auto ask = [&](const std::vector<const char*>& labels) {
        ChoicesManager::Choices choices;
        for (const char* label : labels)
            choices.emplace_back(label, [&answers, label] { answers += label; });
        // Each choice appends its own label, so `answers` records which answers were chosen and in
        // what order.
        talk.SetFreeTalkChoices(std::move(choices));
        talk.SetFreeChoicesUIActive(true);
        test.Frames(2);
        // A press that was meant to continue the talk must not choose an answer.
        press("enter");
        // The choices accept the keyboard only after a delay, so the presses that should count
        // come after these frames.
        test.Frames(45);
    };
    ask({"A", "B", "C", "D"});
    const auto& rows = talk.choices_manager->rows;
    test.fingers.Click(*rows[1].button);
    test.Frames(2);
    // The second click on the same row and the Enter key after it must not add another answer.
    test.fingers.Click(*rows[1].button);
    CHECK(answers == "B");
    press("enter");
    CHECK(answers == "B");

    // In the first walk, two steps down from A lead to C. In the second, one step down and one up
    // lead back to A. With the B from before, this gives "BCA".
    const std::pair<std::vector<const char*>, std::vector<std::string>> walks[] = {
        {{"A", "B", "C"}, {"downArrow", "downArrow", "enter"}},
        {{"A", "B"}, {"downArrow", "upArrow", "enter"}}};
    for (const auto& [labels, keys] : walks) {
        ask(labels);
        for (const std::string& key : keys)
            press(key);
    }
    CHECK(answers == "BCA");
    // The cursor of each question starts at the first answer.
    ask({"A", "B"});
    // The cursor is left on the second answer, B. The next question is answered without moving,
    // and the C shows that its cursor began at the top.
    press("downArrow");
    press("enter");
    ask({"C", "D"});
    press("enter");
    CHECK(answers == "BCABC");
    ask({"A"});
    // The question is withdrawn before it is answered, so the Enter key finds no choice.
    talk.SetFreeChoicesUIActive(false);
    press("enter");
    CHECK(answers == "BCABC");
}

TEST_CASE("the player moves the character with the left thumb, and the camera with the right thumb") {
    BareHud test;
    test.Come();
    // Positions are in pixels, and y grows downwards: a drag by -60 in y is a drag upwards.
    const glm::vec2 left = {200, 560}, right = {800, 300};
    test.fingers.Press(left);
    // A press at a new place without lifting the finger is a drag.
    test.fingers.Press(left + glm::vec2(60, 0));
    test.Frames(30);
    test.fingers.Press(left + glm::vec2(62, 0));
    CHECK(test.hud.move_horizontal > 0.5f);
    CHECK(std::abs(test.hud.move_vertical) < 0.1f);
    // A ring (`joystick_move_transform`) shows where to put the thumb. The thumb is on the stick now, so the
    // ring must be hidden.
    const auto ring_alpha = [&] {
        return test.hud.joystick_move_transform->object().GetRequired<CanvasGroup>().alpha;
    };
    CHECK(ring_alpha() == 0);
    test.fingers.Move(left, false);
    // Lifting the thumb stops the character at once, without another frame. The ring needs one
    // more frame to return.
    CHECK(test.hud.move_horizontal == 0);
    test.Frames(1);
    CHECK(ring_alpha() == 1);
    test.fingers.Press(right);
    test.Frames(30);
    test.fingers.Press(right + glm::vec2(0, -60));
    test.fingers.Press(right + glm::vec2(0, -120));
    CHECK(test.hud.camera_vertical > 0.5f);
    // `camera_vertical` is the raw value of the stick. `GetCameraVertical()` turns its sign round
    // by default and keeps it if the player has chosen the flipped setting.
    CHECK(test.hud.GetCameraVertical() < -0.5f);
    GameDataAccessor::instance()->system->operation_data.is_flip_vertical = true;
    CHECK(test.hud.GetCameraVertical() > 0.5f);
    // The camera turns only while the finger moves.
    test.Frames(10);
    CHECK(test.hud.camera_vertical == 0);
    test.fingers.Move(right, false);
    // Neither drag is reported as an action. Swipes count only after the call of `SetFlickCheck`
    // below.
    CHECK(test.pushed.empty());
    // If the finger is lifted while the HUD is hidden, the camera must not turn when the HUD returns.
    test.fingers.Press(right);
    test.fingers.Press(right + glm::vec2(0, -60));
    test.fingers.Press(right + glm::vec2(0, -120));
    REQUIRE(test.hud.camera_vertical > 0.5f);
    // The HUD is hidden while the finger is still dragging, so the stick holds a value above 0.5
    // at this moment.
    test.hud.Out();
    test.Frames(2);
    test.fingers.Move(right, false);
    test.hud.In();
    test.Frames(60);
    CHECK(test.hud.camera_vertical == 0);
    CHECK_FALSE(test.hud.joystick_camera->background->object().IsActive());

    test.hud.SetFlickCheck(true, false);
    // Swipes by a distance in canvas units, which cover the same part of the screen at any resolution.
    const auto swipe = [&](float units) {
        // Multiplying by the canvas scale turns canvas units into pixels: at a scale of 0.5, a
        // swipe of 140 units is 70 pixels long.
        const float pixels = units * test.hud.object().GetRequired<Canvas>().Scale();
        test.fingers.Press(left);
        test.fingers.Press(left + glm::vec2(pixels - 1, 0));
        test.fingers.Move(left + glm::vec2(pixels, 0), false);
    };
    // The needed distance lies between 120 and 140 units, so the shorter swipe does nothing and
    // the longer one makes the character dodge.
    swipe(120);
    CHECK(test.pushed.empty());
    swipe(140);
    CHECK(test.pushed == std::vector{Push::Avoid});
    // The direction of the dodge is passed separately from the action, in the flick values.
    CHECK(test.hud.flick_horizontal > 0.5f);
}

TEST_CASE("the character dodges when the player flicks the gamepad's stick twice in the same direction") {
    // `almost` has the length 1 and points about 16 degrees above `right`, which is close enough
    // to count as the same direction. `little` tilts the stick only half way.
    const glm::vec2 right = {1, 0}, up = {0, 1}, almost = {0.96f, 0.28f}, little = {0.5f, 0};
    struct Case {
        const char* when;
        std::vector<glm::vec2> ways;
        // The stick stays this many frames at each place, tilted and centred. With 2, the second
        // flick starts 4 frames after the first, and with 20, it starts 40 frames after.
        int frames;
        bool is_flick;
    };
    const Case cases[] = {{"twice", {right, almost}, 2, true},
                          {"once", {right}, 2, false},
                          {"two ways", {right, up}, 2, false},
                          {"not far enough", {right, little}, 2, false},
                          {"too slowly", {right, right}, 20, false}};
    for (const Case& one : cases) {
        CAPTURE(one.when);
        // Each case gets a new HUD, so a flick from one case can't pair up with a flick from the
        // next.
        BareHud test(true);
        test.Come();
        test.hud.SetController();
        for (glm::vec2 way : one.ways)
            for (glm::vec2 place : {way, glm::vec2(0)}) {
                Input::Set("<Gamepad>/leftStick/right", place.x);
                Input::Set("<Gamepad>/leftStick/up", place.y);
                test.Frames(one.frames);
            }
        CHECK(Contains(test.pushed, Push::Avoid) == one.is_flick);
        // The dodge takes its direction from the second flick: the first one had a vertical part
        // of 0, not 0.28.
        if (one.is_flick) CHECK(test.hud.flick_vertical == doctest::Approx(almost.y));
    }
}

TEST_CASE("the character keeps guarding if the thumb on the guard button slides by 4 mm") {
    BareHud test;
    test.Come();
    test.hud.BattleStart();
    test.Frames(30);
    const HudButtons& buttons = *test.hud.buttons;
    // The skill button is switched on here so that there is a neighbour above the guard button.
    buttons.sa_skill_button->object().SetActive(true);
    test.Frames(2);
    const glm::vec2 middle = Fingers::MiddleOf(buttons.avoid_button->object());
    // The directions in which the thumb slides, in canvas units: towards the skill button (up), towards the
    // attack button (right), and to the left, where there is no button.
    for (const glm::vec2 way : {glm::vec2(0, -66), {66, 0}, {-66, 0}}) {
        const glm::vec2 pixels = way * test.hud.object().GetRequired<Canvas>().Scale();
        test.pushed.clear();
        // The thumb lands 0.9 × 66 = 59.4 units from the middle and slides 66 units further, to
        // 125.4. It starts on the guard button and ends well away from it.
        test.fingers.Press(middle + pixels * 0.9f);
        test.fingers.Press(middle + pixels * 1.9f);
        test.Frames(10);
        // A tap with a second finger on a neighbouring button doesn't end the guard either.
        for (const bool pressed : {true, false}) {
            // Pointer 1 is the second finger. The first one is still down at the same place.
            Input::SetPointer({1, middle + pixels * 1.9f, pressed});
            test.Frames(2);
        }
        // No `GuardEnd` has been reported yet, and the neighbouring button has reported nothing.
        CHECK(test.pushed == std::vector{Push::GuardStarted});
        test.fingers.Move(middle, false);
        CHECK(test.pushed == std::vector{Push::GuardStarted, Push::GuardEnd});
    }
}

TEST_CASE("hiding or disabling a pressed button releases the button") {
    BareHud test;
    test.Come();
    test.hud.BattleStart();
    test.Frames(30);
    HudButtons& buttons = *test.hud.buttons;
    buttons.sa_skill_button->object().SetActive(true);
    test.Frames(2);
    const auto hold = [&](const skill::SkillButton& button) {
        test.fingers.Press(Fingers::MiddleOf(button.object()));
        // The list is cleared after the press, so that it holds only what the release reports.
        test.pushed.clear();
    };
    hold(*buttons.avoid_button);
    buttons.avoid_button->object().SetActive(false);
    test.Frames(2);
    CHECK(test.pushed == std::vector{Push::GuardEnd});
    // The finger is lifted before the next button is held, so that each part starts with a new
    // press.
    test.fingers.Move({0, 0}, false);
    hold(*buttons.sa_skill_button);
    buttons.sa_skill_button->button->interactable = false;
    test.Frames(2);
    // The skill button reports `Skill` when it is released, so disabling it while it is held uses
    // the skill.
    CHECK(test.pushed == std::vector{Push::Skill});
    test.fingers.Move({0, 0}, false);
    hold(*buttons.attack_button);
    // The end of the battle releases the attack button immediately, so no frame is stepped before
    // the check.
    test.hud.BattleEnd();
    CHECK(test.pushed == std::vector{Push::AttackHoldEnd});
    test.fingers.Move({0, 0}, false);
    // Lifting the finger afterwards must not report the release a second time.
    CHECK(test.pushed.size() == 1);
}

TEST_CASE("the player's position is saved for a later session, unless the game mode forbids saving") {
    Arena arena;
    PawnObject& pawn = *arena.AddMember(1001, {3, 0, 2}).GetOwner();
    PlayerUI& hud = *PlayerUI::instance();
    GameParameters& game = *GameDataAccessor::instance()->game;
    hud.field_id = 7;
    hud.TemporarySave();
    CHECK(game.continued.field_id == 7);
    CHECK(glm::distance(game.continued.player_position, pawn.transform().Position()) < 0.01f);
    // The next field is stored without changing `hud.field_id`, which is still 7 when free mode is
    // saved below.
    hud.TemporarySaveNextField(8);
    CHECK(game.continued.field_id == 8);
    CHECK(game.continued.is_need_pos);
    // With saving forbidden, both functions leave the stored field at 8, not 7 or 9.
    game.save_valid = false;
    hud.TemporarySave();
    hud.TemporarySaveNextField(9);
    CHECK(game.continued.field_id == 8);
    // Free mode has its own saved state, which is written even though `save_valid` is false.
    hud.TemporarySaveFreemode();
    CHECK(game.continued_freemode.valid);
    CHECK(game.continued_freemode.field_id == 7);
    // Without a controlled character there is no position to save, so the state keeps field 7 and
    // doesn't take over field 10.
    hud.SetPlayerController(nullptr);
    hud.field_id = 10;
    hud.TemporarySaveFreemode();
    CHECK(game.continued_freemode.field_id == 7);
}

TEST_CASE("when a waiting party member takes damage, the member's button briefly shows the damage") {
    Arena arena;
    arena.AddMember(1001, {0, 0, 0});
    auto& ally = arena.AddReserve(1002);
    const auto hud = PlayerUI::instance();
    arena.Run(hud->party_buttons->ResetPartyButtonData(GameDataAccessor::instance()->game->party));
    // The leader was added first and has place 0, so the reserve member is at place 1.
    const auto button = hud->party_buttons->At(1);
    const auto isNumber = [&] { return button->damage_ui->object().IsActive(); };
    arena.PlayFor(1);
    const int hp = ally.GetBattleParameter()->current_hp();
    ally.battle_component->Damage(
        BattleComponent::Change{.damage = 30, .damage_num_type = DamageNumberType::Injured});
    arena.PlayFor(0.3);
    CHECK(isNumber());
    CHECK(button->hp_bar->GetCurrentValue() == hp - 30);
    // The bar shows the HP after recovery: 10 % of the damage of 30 can't be recovered.
    CHECK(button->auto_recovery_hp_bar->GetCurrentValue() == hp - 3);
    arena.PlayFor(0.8);
    ally.battle_component->Damage(
        BattleComponent::Change{.damage = 10, .damage_num_type = DamageNumberType::Injured});
    // The second hit comes 0.3 + 0.8 = 1.1 after the first, so 1.7 has passed since the first hit.
    // The end of the first number must not hide the second one.
    arena.PlayFor(0.6);
    CHECK(isNumber());
    CHECK(button->ui_particle->Children().size() == 2);
    // If the next effect can't be loaded, the number that is already shown still disappears at its usual
    // time.
    button->PlayStatusEffect("NoSuchEffect", 10, DamageNumberType::Injured).Forget();
    // This makes 1.6 since the second hit. The number was still visible at 0.6 and must be gone by
    // now.
    arena.PlayFor(1);
    CHECK_FALSE(isNumber());
}

TEST_CASE("only one object is outlined at a time") {
    Engine engine;
    Scene& scene = Scene::Open("Outlined");
    std::vector<SceneObject*> things;
    for (int i = 0; i < 2; ++i) {
        things.push_back(&scene.Add("Thing"));
        things.back()->Add<MeshRenderer>().Set(forms::Plane({1, 1}), std::make_shared<Material>());
    }
    const auto lines = [&] {
        std::vector<size_t> counts;
        // Each object has one material of its own, so any further ones are outlines.
        for (const SceneObject* thing : things)
            counts.push_back(thing->GetRequired<MeshRenderer>().materials.size() - 1);
        return counts;
    };
    const auto outline = Make<TargetOutlineComponent>();
    outline->Attach(things[0], {});
    // Attaching to the same object again must not add a second outline.
    outline->Attach(things[0], {});
    CHECK(lines() == std::vector<size_t>{1, 0});
    // Attaching to another object takes the outline away from the first one, without a call of
    // `Detach()`.
    outline->Attach(things[1], {});
    CHECK(lines() == std::vector<size_t>{0, 1});
    outline->Detach();
    CHECK(lines() == std::vector<size_t>{0, 0});
}

TEST_CASE("if a tutorial starts while another tutorial is open, only one tutorial overlay is shown") {
    Game game;
    auto& hud =
        AuthoredTemplate::Find("Main/PlayerUI")->Instantiate(Scene::Open("Tutorial")).GetRequired<PlayerUI>();
    hud.Load();
    game.StepFrames(30);
    const auto masks = [&] { return hud.object().GetAllInChildren<TutorialMask>(true).size(); };
    hud.tutorial->TutorialButtonHighlight(Push::AttackStarted, {Push::Special}, "攻撃", "");
    // No frame is stepped between the two calls, so the first overlay may still be loading when
    // the second is requested.
    hud.tutorial->TutorialButtonHighlight(Push::GuardStarted, {}, "防御", "");
    game.StepFrames(20);
    CHECK(masks() == 1);
    // The first call lists `Special`. Its button is still inactive after the second call, whose
    // list is empty.
    CHECK_FALSE(hud.buttons->special_button->object().ActiveSelf());
    hud.tutorial->UnLoadTutorialMask();
    game.StepFrames(5);
    CHECK(masks() == 0);
    hud.tutorial->TutorialButtonHighlight(Push::Avoid, {}, "回避", "");
    // The tutorial ends in the frame in which it began. Its overlay must not appear later, when
    // loading would have finished.
    hud.tutorial->UnLoadTutorialMask();
    game.StepFrames(20);
    CHECK(masks() == 0);
    // A tutorial can begin in the same frame in which another tutorial ends.
    hud.tutorial->TutorialButtonHighlight(Push::AttackStarted, {}, "攻撃", "");
    hud.tutorial->UnLoadTutorialMask();
    hud.tutorial->TutorialButtonHighlight(Push::GuardStarted, {}, "防御", "");
    game.StepFrames(20);
    // The unload ends only the tutorial that was requested before it, so the one requested after
    // it is shown.
    CHECK(masks() == 1);
}

TEST_CASE("an arrow at the edge of the screen points to an off-screen target") {
    BareHud test;
    Scene& scene = *Scene::FindOpen("Hud");
    Camera& camera = scene.Add("Camera").Add<Camera>();
    SceneObject& target = scene.Add("Target");
    auto& indicator = AuthoredTemplate::Find("Main/Battle/Event/TargetIndicator")
                          ->Instantiate(*test.hud.SafeAreaObject)
                          .GetRequired<TargetIndicator>();
    indicator.Init(&camera, TargetIndicator::IconType::Boss, true);
    indicator.SetTarget(&target);
    test.Come();
    struct Case {
        glm::vec3 place;
        bool isOff;
        glm::vec2 border;
        float angle;
    };
    // This is (888, 468), measured from the middle of the canvas. Here y grows upwards, unlike in
    // the positions of the fingers.
    const glm::vec2 edge = glm::vec2(960, 540) - 72.0f;
    // The camera looks along +z, so the first target is in view. The next two lie too far to the
    // right and too high, and the arrow points at 0 and 90 degrees. The last one is behind the
    // camera, for which the arrow sits at the bottom edge and points down.
    for (const Case& one : std::vector<Case>{{{0, 0, 9}, false, {0, 0}, 0},
                                             {{50, 0, 9}, true, {edge.x, 0}, 0},
                                             {{0, 40, 9}, true, {0, edge.y}, 90},
                                             {{0, 0, -9}, true, {0, -edge.y}, -90}}) {
        CAPTURE(one.place.x);
        CAPTURE(one.place.z);
        target.transform.SetPosition(one.place);
        test.Frames(2);
        CHECK(indicator.IsOffScreen() == one.isOff);
        CHECK(indicator.text->object().IsActive() == one.isOff);
        // A target in view needs no arrow, so `border` and `angle` are not compared.
        if (!one.isOff) continue;
        CHECK(glm::distance(Rect::Of(indicator.object())->position, one.border) < 1);
        // The arrow points along its own x axis. Turning that axis by the arrow's rotation and
        // taking `atan2` gives the angle on the screen, for example 90 for straight up.
        const glm::vec3 points = indicator.text->transform().LocalRotation() * glm::vec3(1, 0, 0);
        CHECK(glm::degrees(std::atan2(points.y, points.x)) == doctest::Approx(one.angle));
    }
}
