#include "content/field/Field.h"
#include "engine/ui/TextInput.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/battle/ui/BattleLoseResult.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/core/UIManager.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/MapjumpEvent.h"
#include "game/field/events/MenuEvent.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"
#include "game/menus/home/HomeScene.h"
#include "game/menus/styles/StyleMenuScene.h"
#include "game/title/DownloadWindows.h"
#include "game/title/TitlePopups.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/SystemUI.h"
#include "game/ui/TipsType.h"
#include "game/ui/TutorialMaskOrganizer.h"
#include "tests/support/FreeField.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"
#include "tests/support/QuestPlay.h"
#include "tests/support/TitlePlayer.h"

using namespace solvane;

namespace {

glm::vec3 PlaceOf(const Ref<BattleController>& fighter) {
    return fighter->GetOwner()->transform().Position();
}
bool IsFighting() { return BattleManager::instance()->IsBattleState(); }

// The nearest enemy that isn't defeated; null without any.
Ref<BattleController> NearestEnemy() {
    auto enemies = ObjectManager::instance()->GetObjectControllerGroup<BattleController>(ObjectGroup::Enemy);
    std::erase_if(enemies, [](const auto& enemy) { return enemy->GetBattleParameter()->IsDead(); });
    const auto distance = [](const auto& enemy) { return glm::distance(PlaceOf(enemy), PlayersPlace()); };
    return enemies.empty() ? nullptr : *std::ranges::min_element(enemies, {}, distance);
}

void FindFight(Game& game) {
    const auto enemy = [] {
        const auto nearest = NearestEnemy();
        return nearest ? std::optional(PlaceOf(nearest)) : std::nullopt;
    };
    RunUntil(game, enemy, &IsFighting);
}

// Stands for the first step of the story: a walk through a town with two groups of enemies.
const AuthoredTemplate streetFights("Test/StreetFights", [](SceneObject& root) {
    parts::Enemies(root, 1001, {{0, 38}}, true);
    parts::Enemies(root, 1002, {{27, 30}}, true);
});
void WalkThroughFights() {
    SetMasterRows("QuestStepMaster", "questId,step,fieldId,addressableName\n1001,1,1,Test/StreetFights\n");
}

// Marks the object of a character who offers a quest.
struct OfferedQuest : Behaviour {};
const AuthoredTemplate offeredQuest("Test/OfferedQuest", [](SceneObject& root) { root.Add<OfferedQuest>(); });

// A new player at the title.
struct Newcomer : TitlePlayer {
    Newcomer() { WaitForTitle(); }

    void Begin() {
        fingers.Click(*Title().tap_screen);
        Until([] {
            auto terms = Find<TitleAgreementPopup>();
            return terms && !terms->_webView->page->text.empty();
        });
        for (int agreement = 0; agreement < 2; ++agreement) {
            fingers.Click(*WaitForWindow<TitleAgreementPopup>()._button2);
            StepFrames(30);
        }
        fingers.Click(*WaitForWindow<CommonWindow>()._button1);
        fingers.Click(*WaitForWindow<UpdateDownloadPopup>().okButton);
        auto& name = WaitForWindow<InputUserNamePopup>();
        name._inputField->SetText("さくら");
        fingers.Click(*name._okButton);
        WalkThroughFights();
        WaitForField(*this);
    }
};

// A player in the middle of the first quest.
struct StoryPlayer : Game {
    StoryPlayer() {
        NewPlayer(*this);
        PlayerData().version.SetDownloadedVersion(server.api.resourceVersion);
        UseFieldContent();
        UseMasterContent({"FieldMaster", "MainStoryQuestMaster"});
        WalkThroughFights();
        PlayerData().current_quest = {{1001, int(QuestTypes::Main), 1, 0}};
        GameDataAccessor::instance()->game->quest_id = 1001;
        SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
        WaitForField(*this);
    }
    BattleLoseResult& Lose() {
        for (const auto& member : GameDataAccessor::instance()->game->party)
            member->SetCurrentHp(0);
        auto& screen = WaitForWindow<BattleLoseResult>();
        Until([&] { return screen._retryButton->IsUsable() && CustomButton::InputEnabled(); });
        return screen;
    }
};

}

