/*
 * Plays story, sub and daily quests in a running game with a local server and checks that both
 * sides agree on progress and rewards. A QuestWalk starts from a quest's id, type and step.
 * WaitForStep returns the name of the step being played, such as "1001-2", EndStep finishes it,
 * and GoToNextStep also gives the name of the one that follows. The client's state is reached
 * through singletons such as GameDataAccessor, and the server's through `game.account`, so many
 * tests compare the two. Tests change settings, tables or files before the step ends, because
 * ending it triggers the requests and saves under test.
 */
#include "engine/files/DataFolder.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/ui/BattleResultPopup.h"
#include "game/battle/ui/PlayerRankUp.h"
#include "game/battle/ui/QuestResultPopup.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/data/SaveDataManager.h"
#include "game/field/events/BattleReport.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/QuestCompletion.h"
#include "game/field/main/PlayerUI.h"
#include "game/net/api/DailyLoginAPI.h"
#include "game/net/api/StoryQuestAPI.h"
#include "game/quest/PlayStory.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/TipsType.h"
#include "game/ui/TutorialMask.h"
#include "localserver/QuestProgress.h"
#include "tests/support/Call.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/LockedFolder.h"
#include "tests/support/QuestPlay.h"
#include "tests/support/QuestWalk.h"

#include <sys/inotify.h>
#include <unistd.h>

using namespace solvane;

namespace {

constexpr int mainQuest = int(QuestTypes::Main), dailyQuest = int(QuestTypes::Daily);

// Closes the result, which is possible only after all of it was shown.
void Leave(QuestWalk& game, const BattleResultPopupBase& result) {
    // Both conditions are polled together, so that the click falls in a frame in which the button
    // is shown and input is accepted. REQUIRE ends the test if that moment doesn't come.
    const auto& close = result._closeButton;
    REQUIRE(game.Until([&] { return close->IsActive() && CustomButton::InputEnabled(); }));
    game.fingers.Click(*close);
    game.WaitForScene(SceneManager::Scene::Home);
}

}

TEST_CASE("a story quest advances step by step, and gives its rewards at the end") {
    for (bool passes_objects : {true, false}) {
        CAPTURE(passes_objects);
        // Declared before the game, so it exists while the game starts up and until after it is
        // destroyed.
        LoggedErrors errors;
        QuestWalk game({{1001, mainQuest, 1, 0}});
        QuestWalk::PassFieldObjects(passes_objects);
        CHECK(game.WaitForStep() == "1001-1");
        // The reward is checked as a difference from this amount, so the test doesn't depend on
        // how much the account starts with.
        const int gems = PlayerData().free_stone;
        CHECK(game.GoToNextStep() == "1001-2");
        CHECK(game.GoToNextStep() == "1001-3");
        CHECK(game.GoToNextStep() == "1001-4");
        // Step 4 is the last, so no next step can be awaited as GoToNextStep would do. The home
        // screen marks the end instead.
        game.EndStep();
        game.WaitForScene(SceneManager::Scene::Home);
        // One update for each of the four completed steps. More would mean that a step was
        // reported twice.
        CHECK(game.server.api.CountRequests("/quest/main/update") == 4);
        CHECK(QuestUtility::GetQuestState(1001)->status == int(QuestStatusType::Clear));
        CHECK(PlayerData().free_stone == gems + 100);
        CHECK(PlayerData().free_stone == game.account.info.stone.freeStone);
        CHECK(PlayerData().user.exp == game.account.info.userData.exp);
        // Joins the logged messages into one text, so that a failure shows them and not just their
        // number.
        CHECK(fmt::format("{}", fmt::join(errors.texts, "\n")) == "");
    }
}

