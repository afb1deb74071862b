/*
 * Plays quests in a running field with simulated input and checks what the player meets on the
 * way: accepting and finishing quests, battles that interrupt them, characters who are followed or
 * who follow, the camera, the map and the markers. Most tests build a QuestPlayer, which puts a
 * quest into the server's account and the client's data and then asks for the field scene; a test
 * can still adjust both sides before it starts to run frames. ThiefNearby starts from a free field
 * instead and loads a single quest event. REQUIRE guards the states on which later lines depend.
 */
#include "engine/core/Ranges.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/battle/ui/FreeBattleEvent.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/data/BadgeInfo.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/HudMenus.h"
#include "game/field/events/MapjumpEvent.h"
#include "game/field/events/NoticeEvents.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/MainScene.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/Minimap.h"
#include "game/field/scene/QuestNPCController.h"
#include "game/field/scene/StoryProgressUI.h"
#include "game/field/scene/WorldSpaceUI.h"
#include "game/menus/field/MapMenuScene.h"
#include "game/menus/home/HomeSubMenu.h"
#include "game/platform/SceneHelpers.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/Fade.h"
#include "game/ui/TipsType.h"
#include "game/ui/TutorialMask.h"
#include "game/world/ObjectManager.h"
#include "tests/support/FieldWalk.h"
#include "tests/support/FreeField.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

// The last value is the quest's parameter. Tests that need another value than 0, such as 6 or the
// bits 0b10, fill in the struct themselves.
CurrentQuestParameter Story(int quest, int step) { return {quest, int(QuestTypes::Main), step, 0}; }
CurrentQuestParameter SubQuest(int quest, int step) { return {quest, int(QuestTypes::Sub), step, 0}; }

// A player in a field, at the given step of a quest.
struct QuestPlayer : Game {
    // Refers to an account of the server in the base class, so it must not be used after this
    // object is gone.
    localserver::PlayerAccount& account;

    // Gives the server and the client the same quest, step and tutorial flags, so that neither
    // side corrects the other when the field opens. The server's entry gets parameter 0 even if
    // `quest` carries another one. The player's position isn't set here; tests that need a certain
    // start write it to `continued` before they run the game.
    QuestPlayer(CurrentQuestParameter quest, int field_id, EngineOptions options = {})
        : Game(std::move(options)), account(NewPlayer(*this)) {
        PlayerData().version.SetDownloadedVersion(server.api.resourceVersion);
        UseFieldContent();
        UseMasterContent({"FieldMaster", "QuestStepMaster", "QuestEventObjectMaster", "MainStoryQuestMaster",
                          "SubQuestMaster", "AdventureScriptMaster", "BackgroundNpcGroupMaster",
                          "BackgroundNpcMaster", "BackgroundNpcCharacterMaster"});
        account.info.currentQuestList = {{quest.questId, quest.questType, quest.step, 0}};
        PlayerData().current_quest = {quest};
        // Must come before the next line, which copies the finished flags from the account to the
        // client.
        CompleteTutorials(account);
        PlayerData().tutorial = account.info.tutorialFlagList;
        GameParameters& play = *GameDataAccessor::instance()->game;
        play.quest_id = quest.questId;
        play.continued.valid = true;
        play.continued.field_id = field_id;
        play.continued.player_rotation = {1, 0, 0, 0};
        SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
    }
};

// The player stands in front of characters who offer a battle, and beside an area that starts a quest event:
// the player has to follow a thief. `near` lies in that area.
struct ThiefNearby : FreeField {
    static constexpr glm::vec3 near = {11, 0, 5};

    // Puts the quest into the client's list only, not into the server's account. That is enough
    // here, because these tests look at the placement behind the thief and not at saved progress.
    ThiefNearby() : FreeField(3) {
        GoTo({17, 0, 4});
        PlayerData().current_quest = {SubQuest(20002, 2)};
        // Forget() starts the load without waiting for it, so the event may exist only some frames
        // later.
        EventManager::instance()->LoadEvent("Quest/Quest_20002_2", false, 20002, 2).Forget();
    }
    // Opens the notice that a quest has started. While it is open, the quest event holds back the
    // placement behind the thief, unless the screen is dark. Two tests rely on this delay.
    static void AnnounceQuest() {
        EventManager::instance()
            ->CreateEvent<QuestNoticeEvent>(EventData("quest notice start"))
            ->ShowNotice(20002, QuestNotice::QuestNoticeType::Start);
    }
    // True once the game has put the player behind the thief. That place is almost 15 units from
    // `near`, so reaching `near` alone can't make this true.
    static bool IsFollowed() { return glm::distance(PlayersPlace(), {7, 0, 19.2f}) < 1; }
};

}

