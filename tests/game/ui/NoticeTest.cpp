/*
 * Checks when notices may appear: not on the title screen, not while a quest event is running and
 * not in a battle. Notices come from a server reply, from an event or from a direct call of the
 * banner. The first two kinds wait in line until StartNotice is called and the scene allows them,
 * and are then shown one after another. Banners come and go over many frames, so the tests watch
 * them frame by frame or wait up to a limit.
 */
#include "engine/ui/Build.h"
#include "game/core/SceneManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/MissionRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/NoticeEvents.h"
#include "game/ui/Notices.h"
#include "game/ui/TipsType.h"
#include "tests/support/FieldGame.h"

using namespace solvane;

TEST_CASE("notices of cleared missions are shown one after another, but not on the title screen") {
    Game game({.pictures = true});
    UseMasterContent({"ChallengeMaster"});
    auto notices = NoticeManager::instance();
    GameDataAccessor::instance()->system->tutorial.push_back(int(TipsType::TutorialEnd));
    auto missions = MasterDataAccessor::instance()->GetChallengeMaster();
    ClientAPI::ApiResponseStructBase reply;
    reply.challengeList = {missions.at(0).challengeId, missions.at(1).challengeId};
    notices->AddNoticeForResponse(reply);
    auto& banner = *notices->challenge_notice;
    std::vector<std::string> told;
    // Notes the banner's text only when it differs from the last one noted, so a notice that stays
    // for many frames counts once. Two notices with the same text in a row would also count as
    // one.
    auto watch = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            game.StepFrames(1);
            const std::string& text = banner._challenge_name_text->text;
            if (banner.IsShowNotice() && (told.empty() || told.back() != text)) told.push_back(text);
        }
    };
    // On the title screen no notices are shown.
    notices->StartNotice();
    watch(120);
    CHECK(told.empty());
    SceneManager::instance()->SetNextScene(SceneManager::Scene::Home);
    REQUIRE(game.Until([] { return !NoticeManager::IsDontNoticeSceneLoaded(); }));
    notices->StartNotice();
    // 540 frames are enough for both notices and for the banner to disappear again.
    watch(60 * 9);
    CHECK(told.size() == 2);
    CHECK_FALSE(banner.IsShowNotice());
}

TEST_CASE("quest notices wait until the current quest event has ended") {
    Game game;
    UseMasterContent({"SubQuestMaster"});
    SceneManager::instance()->SetNextScene(SceneManager::Scene::Home);
    REQUIRE(game.Until([] { return !NoticeManager::IsDontNoticeSceneLoaded(); }));
    auto& system = *GameDataAccessor::instance()->system;
    system.tutorial.push_back(int(TipsType::TutorialEnd));
    system.quest_status = {{20001, int(QuestTypes::Sub), 2, {}}, {20002, int(QuestTypes::Sub), 3, {}}};
    auto& field = Scene::Open("Field");
    auto& events = field.Add("Events").Add<EventManager>();
    auto& banner = AuthoredTemplate::Find("UI/QuestNotice")
                       ->Instantiate(ui::Screen(field, "Screen").object())
                       .GetRequired<QuestNotice>();
    auto shows = [&] { return game.Until([&] { return banner.IsActive(); }, 5); };
    // This event has a name and stays in the manager as the running quest event. The two unnamed
    // ones below only hand over their notices.
    auto quest = events.CreateEvent<QuestNoticeEvent>(EventData("quest"));
    events.CreateEvent<QuestNoticeEvent>(EventData())->ShowNotice(20001, QuestNotice::QuestNoticeType::Start);
    events.CreateEvent<QuestNoticeEvent>(EventData())->ShowNotice(20002, QuestNotice::QuestNoticeType::Clear);
    // The event "quest" is still running, so the notices wait.
    auto notices = NoticeManager::instance();
    notices->StartNotice();
    game.StepFrames(90);
    CHECK_FALSE(banner.IsShowNotice());
    // This update ends the event "quest". The first notice must then appear without another call
    // of StartNotice.
    events.PlayableUpdate();
    CHECK_FALSE(events.SearchEvent("quest"));
    CHECK(shows());
    CHECK(banner._quest_type_text->IsActive());
    // Another call of StartNotice doesn't restart the current notice.
    const auto& progress = banner.object().GetRequired<StateAnimation>().Find("In")->normalizedTime;
    game.StepFrames(20);
    notices->StartNotice();
    const float before = progress;
    game.StepFrames(125);
    CHECK(progress > before);
    // A tutorial has explained the quest of the second notice, so the notice isn't shown.
    notices->TutorialDelete(20002);
    // These 360 frames give the first notice time to end, and the second one time to appear if it
    // were still waiting.
    game.StepFrames(60 * 6);
    CHECK_FALSE(banner.IsShowNotice());
    CHECK(banner._quest_type_text->object().ActiveSelf());
}

TEST_CASE("a quest notice shows the quest's current step, and disappears when a battle starts") {
    FieldGame game;
    UseMasterContent({"QuestStepMaster", "MainStoryQuestMaster"});
    auto& quests = PlayerData().current_quest;
    quests = {{1002, int(QuestTypes::Main), 1, 0}};
    auto& banner = AuthoredTemplate::Find("UI/QuestNotice")
                       ->Instantiate(ui::Screen(*Scene::FindOpen("Field"), "Screen").object())
                       .GetRequired<QuestNotice>();
    game.AddEnemies(2001, {0, 0, 4});
    banner.ShowNotice(1002, QuestNotice::QuestNoticeType::Start);
    // The step changes after the notice was requested but before it is visible. `quests` refers to
    // the player's own data, so the banner finds step 2 if it looks up the step when it appears.
    quests.front().step = 2;
    REQUIRE(game.PlayUntil([&] { return banner.IsActive(); }));
    CHECK(banner._quest_goal_text->text.starts_with("仲間といっしょに"));
    game.Fight(2001);
    CHECK_FALSE(banner.IsActive());
    // A notice that is requested just before a battle doesn't appear during the battle either.
    banner.ShowNotice(1002, QuestNotice::QuestNoticeType::Start);
    game.hud.BattleStart();
    game.Play(90);
    CHECK_FALSE(banner.IsActive());
}