TEST_CASE("a story quest's result includes battle rewards earned before the game was restarted") {
    // Both games below use this folder, so what the first one saves is there for the second. It
    // must outlive them both.
    KeptFolder folder;
    int64_t player = 0;
    {
        QuestWalk game({{1003, mainQuest, 2, 0}}, {.dataFolder = folder.path});
        UseMasterContent({"BattleChallengeGroupMaster", "PlayerRankMaster"});
        game.WaitForStep();
        // Set while the step is running, before GoToNextStep ends it. The test expects this step
        // to earn at least one battle challenge reward.
        GameDataAccessor::instance()->temp->battle_challenge_parameter.guard = false;
        CHECK(game.GoToNextStep() == "1003-3");
        // Kept beyond the block, which destroys the first game at its end.
        player = PlayerData().user.player_id;
    }
    QuestWalk game({{1003, mainQuest, 3, 0}}, {.dataFolder = folder.path});
    UseMasterContent({"BattleChallengeGroupMaster", "PlayerRankMaster"});
    game.WaitForStep();
    // The second game takes over the first one's player id before the quest ends, so that both are
    // played by the same player.
    PlayerData().user.player_id = player;
    game.EndStep();
    auto& popup = game.WaitForWindow<BattleResultPopup>();
    const auto& met = QuestCompletion::EarnedRewards().battleChallengeRewardList;
    // If no challenge had been met, the comparison of the list's length would prove nothing about
    // earlier battles.
    CHECK_FALSE(met.empty());
    // The list shows the quest's rewards as well as the rewards of the battle challenges in `met`.
    CHECK(game.Until([&] { return popup._scrollView->_scroller->NumberOfCells() > int(met.size()); }));
    Leave(game, popup);
    CHECK(PlayerData().user.exp == game.account.info.userData.exp);
}

TEST_CASE("a story quest continues while the save folder is locked, and the battle rewards are saved later") {
    KeptFolder folder;
    {
        QuestWalk game({{1003, mainQuest, 2, 0}}, {.dataFolder = folder.path});
        UseMasterContent({"BattleChallengeGroupMaster", "PlayerRankMaster"});
        game.WaitForStep();
        GameDataAccessor::instance()->temp->battle_challenge_parameter.guard = false;
        // The damaged file must be in place before the folder is locked, as this write needs the
        // folder too.
        DataFolder::Write("sv_save_story", "damaged");
        // An optional, so that the lock can be released in the middle of the block while the game
        // goes on.
        std::optional<LockedFolder> locked(folder.path);
        CHECK(game.GoToNextStep() == "1003-3");
        // The quest's end comes after the lock is gone, which gives the game its chance to save
        // the rewards that it had to hold back.
        locked.reset();
        game.EndStep();
        game.WaitForWindow<BattleResultPopup>();
    }
    // A plain game without a quest, so the rewards found here can only come from the folder.
    Game game({.dataFolder = folder.path});
    CHECK_FALSE(QuestCompletion::EarnedRewards().battleChallengeRewardList.empty());
    // The unreadable content must be kept under another name and not be lost when the new save is
    // written.
    CHECK(DataFolder::Read("sv_save_story.damaged") == "damaged");
}

TEST_CASE("the player returns to the quest menu after repeating a story quest") {
    for (const bool is_new : {true, false}) {
        CAPTURE(is_new);
        QuestWalk game({{1003, mainQuest, 3, 0}});
        UseMasterContent({"BattleChallengeGroupMaster", "PlayerRankMaster"});
        CompleteTutorials(game.account);
        game.account.info.tutorialFlagList.push_back(int(TipsType::TutorialDailyQuestOpen));
        // The quest counts as repeated if the server already has it as cleared. This and the
        // tutorial flags change only the server's account, so Refresh has to follow them.
        if (!is_new)
            localserver::SetQuestStatus(game.account, 1003, QuestTypes::Main, QuestStatusType::Clear);
        Refresh(game);
        GameDataAccessor::instance()->badge->info.emplace();
        // The player has already received today's login bonus.
        Call(game, NewRequest<ClientAPI::LoginBonusAPI>());
        GameDataAccessor::instance()->temp->loginBonusRewardList.clear();
        GameDataAccessor::instance()->temp->home_info_view = true;
        game.WaitForStep();
        game.EndStep();
        Leave(game, game.WaitForWindow<BattleResultPopup>());
        const auto is_in_menu = [] { return MenuManager::instance()->IsEnableMenuScene(MenuScene::Quest); };
        // Waits for either outcome, so that the wrong one fails in the check below and not by
        // running out of time.
        REQUIRE(game.Until([&] { return is_in_menu() || Game::Find<TutorialMask>(); }));
        // A repeated quest must lead to the menu. After a new one the tutorial's mask appears and
        // the menu is not open yet.
        CHECK(is_in_menu() != is_new);
    }
}

TEST_CASE("a debug option plays the story without the server") {
    QuestWalk game({{1001, mainQuest, 4, 0}});
    GameDataAccessor::instance()->game->debug_quest_check_flag = true;
    game.WaitForStep();
    // Step 4 is the last one of quest 1001, so the story must go on with the first step of 1002.
    CHECK(game.GoToNextStep() == "1002-1");
    CHECK(game.GoToNextStep() == "1002-2");
    CHECK(game.server.api.CountRequests("/quest/main") == 0);
    // PlayStory, which the quest menu calls to start a story quest, must not send a request either.
    CHECK(game.Run(PlayStory(1003)));
    CHECK(game.WaitForStep() == "1003-1");
    CHECK(game.server.api.CountRequests("/quest/main/start") == 0);
}

