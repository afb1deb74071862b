/*
 * Plays stories inside a running field and checks that the field, its input and the quest's
 * progress are right afterwards. A test creates an event, starts it if it doesn't start by itself,
 * plays until the story is there, skips it and waits for the field to return. Master rows are
 * replaced during some tests to make a script fail to load or to repair it. The events are held by
 * references that become empty when the event is destroyed, which is how several tests notice the
 * end.
 */
#include "engine/input/Input.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/player/AdventureMenu.h"
#include "game/adventure/player/AdventureMessageWindow.h"
#include "game/adventure/player/AdventureSceneProcessController.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/core/UIManager.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/events/AdvQuestEvent.h"
#include "game/field/events/BirthdayAdvEvent.h"
#include "game/field/events/GachaTutorialEvent.h"
#include "game/field/events/QuestEvent.h"
#include "game/field/events/TalkEvent.h"
#include "game/ui/ItemIcon.h"
#include "game/ui/ItemSendWindow.h"
#include "tests/support/FieldGame.h"
#include "tests/support/Pad.h"

using namespace solvane;

namespace {

struct TalkingField : FieldGame {
    TalkingField() {
        UseMasterContent(
            {"AdventureScriptMaster", "MainStoryQuestMaster", "QuestStepMaster", "SubQuestMaster"});
        // The quest is entered in the player's data and in the server's account alike, so that
        // both sides agree on the step from which the quest advances.
        PlayerData().current_quest = {{1001, int(QuestTypes::Main), 1, 0}};
        server.accounts.GetBySession(PlayerData().web.session_token).info.currentQuestList = {
            {1001, int(QuestTypes::Main), 1, 0}};
    }
    // A story counts as told for as long as its controller exists, which can include loading and
    // closing. Skip relies on the controller, so wait for this first.
    static bool IsTold() { return Find<AdventureSceneProcessController>(); }
    static void Skip() { Find<AdventureSceneProcessController>()->Skip(); }
    // The end of the story isn't enough: the fade must have finished and the input must belong to
    // the field again, or the player couldn't act yet.
    static bool IsFieldThere() {
        return !IsTold() && UIManager::instance()->GetFadeState() == Fade::State::Idle &&
               SolvaneActionsAssessor::instance()->GetCurrentActionMapID() ==
                   SolvaneActionsAssessor::ActionMapID::Main;
    }
};

}

TEST_CASE("a quest advances to the next step after the story of the current step") {
    TalkingField game;
    // The id, type and step match the current quest set by the fixture.
    EventData data("quest", 1001, int(QuestTypes::Main), 1);
    const auto event = game.events.CreateEvent<AdvQuestEvent>(data);
    event->SetScrpitID(90013);
    event->start_fade_out = event->start_fade_in = true;
    REQUIRE(game.PlayUntil(&TalkingField::IsTold));
    CHECK_FALSE(game.hud.world_space_ui->object().IsActive());
    game.Play(60);
    game.Skip();
    bool is_field_seen = false;
    REQUIRE(game.PlayUntil([&] {
        // The condition runs again and again while the game plays, and a single sighting of the
        // field is kept until the end.
        is_field_seen |=
            !TalkingField::IsTold() && UIManager::instance()->GetFadeState() == Fade::State::Idle;
        return !event;
    }));
    // The field must not appear between the story and the quest's next step, which loads the field again.
    CHECK_FALSE(is_field_seen);
    CHECK(game.lastSentEvent == MainStateEvent::Next);
    CHECK(game.hud.world_space_ui->object().IsActive());
    CHECK(PlayerData().current_quest.at(0).step == 2);
}

TEST_CASE("the field is shown again after a conversation, even if the conversation is aborted") {
    TalkingField game;
    const auto talk = game.events.CreateEvent<TalkEvent>(EventData("talk"));
    talk->SetScrpitID(90021);
    // The second round shows that the same event can be used again after its story.
    for (int time = 0; time < 2; ++time) {
        game.events.Reaction(ButtonActionMapping::Check);
        REQUIRE(game.PlayUntil(&TalkingField::IsTold));
        game.Play(60);
        game.Skip();
        REQUIRE(game.PlayUntil(&TalkingField::IsFieldThere));
        CHECK(game.hud.world_space_ui->object().IsActive());
    }
    game.events.Reaction(ButtonActionMapping::Check);
    REQUIRE(game.PlayUntil(&TalkingField::IsTold));
    // The event disappears in the middle of its own story, so the field has to come back without
    // the event's help.
    game.events.DestroyEvent(talk);
    CHECK(game.PlayUntil(&TalkingField::IsFieldThere));
}

