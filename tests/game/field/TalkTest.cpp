/*
 * Plays talks in the field through touches, keys and the check action, and watches the HUD and the
 * event manager to see how they begin and end. `TalkStreet` builds a small field with one kind of
 * speaker; other tests load the free field or a game with a server account. A talk starts with
 * `ButtonActionMapping::Check` near a speaker, runs while a touch panel exists and must leave the
 * player able to act again. Most waiting is done by polling, since characters and windows appear
 * over several frames.
 */
#include "content/field/Field.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/battle/control/PlayerController.h"
#include "game/core/SceneManager.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/free/FreeNpcObject.h"
#include "game/field/free/FreeTalkObject.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/FreeTalkWindow.h"
#include "game/field/scene/Minimap.h"
#include "game/field/scene/OfferingQuestEventObject.h"
#include "game/field/scene/SeamlessFieldMessage.h"
#include "game/field/scene/SeamlessFieldMessageTouchPanel.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/SuggestIcon.h"
#include "game/ui/TipsType.h"
#include "localserver/QuestProgress.h"
#include "tests/support/FieldGame.h"
#include "tests/support/FieldWalk.h"
#include "tests/support/FreeField.h"
#include "tests/support/Playground.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

enum class Who { Acquaintance, Resident, Chatters };

// The player stands some steps away from a character who can be talked to.
struct TalkStreet : FieldGame {
    // Returns only when a speaker exists whose trigger volume is active, so tests can walk up at
    // once. It throws if nobody appears in time, because later steps would use a null speaker.
    explicit TalkStreet(Who who) {

        SetFixedGameTime(FromJapanTime({2026, 6, 1}));
        // Marks these tips as known before the characters appear, so that no tip interrupts a
        // talk.
        auto& tutorial = GameDataAccessor::instance()->system->tutorial;
        for (TipsType known : {TipsType::FreeNpc, TipsType::TutorialEnd, TipsType::TutorialQuestNotice})
            tutorial.push_back(int(known));
        SceneObject& people = Scene::FindOpen("Field")->Add("People");
        // All kinds of speakers stand at z = 12, so the values for `PlayerAt` mean the same in
        // each street: z = 10 is two units in front of the speaker.
        const parts::Spot spot = {{0, 12}, 180};
        if (who == Who::Acquaintance) parts::Acquaintance(people, 5, spot);
        if (who == Who::Resident) parts::Resident(people, 1, spot, parts::people::librarian);
        if (who == Who::Chatters) parts::Chatters(people, 1, spot);
        if (!PlayUntil([&] { return speaker() && speaker()->trigger_volume->IsActive(); }))
            throw Error("nobody comes");
    }
    static SeamlessObjectBase* speaker() { return Find<SeamlessObjectBase>(); }
    static SeamlessFieldMessageTouchPanel* panel() { return Find<SeamlessFieldMessageTouchPanel>(); }

    void PlayerAt(float z, int frames = 30) {
        hud.GetPlayerController()->GetOwner()->SetPos({0, 0, z});
        Play(frames);
    }
    bool IsOffered() const { return hud.buttons->attack_button_text->text != ""; }
    // Starts the talk and returns only when both a text and the touch panel are there, so callers
    // can use `panel()` right away without a null check.
    void Begin() {
        PlayerAt(10);
        REQUIRE(IsOffered());
        events.Reaction(ButtonActionMapping::Check);
        REQUIRE(PlayUntil([&] { return Said() != "" && panel(); }));
    }
    // The text in the talk window or in the speaker's balloon.
    std::string Said() const {
        if (hud.talk_window->story_message->IsActive()) return hud.talk_window->talk_message_text->text;
        const auto balloon = speaker() ? speaker()->GetSeamlessFieldMessage() : nullptr;
        return balloon ? balloon->_message->text : "";
    }
    void Touch() {
        fingers.Click(*panel()->_button);
        Play(3);
    }
    // Press and release each last two frames, so that the game sees both. Without the release, the
    // next press wouldn't count as a new one.
    void PressEnter() {
        for (const bool pressed : {true, false}) {
            Input::Set("<Keyboard>/enter", pressed);
            Play(2);
        }
    }
    bool HasMenus() const { return hud.buttons->menu->object().IsActive(); }
};

}