TEST_CASE("a story quest takes the player to the field of the next quest step") {
    for (bool passes_objects : {true, false}) {
        CAPTURE(passes_objects);
        QuestWalk game({{2001, mainQuest, 1, 0}});
        QuestWalk::PassFieldObjects(passes_objects);
        game.WaitForStep();
        // The field is checked before and after the step, since step 1 of this quest plays in
        // field 1 and step 2 in field 2.
        CHECK(PlayerUI::instance()->GetFieldID() == 1);
        CHECK(game.GoToNextStep() == "2001-2");
        CHECK(PlayerUI::instance()->GetFieldID() == 2);
        CHECK(game.server.api.CountRequests("/quest/fieldmove") == 2);
    }
}

TEST_CASE("a sub quest can be played during a story quest, and gives its reward only once") {
    QuestWalk game({{2001, mainQuest, 1, 0}});
    // Two quests are open to the player here, and this picks the sub quest, so the first step
    // played is 20001-1 and not 2001-1.
    QuestWalk::SetAllowedQuest(20001);
    CHECK(game.WaitForStep() == "20001-1");
    const int gems = PlayerData().free_stone;
    CHECK(game.GoToNextStep() == "20001-2");
    CHECK(game.GoToNextStep() == "20001-3");
    game.EndStep();
    // The reward arrives some time after the step has ended, so the test waits for it and doesn't
    // check at once.
    CHECK(game.Until([&] { return PlayerData().free_stone > gems; }));
    CHECK(HasCleared(game, 20001));
    // Leaves 300 more frames in which a second start, update or reward would show up in the counts
    // below.
    game.StepFrames(300);
    CHECK(game.server.api.CountRequests("/quest/sub/start") == 1);
    CHECK(game.server.api.CountRequests("/quest/sub/update") == 3);
    CHECK(PlayerData().free_stone == game.account.info.stone.freeStone);
    CHECK(PlayerData().free_stone == gems + 30);
    // The story quest must still be the current one, although a different quest was completed in
    // the meantime.
    CHECK(QuestUtility::GetCurrentMainQuest() == 2001);
    CHECK(QuestWalk::Played().size() == 3);
}

TEST_CASE("accepting and completing a sub quest in free mode doesn't end free mode") {
    QuestWalk game({{2001, mainQuest, 1, 0}}, {}, 1003);
    // The player has left story quest 2001 for free mode, but on the server this quest is still in progress.
    const auto data = GameDataAccessor::instance();
    // These changes affect only the client. They must come before WaitForStep, so that the sub
    // quest is accepted in free mode.
    data->CurrentQuestClearWithFreeMode();
    data->game->quest_id = 0;
    data->temp->map_start_parameter.field_id = 1;
    PlayerData().tutorial.push_back(int(TipsType::TutorialFreeModeUI));
    QuestWalk::SetAllowedQuest(20001);
    CHECK(game.WaitForStep() == "20001-1");
    const int gems = PlayerData().free_stone;
    CHECK(game.GoToNextStep() == "20001-2");
    CHECK(game.GoToNextStep() == "20001-3");
    // Covers accepting the quest. The same check is repeated at the end, after the quest was
    // completed.
    CHECK(data->IsFreeMode());
    // Lets time pass within the step, so that the report checked next has some to show.
    game.StepFrames(60);
    CHECK(GetBattleReport(QuestTypes::Sub).clear_time >= 1);
    game.EndStep();
    CHECK(game.Until([&] { return PlayerData().free_stone > gems; }));
    CHECK(HasCleared(game, 20001));
    game.StepFrames(300);
    CHECK(data->IsFreeMode());
    // The completed quest isn't offered again, so no further step was played.
    CHECK(QuestWalk::Played().size() == 3);
}

