#include "game/core/UIManager.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/menus/home/HomeScene.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/quest/GoToQuest.h"
#include "game/quest/PlayStory.h"
#include "game/ui/TutorialMask.h"
#include "localserver/Goods.h"
#include "localserver/QuestProgress.h"
#include "tests/support/FirstPlay.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

struct TroubledQuest {
    int id;
    // The server refuses the request with this path once, and the game then returns to the title screen.
    const char* refused;
    // Whether the quest contains tutorials.
    bool teaches = false;
    // The story quest that waits while a sub quest is played.
    int story = 2099;

    bool IsStory() const { return id < 20000; }
};

constexpr const char* paths[] = {"/quest/main/start",    "/quest/main/update", "/quest/sub/start",
                                 "/quest/sub/update",    "/quest/fieldmove",   "/quest/setQuestParam",
                                 "/quest/endBatle",      "/gacha/draw",        "/user/getInfo",
                                 "/user/tutorial/finish"};

// A player who goes from the title to the quest's next place, whatever happens to the connection.
struct StubbornPlayer : FirstPlay {
    const TroubledQuest& quest;
    // Whether the server refuses the next request to the path in `quest.refused`. The server refuses only one
    // such request, even if the game is restarted.
    bool is_refused;
    bool is_disturbed = false;
    Task<bool> way;

    StubbornPlayer(const KeptFolder& folder, const TroubledQuest& aim, bool refused)
        : FirstPlay({.dataFolder = folder.path}), quest(aim), is_refused(refused) {}

    localserver::PlayerAccount& Account() { return server.accounts.All().back(); }
    // The quest's step on the server; 0 before the quest was accepted and after its end.
    int Step() {
        for (const auto& current : Account().info.currentQuestList)
            if (current.questId == quest.id) return current.step;
        return 0;
    }
    bool IsOver() { return localserver::IsCleared(Account(), quest.id); }
    // Whether the client knows that the quest is completed.
    static bool KnowsEnd(int quest_id) {
        const auto& all = PlayerData().quest_status;
        const auto known = std::ranges::find(all, quest_id, &QuestStatusParameter::questId);
        return known != all.end() && known->status == int(QuestStatusType::Clear);
    }
    // Makes the next request of each kind fail: the reply is lost, or the server refuses the request.
    void Disturb() {
        if (std::exchange(is_disturbed, true)) return;
        for (const char* path : paths) {
            const bool refuses = is_refused && std::string_view(path) == quest.refused;
            server.api.InjectFault(refuses ? localserver::Fault{.path = path, .code = "100"}
                                           : localserver::Fault{.path = path, .cut = 10});
        }
    }
    void SetOut() {
        if (way && !way.IsDone()) return;
        Disturb();
        if (quest.IsStory()) {
            way = PlayStory(quest.id);
            return;
        }
        const auto step = MasterDataAccessor::instance()->GetQuestStepMaster(quest.id, std::max(Step(), 1));
        way = GoToQuest(quest.id, QuestTypes::Sub, step->fieldId);
    }
    void Act() override {
        Hurry();
        const bool is_tutorial = Find<TutorialMask>() || Find<PartyMenuScene>();
        if (!is_tutorial && CurrentScene() == SceneManager::Scene::MAIN) return PlayQuest(*this, quest.id);
        const bool is_home =
            Find<HomeScene>() && !Popup() && UIManager::instance()->GetFadeState() == Fade::State::Idle;
        if (!is_tutorial && is_home) return SetOut();
        FirstPlay::Act();
    }
};

// Writes the saved data of a player who has come as far as this quest.
void Prepare(const KeptFolder& folder, const TroubledQuest& quest) {
    Game game({.dataFolder = folder.path});
    localserver::PlayerAccount& player = NewPlayer(game);
    PlayerData().version.SetDownloadedVersion(game.server.api.resourceVersion);
    SaveDataManager::instance()->Save();
    if (!quest.teaches) CompleteTutorials(player);
    for (int known : {1001, 1002, 1003, 2001, 2002, 2003})
        if (known < std::min(quest.id, quest.story))
            localserver::SetQuestStatus(player, known, QuestTypes::Main, QuestStatusType::Clear);
    player.info.currentQuestList.clear();
    if (!quest.IsStory()) player.info.currentQuestList = {{quest.story, int(QuestTypes::Main), 1, 0}};
    game.server.accounts.Save();
}

// Returns the experience that the player gets at the quest's end. The id of a quest's reward group is the
// quest's id.
int64_t ExpOf(localserver::GameServer& server, int quest_id) {
    int64_t exp = 0;
    for (const ItemData& reward : localserver::RollRewards(server, quest_id))
        if (reward.itemType == int(ItemType::PlayerExperience)) exp += reward.itemNum;
    return exp;
}

// Plays the quest while the reply to each kind of request gets lost once, and one request is refused.
// Whenever the server has saved a new step, the game is closed and started again.
void PlayThroughTrouble(const TroubledQuest& quest) {
    CAPTURE(quest.id);
    KeptFolder folder;
    Prepare(folder, quest);
    bool is_refused = true;
    for (bool is_over = false; !is_over;) {
        StubbornPlayer game(folder, quest, is_refused);
        const int step = game.Step();
        const int64_t exp = game.Account().info.userData.exp;
        CAPTURE(step);
        const auto is_step_saved = [&] {
            // Lock the server, so that no request is half done. In the middle of a request, the last step may
            // be over, but the quest not yet completed.
            const auto held = game.server.api.LockCalls();
            is_over = game.IsOver();
            return is_over ? StubbornPlayer::KnowsEnd(quest.id) : game.Step() > step;
        };
        REQUIRE(game.PlayUntil(is_step_saved, 700));
        if (game.server.api.CountRequests(quest.refused) > 0) is_refused = false;
        const auto held = game.server.api.LockCalls();
        CHECK(game.Account().info.userData.exp == exp + (is_over ? ExpOf(game.server, quest.id) : 0));
    }
    CHECK_FALSE(is_refused);
}

}

TEST_CASE("connection errors and restarts neither lose nor repeat a step of a story quest") {
    for (const TroubledQuest& quest : {TroubledQuest{1001, "/user/tutorial/finish", true},
                                       {1002, "/gacha/draw", true},
                                       {1003, "/quest/main/update"},
                                       {2001, "/quest/endBatle"},
                                       {2002, "/quest/setQuestParam"},
                                       {2003, "/quest/fieldmove"}})
        PlayThroughTrouble(quest);
}

TEST_CASE("connection errors and restarts neither lose nor repeat a step of a sub quest") {
    for (const TroubledQuest& quest : {TroubledQuest{20001, "/quest/sub/start", false, 2003},
                                       {20002, "/quest/sub/update"},
                                       {20003, "/quest/setQuestParam"},
                                       {20004, "/quest/fieldmove"}})
        PlayThroughTrouble(quest);
}