TEST_CASE("a pop-up that opens while a story closes can be answered with the gamepad") {
    TalkingField game;
    Pad pad(game);
    game.hud.SetController();
    const auto story = Make<FieldStory>();
    const Task<> begun = story->Start(90013, {}, false);
    REQUIRE(game.PlayUntil(&TalkingField::IsTold));
    game.Play(60);
    game.Skip();
    REQUIRE(game.PlayUntil([&] { return story->IsOver(); }));
    // The order matters here. The pop-up opens after the story is over but before End gives the
    // field back, so End finishes while the pop-up is already waiting for an answer.
    const Task<Choice> answer = UIManager::instance()->Ask({"Menu", "LOGIN_POPUP_TITLE", "LOGIN_POPUP_TEXT"});
    game.WaitForWindow<CommonWindow>();
    const Task<> ended = story->End();
    REQUIRE(game.PlayUntil([&] { return ended.IsDone(); }));
    game.Play(60);
    // The button is pressed only after End, to prove that End hasn't taken the input away from the
    // pop-up.
    pad.Press("buttonSouth");
    CHECK(game.PlayUntil([&] { return answer.IsDone(); }));
    CHECK(game.PlayUntil(&TalkingField::IsFieldThere));
}

TEST_CASE("a player who stands too close to the speaker is moved back before the talk") {
    TalkingField game;
    const auto player = game.hud.GetPlayerController()->GetOwner();
    const auto talker = game.objects.GetObjectGroup(ObjectGroup::Player).at(1);
    const auto distance = [&] {
        return glm::distance(player->transform().Position(), talker->transform().Position());
    };
    const auto talk = game.events.CreateEvent<TalkEvent>(EventData("talk"));
    talk->SetScrpitID(90013);
    talk->SetEventOwnerCharacter(talker);
    // The player starts 0.6 in front of the speaker along z, which is half the distance that the
    // talk has to restore.
    player->SetPos(talker->transform().Position() + glm::vec3(0, 0, 0.6f));
    game.events.Reaction(ButtonActionMapping::Check);
    REQUIRE(game.PlayUntil(&TalkingField::IsTold));
    game.Play(10);
    CHECK(distance() > 1.2f);
    CHECK(distance() < 1.5f);
    // The player stands on the speaker's +z side, so facing the speaker means looking along -z.
    // The limit allows about 26 degrees of deviation.
    CHECK(player->transform().Forward().z < -0.9f);
    game.Skip();
    CHECK(game.PlayUntil(&TalkingField::IsFieldThere));
}

TEST_CASE("during a story in the field, the player's dialogue is shown under the party leader's name") {
    TalkingField game;
    const auto& leader = GameDataAccessor::instance()->game->party.at(0);
    // The leader becomes another character before the talk begins, so the name expected below can
    // only come from the party and not from a fixed hero.
    leader->character_master_data = MasterDataAccessor::instance()->GetCharacterMaster(2);
    REQUIRE(leader->character_master_data);
    const auto talk = game.events.CreateEvent<TalkEvent>(EventData("talk"));
    talk->SetScrpitID(90013);
    game.events.Reaction(ButtonActionMapping::Check);
    // The window can exist before a line with a speaker is shown, so the test waits for the name
    // as well.
    REQUIRE(game.PlayUntil([] {
        const auto* window = Game::Find<AdventureMessageWindow>();
        return window && !window->nameText->text.empty();
    }));
    CHECK(Game::Find<AdventureMessageWindow>()->nameText->text == "レン");
    game.Skip();
    CHECK(game.PlayUntil(&TalkingField::IsFieldThere));
}

TEST_CASE("a story that fails to load can be retried") {
    TalkingField game;
    // The row leads to a script that can't be loaded, which brings up the message with the button
    // to retry.
    SetMasterRows("AdventureScriptMaster",
                  "id,addressableName,addressablePrefabName\n1,adventure/Nothing,\n");
    const auto talk = game.events.CreateEvent<TalkEvent>(EventData("talk"));
    talk->SetScrpitID(1);
    game.events.Reaction(ButtonActionMapping::Check);
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    // The first retry fails too, since the row is still wrong. This gives it time to do so before
    // the test looks for the second message.
    game.Play(60);
    SetMasterRows("AdventureScriptMaster",
                  "id,addressableName,addressablePrefabName\n1,adventure/Script_90021,\n");
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    // IsTold would say only that the controller exists. After a failed load, the test waits until
    // the story has its menu and is really running.
    REQUIRE(game.PlayUntil(
        [] { return Game::Find<AdventureMenu>() && AdventureManager::instance()->IsUpdate(); }));
    game.Skip();
    CHECK(game.PlayUntil(&TalkingField::IsFieldThere));
}