TEST_CASE("completing a step of the story writes the save file only once") {
    QuestWalk game({{1001, mainQuest, 1, 0}});
    game.WaitForStep();
    // The watch starts after the step has begun and before it ends, so the writes during the start
    // aren't counted. Without IN_NONBLOCK, a read with no events waiting would block the whole
    // test.
    const int watch = inotify_init1(IN_NONBLOCK | IN_CLOEXEC);
    // Each write renames a file to the save file's name. Equal events in a row are reported as one, so with
    // IN_MOVED_TO alone two writes would count as one. The IN_MOVED_FROM events between them prevent that.
    REQUIRE(inotify_add_watch(watch, DataFolder::Path().c_str(), IN_MOVE) >= 0);
    const std::string file = SaveDataManager::instance()->SAVE_FILE_NAME();
    // Returns how often the save file was written since the last call.
    const auto count_writes = [&] {
        // The buffer is read in place as inotify_event records, so it must have their alignment.
        alignas(inotify_event) char events[4096];
        // With no events waiting, read returns -1, the loop below doesn't run, and the count is 0.
        const ssize_t size = read(watch, events, sizeof events);
        int writes = 0;
        for (ssize_t at = 0; at < size;) {
            const auto* event = reinterpret_cast<const inotify_event*>(events + at);
            // Compares the text of the name. Only the event with the new name counts, so one
            // rename from a temporary name adds 1 and not 2.
            writes += event->name == file;
            // Records vary in length: the fixed part is followed by `len` bytes for the name,
            // including its padding.
            at += ssize_t(sizeof *event + event->len);
        }
        return writes;
    };
    std::vector<int> writes;
    game.EndStep();
    // The condition has a side effect: each call takes the events since the previous call out of
    // the queue and stores their number.
    REQUIRE(game.Until([&] {
        writes.push_back(count_writes());
        return QuestWalk::Played().size() == 2;
    }));
    close(watch);
    // A maximum of 1 means that a write did happen and that no two fell between the same two
    // polls.
    CHECK(std::ranges::max(writes) == 1);
}

TEST_CASE("a continued story quest starts at the player's last saved position in the field") {
    constexpr glm::vec3 place = {4, 0, -7};
    QuestWalk game({{1001, mainQuest, 1, 0}});
    game.WaitForStep();
    // Quest 1001 is continued both times, but the position is saved under 1001 first and then
    // under 1002. A position that belongs to another quest must be ignored, so the second round
    // expects the origin.
    for (const auto& [story, expected] : {std::pair(1001, place), {1002, glm::vec3(0)}}) {
        CAPTURE(story);
        PlayerUI::instance()->GetPlayerController()->GetOwner()->SetPos(place);
        GameParameters& play = *GameDataAccessor::instance()->game;
        play.quest_id = story;
        PlayerUI::instance()->TemporarySave();
        // Cleared in memory, so that the position can only come back through Load.
        play.continued = {};
        SaveDataManager::instance()->Load();
        // After the title the player is at home, where no quest is being played.
        play.quest_id = 0;
        int& leader = GameDataAccessor::instance()->temp->player_controller_index;
        // A value other than 0, so that the check below proves that starting the story resets it.
        leader = 1;
        // Isn't awaited here. WaitForStep runs the game until the story has reached its step.
        PlayStory(1001).Forget();
        game.WaitForStep();
        CHECK(leader == 0);
        // The saved place is about 8 away from the origin, so a tolerance of 1 can't confuse the
        // two results.
        CHECK(glm::distance(PlayerUI::instance()->GetPlayerTransform()->transform.Position(), expected) < 1);
    }
}

TEST_CASE("after the result and rank-up windows of a daily quest, the player returns to the home screen") {
    for (bool hurries : {false, true}) {
        CAPTURE(hurries);
        QuestWalk game({{30001, dailyQuest, 1, 0}});
        UseMasterContent({"PlayerRankMaster"});
        CHECK(game.WaitForStep() == "30001-1");
        // Client and server must start from the same value. The quest adds 30, and the resulting
        // 120 is enough for the rank-up window awaited below.
        PlayerData().user.exp = game.account.info.userData.exp = 90;
        game.EndStep();
        auto& result = game.WaitForWindow<QuestResultPopup>();
        REQUIRE(game.Until(&CustomButton::InputEnabled));
        // One round skips the animation first, and the other goes straight to the button that
        // closes the result. Both must end in the same state.
        if (!hurries) {
            game.fingers.Click(*result._skipButton);
            game.StepFrames(3);
            CHECK_FALSE(result._skipButton->IsActive());
            // Input has to be enabled again before the next click, as the first click may have
            // blocked it.
            REQUIRE(game.Until(&CustomButton::InputEnabled));
        }
        game.fingers.Click(*result._button);
        game.fingers.Click(*game.WaitForWindow<PlayerRankUp>()._screenButton);
        game.WaitForScene(SceneManager::Scene::Home);
        CHECK(PlayerData().current_quest.empty());
        CHECK(localserver::IsCleared(game.account, 30001));
        CHECK(PlayerData().free_stone == game.account.info.stone.freeStone);
        CHECK(PlayerData().user.exp == 120);
        CHECK(game.account.info.userData.exp == 120);
    }
}