TEST_CASE("after a talk in the field, the player can talk to the same characters again") {
    for (Who who : {Who::Acquaintance, Who::Resident, Who::Chatters}) {
        CAPTURE(int(who));
        TalkStreet game(who);
        LoggedErrors errors;
        CHECK(game.HasMenus());
        game.Begin();
        CHECK_FALSE(game.HasMenus());
        CHECK_FALSE(game.IsOffered());
        std::set<std::string> said;
        // The limit of 40 turns a talk that never ends into a failed check below instead of an
        // endless loop.
        for (int touches = 0; game.events.CheckEvent() && touches < 40; ++touches) {
            // A choice needs its own step: the arrow for the next line must be hidden, and after
            // 45 frames the second row is clicked, since `rows` counts from 0.
            if (game.hud.talk_window->choices_manager->object().IsActive()) {
                CHECK_FALSE(game.hud.talk_window->talk_message_arrow->IsActive());
                game.Play(45);
                game.fingers.Click(*game.hud.talk_window->choices_manager->rows.at(1).button), game.Play(3);
            }
            if (!game.panel() || !game.panel()->object().IsActive()) continue;
            // A set ignores a text that is read twice, so the two entries required below prove
            // that the talk moved on.
            said.insert(game.Said());
            // Touches and Enter take turns, so one talk tests both ways to continue.
            touches % 2 == 0 ? game.Touch() : game.PressEnter();
        }
        CHECK(said.size() >= 2);
        CHECK_FALSE(game.events.CheckEvent());
        CHECK_FALSE(game.panel());
        CHECK_FALSE(game.hud.talk_window->story_message->IsActive());
        CHECK(game.HasMenus());
        CHECK(game.PlayUntil([&] { return game.IsOffered(); }, 2));
        CHECK(errors.texts.empty());
    }
}

TEST_CASE("a talk ends when the speakers are removed or the player skips the talk") {
    const auto answer_skip = [](TalkStreet& game) {
        game.Play(30);
        const auto& question = game.WaitForWindow<CommonWindow>();
        CHECK(question._bodyLabel->text != "");
        game.fingers.Click(*question.GetButton2());
    };
    const auto skip = [&](TalkStreet& game) {
        game.fingers.Click(*game.panel()->skip_button);
        answer_skip(game);
    };
    // Only the request to skip comes from the gamepad; the question that follows is still answered
    // by touch.
    const auto skip_by_gamepad = [&](TalkStreet& game) {
        Input::ConnectGamepad(true);
        game.Play(2);
        Input::Set("<Gamepad>/buttonEast", 1);
        game.Play(2);
        Input::Set("<Gamepad>/buttonEast", 0);
        answer_skip(game);
    };
    const auto they_go = [](TalkStreet& game) { game.objects.DeleteObject(ObjectGroup::Neutral); };
    // Removes the `People` object, under which the speakers were set up, before the characters
    // themselves, so that it can't replace them.
    const auto the_place_goes = [](TalkStreet& game) {
        SceneObject::Remove(Scene::FindOpen("Field")->Find("People"));
        game.objects.DeleteObject(ObjectGroup::Neutral);
    };
    // Three kinds of speakers and four ways to break off give 12 runs, each in a new street, as
    // some of the ways remove the speakers.
    for (Who who : {Who::Acquaintance, Who::Resident, Who::Chatters})
        for (const auto& breaks_off :
             std::vector<std::function<void(TalkStreet&)>>{skip, skip_by_gamepad, they_go, the_place_goes}) {
            CAPTURE(int(who));
            TalkStreet game(who);
            LoggedErrors errors;
            game.Begin();
            // Characters between the camera and the speakers are invisible, unless they take part in the
            // talk.
            const glm::vec3 eye = game.hud.camera_controller->main_camera->transform().Position();
            const glm::vec3 between = (game.hud.GetPlayerTransform()->transform.Position() + eye) / 2.0f;
            // Puts somebody midway between the player and the camera and returns a reference to
            // the opacity. The explicit `const float&` matters: a plain `auto` return would copy
            // the value at this moment, and the checks 60 frames later would read the old number.
            const auto stand = [&](SceneObject& somebody) -> const float& {
                somebody.transform.SetPosition({between.x, 0, between.z});
                return somebody.Add<SkinnedMeshRenderer>().opacity;
            };
            const float& passing = stand(Scene::FindOpen("Field")->Add("Passing"));
            // This one is a child of the speaker and may be destroyed with it, so `talking` is
            // read only before `breaks_off`. `passing` belongs to an object of its own and can be
            // read afterwards.
            const float& talking = stand(game.speaker()->object().AddChild("Talking"));
            game.Play(60);
            CHECK(passing == 0);
            CHECK(talking == 1);
            breaks_off(game);
            CHECK(game.PlayUntil([&] { return !game.events.CheckEvent(); }, 3));
            game.Play(3);
            CHECK_FALSE(game.panel());
            CHECK_FALSE(game.hud.talk_window->story_message->IsActive());
            CHECK(game.HasMenus());
            CHECK(game.PlayUntil([&] { return passing > 0.1f; }, 2));
            CHECK(errors.texts.empty());
        }
}

