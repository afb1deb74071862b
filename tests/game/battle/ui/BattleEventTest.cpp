/*
 * Plays whole battles in a running field game and follows what comes after a victory, a defeat or
 * a retreat: quest progress, retry, warnings, advice and the reload of the field. The tests set up
 * player data and quest state, force the outcome through the party's HP or a debug flag, and then
 * click through the windows as a player would. Results are read from the last event sent to the
 * main state, from the requests counted by the test server and from whether the battle's event
 * still exists. Since everything happens over many frames, each step waits for its condition
 * before the next one relies on it.
 */
#include "game/battle/ui/BattleEvent.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/GroupBattleStarters.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/BattleLoseResult.h"
#include "game/battle/ui/BattlePopUps.h"
#include "game/battle/ui/BattleSubMenu.h"
#include "game/core/UIManager.h"
#include "game/menus/styles/StyleMenuScene.h"
#include "game/ui/BackButton.h"
#include "game/ui/TipsType.h"
#include "tests/support/FieldGame.h"

using namespace solvane;

namespace {

// The whole party is set to 0 HP, so no member is left to take over. The game notices the defeat
// while it plays on, so callers have to wait for the result.
void Kill() {
    for (const auto& member : GameDataAccessor::instance()->game->party)
        member->SetCurrentHp(0);
}

// Waits until the window has opened and buttons accept input, because a click before that could be
// lost. `REQUIRE` ends the test if this doesn't happen in time, so the window exists when it is
// returned.
template <class Window> Window& AwaitWindow(FieldGame& game) {
    REQUIRE(game.PlayUntil([] {
        const auto* window = Game::Find<Window>();
        return window && !window->IsOpening() && CustomButton::InputEnabled();
    }));
    return *Game::Find<Window>();
}

BattleLoseResult& Lose(FieldGame& game) {
    Kill();
    return AwaitWindow<BattleLoseResult>(game);
}

// Whether the text says that the player must begin the quest again.
bool Warns(const Label& text) { return text.text.find("クエストは最初から") != std::string::npos; }

void ChangeCharacter(FieldGame& game) {
    const auto before = game.hud.battle_parameter();
    // The condition presses the button again on each check, so a press that is refused at first
    // doesn't matter. It holds once the HUD shows another character and the change is complete.
    REQUIRE(game.PlayUntil([&] {
        game.hud.PushActionButton(ButtonActionMapping::OnCharacterChangeUp);
        return game.hud.battle_parameter() != before && !ControlledCharacter::IsChanging();
    }));
}

// A quest whose current step is a battle, which has just begun. Before the battle the player controlled the
// party's second member, but the battle begins with the first.
struct QuestBattle : FieldGame {
    // `id` has its initializer further down but is set before this body runs, so the body can use
    // it.
    explicit QuestBattle(QuestTypes type) : quest(type == QuestTypes::Sub ? 20001 : 1001) {
        UseMasterContent({"MainStoryQuestMaster", "SubQuestMaster", "QuestStepMaster"});
        PlayerData().current_quest = {{quest, int(type), 1, 0}};
        GameDataAccessor::instance()->game->quest_id = quest;
        SceneObject& place = Scene::FindOpen("Field")->Add("Place");
        place.transform.SetPosition({0, 0, 4});
        auto& starter = place.Add<GroupBattleContextComponent>();
        starter.generate_id = id;
        starter.pos_group_id = 1;
        SceneObject& begin = Scene::FindOpen("Field")->Add("Begin");
        begin.transform.SetPosition({2, 0, -2});
        starter.start_pos_data = {true, &begin};
        // The change happens before the event exists, so the battle itself has to bring the first
        // member back to the front.
        ChangeCharacter(*this);
        event = events.CreateEvent<BattleEvent>(EventData("quest", quest, int(type), 1));
        // The flag and the starter are set before the first frame runs, so the event has them when
        // it starts the battle.
        event->create_battle_end_api_event = true;
        event->SetBattleContextComponent(starter);
        // Each test relies on a running battle, so the constructor throws if none begins.
        if (!PlayUntil([&] { return battle.IsBattleState(); })) throw Error("the battle did not begin");
    }

    const int quest;
    const int id = Temp().field_move_parameter.enemyDatas.at(0).generateId;
    // Becomes empty when the event is removed, which the tests use to see that the battle's event
    // has ended.
    Ref<BattleEvent> event;

    // The controller, the visible character and the HUD can each point to a different member after
    // a change, so all of them are compared with the first member, and the second must be hidden.
    bool IsFirstInFront() const {
        const auto first = ControlledCharacter::Member(0);
        return hud.GetPlayerController() == first && first->GetOwner()->object().IsActive() &&
               !ControlledCharacter::Member(1)->GetOwner()->object().IsActive() &&
               hud.battle_parameter() == GameDataAccessor::instance()->game->party.at(0).get();
    }
    // Measures from the position of `Begin` in the constructor. The two must be changed together.
    float PlayersWay() const {
        return glm::length(hud.GetPlayerTransform()->transform.Position() - glm::vec3(2, 0, -2));
    }
};

}