TEST_CASE("from the title a player can start a battle in the field, win it, and return to the title") {
    LoggedErrors errors;
    Newcomer game;
    const size_t scenes = Scene::All().size();
    game.Begin();
    CHECK(glm::length(PlayersPlace()) < 0.5f);
    FindFight(game);

    const auto battle = BattleManager::instance();
    for (int blow = 0; blow < 1000 && battle->IsBattle(); ++blow) {
        const auto enemy = NearestEnemy();
        RunTo(game, enemy ? std::optional(PlaceOf(enemy)) : std::nullopt);
        game.Press("<Keyboard>/enter");
    }
    RunTo(game, {});
    REQUIRE_FALSE(battle->IsBattle());
    CHECK(game.Until([&] { return game.server.api.CountRequests("/quest/endBatle") == 1; }));
    const glm::vec3 street = {0, 0, 15};
    RunUntil(
        game, [&] { return std::optional(street); },
        [&] { return glm::distance(PlayersPlace(), street) < 2; });

    game.Press("<Keyboard>/escape");
    // A player who is still attacking doesn't leave for the title by accident.
    for (int press = 0; press < 15; ++press)
        game.Press("<Keyboard>/enter");
    CHECK(PlayerUI::instance());
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    game.WaitForTitle();
    CHECK(Scene::All().size() == scenes);
    CHECK_FALSE(ObjectManager::instance());
    CHECK(fmt::format("{}", fmt::join(errors.texts, "\n")) == "");
}

TEST_CASE("buttons are disabled during a change of scenes") {
    FreeField game;
    const auto ui = UIManager::instance();
    const auto is_home = [] {
        const auto* home = Game::Find<HomeScene>();
        return home && home->_rootCanvas->Enabled();
    };
    const auto is_in_field = [] {
        const auto hud = PlayerUI::instance();
        return hud && hud->GetPlayerController();
    };
    const std::tuple<const char*, SceneManager::Scene, bool (*)()> ways[] = {
        {"home", SceneManager::Scene::Home, is_home}, {"field", SceneManager::Scene::MAIN, is_in_field}};
    for (const auto& [name, scene, is_there] : ways) {
        CAPTURE(name);
        SceneManager::instance()->SetNextScene(scene);
        CHECK_FALSE(CustomButton::InputEnabled());
        REQUIRE(game.Until([&] { return !is_there(); }));
        // The field or home stays covered until it is ready.
        REQUIRE(game.Until(is_there));
        CHECK((ui->GetFadeState() == Fade::State::Fade || ui->SystemUI()->_loadUICtrl->IsShown()));
        CHECK(game.Until([&] { return CustomButton::InputEnabled(); }));
        CHECK(is_there());
    }
}

TEST_CASE("the player can't return to the title while a field event stops the world") {
    struct Stop : TaskEvent {
        Task<MainStateEvent> Run() override {
            co_await Until([] { return false; });
            co_return MainStateEvent::None;
        }
    };
    Newcomer game;
    game.Begin();
    const auto field = Ref(PlayerUI::instance());
    game.Press("<Keyboard>/escape");
    const auto& leave = *game.WaitForWindow<CommonWindow>()._button2;
    const auto stop = EventManager::instance()->CreateEvent<Stop>(EventData("stop"));
    game.fingers.Click(leave);
    game.StepFrames(60);
    game.Press("<Keyboard>/escape");
    game.StepFrames(30);
    CHECK_FALSE(Game::Find<CommonWindow>());
    CHECK(field);
    EventManager::instance()->DestroyEvent(stop);
    game.Press("<Keyboard>/escape");
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    game.WaitForTitle();
}

