/*
 * Pauses a running battle through the HUD's menu button and checks the ways out of the pause:
 * continuing, giving up after a question, and losing the menu itself. The pause lasts as long as
 * its event exists, which is separate from the menu's window, so the tests wait for the event to
 * end before they look at the battle or the input. Every window is given time to open before it is
 * clicked.
 */
#include "engine/input/Input.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/BattlePauseMenuEvent.h"
#include "game/battle/ui/BattlePopUps.h"
#include "game/battle/ui/BattleSubMenu.h"
#include "tests/support/FieldGame.h"

using namespace solvane;

namespace {

struct PausedBattle : FieldGame {
    PausedBattle() {
        AddEnemies(id, {0, 0, 4});
        FieldGame::Fight(id);
        // Start a main quest, because the pause menu hides `retire_button` in free mode.
        PlayerData().current_quest = {{1001, int(QuestTypes::Main), 1, 0}};
        Pause();
    }

    const int id = Temp().field_move_parameter.enemyDatas.at(0).generateId;

    // Throws if the menu doesn't open in time, so each call also checks that a pause is possible
    // at that moment.
    void Pause() {
        hud.PushMenuButton(PlayerUI::MenuButtonID::Pause);
        if (!PlayUntil([] { return IsOpen<BattleSubMenu>(); })) throw Error("there is no menu");
    }
    // A window that is closing still exists for a while. Without this condition, a wait could end
    // on the old window of an earlier pause.
    template <class Window> static bool IsOpen() {
        const auto* window = Find<Window>();
        return window && !window->IsOpening() && !window->IsClosing();
    }
    void Click(CustomButton& button) {
        fingers.Click(button);
        Play(3);
    }
    // Takes a pointer to a member because the question's window is created anew each time and can
    // be looked up only once it is open.
    void Answer(Ref<CustomButton> BattleRetirePopUp::* button) {
        if (!PlayUntil([] { return IsOpen<BattleRetirePopUp>(); })) throw Error("there is no question");
        Click(*(Find<BattleRetirePopUp>()->*button));
    }
    bool IsPaused() const { return events.SearchEvent("open pause menu"); }
};

}

TEST_CASE("the player can continue a paused battle, or give up the battle after a confirmation") {
    PausedBattle game;
    auto& menu = *Game::Find<BattleSubMenu>();
    CHECK(game.events.CheckEvent());
    // This press must not count as an attack in the fight.
    game.hud.PushActionButton(ButtonActionMapping::AttackStarted);
    game.Click(*menu.continue_button);
    CHECK(game.PlayUntil([&] { return !game.IsPaused(); }));
    CHECK(game.battle.IsBattleState());
    CHECK(CustomButton::InputEnabled());

    game.Pause();
    const auto goBack = [&] {
        // The key is held for two frames and then released. Without the release, the second call
        // would not be a new press.
        Input::Set("<Keyboard>/escape", 1);
        game.Play(2);
        Input::Set("<Keyboard>/escape", 0);
    };
    // The back key is ignored until the question is open. Then the key closes the question, but not the pause
    // menu below.
    game.Click(*menu.retire_button);
    goBack();
    REQUIRE(game.PlayUntil([] { return PausedBattle::IsOpen<BattleRetirePopUp>(); }));
    goBack();
    CHECK(game.PlayUntil([] { return !Game::Find<BattleRetirePopUp>(); }));
    CHECK(game.IsPaused());
    game.Click(*menu.retire_button);
    game.Answer(&BattleRetirePopUp::_button2);
    CHECK(game.PlayUntil([&] { return !game.IsPaused(); }));
    CHECK(game.battle.IsBattleState());

    game.Pause();
    game.Click(*menu.retire_button);
    game.Answer(&BattleRetirePopUp::_button1);
    CHECK(game.PlayUntil([&] { return !game.battle.IsBattle(); }));
    CHECK_FALSE(game.IsPaused());
}

TEST_CASE("a battle's pause ends if the pause menu is removed") {
    PausedBattle game;
    // The menu disappears without any of its buttons being clicked, so the pause has to notice
    // this itself and give the input back.
    SceneObject::Remove(&Game::Find<BattleSubMenu>()->object());
    CHECK(game.PlayUntil([&] { return !game.IsPaused(); }));
    CHECK(CustomButton::InputEnabled());
    // The buttons control the fight again.
    auto& leader = *game.hud.GetPlayerController();
    game.hud.PushActionButton(ButtonActionMapping::AttackStarted);
    CHECK(game.PlayUntil([&] { return leader.IsAttack(); }, 3));
}

TEST_CASE("if the player pauses the battle during a cut-in, the pause menu opens after the cut-in") {
    PausedBattle game;
    game.Click(*Game::Find<BattleSubMenu>()->continue_button);
    REQUIRE(game.PlayUntil([&] { return !game.IsPaused(); }));
    // The full gauge allows the special skill, and the frames after the press let its cut-in begin
    // before the pause is requested.
    game.hud.battle_parameter()->special_gauge = 100;
    game.hud.PushActionButton(ButtonActionMapping::Special);
    game.Play(10);
    game.Pause();
    game.Play(120);
    // A cut-in hides the HUD's canvas and shows it again at its end. If the pause had frozen the
    // cut-in halfway, the canvas would still be disabled.
    CHECK(game.hud.IsCanvasEnabled());
}

TEST_CASE("a request for the battle's pause menu ends without an error if no battle is running") {
    FieldGame game;
    // Must exist before the event is created, so that errors from its very first frame are
    // recorded too.
    const LoggedErrors errors;
    game.events.CreateEvent<BattlePauseMenuEvent>(EventData("open pause menu"));
    CHECK(game.PlayUntil([&] { return !game.events.SearchEvent("open pause menu"); }));
    CHECK(errors.texts.empty());
}