TEST_CASE("a won quest battle completes the quest's step") {
    QuestBattle game(QuestTypes::Sub);
    CHECK(game.PlayersWay() < 1);
    CHECK(game.IsFirstInFront());
    // The quest battle's event exists during the fight, but it must not be reported as a running
    // event.
    CHECK_FALSE(game.events.CheckEvent());
    game.Temp().debug_parameter.battle_end = true;
    CHECK(game.PlayUntil([&] { return game.lastSentEvent == MainStateEvent::Next; }));
    CHECK_FALSE(game.event);
    CHECK(game.Enemies(game.id).empty());
    // The end of the battle and the quest's progress are separate requests, and each must be sent
    // exactly once.
    CHECK(game.server.api.CountRequests("/quest/endBatle") == 1);
    CHECK(game.server.api.CountRequests("/quest/sub/update") == 1);
}

TEST_CASE("if the server refuses a victory, the quest's step isn't completed and the field is reloaded") {
    QuestBattle game(QuestTypes::Sub);
    // The refusal hits the request that ends the battle. The quest's update must then not be sent
    // at all, which the count of 0 at the end confirms.
    game.server.api.InjectFault({.path = "/quest/endBatle", .code = "903"});
    game.Temp().debug_parameter.battle_end = true;
    REQUIRE(game.PlayUntil([] {
        const auto* window = Game::Find<CommonWindow>();
        return window && !window->IsOpening();
    }));
    CHECK(UIManager::instance()->GetFadeState() == Fade::State::Fade);
    game.fingers.Click(*Game::Find<CommonWindow>()->GetButton1());
    CHECK(game.PlayUntil([&] { return game.lastSentEvent == MainStateEvent::Next; }));
    CHECK_FALSE(game.event);
    CHECK(game.server.api.CountRequests("/quest/sub/update") == 0);
}

TEST_CASE(
    "a won quest battle completes the quest's step even if the object that started the battle is gone") {
    QuestBattle game(QuestTypes::Sub);
    // Takes away the object with the component that the event was given. The frames that follow
    // let the removal take effect before the battle is won.
    SceneObject::Remove(Scene::FindOpen("Field")->Find("Place"));
    game.Play(5);
    game.Temp().debug_parameter.battle_end = true;
    CHECK(game.PlayUntil([&] { return game.lastSentEvent == MainStateEvent::Next; }));
    CHECK_FALSE(game.event);
}

TEST_CASE("a lost story battle can be retried with a changed party") {
    QuestBattle game(QuestTypes::Main);
    // The player leaves the start position and changes to the other member, so the checks after
    // the retry prove that both are reset.
    game.hud.GetPlayerController()->GetOwner()->SetPos({-4, 0, 0});
    ChangeCharacter(game);
    auto& screen = Lose(game);
    CHECK(Warns(*screen._label));
    // Changes that the player makes in the style menu apply to the retry.
    const auto before = GameDataAccessor::instance()->game->party.at(0);
    game.fingers.Click(*screen._styleButton);
    REQUIRE(game.PlayUntil([] { return Game::Find<StyleMenuScene>(); }));
    game.Play(60);
    for (SkillParameter& skill :
         GameDataAccessor::instance()->GetStyleParameter(before->style_id)->active_skill)
        skill.level = 3;
    game.fingers.Click(*Game::Find<StyleMenuScene>()->_backButton->GetButton());
    REQUIRE(game.PlayUntil([&] { return screen._retryButton->IsUsable() && CustomButton::InputEnabled(); }));
    game.fingers.Click(*screen._retryButton);
    REQUIRE(game.PlayUntil([&] { return game.battle.IsBattleState(); }));
    CHECK(game.PlayersWay() < 1);
    const auto& party = GameDataAccessor::instance()->game->party;
    CHECK(party.at(0) != before);
    for (const auto& skill : game.hud.GetPlayerController()->GetStateMachine()->Skills()) {
        CAPTURE(skill->skill_id);
        CHECK(skill->skill_parameter().level == 3);
    }
    CHECK(game.IsFirstInFront());
    // The party buttons must show the new parameter objects too, not those of the lost battle.
    CHECK(game.hud.party_buttons->party() == party);
    CHECK_FALSE(party.at(0)->IsDead());
    CHECK_FALSE(Game::Find<BattleLoseResult>());
}