TEST_CASE("a player can walk up to a character in the town, talk, and accept a sub quest") {
    QuestPlayer game(Story(1003, 1), 1);
    // Starts with empty badge data, so that quest 20001 can be in its list at the end only if the
    // game has added it during the test.
    const BadgeInfo& badges = GameDataAccessor::instance()->badge->info.emplace();
    WaitForField(game);
    const auto hud = PlayerUI::instance();
    // The way has a corner. The comparison serves as the index: at z = 20 the player heads for the
    // first point, at z = 30 for the second. The switch at 28 comes shortly before the first
    // point, so the player needn't hit it exactly.
    const glm::vec3 way[] = {{0, 0, 30}, {10, 0, 45}};
    // The walk ends when the label of the attack button changes to "talk". This shows that a
    // character is in reach, so the key pressed next starts the conversation.
    RunUntil(
        game, [&] { return std::optional(way[PlayersPlace().z > 28]); },
        [&] { return hud->buttons->attack_button_text->text == "話す"; });
    PressKey(game, "<Keyboard>/enter");
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    const auto events = EventManager::instance();
    REQUIRE(game.Until([&] { return events->SearchEvent("quest"); }));
    CHECK(events->SearchEvent("quest")->quest_id == 20001);
    // The condition also does work: each time it is evaluated, it moves the story on and then
    // looks at the step. Several tests below use Until like this, so such a condition must bear
    // being called many times.
    REQUIRE(game.Until([&] {
        ListenToStory(game);
        return QuestUtility::GetStep(20001) == 2;
    }));
    // The accepted quest isn't marked as new any more.
    CHECK(Contains(badges.quest_list.quest_id_list, 20001));
}

TEST_CASE("every quest can be played from its first step to its last") {
    struct Played {
        int quest;
        // The main quest that the player has reached, and the step in that quest.
        CurrentQuestParameter story;
        int start_field;
    };
    // The ids stay text, as MasterColumn returns them. Therefore the loop converts each played
    // number with to_string before it erases it from this list.
    auto left = MasterColumn("SubQuestMaster.subQuestId");
    std::ranges::copy(MasterColumn("MainStoryQuestMaster.mainStoryQuestId"), std::back_inserter(left));
    // Quest 2099 can't be played: it only marks the end of the story.
    std::erase(left, "2099");
    // For a main quest, `story` is the quest itself at its first step. For a sub quest, the
    // player's list contains only the main quest at the start, so the run includes accepting the
    // sub quest.
    for (const auto& [quest, story, start_field] : {Played{1001, Story(1001, 1), 1},
                                                    {1002, Story(1002, 1), 1},
                                                    {1003, Story(1003, 1), 3},
                                                    {2001, Story(2001, 1), 1},
                                                    {2002, Story(2002, 1), 1},
                                                    {2003, Story(2003, 1), 2},
                                                    {20001, Story(2001, 2), 1},
                                                    {20002, Story(2001, 2), 3},
                                                    // Quest 20003 starts in field 2, and quest 20004 leads
                                                    // there. In that field, an unfinished story would
                                                    // continue by itself. So the story is finished (quest
                                                    // 2099).
                                                    {20003, Story(2099, 1), 2},
                                                    {20004, Story(2099, 1), 1}}) {
        CAPTURE(quest);
        std::erase(left, std::to_string(quest));
        QuestPlayer game(story, start_field);
        WaitForField(game);
        // At most 3000 rounds of 0.1 seconds, or 300 seconds of game time. A quest that gets stuck
        // thus fails the check below instead of keeping the test running forever.
        for (int look = 0; look < 3000 && !HasCleared(game, quest); ++look) {
            PlayQuest(game, quest);
            game.engine.Step(0.1);
        }
        CHECK(HasCleared(game, quest));
    }
    // No quest may be left: the list above must contain every quest in the tables.
    CHECK(left == std::vector<std::string>());
}

