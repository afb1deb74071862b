#include "game/core/UIManager.h"
#include "game/data/SaveDataManager.h"
#include "game/menus/home/HomeScene.h"
#include "game/quest/PlayStory.h"
#include "localserver/QuestProgress.h"
#include "tests/support/Beginner.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

struct TroubledQuest {
    int id;
    // How far the player is in the story then, which leads him into the quest's field.
    localserver::CurrentQuestData story;
};

// What quests can bring.
std::string Holdings(const localserver::PlayerAccount& player) {
    const auto& info = player.info;
    std::string all = fmt::format("exp {}, gems {}, money {}, presents {}", info.userData.exp,
                                  info.stone.freeStone, info.currency, player.rewards.presents.size());
    for (const auto& item : info.possessionItemList)
        all += fmt::format("\nitem {}: {}", item.itemId, item.itemNum);
    for (const auto& character : info.characterList)
        all += fmt::format("\ncharacter {}: {}", character.characterId, character.exp);
    return all;
}

// Goes from the title into the story, and there does what a quest asks for.
struct StubbornPlayer : Beginner {
    const TroubledQuest& quest;

    StubbornPlayer(const KeptFolder& folder, const TroubledQuest& aim)
        : Beginner({.dataFolder = folder.path}), quest(aim) {
        frameSeconds = 0.1;
    }
    localserver::PlayerAccount& Account() { return server.accounts.All().back(); }
    // 0 before the quest was taken on, and after its end.
    int Step() {
        for (const auto& current : Account().info.currentQuestList)
            if (current.questId == quest.id) return current.step;
        return 0;
    }
    bool IsOver() { return localserver::IsCleared(Account(), quest.id); }
    void Act() override {
        if (Place() == SceneManager::Scene::MAIN) return PlayQuest(*this, quest.id);
        if (Find<HomeScene>() && !Popup() && UIManager::instance()->GetFadeState() == Fade::State::Idle)
            return void(Run(PlayStory(quest.story.questId)));
        Beginner::Act();
    }
    // Begins the quest with what a newcomer has.
    void Begin(const localserver::PlayerAccount& newcomer) {
        localserver::PlayerAccount& account = Account();
        account.info = newcomer.info;
        account.rewards = newcomer.rewards;
        account.field = newcomer.field;
        account.info.currentQuestList = {quest.story};
        localserver::SetQuestStatus(account, quest.story.questId, QuestTypes::Main,
                                    QuestStatusType::InProgress);
    }
    // The next request of every kind meets it.
    void Disturb(localserver::Trouble trouble) {
        for (const char* path :
             {"/quest/main/update", "/quest/sub/start", "/quest/sub/update", "/quest/fieldmove"}) {
            trouble.path = path;
            server.api.Make(trouble);
        }
    }
    bool PlayToEnd() {
        return PlayUntil([&] { return IsOver(); }, 700);
    }
    // Each request is refused once, which ends at the title, and at each step its answer is lost.
    bool PlayWithTrouble() {
        Disturb({.status = 500});
        int step = -1;
        const auto play = [&] {
            if (std::exchange(step, Step()) != Step()) Disturb({.cut = 10});
            return IsOver();
        };
        return PlayUntil(play, 1000);
    }
};

}

TEST_CASE("neither a broken connection nor the end of the game costs a step of a quest, or pays it twice") {
    KeptFolder folder;
    const TroubledQuest quests[] = {{2001, {2001, int(QuestTypes::Main), 1, 0}},
                                    {20003, {2001, int(QuestTypes::Main), 2, 0}}};
    localserver::PlayerAccount newcomer;
    {
        StubbornPlayer game(folder, quests[0]);
        REQUIRE(game.PlayUntil([] { return StubbornPlayer::Place() == SceneManager::Scene::MAIN; }));
        newcomer = game.Account();
        // He has loaded everything since.
        PlayerData().version.HoldResources(game.server.api.resourceVersion);
        SaveDataManager::instance()->Save();
    }
    newcomer.info.tutorialFlagList.clear();
    KnowLessons(newcomer);
    for (int known : {1001, 1002, 1003})
        localserver::SetQuestStatus(newcomer, known, QuestTypes::Main, QuestStatusType::Clear);
    for (const TroubledQuest& quest : quests) {
        CAPTURE(quest.id);
        std::string earned;
        {
            StubbornPlayer game(folder, quest);
            game.Begin(newcomer);
            REQUIRE(game.PlayToEnd());
            earned = Holdings(game.Account());
            CHECK(earned != Holdings(newcomer));
        }
        {
            StubbornPlayer game(folder, quest);
            game.Begin(newcomer);
            REQUIRE(game.PlayWithTrouble());
            CHECK(Holdings(game.Account()) == earned);
            // He did try again: the same request came more than once.
            const auto calls = game.server.api.Calls();
            CHECK(std::set(calls.begin(), calls.end()).size() < calls.size());
        }
        // The game ends whenever the server has a new step, and begins anew.
        for (bool begins = true, is_over = false; !is_over; begins = false) {
            StubbornPlayer game(folder, quest);
            if (begins) game.Begin(newcomer);
            const int step = game.Step();
            CAPTURE(step);
            REQUIRE(game.PlayUntil([&] { return game.IsOver() || game.Step() != step; }, 700));
            is_over = game.IsOver();
            if (is_over)
                CHECK(Holdings(game.Account()) == earned);
            else
                CHECK(game.Step() > step);
        }
    }
}