TEST_CASE("if the server's reply to a completed quest step is lost, the step still counts exactly once") {
    for (const char* path : {"/quest/main/update", "/quest/fieldmove"}) {
        CAPTURE(path);
        QuestWalk game({{2001, mainQuest, 1, 0}});
        QuestWalk::PassFieldObjects(false);
        game.WaitForStep();
        // The fault must be in place before EndStep, which sends the request. Each path is tried
        // in a game of its own.
        game.server.api.InjectFault({.path = path, .cut = 10});
        game.EndStep();
        // The second button tries the request again, while the first one, used in the next test,
        // leads to the title.
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
        CHECK(game.WaitForStep() == "2001-2");
        // The server has already counted the step when the request is repeated. Step 3 here would
        // mean that it was counted twice.
        CHECK(game.account.info.currentQuestList.at(0).step == 2);
        CHECK(PlayerUI::instance()->GetFieldID() == 2);
    }
}

TEST_CASE("after a failed server request, the player can resume the quest at the most recently saved step") {
    // Three kinds of failure: an error code from the server, a reply that is cut off, and a reply
    // that can't be parsed.
    for (localserver::Fault fault : {localserver::Fault{.code = "1002"}, {.cut = 10}, {.body = "?"}}) {
        for (const char* path : {"/quest/main/update", "/quest/fieldmove"}) {
            CAPTURE(path);
            CAPTURE(fault.code);
            QuestWalk game({{2001, mainQuest, 1, 0}});
            QuestWalk::PassFieldObjects(false);
            game.WaitForStep();
            fault.path = path;
            game.server.api.InjectFault(fault);
            game.EndStep();
            game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
            game.WaitForScene(SceneManager::Scene::TITLE2);
            // Steps that the server has saved are neither lost nor played again.
            const int step = game.account.info.currentQuestList.at(0).step;
            game.Enter();
            CHECK(game.WaitForStep() == fmt::format("2001-{}", step));
            // In quest 2001 the first two steps play in the fields with the same numbers, so the
            // step also tells the field.
            CHECK(PlayerUI::instance()->GetFieldID() == step);
        }
    }
}

TEST_CASE("only one quest step is played at a time") {
    QuestWalk game({{2001, mainQuest, 1, 0}, {20001, int(QuestTypes::Sub), 2, 0}});
    // Both quests are allowed, so either may come first. The test only requires that the other one
    // waits.
    QuestWalk::SetAllowedQuest(QuestWalk::all);
    const std::string first = game.WaitForStep();
    // Gives a second step 60 frames in which it could wrongly start beside the first.
    game.StepFrames(60);
    CHECK(QuestWalk::Played().size() == 1);
    CHECK(game.GoToNextStep() != first);
}

TEST_CASE("a failed quest step is repeated") {
    QuestWalk game({{1001, mainQuest, 2, 0}});
    CHECK(game.WaitForStep() == "1001-2");
    // The argument ends the step as failed, so the same step must come again and the server must
    // not hear of any progress.
    game.EndStep(true);
    CHECK(game.WaitForStep() == "1001-2");
    CHECK(game.server.api.CountRequests("/quest/main/update") == 0);
    CHECK(game.GoToNextStep() == "1001-3");
}

TEST_CASE("if a quest step can't be loaded, the field is reloaded") {
    QuestWalk game({{1001, mainQuest, 1, 0}});
    game.WaitForStep();
    // Set after step 1 was loaded, so only the next step is affected. Its row names an object that
    // doesn't exist, which makes loading fail.
    SetMasterRows("QuestStepMaster", "questId,step,fieldId,addressableName\n1001,2,1,Test/Nothing\n");
    // The reference turns false when the old player is destroyed. Together with a new player, that
    // shows that the field was really built again.
    const Ref<SceneObject> player = PlayerUI::instance()->GetPlayerTransform();
    game.EndStep();
    CHECK(game.Until([&] { return !player && PlayerUI::instance()->GetPlayerTransform(); }));
    // The screen must also fade in again, otherwise the player would be left in front of a covered
    // field.
    CHECK(game.Until([] { return UIManager::instance()->GetFadeState() == Fade::State::Idle; }));
    CHECK_FALSE(EventManager::instance()->CheckEvent());
}