TEST_CASE("during the story about a found object, the player's character holds the object up") {
    QuestPlayer game(Story(2002, 2), 1);
    WaitForField(game);
    // PlayQuest is called only until a story scene exists. Afterwards the test just waits for the
    // scene to run, so that it doesn't advance the story past the moment in which the object is
    // held up.
    REQUIRE(game.Until([&] {
        if (!AdventureManager::instance()) PlayQuest(game, 2002);
        return AdventureManager::instance() && AdventureManager::instance()->IsUpdate();
    }));
    // Gives the animation time to raise the arm before the hand is measured.
    game.StepFrames(60);
    const SceneObject* hand = PlayerUI::instance()->GetPlayerTransform()->Find("jnt_hand_r");
    // The height is taken relative to the player's place, so the level of the ground doesn't
    // matter.
    CHECK(hand->transform.Position().y - PlayersPlace().y > 1);
}

TEST_CASE("a quest to secretly follow a character starts with the player behind the character") {
    QuestPlayer game({2002, int(QuestTypes::Main), 4, 6}, 1);
    // The constructor has written parameter 0 to the server. It must equal the client's 6 before
    // the game runs, or the two sides would start with different progress in this step.
    game.account.info.currentQuestList.front().questParam = 6;
    WaitForField(game);
    REQUIRE(game.Until([&] {
        PlayQuest(game, 2002);
        return QuestUtility::GetStep(2002) == 5;
    }));
    // The HUD and the player's controller can be missing for some frames while the quest moves on,
    // so each try looks them up again instead of keeping a pointer. The marker test below starts
    // step 5 at this same place.
    CHECK(game.Until([] {
        const auto hud = PlayerUI::instance();
        return hud && hud->GetPlayerController() && glm::distance(PlayersPlace(), {-3.6f, 0, 33.2f}) < 1;
    }));
}

TEST_CASE("in story mode the map and the quest panel are hidden until the tutorials are finished") {
    for (const bool is_taught : {false, true}) {
        QuestPlayer game(Story(2001, 3), 2);
        UseMasterContent({"Map2DMaster"});
        // Clears the client's flags only; the server's account still lists the tutorials as
        // finished.
        if (!is_taught) PlayerData().tutorial.clear();
        WaitForField(game);
        const auto hud = PlayerUI::instance();
        const StoryProgressUI& story = *hud->owner->story_progress_ui;
        // A guide can be hidden in two ways: its object is inactive, or a canvas group above it
        // has alpha 0. Without such a group, only the active state counts.
        const auto is_seen = [&](const SceneObject& guide) {
            const auto look = guide.GetInParents<CanvasGroup>();
            return guide.IsActive() && (!look || look->alpha > 0);
        };
        game.StepFrames(60);
        CHECK(is_seen(hud->minimap->object()) == is_taught);
        CHECK(is_seen(*story.main_story.block) == is_taught);
        // The remaining checks need a visible panel, so the run without finished tutorials ends
        // here.
        if (!is_taught) continue;
        CHECK(story.main_story.text->text == "倉庫の前で道をふさぐ連中をどかそう");
        // In free mode, challengers stand in this field. During the story they are missing.
        CHECK_FALSE(Game::Find<FreeBattleEvent>());
        // Going to this place starts the quest's battle, during which both guides must disappear
        // again although the tutorials are finished.
        GoTo({-3, 0, 50});
        REQUIRE(game.Until([] { return BattleManager::instance()->IsBattleState(); }));
        CHECK_FALSE(is_seen(hud->minimap->object()));
        CHECK_FALSE(is_seen(*story.main_story.block));
    }
}

TEST_CASE("if the first battle ends during a tutorial, the tutorial closes and the buttons work again") {
    QuestPlayer game(Story(1001, 4), 1);
    // Without finished tutorials on the client, the battle opens them one after the other.
    PlayerData().tutorial.clear();
    WaitForField(game);
    GoTo({0, 0, 31});
    // The mask alone isn't enough: a tutorial counts as running only while its arrow is shown.
    const auto is_taught = [] {
        const auto* mask = Game::Find<TutorialMask>();
        return mask && mask->_arrow->IsActive();
    };
    REQUIRE(game.Until(is_taught, 60));
    const auto hud = PlayerUI::instance();
    const auto enemies = ObjectManager::instance()->GetObjectGroup(ObjectGroup::Enemy);
    const glm::vec3 place = enemies.at(0)->transform().Position();
    // The battle must pause while the tutorial waits. After 60 frames, the first enemy has to be
    // at exactly the same position, hence the comparison without a tolerance.
    game.StepFrames(60);
    CHECK(enemies.at(0)->transform().Position() == place);
    // This click is the input for which the first tutorial waits, so it must close it.
    game.fingers.Click(*hud->buttons->attack_button->button);
    CHECK_FALSE(is_taught());
    // The fight ends in the middle of the next tutorial.
    REQUIRE(game.Until(is_taught, 60));
    // The debug flag ends the battle without a fight, so the end falls into the tutorial whatever
    // the state of the enemies.
    GameDataAccessor::instance()->temp->debug_parameter.battle_end = true;
    REQUIRE(game.Until([&] { return !is_taught(); }, 30));
    ButtonActionMapping pushed{};
    // Takes the place of the HUD's own handler and records the action. If the closed tutorial
    // still blocked the buttons, the handler wouldn't be called and `pushed` would keep its
    // initial value.
    hud->push_action = [&](ButtonActionMapping action) { pushed = action; };
    hud->PushAction(ButtonActionMapping::Toast);
    CHECK(pushed == ButtonActionMapping::Toast);
}