TEST_CASE("a group of chatting characters isn't duplicated if the player leaves and returns quickly") {
    TalkStreet game(Who::Chatters);
    LoggedErrors errors;
    const auto count = [&] {
        return game.objects.GetObjectGroup<FreeTalkObject>(ObjectGroup::Neutral).size();
    };
    // The growing numbers of frames interrupt the group's return at different stages. It may not
    // have appeared yet when `count()` is read, so the check allows 0 as well as 1.
    for (int frames : {1, 2, 3, 5, 8, 13, 21}) {
        CAPTURE(frames);
        game.PlayerAt(200, 5);
        CHECK(count() == 0);
        // The ids must go together with the group, as a leftover id would stand for characters who
        // are no longer there.
        CHECK(game.objects.GetSpawnTalkCharaIds().empty());
        game.PlayerAt(10, frames);
        CHECK(count() <= 1);
    }
    CHECK(game.PlayUntil([&] { return game.IsOffered(); }));
    const auto group = game.objects.GetObjectGroup<FreeTalkObject>(ObjectGroup::Neutral).at(0);
    // A talker with `_charaId` 0 is an empty place in the group and must have no actor, while
    // every other talker must have one.
    for (const auto& talker : group->talkers)
        CHECK(bool(talker.actor) == (talker._charaId != 0));
    // Hiding a group of characters also removes its speech balloons.
    CHECK(group->talkers[0].icon.Get());
    group->object().SetActive(false);
    CHECK(!group->talkers[0].icon.Get());
    CHECK(errors.texts.empty());
}

TEST_CASE("a talk ends when the player leaves the field") {
    FreeField game;
    GameDataAccessor::instance()->system->tutorial.push_back(int(TipsType::FreeNpc));
    const auto npc = [] { return Game::Find<FreeNpcObject>(); };
    REQUIRE(game.Until([&] { return npc() && npc()->trigger_volume->IsActive(); }));
    const glm::vec3 before_him = npc()->transform().Position() + npc()->transform().Forward();
    PlayerUI::instance()->GetPlayerController()->GetOwner()->SetPos(before_him);
    const auto panel = [] { return Game::Find<SeamlessFieldMessageTouchPanel>(); };
    // Repeats the check action on each poll, because the talk may not be offered yet in the first
    // frames after the move.
    REQUIRE(game.Until([&] {
        EventManager::instance()->Reaction(ButtonActionMapping::Check);
        return panel();
    }));
    LoggedErrors errors;
    SceneManager::instance()->SetNextScene(SceneManager::Scene::Home);
    // The event manager disappears with the field, so a null instance shows that the old scene is
    // gone. The 20 frames after it give leftovers of the talk time to cause errors.
    REQUIRE(game.Until([] { return !EventManager::instance(); }));
    game.StepFrames(20);
    CHECK_FALSE(panel());
    const auto controller = SolvaneActionsAssessor::instance()->GetCurrentControllerData();
    // The talk's key bindings must not stay in control, but having no controller at all is fine.
    // The second pair of parentheses is needed because doctest can't take a bare `||` apart.
    CHECK((!controller || controller->GetKey() != "FreeNPC"));
    CHECK(errors.texts.empty());
}

TEST_CASE("a story that begins at a field object plays to the end, even if the story hides the object") {
    FreeField game;
    const auto is_offered = [] { return PlayerUI::instance()->buttons->attack_button_text->text == "話す"; };
    UseMasterContent({"AdventureScriptMaster"});
    GoTo({2.2f, 0, 54});
    REQUIRE(game.Until(is_offered));
    EventManager::instance()->Reaction(ButtonActionMapping::Check);
    REQUIRE(game.Until([] { return AdventureManager::instance(); }));
    game.StepFrames(120);
    CHECK(AdventureManager::instance());
    // Each poll leads the story on a bit further. Waiting for the offer as well proves that the
    // object is back, since a hidden object couldn't offer a talk.
    CHECK(game.Until(
        [&] {
            ListenToStory(game);
            return !AdventureManager::instance() && is_offered();
        },
        60));
}

