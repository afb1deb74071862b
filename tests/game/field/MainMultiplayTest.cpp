#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/ui/BattlePopUps.h"
#include "game/battle/ui/BattleSubMenu.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"
#include "game/menus/options/OptionMenuScene.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/menus/MultiQuestResultPopup.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/TipsType.h"
#include "game/ui/Toast.h"
#include "tests/support/CoopQuest.h"
#include "tests/support/Playground.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

// `players` players who start a co-op quest together, and another player whose connection is already lost.
struct Team : CoopGames {
    explicit Team(int players) {
        for (int i = 0; i < players; ++i) {
            Game& game = *games.emplace_back(std::make_shared<Game>());
            NewPlayer(game);
            PlayerData().version.SetDownloadedVersion(game.server.api.resourceVersion);
            UseFieldContent();
            UseMasterContent({"FieldMaster", "QuestStepMaster", "MultiCoopQuestMaster",
                              "MultiCoopEnemyGroupMaster", "MultiCoopEnemyPointMaster",
                              "MultiCoopRankIconMaster", "OccurrencesEnemyPointMaster",
                              "OccurrencesPointMaster", "ItemMaster", "PlayerRankMaster"});
        }
        auto members = Meet(quest_id);
        members.push_back(members.front());
        members.back().userId = "absent";
        for (int i = 0; i < players; ++i)
            Room(size_t(i)).ConvertMultiCoopNetworkCharacterDataToParty(members);
    }

    void SetOut() {
        for (size_t i = 0; i < games.size(); ++i) {
            At(i);
            GameParameters& game = *GameDataAccessor::instance()->game;
            game.valid = game.continued.valid = false;
            PlayerData().current_quest = {{quest_id, int(QuestTypes::Multi), 1, 0}};
            game.continued.field_id = GameDataAccessor::instance()->temp->map_start_parameter.field_id = 2;
            SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
        }
    }
    // Plays until the condition holds in all games at once.
    bool All(FunctionRef<bool()> condition, double seconds = 60) {
        return Until(
            [&] {
                for (size_t i = 0; i < games.size(); ++i)
                    if (At(i); !condition()) return false;
                return true;
            },
            seconds);
    }

    static constexpr int quest_id = 60001;
};

std::vector<Ref<PlayerController>> Characters() {
    return ObjectManager::instance()->GetObjectControllerGroup<PlayerController>(ObjectGroup::Player);
}
glm::vec3 PlaceOfMember(size_t member) { return Characters().at(member)->GetOwner()->transform().Position(); }

// Whether the screen shows the field and the player can act.
bool IsOpen() {
    const auto hud = PlayerUI::instance();
    return hud && hud->visibility->IsWaiting() && CustomButton::InputEnabled() &&
           UIManager::instance()->GetFadeState() == Fade::State::Idle;
}

}

TEST_CASE("each player controls one character in a co-op battle, and returns to the room after the battle") {
    Team team(2);
    team.SetOut();
    REQUIRE(team.All([] { return IsOpen() && Characters().size() == 3; }));
    for (size_t i = 0; i < 2; ++i) {
        team.At(i);
        CHECK(PlayerUI::instance()->GetPlayerController() == Characters()[i]);
        for (size_t member = 0; member < 3; ++member) {
            constexpr float places[] = {0, -2, 2};
            CHECK(PlaceOfMember(member).x == doctest::Approx(places[member]).epsilon(0.05));
        }
        CHECK_FALSE(PlayerUI::instance()->buttons->home->object().IsActive());
    }
    REQUIRE(team.All([] { return BattleManager::instance()->IsBattleState(); }));

    // A player's key moves that player's own character, also in the other player's game.
    team.At(1);
    Input::Set("<Keyboard>/s", 1);
    CHECK(team.Until([&] { return team.At(0), PlaceOfMember(1).z < -1; }));
    team.At(1);
    Input::Set("<Keyboard>/s", 0);
    // The character of the disconnected player fights automatically.
    CHECK(team.Until([&] { return team.At(1), glm::length(PlaceOfMember(2) - glm::vec3(2, 0, 0)) > 1; }));

    team.At(0);
    PlayerUI::instance()->PushMenuButton(PlayerUI::MenuButtonID::Home);
    CHECK(team.Until([&] { return team.At(0), Game::Find<Toast>() != nullptr; }));
    CHECK(IsOpen());

    team.BeatBoss();
    for (size_t i = 0; i < 2; ++i) {
        team.CloseResult(i);
        CHECK(team.Until([&] { return team.IsInLobby(i); }));
        CHECK(team.CountEndReports(i) == 1);
    }
}