TEST_CASE("the battle of a daily quest or event begins as soon as its field has opened") {
    for (const auto& [quest, type, field] : {std::tuple(30001, QuestTypes::Daily, 3),
                                             {30011, QuestTypes::Daily, 2},
                                             {40001, QuestTypes::Event, 1}}) {
        CAPTURE(quest);
        QuestPlayer game({quest, int(type), 1, 0}, field);
        UseMasterContent({"DailyQuestMaster", "BattleEventQuestMaster", "EventEnemyPointMaster"});
        GameDataAccessor::instance()->temp->battle_event_data = {1, quest, 0};
        // The test sends no input, so the battle has to begin by itself. The manager is looked up
        // on each try and checked for null, because the field is still opening during the first
        // frames.
        CHECK(game.Until(
            [] {
                const auto battle = BattleManager::instance();
                return battle && battle->IsBattleState();
            },
            120));
    }
}

TEST_CASE("during a daily quest's battle the player can read the quest's conditions and give up the quest") {
    QuestPlayer game({30011, int(QuestTypes::Daily), 1, 0}, 2);
    UseMasterContent({"DailyQuestMaster"});
    // The battle state alone isn't enough here: while input is disabled, the click on the
    // information button would have no effect and the window below would never open.
    const auto is_fighting = [] {
        const auto battle = BattleManager::instance();
        return battle && battle->IsBattleState() && CustomButton::InputEnabled();
    };
    REQUIRE(game.Until(is_fighting, 120));
    game.fingers.Click(*PlayerUI::instance()->buttons->information);
    const auto& window = game.WaitForWindow<CommonWindow>();
    CHECK(window._titleLabel->text == "クリア条件");
    game.fingers.Click(*window._button2);
    CHECK(game.Until([&] {
        // The lock keeps a request from changing the list while it is read. It is released at the
        // end of each try; if it were held throughout the wait, the request to give up the quest
        // couldn't be completed.
        const auto held = game.server.api.LockCalls();
        return game.account.info.currentQuestList.empty();
    }));
    CHECK(game.Until([] {
        return SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_ ==
               SceneManager::Scene::Home;
    }));
}

TEST_CASE("a daily quest's battle begins even in a field where a sub quest is in progress") {
    QuestPlayer game({30021, int(QuestTypes::Daily), 1, 0}, 1);
    // The server now knows both quests, with the sub quest first. The client's list still contains
    // only the daily quest from the constructor.
    game.account.info.currentQuestList = {{20001, int(QuestTypes::Sub), 2, 0},
                                          {30021, int(QuestTypes::Daily), 1, 0}};
    UseMasterContent({"DailyQuestMaster"});
    CHECK(game.Until(
        [] {
            const auto battle = BattleManager::instance();
            return battle && battle->IsBattleState();
        },
        60));
}