TEST_CASE("a player who gives up a battle is warned if the quest then begins again") {
    for (const auto type : {QuestTypes::Main, QuestTypes::Sub}) {
        CAPTURE(int(type));
        QuestBattle game(type);
        // A sub quest can be played during a story quest.
        if (type == QuestTypes::Sub) {
            PlayerData().current_quest.emplace_back(1001, int(QuestTypes::Main), 1, 0);
            // The story quest is now the current one, but the battle still belongs to the sub
            // quest. The warning must depend on the battle's quest, so none is expected here.
            GameDataAccessor::instance()->game->quest_id = 1001;
        }
        game.hud.PushMenuButton(PlayerUI::MenuButtonID::Pause);
        game.fingers.Click(*AwaitWindow<BattleSubMenu>(game).retire_button);
        const auto& question = AwaitWindow<BattleRetirePopUp>(game);
        // The text is read before the click, because the click closes the window.
        const bool is_warned = Warns(*question._bodyLabel);
        game.fingers.Click(*question._button1);
        REQUIRE(game.PlayUntil([&] { return !game.battle.IsBattle(); }));
        // Gives the game time to send a start request, so that a count of 0 for the sub quest
        // means something.
        game.Play(30);
        CHECK(is_warned == (type == QuestTypes::Main));
        CHECK(game.server.api.CountRequests("/quest/main/start") == int(is_warned));
    }
}

TEST_CASE("after a defeat, the advice depends on automatic play and on empty slots in the party") {
    // `members` is the number of filled party slots and `characters` the number of characters that
    // the player owns. Advice to add a member needs an empty slot, a character who isn't in the
    // party yet, and finished tutorials.
    struct Case {
        const char* what;
        bool is_auto, is_tutorial_over;
        int members, characters;
        bool advises_manual, advises_member;
    };
    FieldGame game;
    const int id = game.Temp().field_move_parameter.enemyDatas.at(0).generateId;
    game.AddEnemies(id, {0, 0, 4});
    game.Fight(id);
    for (const Case& test : {Case{"a party of two on automatic", true, true, 2, 3, true, true},
                             {"a party of two, played manually", false, true, 2, 3, false, true},
                             {"during the tutorials", false, false, 2, 3, false, false},
                             {"no other character", false, true, 2, 2, false, false},
                             {"a full party", true, true, 3, 4, true, false}}) {
        CAPTURE(test.what);
        game.Temp().is_auto_battle = test.is_auto;
        PlayerData().tutorial = {int(test.is_tutorial_over ? TipsType::TutorialEnd : TipsType::PartyMenu)};
        PlayerData().character.resize(size_t(test.characters));
        auto& slots = PlayerData().party.at(0).party_style_parameters;
        // `slots` refers to the player's data, while `party` is a copy for restoring it.
        const auto party = slots;
        // Style 0 marks an empty slot: with 2 members the slots get the styles 1 and 2, and the
        // rest get 0.
        for (int i = 0; i < int(slots.size()); ++i)
            slots[size_t(i)].style_id = i < test.members ? 1 + i : 0;
        auto& screen = Lose(game);
        const auto advises = [&](const char* text) {
            return screen._label->text.find(text) != std::string::npos;
        };
        CHECK(advises("手動で戦って") == test.advises_manual);
        CHECK(advises("「編成」で仲間を加え") == test.advises_member);
        // The original party is restored before the retry, so the new battle starts with it and
        // the next case begins from the same state.
        slots = party;
        game.fingers.Click(*screen._retryButton);
        REQUIRE(game.PlayUntil([&] { return game.battle.IsBattleState(); }));
    }
}

TEST_CASE("the field is reloaded only once after a lost sub quest battle") {
    QuestBattle game(QuestTypes::Sub);
    // Waits for no result window, unlike `Lose`: after this defeat the field is reloaded without
    // the player's choice.
    Kill();
    REQUIRE(game.PlayUntil([&] { return game.lastSentEvent == MainStateEvent::Next; }));
    // Clears the recorded event, so that a second `Next` sent before the battle's event ends would
    // show up in the last check.
    game.lastSentEvent = {};
    CHECK(game.PlayUntil([&] { return !game.event; }));
    CHECK(game.lastSentEvent == MainStateEvent::None);
}

TEST_CASE("giving up after a lost field battle returns the player to the field") {
    FieldGame game;
    const int id = game.Temp().field_move_parameter.enemyDatas.at(0).generateId;
    game.AddEnemies(id, {0, 0, 4});
    game.Fight(id);
    // A story quest is in progress, but this battle belongs to the field. Losing it doesn't set
    // the quest back, so the result must not warn.
    PlayerData().current_quest = {{1001, int(QuestTypes::Main), 1, 0}};
    GameDataAccessor::instance()->game->quest_id = 1001;
    const auto& screen = Lose(game);
    CHECK_FALSE(Warns(*screen._label));
    game.fingers.Click(*screen._cancelButton);
    CHECK(game.PlayUntil([&] { return game.lastSentEvent == MainStateEvent::Next; }));
    CHECK(game.PlayUntil([&] { return !game.events.SearchEvent("field_battle"); }));
    // The party had 0 HP, so it must be revived before the player walks on.
    CHECK_FALSE(game.hud.battle_parameter()->IsDead());
}
