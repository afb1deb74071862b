/*
 * Checks when a place in the field offers or begins a quest step, and how quest progress and
 * battle damage are recorded. QuestField gives the player a list of current quests and puts quest
 * places 4 m to the south; the tests walk the player in and out, press the button, answer windows,
 * and read the button's text and the running quest event. The player's quest data decides what a
 * place offers, so it is set up before the player enters. The last test needs no field and adds up
 * battle reports directly.
 */
#include "engine/physics/Physics.h"
#include "game/battle/flow/GroupBattleStarters.h"
#include "game/field/events/QuestBaseEvent.h"
#include "game/field/scene/AddQuestOffTalkEventObject.h"
#include "game/field/scene/OfferingQuestEventObject.h"
#include "game/field/scene/QuestEventStarters.h"
#include "game/field/scene/QuestNPCController.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/SuggestIcon.h"
#include "tests/support/FieldGame.h"
#include "tests/support/GameState.h"

using namespace solvane;

namespace {

constexpr int story = 1001, subQuest = 20001, otherSubQuest = 20002;

// A player with quests, 4 m away from the place of a quest step.
struct QuestField : FieldGame {
    explicit QuestField(std::vector<CurrentQuestParameter> quests = {{story, int(QuestTypes::Main), 2, 0}}) {
        UseMasterContent({"MainStoryQuestMaster", "SubQuestMaster", "QuestStepMaster"});
        PlayerData().current_quest = std::move(quests);
    }

    // Builds a place whose trigger has a radius of 2 m around z = 4. PlayerAt(3) is therefore
    // inside, 1 m from the centre, and PlayerAt(0) is outside. `set` runs before the object joins
    // the scene, so changes made there are present from the first frame.
    template <class T> T& Place(int quest_id, int step, const std::function<void(T&)>& set = {}) {
        auto made = Make<SceneObject>("Place");
        auto& reach = made->Add<SphereCollider>();
        reach.trigger = true;
        reach.radius = 2;
        made->transform.SetPosition({0, 0, 4});
        // A quest place of the type `Battle` needs a component that creates the battle.
        made->Add<GroupBattleContextComponent>();
        T& place = made->Add<T>();
        place.quest_id = quest_id;
        place.quest_step = step;
        place.type = QuestEventObject::EventType::Battle;
        if (set) set(place);
        Scene::FindOpen("Field")->Add(std::move(made));
        return place;
    }
    void PlayerAt(float z) {
        hud.GetPlayerTransform()->transform.SetPosition({0, 0, z});
        // The frames let the trigger notice the move and the button text change before a test
        // reads it.
        Play(30);
    }
    std::string ButtonText() const { return hud.buttons->attack_button_text->text; }
    // Returns the quest step that has begun, or 0.
    int Begun() const {
        const EventData* event = events.SearchEvent("quest");
        // Zero can stand for "none" because the steps used in these tests start at 1.
        return event ? event->step : 0;
    }
    void Take() {
        events.Reaction(ButtonActionMapping::Check);
        engine.Step();
    }
};

// Takes the base class, so one function serves each type of place derived from it:
// std::function<void(T&)> accepts it because T& converts to the base reference.
void SetIcon(OfferingQuestEventObject& place) { place.icon_addresable_name = "UI/Suggest/CheckIcon"; }

}

TEST_CASE("a quest place offers the current quest step, or a quest that can be accepted there") {
    struct Case {
        int quest, step;
        const char* button;
        std::vector<std::string> errors;
    };
    // The player is at step 2 of the story, so step 3 offers nothing yet. The sub quest isn't in
    // the player's list, but its first step can be accepted. Quest 1002 can't be begun, which is
    // logged as an error and leaves the button empty.
    for (const Case& test : {Case{story, 2, "調べる", {}},
                             {story, 3, "", {}},
                             {subQuest, 1, "移動", {}},
                             {1002, 1, "", {"開始出来ないクエストです: 1002"}}}) {
        CAPTURE(test.quest);
        CAPTURE(test.step);
        QuestField game;
        // Must exist before the place is made, so that errors logged from then on are caught.
        LoggedErrors errors;
        game.Place<TriggerQuestEventObject>(test.quest, test.step, &SetIcon);
        game.PlayerAt(3);
        CHECK(game.ButtonText() == test.button);
        CHECK(errors.texts == test.errors);
        game.PlayerAt(0);
        CHECK(game.ButtonText() == "");
        CHECK_FALSE(game.Find<SuggestIcon>());
    }
}