TEST_CASE(
    "if a secretly followed character notices the player, the player starts again behind the character") {
    for (const auto& [quest, field, place] :
         {std::tuple(SubQuest(20002, 2), 3, glm::vec3(0)), {Story(2002, 5), 1, {-24, 0, 27}}}) {
        CAPTURE(quest.questId);
        QuestPlayer game(quest, field);
        GameDataAccessor::instance()->game->continued.player_position = place;
        WaitForField(game);
        const auto walker = [] { return Ref(Game::Find<QuestNPCController>()); };
        // The character counts as walking once it is more than one unit away from its controller.
        // Both can be missing while the field is set up again, so both are checked first.
        const auto walks = [&] {
            const auto other = walker() ? walker()->Npc() : nullptr;
            return other &&
                   glm::distance(other->transform().Position(), walker()->transform().Position()) > 1;
        };
        // The second attempt shows that a restart leads back to a complete start: the character
        // walks again, and can notice the player again.
        for (int attempt = 0; attempt < 2; ++attempt) {
            REQUIRE(game.Until(walks));
            // A Ref becomes false when its object is destroyed. The wait at the end of the loop
            // uses this to tell the controller of the new start from the old one.
            const Ref<QuestNPCController> before = walker();
            const Transform& other = before->Npc()->transform();
            // The player must stand behind the character, with the camera looking the same way.
            // For unit vectors, a dot product above 0.9 means an angle of less than about 26
            // degrees. The camera's direction is flattened first, because its downward tilt would
            // lower the result.
            const glm::vec3 way = glm::normalize(other.Position() - PlayersPlace());
            CHECK(glm::dot(way, other.Forward()) > 0.9f);
            const Transform& eye = PlayerUI::instance()->camera_controller->main_camera->transform();
            CHECK(glm::dot(way, glm::normalize(eye.Forward() * glm::vec3(1, 0, 1))) > 0.9f);
            // So close to the character, the player is noticed, which starts a story scene. Don't
            // use `other` after the waits below, as the restart replaces the controller from which
            // it came.
            GoTo(other.Position() + glm::vec3(0, 0, 1.5f));
            REQUIRE(game.Until([] { return bool(AdventureManager::instance()); }));
            REQUIRE(game.Until([&] {
                ListenToStory(game);
                return !before && walker() && walker()->Npc();
            }));
        }
        // Being noticed is not progress: no step may be reported to the server, and the client
        // must stay at the step where it began.
        CHECK(game.server.api.CountRequests("/quest/sub/update") == 0);
        CHECK(game.server.api.CountRequests("/quest/main/update") == 0);
        CHECK(QuestUtility::GetStep(quest.questId) == quest.step);
    }
}

TEST_CASE("a character who follows the player reaches the goal without blocking the camera") {
    QuestPlayer game(Story(2099, 1), 2);
    // The constructor takes only one quest, so the sub quest is added to the client's and the
    // server's list afterwards. Both need the same step.
    PlayerData().current_quest.push_back(SubQuest(20004, 3));
    game.account.info.currentQuestList.push_back({20004, int(QuestTypes::Sub), 3, 0});
    WaitForField(game);
    GoTo({9, 0, -2});
    const auto hud = PlayerUI::instance();
    const Transform& eye = hud->camera_controller->main_camera->transform();
    float nearest = 10;
    // The player walks from z = -2 to z = 9 and then back to z = -3. On the way back the player
    // turns towards the follower, who could then get between the player and the camera.
    for (const glm::vec3 goal : {glm::vec3(-3, 0, -2), {-3, 0, 9}, {-3, 0, -3}})
        RunUntil(
            game, [&] { return std::optional(goal); },
            [&] {
                // The stop condition also samples the camera's distance during the whole walk. If
                // the follower pushed the camera towards the player even for a moment, the minimum
                // would show it.
                nearest = std::min(nearest, glm::distance(eye.Position(), PlayersPlace()));
                return glm::distance(PlayersPlace(), goal) < 2;
            });
    CHECK(nearest > 4);
    const auto& father = Game::Find<QuestNPCController>()->Npc();
    CHECK(glm::distance(father->transform().Position(), PlayersPlace()) < 4);
    // From here on the test sets no more goals for the player. Confirming the window must be
    // enough for the quest to reach step 4.
    game.fingers.Click(*hud->owner->story_progress_ui->sub_story.button);
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    CHECK(game.Until([&] {
        ListenToStory(game);
        return QuestUtility::GetStep(20004) == 4;
    }));
}

TEST_CASE("a quest to secretly follow a character begins only after the current battle has ended") {
    ThiefNearby game;
    REQUIRE(game.Until([] { return EventManager::instance()->SearchEvent("free battle"); }));
    EventManager::instance()->Reaction(ButtonActionMapping::Check);
    REQUIRE(game.Until([] { return BattleManager::instance()->IsBattleState(); }));
    GoTo(ThiefNearby::near);
    // Don't wait longer, as the idle player would lose the battle.
    game.StepFrames(3 * 60);
    CHECK_FALSE(ThiefNearby::IsFollowed());
    CHECK(BattleManager::instance()->IsBattleState());
    CHECK(game.Until([&] {
        // PlayQuest helps only to win the battle. Once the battle is over, the waiting quest event
        // has to move the player without any further input.
        if (BattleManager::instance()->IsBattleState()) PlayQuest(game, 20002);
        return ThiefNearby::IsFollowed();
    }));
    CHECK_FALSE(BattleManager::instance()->IsBattle());
}