TEST_CASE("after losing a battle in the field, the player can retry the battle") {
    StoryPlayer game;
    auto& timers = GameDataAccessor::instance()->temp->quest_timer_count_list;
    timers = {{QuestTypes::Main, 1.0f}, {QuestTypes::Daily, 5.0f}};
    FindFight(game);
    // A main quest is being played, so the timer of the daily quest stands still.
    CHECK(timers.at(0) == std::pair(QuestTypes::Daily, 5.0f));
    CHECK(timers.at(1).second > 2);
    const auto enemies = [] {
        return ObjectManager::instance()
            ->GetObjectControllerGroup<BattleController>(ObjectGroup::Enemy)
            .size();
    };
    const size_t all = enemies();

    game.fingers.Click(*game.Lose()._retryButton);
    REQUIRE(game.Until(&IsFighting));
    CHECK(enemies() == all);
    CHECK_FALSE(PlayerUI::instance()->battle_parameter()->IsDead());

    game.fingers.Click(*game.Lose()._cancelButton);
    REQUIRE(game.Until(
        [] { return PlayerUI::instance()->GetPlayerTransform() && glm::length(PlayersPlace()) < 0.5f; }));
    WaitForField(game);
    CHECK_FALSE(PlayerUI::instance()->battle_parameter()->IsDead());
    CHECK(game.Until([&] { return enemies() == all; }));
    FindFight(game);

    // Equipment that the player puts on after a defeat raises the HP once, when the player gives up the
    // battle and the field is loaded again. Giving up another battle doesn't raise the HP further.
    const int unequipped = PlayerUI::instance()->battle_parameter()->GetMaxHpBuffContainValue();
    UseMasterContent({"EquipMaster", "ExtraAbilityMaster"});
    const auto& cancel = game.Lose()._cancelButton;
    PlayerData().equipments.push_back({.instance_id = 1, .equip_id = 102002, .level = 1});
    PlayerData().party.at(0).party_style_parameters.at(0).equip_instance_ids.at(0) = 1;
    game.fingers.Click(*cancel);
    std::vector<int> hp;
    for (;;) {
        REQUIRE(game.Until([] { return !PlayerUI::instance()->GetPlayerTransform(); }));
        REQUIRE(game.Until([] { return PlayerUI::instance()->GetPlayerTransform(); }));
        WaitForField(game);
        hp.push_back(PlayerUI::instance()->battle_parameter()->GetMaxHpBuffContainValue());
        if (hp.size() == 2) break;
        FindFight(game);
        game.fingers.Click(*game.Lose()._cancelButton);
    }
    CHECK(hp.at(0) > unequipped + 60);
    CHECK(hp.at(1) == hp.at(0));

    // A party member who is defeated when the party wins is healed afterwards. The member's maximum HP must
    // still include the HP from the equipment.
    FindFight(game);
    const auto fallen = GameDataAccessor::instance()->game->party.at(0);
    fallen->SetCurrentHp(0);
    game.StepFrames(120);
    GameDataAccessor::instance()->temp->debug_parameter.battle_end = true;
    REQUIRE(game.Until([] { return !BattleManager::IsAnyBattle(); }));
    REQUIRE(game.Until([&] { return game.server.api.CountRequests("/quest/endBatle") == 1; }));
    game.StepFrames(120);
    CHECK(fallen->GetMaxHpBuffContainValue() >= hp.at(0));
    CHECK(fallen->GetHpRatioBuffContainValue() == 1);
}