TEST_CASE("a quest step can be a short talk in the field, after which the player can act again") {
    constexpr int quest = 20002, last_step = 3, school = 3;
    Game game;
    auto& account = NewPlayer(game);
    PlayerData().version.SetDownloadedVersion(game.server.api.resourceVersion);
    UseFieldContent();
    UseMasterContent({"FieldMaster", "QuestStepMaster", "QuestEventObjectMaster", "SubQuestMaster",
                      "MainStoryQuestMaster", "ItemMaster", "PlayerRankMaster", "BackgroundNpcGroupMaster"});
    SetFixedGameTime(FromJapanTime({2026, 6, 1}));
    localserver::SetQuestStatus(account, quest, QuestTypes::Sub, QuestStatusType::InProgress);
    // The account must be complete before `Refresh`. The quest stands at step 3, its last one, so
    // finishing this single talk clears the whole quest.
    account.info.currentQuestList = {{quest, int(QuestTypes::Sub), last_step, 0}};
    Refresh(game);
    const auto data = GameDataAccessor::instance();
    data->game->quest_id = 0;
    data->temp->map_start_parameter.field_id = school;
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
    WaitForField(game);

    const auto hud = PlayerUI::instance();
    const auto events = EventManager::instance();
    const auto is_offered = [&] { return hud->buttons->attack_button_text->text != ""; };
    const glm::vec3 place = Game::Find<TriggerQuestEventObject>()->transform().Position();
    hud->GetPlayerController()->GetOwner()->SetPos(place + glm::vec3(0, 0, -1.5f));
    REQUIRE(game.Until(is_offered));
    LoggedErrors errors;
    events->Reaction(ButtonActionMapping::Check);
    std::vector<std::string> said;
    const auto panel = [] { return Game::Find<SeamlessFieldMessageTouchPanel>(); };
    REQUIRE(game.Until(panel));
    while (panel()) {
        const std::string text = Game::Find<SeamlessFieldMessage>()->_message->text;
        // The same line is read on several polls, so only a text that differs from the one before
        // is added: reads of A, A, B, B, C give 3 entries.
        if (!text.empty() && (said.empty() || said.back() != text)) said.push_back(text);
        game.fingers.Click(*panel()->_button);
        game.StepFrames(5);
    }
    CHECK(said.size() == 3);
    CHECK(game.Until([&] { return HasCleared(game, quest); }));
    // Press Enter until the player can act again.
    const bool is_free = game.Until([&] {
        for (bool pressed : {true, false}) {
            Input::Set("<Keyboard>/enter", pressed);
            game.StepFrames(10);
        }
        // Asks for the instance again instead of using `events`, since the field may be replaced
        // after the quest and the manager can be null meanwhile.
        const auto now = EventManager::instance();
        return now && !now->CheckEvent() && PlayerUI::instance()->visibility->IsWaiting();
    });
    CHECK(is_free);
    CHECK(errors.texts.empty());
}

TEST_CASE("a character with a new quest has a marker visible from afar until the quest is accepted") {
    constexpr int quest = 20001, offered = 1, town = 1;
    Game game;
    NewPlayer(game);
    PlayerData().version.SetDownloadedVersion(game.server.api.resourceVersion);
    UseFieldContent();
    UseMasterContent({"FieldMaster", "QuestStepMaster", "QuestEventObjectMaster", "SubQuestMaster",
                      "MainStoryQuestMaster", "ItemMaster", "PlayerRankMaster", "BackgroundNpcGroupMaster"});
    Refresh(game);
    // Written to the player's data after `Refresh`, so that the refresh can't overwrite it. The
    // quest is offered here but not accepted.
    PlayerData().subquest_actived_list = {{quest, offered, 0}};
    const auto data = GameDataAccessor::instance();
    data->game->quest_id = 0;
    data->temp->map_start_parameter.field_id = town;
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
    WaitForField(game);

    const auto place = [] { return Game::Find<TriggerQuestEventObject>(); };
    REQUIRE(game.Until(place));
    const auto is_seen = [] { return Game::Find<QuestMarkerIcon>(); };
    CHECK(game.Until(is_seen));
    // When the player stands next to the character, the talk's icon is shown instead of the marker.
    const auto go = [&](glm::vec3 away) {
        PlayerUI::instance()->GetPlayerController()->GetOwner()->SetPos(place()->transform().Position() +
                                                                        away);
    };
    go({0, 0, -1.5f});
    CHECK(game.Until([&] { return !is_seen(); }));
    go({0, 0, -9});
    CHECK(game.Until(is_seen));
    // The map has different marks for a character who offers a quest and for the place of an accepted quest.
    const auto on_map = [&] { return place()->object().GetRequired<MinimapMarker>().GetMarkerID(); };
    CHECK(on_map() == Minimap::MarkerID::Offer);
    // Making the quest current stands for accepting it, and two frames must be enough for the
    // marker and the map to react.
    PlayerData().current_quest = {{quest, int(QuestTypes::Sub), 1, 0}};
    game.StepFrames(2);
    CHECK_FALSE(is_seen());
    CHECK(on_map() == Minimap::MarkerID::SabQuest);
    // A character with whom the main story continues keeps the marker while the quest is in progress.
    place()->quest_id = 2003;
    PlayerData().current_quest = {{2003, int(QuestTypes::Main), 1, 0}};
    CHECK(game.Until(is_seen));
}