TEST_CASE("battles on the way don't disrupt a quest in which the player walks with another character") {
    for (const auto& [quest, step, field] : {std::tuple(20002, 2, 3), {20003, 4, 2}, {20004, 3, 2}}) {
        CAPTURE(quest);
        QuestPlayer game(Story(2099, 1), field);
        PlayerData().current_quest.push_back(SubQuest(quest, step));
        game.account.info.currentQuestList.push_back({quest, int(QuestTypes::Sub), step, 0});
        WaitForField(game);
        // Enemies of another field, which `attack` creates where the player is.
        constexpr int gang = 1001;
        // Gets the player into a fight over several calls. If the gang doesn't exist yet, a call
        // only starts creating it, without waiting. A later call finds the gang and alerts its
        // first member. Without a player or during a battle, nothing happens, so the function can
        // be called again and again.
        const auto attack = [&] {
            const auto spawner = ObjectManager::instance()->object_generator;
            const SceneObject* player = PlayerUI::instance()->GetPlayerTransform();
            if (!player || BattleManager::IsAnyBattle()) return;
            if (const auto enemies = spawner->GetCreatedObject(gang); !enemies.empty())
                return void(BattleManager::instance()->TargetNotice(enemies.front()));
            GameDataAccessor::instance()->temp->field_move_parameter.enemyDatas = {{gang, {501}}};
            // The place is a sibling of the player's object, not a child, so it stays where it is
            // when the player walks on.
            SceneObject& place = player->Parent()->AddChild("Gang");
            place.transform.SetPosition(PlayersPlace());
            spawner->CreateObject({gang, 1, &place}, {}, true, {}).Forget();
        };
        attack();
        game.StepFrames(60);
        int fights = 0, look = 0;
        bool was_fighting = false;
        // The end of the quest counts as leaving the step too, so the loop also stops if this was
        // the last step.
        const auto is_step_unfinished = [&] {
            return QuestUtility::GetStep(quest) == step && !HasCleared(game, quest);
        };
        for (; look < 5000 && is_step_unfinished(); ++look) {
            if (look % 15 == 0) attack();
            const bool is_fighting = BattleManager::IsAnyBattle();
            // Counts the beginnings of fights, not the rounds spent in them: the states no, yes,
            // yes, no, yes give 2.
            fights += is_fighting && !was_fighting;
            was_fighting = is_fighting;
            CHECK_FALSE((is_fighting && AdventureManager::instance()));
            // Let a battle last for a moment before winning it.
            if (!is_fighting || look % 10 == 0) PlayQuest(game, quest);
            game.engine.Step(0.1);
        }
        CHECK_FALSE(is_step_unfinished());
        // Without a single fight, the finished step would prove nothing about disturbances.
        CHECK(fights > 0);
    }
}

TEST_CASE("the screen is dark while a quest places the player behind the character to be followed") {
    for (const bool is_opening : {false, true}) {
        CAPTURE(is_opening);
        ThiefNearby game;
        game.StepFrames(30);
        // In the second run, the screen is still brightening when the player enters the area: the
        // fade takes 2 seconds, and only 30 frames of it have passed. The quest has to darken the
        // screen again from there.
        if (is_opening) {
            UIManager::instance()->FadeOut(0);
            UIManager::instance()->FadeIn(2);
            game.StepFrames(30);
        }
        GoTo(ThiefNearby::near);
        REQUIRE(game.Until(&ThiefNearby::IsFollowed));
        // Until has stopped as soon as the player was at the new place, so this is the darkness at
        // the moment of the move, not some time later.
        CHECK(Game::Find<Fade>()->_fade->fadeValue() > 0.9f);
    }
    // While the screen is dark, the player is put behind the thief at once, without waiting until the quest's
    // notice has closed.
    ThiefNearby game;
    UIManager::instance()->FadeOut(0);
    ThiefNearby::AnnounceQuest();
    GoTo(ThiefNearby::near);
    game.StepFrames(10);
    CHECK(ThiefNearby::IsFollowed());
}