TEST_CASE("after the player has begun a quest step, the quest place doesn't offer the step again") {
    QuestField game;
    game.Place<TriggerQuestEventObject>(story, 2, &SetIcon);
    game.PlayerAt(3);
    game.Take();
    CHECK(game.Begun() == 2);
    CHECK(game.ButtonText() == "");
    // The player hasn't left the trigger, so this shows that merely staying there doesn't bring
    // the offer back.
    game.StepFrames(30);
    CHECK(game.ButtonText() == "");
}

TEST_CASE("a new sub quest replaces the current sub quest only after the player has confirmed") {
    QuestField game({{otherSubQuest, int(QuestTypes::Sub), 2, 0}});
    game.Place<TriggerQuestEventObject>(subQuest, 1, &SetIcon);
    // The second button accepts and the first refuses. The 40 frames let the answered window go
    // away, so that the next call finds the following window and not the old one.
    const auto answer = [&](bool accepts) {
        auto& window = game.WaitForWindow<CommonWindow>();
        game.fingers.Click(accepts ? *window._button2 : *window._button1);
        game.StepFrames(40);
    };
    game.PlayerAt(3);
    game.Take();
    answer(false);
    CHECK(game.Begun() == 0);
    // After a refusal the player can accept later.
    game.Play(30);
    CHECK(game.ButtonText() == "移動");
    game.Take();
    answer(true);
    // One yes isn't enough: a second window follows, because another sub quest would be replaced.
    // Only its yes begins the step.
    CHECK(game.Begun() == 0);
    answer(true);
    CHECK(game.Begun() == 1);
}

TEST_CASE("the player can resume an accepted sub quest without being asked to replace the current quest") {
    QuestField game({{subQuest, int(QuestTypes::Sub), 1, 0}});
    game.Place<TriggerQuestEventObject>(subQuest, 1, &SetIcon);
    game.PlayerAt(3);
    game.Take();
    // The quest is already the player's current sub quest, so a single yes is enough, unlike in
    // the test above.
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    CHECK(game.Until([&] { return game.Begun() == 1; }));
}

TEST_CASE("if the player enters a quest place during a battle, the quest step begins after the battle") {
    for (const bool is_new : {false, true}) {
        CAPTURE(is_new);
        QuestField game;
        const int gang = game.Temp().field_move_parameter.enemyDatas.at(0).generateId;
        game.AddEnemies(gang, {0, 0, 8});
        // This type of place needs no button: entering it is enough to begin a step of the current
        // quest, or to ask about a new one.
        game.Place<CollisionQuestEventObject>(is_new ? subQuest : story, is_new ? 1 : 2);
        game.Fight(gang);
        const auto is_asked = [] { return bool(Game::Find<CommonWindow>()); };
        // During the battle, the player enters the quest place, leaves and enters again. No quest step may
        // begin yet.
        for (const float place : {3, 0, 3}) {
            // The last of the three positions is inside the place, so the step is still due when
            // the battle ends.
            game.PlayerAt(place);
            CHECK(game.Begun() == 0);
            CHECK_FALSE(is_asked());
        }
        game.Temp().debug_parameter.battle_end = true;
        CHECK(game.PlayUntil([&] { return is_new ? is_asked() : game.Begun() == 2; }));
        CHECK_FALSE(game.battle.IsBattle());
        if (!is_new) continue;
        // After a refusal the question isn't repeated.
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
        // The player is still inside the place during these frames, which is where a repeated
        // question would appear.
        game.Play(60);
        CHECK_FALSE(is_asked());
        CHECK(game.Begun() == 0);
    }
}

TEST_CASE("in a quest with several places to visit in any order, each place can be visited only once") {
    // The last number is a set of bits, one for each visited place: index n sets bit n - 1. Here
    // 0b100 means that the place with index 3 has been visited; visiting index 1 adds 0b001 and
    // gives 0b101.
    QuestField game({{story, int(QuestTypes::Main), 2, 0b100}});
    localserver::PlayerAccount& player = game.server.accounts.GetBySession(PlayerData().web.session_token);
    // The server's account gets the same progress as the client, so that the visit is added to
    // equal values on both sides.
    player.info.currentQuestList = {{story, int(QuestTypes::Main), 2, 0b100}};
    const auto point = [&](int flag) -> auto& {
        // The place is made for step 1 although the player is at step 2. It is offered because
        // `arbitrary_order_step_list` contains 2.
        return game.Place<ArbitraryOrderQuestEventObject>(story, 1, [=](auto& made) {
            SetIcon(made);
            made.param_flag_index = flag;
            made.arbitrary_order_step_list = {2};
        });
    };
    auto& visited = point(3);
    game.PlayerAt(3);
    CHECK_FALSE(visited.object().IsActive());
    CHECK(game.ButtonText() == "");
    game.PlayerAt(0);
    point(1);
    game.PlayerAt(3);
    CHECK(game.ButtonText() == "調べる");
    game.Take();
    CHECK(game.Begun() == 2);
    // Waits for the client's value to change before the server's account is compared.
    CHECK(game.Until([] { return PlayerData().current_quest.at(0).questParam == 0b101; }));
    CHECK(player.info.currentQuestList.at(0).questParam == 0b101);
    // The game may have been closed after the player visited the last point, but before the step was
    // completed. The first point is then active again, so that the player can complete the step.
    const auto &first = point(1), &other = point(3);
    game.Play();
    CHECK(first.object().IsActive());
    CHECK_FALSE(other.object().IsActive());
}