TEST_CASE(
    "a field change during any phase of a battle ends the battle, and a new battle can start afterwards") {
    using Moment = bool (*)();
    static const auto battle = [] { return BattleManager::instance(); };
    for (const auto& [when, is_now] :
         {std::pair<const char*, Moment>{"noticed", [] { return BattleManager::IsAnyBattle(); }},
          {"beginning", [] { return battle()->IsBattleStartState(); }},
          {"fighting", &IsFighting},
          {"attacking together",
           [] {
               battle()->current_team_attack_gauge_value = 100;
               if (IsFighting()) PlayerUI::instance()->TeamAttackSkillFire(true);
               return EventManager::instance()->SearchEvent("TeamAttackEvent") != nullptr;
           }},
          {"giving up",
           [] {
               if (IsFighting()) battle()->Retire();
               return battle()->IsRetireState();
           }},
          {"beaten", [] {
               if (IsFighting()) GameDataAccessor::instance()->temp->debug_parameter.player_dead = true;
               return bool(Game::Find<BattleLoseResult>());
           }}}) {
        CAPTURE(when);
        StoryPlayer game;
        RunUntil(game, [] { return std::optional(PlaceOf(NearestEnemy())); }, is_now);
        EventData jump("map jump");
        jump.field_id = 1;
        EventManager::instance()->CreateEvent<MapjumpEvent>(std::move(jump));
        const auto hud = PlayerUI::instance();
        REQUIRE(game.Until([&] { return !hud->GetPlayerTransform(); }));
        REQUIRE(game.Until([&] { return hud->GetPlayerTransform() && CustomButton::InputEnabled(); }));
        WaitForField(game);
        CHECK_FALSE(battle()->IsBattle());
        CHECK(hud->IsPlayerMove);
        CHECK_FALSE(EventManager::instance()->SearchEvent("field_battle"));
        CHECK_FALSE(Game::Find<BattleLoseResult>());
        CHECK(hud->ResolveAction(ButtonActionMapping::Skill) == ButtonActionMapping::None);
        for (const auto& member : GameDataAccessor::instance()->game->party)
            member->Reset();
        REQUIRE(game.Until([] { return bool(NearestEnemy()); }));
        FindFight(game);
        CHECK(hud->ResolveAction(ButtonActionMapping::Skill) == ButtonActionMapping::Skill);
        CHECK(hud->ResolveAction(ButtonActionMapping::GuardStarted) == ButtonActionMapping::GuardStarted);
        GameDataAccessor::instance()->temp->debug_parameter.battle_end = true;
        CHECK(game.Until([] { return !BattleManager::IsAnyBattle(); }));
        // Only this victory is reported to the server, and not the battle that the field change ended.
        CHECK(game.Until([&] { return game.server.api.CountRequests("/quest/endBatle") == 1; }, 10));
        game.StepFrames(60);
        CHECK(game.server.api.CountRequests("/quest/endBatle") == 1);
    }
}

TEST_CASE("a battle is paused while a pop-up is open") {
    StoryPlayer game;
    FindFight(game);
    game.StepFrames(120);
    const auto look = [] {
        std::string seen;
        for (const auto& fighter :
             ObjectManager::instance()->GetObjectControllerGroup<BattleController>(ObjectGroup::Enemy))
            seen += fmt::format("{:.2f} {:.2f}, ", PlaceOf(fighter).x, PlaceOf(fighter).z);
        for (const auto& member : GameDataAccessor::instance()->game->party)
            seen += fmt::format("{} ", member->current_hp());
        return seen;
    };
    UIManager::instance()->OpenPopup(CommonWindowInitData("Menu", "ERROR", "ERROR"));
    auto& window = game.WaitForWindow<CommonWindow>();
    const std::string before = look();
    game.StepFrames(300);
    CHECK(look() == before);
    CHECK(IsFighting());
    game.fingers.Click(*window._button1);
    CHECK(game.Until([&] { return look() != before; }, 10));
}

TEST_CASE("after a defeat in the field the player can still go home") {
    for (bool is_free : {true, false}) {
        CAPTURE(is_free);
        StoryPlayer game;
        if (is_free) {
            PlayerData().tutorial.push_back(int(TipsType::TutorialFreeModeUI));
            PlayerData().current_quest.clear();
            GameDataAccessor::instance()->game->quest_id = 0;
            SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
            REQUIRE(game.Until([] { return !PlayerUI::instance(); }));
            WaitForField(game);
        }
        FindFight(game);
        if (is_free) {
            const auto& screen = game.Lose();
            game.fingers.Click(*screen._styleButton);
            REQUIRE(game.Until([] { return Game::Find<StyleMenuScene>(); }));
            game.StepFrames(60);
            // Change the current quest on the server, and load the player's data, as the game does after a
            // refused request.
            game.server.accounts.GetBySession(PlayerData().web.session_token).info.currentQuestList = {
                {1001, int(QuestTypes::Main), 2, 0}};
            Refresh(game);
            game.fingers.Click(*Game::Find<StyleMenuScene>()->_backButton->GetButton());
            REQUIRE(
                game.Until([&] { return screen._retryButton->IsUsable() && CustomButton::InputEnabled(); }));
            CHECK(GameDataAccessor::instance()->IsFreeMode());
            game.fingers.Click(*screen._retryButton);
            REQUIRE(game.Until(&IsFighting));
            GameDataAccessor::instance()->temp->debug_parameter.battle_end = true;
            REQUIRE(game.Until([] { return !EventManager::instance()->SearchEvent("field_battle"); }));
        } else {
            game.fingers.Click(*game.Lose()._cancelButton);
            REQUIRE(game.Until([] { return !PlayerUI::instance()->GetPlayerTransform(); }));
            WaitForField(game);
        }
        MenuEvent::CreateToHome();
        CHECK(game.Until([] { return TitlePlayer::CurrentScene() == SceneManager::Scene::Home; }));
    }
}