TEST_CASE("a player who has left the field is no longer placed behind the character to be followed") {
    ThiefNearby game;
    ThiefNearby::AnnounceQuest();
    GoTo(ThiefNearby::near);
    game.StepFrames(10);
    // The open notice still holds back the placement. This makes sure that it is pending when the
    // player leaves the field.
    CHECK_FALSE(ThiefNearby::IsFollowed());
    EventData jump("map jump");
    jump.field_id = 1;
    EventManager::instance()->CreateEvent<MapjumpEvent>(std::move(jump));
    // Waits for the player's object as well as for the field's id, because the next lines read the
    // player's place.
    REQUIRE(game.Until([] {
        const auto hud = PlayerUI::instance();
        return hud->GetFieldID() == 1 && hud->GetPlayerTransform();
    }));
    WaitForField(game);
    const glm::vec3 start = PlayersPlace();
    // 12 seconds at 60 frames a second give a placement left over from the old field enough time
    // to act. It would show as a jump away from `start`.
    game.StepFrames(12 * 60);
    CHECK(glm::distance(PlayersPlace(), start) < 1);
}

TEST_CASE("if a menu makes the field reload during a story quest, the player's position stays the same") {
    QuestPlayer game(Story(2001, 1), 1);
    WaitForField(game);
    GoTo({-4, 0, 6});
    game.StepFrames(10);
    OpenHudMenu(PlayerUI::MenuButtonID::Menu);
    game.WaitForWindow<HomeSubMenu>();
    // Reset this flag to make the field build the party again. Menus do this if the player has changed the
    // party.
    GameDataAccessor::instance()->game->valid = false;
    const Ref<SceneObject> before = PlayerUI::instance()->GetPlayerTransform();
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
    // The old player's object has to be gone first. Otherwise WaitForField could be content with
    // the field that is about to close, and the check would see the position from before the
    // reload.
    REQUIRE(game.Until([&] { return !before; }));
    WaitForField(game);
    CHECK(glm::distance(PlayersPlace(), {-4, 0, 6}) < 0.5f);
}

TEST_CASE("the camera looks towards the story's next place when the field opens") {
    struct Case {
        CurrentQuestParameter quest;
        int field;
        glm::vec3 place;
        // In degrees: the player's direction at the start, and the direction to which the camera must turn.
        float start_angle, expected_angle;
    };
    for (const Case& test : {Case{Story(2001, 3), 2, {24, 0, 59}, 90, 255},
                             // The camera must turn to the nearest of the quest's three flags.
                             {Story(2002, 2), 1, {0, 0, 13}, 0, 214},
                             // The way leads around the corner of a house and up the stairs.
                             {Story(2003, 3), 3, {-18, 0, 3}, 90, 230}}) {
        CAPTURE(test.quest.questId);
        QuestPlayer game(test.quest, test.field);
        ContinuedGameData& start = GameDataAccessor::instance()->game->continued;
        start.player_position = test.place;
        start.player_rotation = FromDegrees({0, test.start_angle, 0});
        WaitForField(game);
        const glm::vec3 eye =
            PlayerUI::instance()->camera_controller->main_camera->transform().Forward() * glm::vec3(1, 0, 1);
        // With x as the first argument, 0 degrees points along z and 90 degrees along x, as in the
        // angles of the cases.
        const float heading = glm::degrees(std::atan2(eye.x, eye.z));
        // The remainder folds the difference into the range from -180 to 180. A heading of -100
        // and an expected angle of 255 differ by -355, which becomes 5 and passes.
        CHECK(std::abs(std::remainder(heading - test.expected_angle, 360.0f)) < 20);
    }
}