TEST_CASE("a quest character offers an ordinary talk until the character's quest step begins") {
    QuestField game;
    game.Place<TriggerQuestEventObject>(story, 3, [](auto& made) {
        SetIcon(made);
        // The talk component shares the object with the quest place. The word `template` is needed
        // because the type of `made` is unknown until the generic lambda is instantiated.
        made.object().template Add<AddQuestOffTalkEventObject>().event_id = 90001;
    });
    game.PlayerAt(3);
    CHECK(game.ButtonText() == "話す");
    game.PlayerAt(0);
    CHECK(game.ButtonText() == "");
    // The step changes while the player is outside, so the next entry has to choose the quest step
    // instead of the talk.
    PlayerData().current_quest.at(0).step = 3;
    game.PlayerAt(3);
    CHECK(game.ButtonText() == "調べる");
}

TEST_CASE("the quest marker of a walking character moves with the character to the goal") {
    QuestField game;
    auto& walker = Scene::FindOpen("Field")->Add("Walker").Add<QuestNPCController>();
    walker.npc_type = QuestNPCController::NPCType::Advance;
    walker.move_parameter = {3, 360, 8, 0.5f, 20};
    walker.advance_position_list = {{{0, 0, 8}}};
    // A Ref and not a plain reference, because the place is expected to vanish, and the last check
    // asks whether it still exists.
    const Ref mark = &game.Place<StartNPCQuestEventObject>(
        story, 2, [&](StartNPCQuestEventObject& made) { made.npc_controller = &walker; });
    game.PlayerAt(3);
    REQUIRE(game.PlayUntil([&] { return walker.Npc() && walker.Npc()->transform().Position().z > 6; }));
    // The place was made at z = 4, so it must have moved along. The limit is 0.1 m below the
    // walker's, which allows a small lag.
    CHECK(mark->transform().Position().z > 5.9f);
    walker.Npc()->SetEventEnd();
    game.Play(3);
    CHECK_FALSE(mark);
}

TEST_CASE("the next quest step is offered only when the character who guides the player reaches the goal") {
    QuestField game;
    game.Place<NPCTriggerQuestEventObject>(story, 2);
    game.PlayerAt(3);
    // The player is already inside the place, which must not be enough. The goal of the walker
    // added below is the centre of the place.
    CHECK_FALSE(game.events.SearchEvent("check point"));
    auto& walker = Scene::FindOpen("Field")->Add("Walker").Add<QuestNPCController>();
    walker.npc_type = QuestNPCController::NPCType::Advance;
    walker.move_parameter = {3, 360, 8, 0.5f, 20};
    walker.advance_position_list = {{{0, 0, 4}}};
    walker.SetQuestStart();
    CHECK(game.PlayUntil([&] { return game.events.SearchEvent("check point"); }));
}

TEST_CASE("the damage dealt in battles is added up separately for each type of quest") {
    GameState game;
    using enum SkillType;
    // The damage is larger than a 32-bit integer can hold, so the sum must be kept in 64 bits.
    QuestUtility::AddBattleReport(QuestTypes::Main, 5'000'000'000, {{1001, {SA}}});
    QuestUtility::AddBattleReport(QuestTypes::Daily, 7, {});
    QuestUtility::AddBattleReport(QuestTypes::Main, 2, {{1001, {SA, Grapple}}, {1002, {Special}}});
    const auto& reports = GameDataAccessor::instance()->temp->battle_report_list;
    // Three reports give two entries, one for each quest type. The main quest's entry comes first
    // and holds 5,000,000,000 + 2; the 7 of the daily quest stays apart.
    REQUIRE(reports.size() == 2);
    const auto& [type, damage, styles] = reports.at(0);
    CHECK(damage == 5'000'000'002);
    REQUIRE(styles.size() == 2);
    // Skills of the same id are merged without duplicates: {SA} and {SA, Grapple} become {SA,
    // Grapple}. The new id 1002 gets an entry of its own.
    CHECK(styles.at(0) == std::pair(1001, std::vector{SA, Grapple}));
    CHECK(styles.at(1) == std::pair(1002, std::vector{Special}));
}
