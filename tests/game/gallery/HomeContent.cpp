/*
 * Registers two exhibits: the home screen's content menu with its popup of events, and the
 * advertisement reward at two counts. The menu reads shared singletons, so PlacedContentMenu first
 * fills the save data, login time, master tables and list of tutorials, and only then creates and
 * initializes the menu.
 */
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/menus/home/ContentEventSelectPopup.h"
#include "game/menus/home/HomeAdReward.h"
#include "game/menus/home/HomeContentMenu.h"
#include "game/menus/home/HomeScene.h"
#include "game/ui/TipsType.h"
#include "tests/support/Gallery.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

// Adds the menu. Its Initialize needs a HomeScene, so this adds an inactive one.
static HomeContentMenu& PlacedContentMenu(Gallery& gallery, std::vector<TipsType> known) {
    LoadTexts(gallery, {"Menu", "DailyQuestMenu", "HomeBanner", "Tutorial"});
    SaveDataManager::instance()->Load();
    SystemParameters& player = *GameDataAccessor::instance()->system;
    // Fixed at 18:00 in Japan, which is 9:00 in UTC.
    player.res_login_utc_time = FromJapanTime({2026, 12, 24, 18});
    UseMasterContent({"EventQuestScheduleMaster", "BannerMaster", "TeamStruggleMaster",
                      "DailyQuestCampaignMaster", "MultiCoopQuestGroupMaster"});
    auto& tutorials = player.tutorial;
    // The list belongs to the shared player data. Without this, entries from before would mix with
    // `known`.
    tutorials.clear();
    for (TipsType tutorial : known)
        tutorials.push_back(int(tutorial));
    SceneObject& away = gallery.column->object().AddChild("Home");
    away.SetActive(false);
    auto& menu = gallery.AddWindow<HomeContentMenu>("Home/ContentMenu");
    menu.Initialize(&away.Add<HomeScene>());
    return menu;
}

static const Exhibit contentMenu("home-content", [](Gallery& gallery) {
    auto& menu =
        PlacedContentMenu(gallery, {TipsType::TutorialDailyQuestOpen, TipsType::TutorialDailyQuestEnd,
                                    TipsType::TutorialTeamConflictOpen, TipsType::TutorialTeamConflictEnd});
    menu.Open();
    gallery.Take("entries");
    // Opened only after the first picture, so "entries" shows the menu without the popup.
    menu.content_event_select_popup->Open();
    gallery.Take("events");
});

static const Exhibit advertisements("home-ad-reward", [](Gallery& gallery) {
    LoadTexts(gallery, {"Menu"});
    for (int count : {3, 0})
        gallery.Add<HomeAdReward>("Home/AdReward").SetAdRewardCount(count);
});