TEST_CASE("while a talk loads, pressing a key twice to answer a message doesn't begin a second talk") {
    // With the keyboard, one key both answers messages and starts talks. With the gamepad these
    // are two buttons, so both cases are needed.
    for (const auto& [confirm, talk] : {std::pair("<Keyboard>/enter", "<Keyboard>/enter"),
                                        {"<Gamepad>/buttonSouth", "<Gamepad>/buttonWest"}}) {
        CAPTURE(confirm);
        TalkingField game;
        // The second character of the path tells the devices apart: G for the gamepad, K for the
        // keyboard.
        Input::ConnectGamepad(confirm[1] == 'G');
        game.hud.SetController();
        // No event exists yet, so this press can't start a talk.
        game.Press(confirm);
        // The player stands near two characters. The first press talks to the second one.
        const auto other = game.events.CreateEvent<TalkEvent>(EventData("talk"));
        const auto chosen = game.events.CreateEvent<TalkEvent>(EventData("talk"));
        // This script can be loaded throughout the test. If the last press did start the wrong
        // talk, nothing would stop it.
        other->SetScrpitID(90013);
        chosen->SetScrpitID(1);
        const auto use_script = [](const char* script) {
            SetMasterRows("AdventureScriptMaster",
                          fmt::format("id,addressableName,addressablePrefabName\n1,{},\n"
                                      "90013,adventure/Script_90013,\n",
                                      script));
        };
        use_script("adventure/Nothing");
        game.Press(talk);
        // The talk can't be loaded, so a message offers to try again.
        game.WaitForWindow<CommonWindow>();
        // The row is repaired before the message is answered, so the retry succeeds and the next
        // press falls into the time when the talk loads.
        use_script("adventure/Script_90021");
        game.Press(confirm);
        game.Press(talk);
        REQUIRE(game.PlayUntil(
            [] { return Game::Find<AdventureMenu>() && AdventureManager::instance()->IsUpdate(); }));
        game.Play(60);
        CHECK(chosen->GetEventType() == EventType::Event);
        CHECK(other->GetEventType() == EventType::Playable);
        game.Skip();
        // No event may be left either, or a second talk could still follow the first one.
        CHECK(game.PlayUntil([&] { return game.IsFieldThere() && !game.events.CheckEvent(); }));
    }
}

TEST_CASE("a quest's talk can send the player to another field") {
    TalkingField game;
    EventData data("quest", 1001, int(QuestTypes::Main), 1);
    // The destination has to be in the data before the event is created from it. It is found again
    // in the start parameters once the event is over.
    data.field_id = 3;
    data.start_index = 2;
    const auto event = game.events.CreateEvent<QuestEvent>(data);
    event->SetScrpitID(90013);
    REQUIRE(
        game.PlayUntil([] { return TalkingField::IsTold() && AdventureManager::instance()->IsUpdate(); }));
    game.Skip();
    REQUIRE(game.PlayUntil([&] { return !event; }));
    CHECK(game.lastSentEvent == MainStateEvent::Next);
    CHECK(game.Temp().map_start_parameter.field_id == 3);
    CHECK(game.Temp().map_start_parameter.start_index == 2);
}

TEST_CASE("if a quest's gacha tutorial has no master data, the quest stays at the current step") {
    TalkingField game;
    PlayerData().tutorial.clear();
    SetMasterRows("GachaMaster", "gachaId,gachaType\n1,1\n");
    // Collecting starts after the preparations, so the exact comparison below covers only what
    // happens from the event's creation on.
    LoggedErrors errors;
    const auto event =
        game.events.CreateEvent<GachaTutorialEvent>(EventData("quest", 1001, int(QuestTypes::Main), 1));
    REQUIRE(game.PlayUntil([&] { return !event; }));
    CHECK(errors.texts == std::vector<std::string>{"チュートリアルのマスターデータが見つかりませんでした。"});
    CHECK(game.PlayUntil(&TalkingField::IsFieldThere));
    CHECK(PlayerData().current_quest.at(0).step == 1);
    // The step must stay the same on the server too, so no update may even be requested.
    CHECK(game.server.api.CountRequests("/quest/main/update") == 0);
}

TEST_CASE("a birthday event plays the birthday story and then shows the presents") {
    TalkingField game;
    UseMasterContent({"ItemMaster", "BirthdayAdvMaster", "BirthdayAdvRewardMaster"});
    game.Temp();
    // This is a reference to the game's own data, so the last check sees the flag that the event
    // has cleared.
    auto& day = GameDataAccessor::instance()->game->birthday;
    day = {true, 90031};
    const auto event = game.events.CreateEvent<BirthdayAdvEvent>(EventData("Birthday"));
    event->SetScrpitID(day.birthdayId);
    event->StartEvent();
    REQUIRE(
        game.PlayUntil([] { return TalkingField::IsTold() && AdventureManager::instance()->IsUpdate(); }));
    game.Skip();
    REQUIRE(game.PlayUntil([] { return Game::Find<ItemSendWindow>(); }));
    auto& presents = game.WaitForWindow<ItemSendWindow>();
    CHECK(presents.object().GetAllInChildren<ItemIcon>().size() == 2);
    // The event waits for this click. Only after the window is answered does it end and send the
    // player to the menu.
    game.fingers.Click(*presents._window_button);
    REQUIRE(game.PlayUntil([&] { return !event; }));
    CHECK(game.lastSentEvent == MainStateEvent::Menu);
    CHECK_FALSE(day.birthdayFlag);
}
