/*
 * Shows the mission menu with progress that is made on the local server before the menu opens.
 * Conditions are achieved straight on the player's account, so no battle or quest has to be
 * played. The pictures then go through the tabs and into one event.
 */
#include "localserver/Missions.h"
#include "game/core/MenuScene.h"
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/rewards/MissionMenuScene.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/TimeLimitInfo.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

static const Exhibit missions("missions", [](Gallery& gallery) {
    using localserver::MissionCondition;
    UseMasterContent(
        {"ItemMaster", "HonourMaster", "ChallengeMaster", "ChallengeGroupMaster", "ChallengeRewardMaster"});
    Game& game = gallery.game;
    localserver::PlayerAccount& player = NewPlayer(game);
    Refresh(game);
    // Holds the clock still, so that the remaining times do not change between the pictures.
    SetFixedGameTime(localserver::NowMilliseconds());
    ClientAPI::ApiResponseStructBase reply{.timestamp = localserver::NowMilliseconds()};
    const auto achieve = [&](MissionCondition condition, int count, int which = 0) {
        localserver::Achieve(game.server, player, reply, condition, count, which);
    };
    achieve(MissionCondition::EnemiesBeaten, 14);
    achieve(MissionCondition::Quest, 2);
    achieve(MissionCondition::StoryQuest, 1, 1001);
    achieve(MissionCondition::EventQuest, 1);
    // Sets the status of one mission by hand, as no reward is claimed here.
    for (auto& mission : player.rewards.missions)
        if (mission.challengeId == 100052) mission.receiveStatus = 1;
    MenuManager::instance()->Open(MenuScene::Mission);
    game.Until([] { return Game::Find<MissionListScrollViewCell>(); });
    game.StepFrames(60);
    gallery.Take("daily");
    auto& menu = *Game::Find<MissionMenuScene>();
    // The menu opens on tab 0, already taken as the daily picture, so the loop starts from 1.
    for (const auto& [tab, name] : {std::pair(1, "main"), {2, "title"}, {3, "events"}}) {
        menu.tab_bar->Select(tab);
        game.StepFrames(30);
        gallery.Take(name);
    }
    // Calls the list's own handler with its first event, in place of a click.
    menu.event_mission_list->chosen(menu.event_mission_list->Items().at(0));
    game.StepFrames(30);
    gallery.Take("event");
    // Lets the clock run again, so that the fixed time does not reach other exhibits.
    SetFixedGameTime({});
});