TEST_CASE("after a battle that was started from a menu of the free field, the player returns to that menu") {
    for (auto [last, menu] : {std::pair(LastQuestType::Arena, "to arena menu"),
                              {LastQuestType::DailyQuest, "to daily quest menu"},
                              {LastQuestType::TeamConflict, "to team conflict menu"}}) {
        StoryPlayer game;
        PlayerData().current_quest.clear();
        GameParameters& play = *GameDataAccessor::instance()->game;
        play.quest_id = 0;
        play.last_quest_type = int(last);
        play.continued.valid = false;
        play.continued_freemode = {.valid = true, .field_id = 1, .player_position = {0, 0, 5}};
        SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
        CHECK(game.Until([name = menu] {
            const auto events = EventManager::instance();
            return events && events->SearchEvent(name);
        }));
        CHECK(play.last_quest_type == 0);
        CHECK(PlayersPlace().z == doctest::Approx(5).epsilon(0.05));
    }
}

TEST_CASE("a visit to the arena doesn't reset the player's progress in other quests") {
    for (bool is_free : {false, true}) {
        CAPTURE(is_free);
        StoryPlayer game;
        game.server.accounts.GetBySession(PlayerData().web.session_token).info.currentQuestList = {
            {1001, int(QuestTypes::Main), 2, 0}, {20001, int(QuestTypes::Sub), 3, 0}};
        PlayerData().current_quest = {{0, int(QuestTypes::Arena), 1, 0}};
        GameParameters& play = *GameDataAccessor::instance()->game;
        play.quest_id = 0;
        play.continued_freemode = {.valid = is_free, .field_id = 1};
        MenuEvent::CreateToHome();
        REQUIRE(game.Until([&] {
            const auto events = EventManager::instance();
            return is_free ? events && events->SearchEvent("to arena menu")
                           : TitlePlayer::CurrentScene() == SceneManager::Scene::Home;
        }));
        std::map<int, int> steps;
        for (const CurrentQuestParameter& quest : PlayerData().current_quest)
            steps[quest.questId] = quest.step;
        // In free mode, the story isn't among the current quests.
        CHECK(steps ==
              (is_free ? std::map<int, int>{{20001, 3}} : std::map<int, int>{{1001, 2}, {20001, 3}}));
    }
}

TEST_CASE("the first visit to the free field shows a guide, and no battle starts while the guide is open") {
    StoryPlayer game;
    PlayerData().current_quest.clear();
    GameParameters& play = *GameDataAccessor::instance()->game;
    play.quest_id = 0;
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
    const auto guide = [] {
        const auto* organizer = Game::Find<TutorialMaskOrganizer>();
        return organizer ? organizer->Mask() : nullptr;
    };
    REQUIRE(game.Until([&] { return bool(guide()); }));
    WaitForField(game);
    // No enemy attacks while the guide is open.
    const auto gang = NearestEnemy();
    GoTo(PlaceOf(gang) + gang->GetOwner()->transform().Forward());
    game.StepFrames(60);
    CHECK_FALSE(BattleManager::IsAnyBattle());
    game.fingers.Click({100, 100});
    CHECK(game.Until([&] { return !guide(); }));
    CHECK(GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialFreeModeUI));
    CHECK(game.Until([] { return BattleManager::IsAnyBattle(); }, 10));
}