namespace {

// How a player who has only this input device steers the character, and opens and closes the pause menu.
struct Device {
    std::string_view name;
    void (*steer)(bool is_held);
    void (*pause)(Game& game);
    void (*resume)(Game& game);
};

constexpr Device devices[] = {
    {"Keyboard", [](bool is_held) { Input::Set("<Keyboard>/s", is_held); },
     [](Game& game) { PressKey(game, "<Keyboard>/p"); },
     [](Game& game) { PressKey(game, "<Keyboard>/escape"); }},
    {"Gamepad", [](bool is_held) { Input::Set("<Gamepad>/leftStick/down", is_held); },
     [](Game& game) { PressKey(game, "<Gamepad>/dpad/right"); },
     [](Game& game) { PressKey(game, "<Gamepad>/buttonEast"); }},
    {"Touchscreen",
     [](bool is_held) {
         const glm::vec2 thumb = glm::vec2(GraphicsDevice::Size()) * glm::vec2(0.15f, 0.7f);
         if (is_held) Input::SetPointer({1, thumb, true});
         Input::SetPointer({1, thumb + glm::vec2(0, 100), is_held});
     },
     [](Game& game) { game.fingers.Click(*PlayerUI::instance()->buttons->pause); },
     [](Game& game) { game.fingers.Click(*Game::Find<BattleSubMenu>()->continue_button); }}};

}

TEST_CASE("a co-op battle's pause menu stops the character until the menu closes, whatever the device") {
    for (const Device& device : devices) {
        CAPTURE(device.name);
        Team team(1);
        Game& game = team.At(0);
        // Keys open the pause menu only after the tutorials.
        PlayerData().tutorial.push_back(int(TipsType::TutorialEnd));
        Input::ConnectGamepad(device.name == "Gamepad");
        team.SetOut();
        const auto fights = [] {
            const auto room = MultiManager::instance()->GetRoom();
            return IsOpen() && room && room->current_time_value > 0;
        };
        REQUIRE(team.All(fights));
        for (const auto& enemy : BattleManager::instance()->GetGroupControllerList(ObjectGroup::Enemy))
            enemy->DelAuthority(BattleController::AttackAuthority);
        const auto walks = [&] {
            game.StepFrames(30);
            const glm::vec3 before = PlaceOfMember(0);
            game.StepFrames(30);
            return glm::distance(PlaceOfMember(0), before) > 0.1f;
        };
        device.steer(true);
        REQUIRE(walks());
        for (int time = 0; time < 2; ++time) {
            device.pause(game);
            CHECK_FALSE(walks());
            REQUIRE(BattleManager::instance()->IsEnableBattlePauseMenu());
            device.resume(game);
            CHECK(walks());
        }
        device.steer(false);
        CHECK_FALSE(walks());
    }
}

TEST_CASE("a co-op battle can end while the player has a menu open, and the result is still shown") {
    for (const auto button : {&BattleSubMenu::info_button, &BattleSubMenu::option_button}) {
        CAPTURE(button == &BattleSubMenu::info_button);
        Team team(1);
        team.SetOut();
        REQUIRE(
            team.All([] { return BattleManager::instance() && BattleManager::instance()->IsBattleState(); }));
        PlayerUI::instance()->PushMenuButton(PlayerUI::MenuButtonID::Pause);
        const auto& menu = team.At(0).WaitForWindow<BattleSubMenu>();
        team.At(0).fingers.Click(*(menu.*button));
        const auto reads = [&] { return Game::Find<BattleInfoPopUp>() || Game::Find<OptionMenuScene>(); };
        REQUIRE(team.All(reads));
        const double soon = Time::Now() + 1;
        team.All([&] { return Time::Now() > soon; });
        team.BeatBoss();
        if (Game::Find<OptionMenuScene>()) {
            // The options are still open after the battle. Close first the options, and then the result.
            team.Until([] { return Game::Find<MultiQuestResultPopup>(); }, 5);
            PressKey(team.At(0), "<Keyboard>/escape");
            REQUIRE(team.All([] { return !Game::Find<OptionMenuScene>() && CustomButton::InputEnabled(); }));
        }
        team.CloseResult(0);
        CHECK(team.Until([&] { return team.IsInLobby(0); }));
    }
}

TEST_CASE("a player who can't enter a co-op quest's field gets a message and leaves the room") {
    Team team(1);
    for (int i = 0; i < 20; ++i)
        team.Room(0).CreateNetworkPawn(fmt::format("somebody{}", i)).Forget();
    LoggedErrors errors;
    team.SetOut();
    const auto isTold = [] {
        const auto* message = Game::Find<CommonWindow>();
        return message && !message->IsOpening();
    };
    REQUIRE(team.All(isTold));
    CHECK(CustomButton::InputEnabled());
    CHECK(errors.texts.size() == 1);
    team.At(0).fingers.Click(*Game::Find<CommonWindow>()->_button1);
    CHECK(team.Until([&] { return team.IsInLobby(0); }));
    CHECK_FALSE(MultiManager::instance()->GetRoom());
}