TEST_CASE("obstacles don't hide the markers of the story's next places") {
    struct Case {
        CurrentQuestParameter quest;
        glm::vec3 place;
        // Where markers must appear in the world. The first case has two, because the bits 0b10 in
        // its parameter already count one of the three flags as found.
        std::vector<glm::vec3> marks;
    };
    // The marked places are two flags in the first case, a sailor ahead of the player in the second, and an
    // old lady behind a stall in the third.
    for (const Case& test :
         {Case{{2002, int(QuestTypes::Main), 3, 0b10}, {0, 0, 40}, {{-3.4f, 2.5f, 8}, {-24, 2.5f, 29}}},
          {Story(2002, 5), {-3.6f, 0, 33.2f}, {{3, 2.2f, 41}}},
          {Story(2003, 2), {0, 0, 44}, {{-24, 2.2f, 29}}}}) {
        CAPTURE(test.quest.questId);
        CAPTURE(test.quest.step);
        QuestPlayer game(test.quest, 1);
        GameDataAccessor::instance()->game->continued.player_position = test.place;
        WaitForField(game);
        game.StepFrames(30);
        const WorldSpaceUI& world = *PlayerUI::instance()->world_space_ui;
        const Camera& eye = *PlayerUI::instance()->camera_controller->main_camera;
        std::vector<glm::vec2> seen;
        for (const auto& piece : world.object().Children())
            if (piece->name == "QuestMarkerIcon") seen.push_back(piece->GetRequired<Rect>().position);
        // Counts the markers of all marks, including those behind the camera, which the loop below
        // skips.
        CHECK(seen.size() == test.marks.size());
        for (const glm::vec3 mark : test.marks) {
            // A negative dot product means that the mark is behind the camera, where a projection
            // gives no meaningful place on the screen.
            if (glm::dot(mark - eye.transform().Position(), eye.transform().Forward()) < 0) continue;
            const glm::vec2 place =
                SystemUtility::WorldToRectTransformLocalPoint(world.object().GetRequired<Rect>(), eye, mark);
            // Only the horizontal place is compared, so a marker may be shifted up or down.
            CHECK(std::ranges::any_of(seen, [&](glm::vec2 at) { return std::abs(at.x - place.x) < 60; }));
        }
    }
}

TEST_CASE("the map and the quest panel guide the player to quest objects that aren't found yet") {
    QuestPlayer game({2002, int(QuestTypes::Main), 3, 0b10}, 1);
    UseMasterContent({"Map2DMaster", "LargeMap2DMaster", "MapJumpMaster", "MapJumpPointMaster"});
    GameDataAccessor::instance()->game->continued.player_position = {0, 0, 44};
    WaitForField(game);
    const auto hud = PlayerUI::instance();
    const auto turn = [&] {
        const glm::vec3 eye = hud->camera_controller->main_camera->transform().Forward();
        return glm::degrees(std::atan2(eye.x, eye.z));
    };
    // The player has to find three flags, and has found the flag on the square. The main story's button turns
    // the camera to the nearest remaining flag, which is in the park.
    hud->camera_controller->free_look_camera->xAxis.value = 0;
    game.StepFrames(30);
    game.fingers.Click(*hud->owner->story_progress_ui->main_story.button);
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    game.StepFrames(60);
    // From the player at (0, 44), the flag at (-24, 29) lies in the direction atan2(-24, -15),
    // which is about -122 degrees. The epsilon is relative, so about 12 degrees of deviation are
    // allowed.
    CHECK(turn() == doctest::Approx(-122).epsilon(0.1));
    game.fingers.Click(*hud->buttons->minimap);
    REQUIRE(game.Until([] { return Game::Find<MapIcon>(); }));
    game.StepFrames(30);
    // Converts a place in the field, given as x and z, to the map's coordinates, whose axes run
    // the other way. At scale 1, (-24, 29) becomes (96, -116), and an icon within 6 units of it
    // counts.
    const auto is_marked = [](glm::vec2 place) {
        const auto& view = *Game::Find<MapMenuScene>()->_map_2d_controller;
        constexpr float units_a_metre = 4;
        place *= -units_a_metre * view.Scale();
        return std::ranges::any_of(FindAll<MapIcon>(), [&](const auto& icon) {
            return glm::distance(Rect::Of(icon->object())->position, place) < 6;
        });
    };
    CHECK(is_marked({-24, 29}));
    // The flag at (0, 46) is the one already found, so the map must not lead the player there.
    CHECK_FALSE(is_marked({0, 46}));
}

TEST_CASE("a quest skips a tutorial that the player has already finished") {
    QuestPlayer game(Story(1001, 2), 1);
    PlayerData().tutorial = {int(TipsType::TutorialMove)};
    WaitForField(game);
    // The field sends the update by itself, as the test gives no input. Exactly one request is
    // expected: none would mean that the finished tutorial still blocks step 2, and a second one
    // that step 3 was passed over too.
    CHECK(game.server.api.CountRequests("/quest/main/update") == 1);
    CHECK(PlayerData().current_quest.at(0).step == 3);
}