TEST_CASE("the HUD's buttons in the town can be used with the keyboard alone") {
    FreeField game;
    WaitForField(game);
    const HudButtons& buttons = *PlayerUI::instance()->buttons;
    const auto is_framed = [](const Ref<CustomButton>& button) {
        return button->_cursorParent->ActiveSelf();
    };
    const auto press = [&](const char* key) {
        PressKey(game, key);
        game.StepFrames(3);
    };
    for (const char* leaves : {"<Keyboard>/u", "<Keyboard>/escape", "<Keyboard>/backspace"}) {
        CAPTURE(leaves);
        press("<Keyboard>/u");
        CHECK(is_framed(buttons.member));
        press("<Keyboard>/rightArrow");
        CHECK(is_framed(buttons.style));
        press(leaves);
        CHECK_FALSE(is_framed(buttons.style));
        CHECK_FALSE(Game::Find<CommonWindow>());
    }
    // A click with the mouse removes the keyboard's cursor.
    press("<Keyboard>/u");
    game.fingers.Click({700, 300});
    CHECK_FALSE(is_framed(buttons.member));
    // The key that leads home asks for a confirmation, so that a key pressed by mistake doesn't take the
    // player out of the field.
    PlayerData().tutorial.push_back(int(TipsType::TutorialEnd));
    press("<Keyboard>/2");
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
    REQUIRE(game.Until([] { return !EventManager::instance()->CheckEvent(); }));
    REQUIRE(game.Until([] { return PlayerUI::instance()->visibility->IsWaiting(); }));
    game.StepFrames(10);
    press("<Keyboard>/u");
    press("<Keyboard>/enter");
    CHECK(game.Until([] { return MenuManager::instance()->IsEnableMenuScene(MenuScene::CharacterUpgrade); }));
}

TEST_CASE("the start of a battle ends the selection of HUD buttons by keyboard") {
    FreeField game;
    GoTo({0, 0, 24});
    REQUIRE(game.Until([] { return bool(NearestEnemy()); }));
    game.StepFrames(60);
    const auto hud = PlayerUI::instance();
    const auto chooses = [&] {
        for (const char* key : {"<Keyboard>/u", "<Keyboard>/rightArrow"}) {
            PressKey(game, key);
            game.StepFrames(3);
        }
        return hud->buttons->style->_cursorParent->ActiveSelf();
    };
    REQUIRE(chooses());
    const auto& gang = NearestEnemy()->GetOwner()->transform();
    GoTo(gang.Position() + 2.0f * gang.Forward());
    REQUIRE(game.Until(&IsFighting));
    std::vector<ButtonActionMapping> pushed;
    hud->push_action = [&](ButtonActionMapping action) { pushed.push_back(action); };
    PressKey(game, "<Keyboard>/enter");
    CHECK(std::ranges::count(pushed, ButtonActionMapping::AttackStarted) == 1);
    GameDataAccessor::instance()->temp->debug_parameter.battle_end = true;
    REQUIRE(game.Until([] { return !BattleManager::IsAnyBattle(); }));
    game.StepFrames(60);
    CHECK_FALSE(hud->buttons->style->_cursorParent->ActiveSelf());
    CHECK(chooses());
}

TEST_CASE("other quests are not offered in the field of a daily quest") {
    for (const auto& [played, type, others] :
         {std::tuple(1001, QuestTypes::Main, 2), {30001, QuestTypes::Daily, 0}}) {
        CAPTURE(played);
        StoryPlayer game;
        SetMasterRows("QuestStepMaster", "questId,step,fieldId,addressableName\n"
                                         "1001,1,1,Test/StreetFights\n30001,1,1,Test/StreetFights\n"
                                         "20001,1,1,Test/OfferedQuest\n20002,1,1,Test/OfferedQuest\n");
        constexpr int offered = 1;
        PlayerData().subquest_actived_list = {{20001, offered, 0}};
        PlayerData().current_quest = {{played, int(type), 1, 0}, {20002, int(QuestTypes::Sub), 1, 0}};
        GameDataAccessor::instance()->game->quest_id = played;
        SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
        game.StepFrames(30);
        WaitForField(game);
        REQUIRE(game.Until([] { return bool(NearestEnemy()); }));
        game.StepFrames(60);
        CHECK(FindAll<OfferedQuest>().size() == size_t(others));
    }
}
