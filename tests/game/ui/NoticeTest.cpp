#include "game/core/SceneManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/MissionRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/ui/Notices.h"
#include "game/ui/TipsType.h"
#include "tests/support/Game.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

TEST_CASE("cleared missions are told one after the other, as soon as the moment suits") {
    Game game({.pictures = true});
    UseMasterContent({"ChallengeMaster"});
    auto notices = NoticeManager::instance();
    GameDataAccessor::instance()->system->tutorial.push_back(int(TipsType::TutorialEnd));
    const auto& missions = MasterDataAccessor::instance()->GetChallengeMaster();
    ClientAPI::ApiResponseStructBase reply;
    reply.challengeList = {missions.at(0).challengeId, missions.at(1).challengeId};
    notices->AddNoticeForResponse(reply);
    auto& banner = *notices->challenge_notice;
    std::vector<std::string> told;
    auto watch = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            game.Frames(1);
            const std::string& text = banner._challenge_name_text->text;
            if (banner.IsShowNotice() && (told.empty() || told.back() != text)) told.push_back(text);
        }
    };
    // Not on the title.
    notices->StartNotice();
    watch(120);
    CHECK(told.empty());
    SceneManager::instance()->SetNextScene(SceneManager::Scene::Home);
    REQUIRE(game.Until([] { return !NoticeManager::IsDontNoticeSceneLoaded(); }));
    notices->StartNotice();
    watch(60 * 9);
    CHECK(told.size() == 2);
    CHECK_FALSE(banner.IsShowNotice());
}
