#include "game/menus/home/HomeDayStates.h"

#include "engine/device/LocalDevice.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/menus/home/DailyLogin.h"
#include "game/menus/home/HomeAdReward.h"
#include "game/menus/home/HomeBadges.h"
#include "game/menus/home/HomeBanners.h"
#include "game/menus/home/HomeCharacterAction.h"
#include "game/menus/home/HomeGachaInfoWindow.h"
#include "game/menus/home/MenuTutorials.h"
#include "game/menus/shop/Purchases.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/GachaAPI.h"
#include "game/net/api/UserInfoAPI.h"
#include "game/platform/SceneHelpers.h"
#include "game/platform/TimeUtility.h"
#include "game/quest/PlayStory.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/InfoCheckWindow.h"
#include "game/ui/TutorialMaskOrganizer.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

Task<> HomeGachaInfoState::Show() {
    if (HomeGachaInfoWindow::HasPages()) {
        home()._homeCharacterAction->Stop(true);
        co_await HomeGachaInfoWindow::ShowPages(home()._popupRoot);
    }
    Go(Event::Next);
}

Task<> HomeLoginBonusState::LogIn() {
    auto lock = CustomButton::LockInput(this);
    co_await UpdateBanners();
    lock = nullptr;
    co_await DailyLogin(this, {this, &HomeLoginBonusState::ShowDisplay});
    // The menu for login bonuses has its own music, so start the home screen's music again.
    home().PlayBgm();
    Go(Event::Next);
}

// Shows the banners of the events and gachas that are open now. If the server doesn't answer, the banners
// stay the same.
Task<> HomeLoginBonusState::UpdateBanners() {
    auto gachas = std::make_shared<ClientAPI::GachaListAPI>();
    gachas->SetRequestParamData();
    if (!co_await ClientAPI::ClientAPIManager::instance()->SendRequest(gachas, true)) co_return;
    std::set<int> drawable;
    for (const GachaData& gacha : gachas->response()->gachaList)
        if (gacha.remainCount != 0) drawable.insert(gacha.gachaId);
    home()._banners->UpdateBannerList(gachas->response()->timestamp, drawable);
}

void HomeLoginBonusState::ShowDisplay(bool shown) {
    home().SetRootCanvasEnabled(shown);
    home()._homeCharacterAction->SetVisible(shown);
    if (!shown) home()._homeCharacterAction->Stop(true);
}

Task<> HomeGetUserState::Refresh() {
    const bool has_advertisements = LocalDevice::CurrentPlatform() != LocalDevice::Platform::Desktop;
    // On a PC, or if the server doesn't answer, this stays -1, which hides the button for advertisements.
    int remaining_advertisements = -1;
    if (has_advertisements) {
        auto info = std::make_shared<ClientAPI::GetUserInfoAPI>();
        info->SetRequestUserData(ClientAPI::GetUserInfoAPI::AdReward);
        if (co_await ClientAPI::ClientAPIManager::instance()->SendRequest(info, true))
            remaining_advertisements = info->response()->watchLimit;
    }
    home()._adReward->SetAdRewardCount(remaining_advertisements);
    if (remaining_advertisements >= 0) home().SetActivePartyAndUpgradeButtonGroup(false);
    if (!std::exchange(GameDataAccessor::instance()->temp->home_info_view, true)) {
        next_stete_event = Event::StartInfo;
        co_await DeliverPurchases(home()._popupRoot);
    }
    Go(next_stete_event);
}

Task<> HomeStartInfoState::Show() {
    const auto data = GameDataAccessor::instance();
    if (!data->system->is_view_info && !std::exchange(data->temp->is_view_info, true))
        co_await InfoCheckWindow::Show(home()._popupRoot, true);
    Go(Event::Next);
}

void HomeMainState::Enter() {
    HomeScene& scene = home();
    scene._badges->SetButtonBadge();
    scene._homeCharacterAction->Continue();
    scene.SetHomeDefaultController();
    scene.ShowFreeMode();
    SystemUtility::SetAndroidBackKeyEvent({this, [this] { Go(Event::ExitGame); }});
    GameDataAccessor::instance()->badge->info->time_sale.Any() ? OfferSale().Forget() : scene.TutorialStart();
}

// Offers to show a new sale. The player can also find it in the shop later.
Task<> HomeMainState::OfferSale() {
    CommonWindowInitData data("Menu", "TIME_SALE_POPUP_TITLE", "TIME_SALE_POPUP_BODY");
    data._ignoresHastyPresses = true;
    const Choice choice =
        co_await UIManager::instance()->Ask(std::move(data), CommonWindow::WindowType::Small);
    GameDataAccessor::instance()->badge->info->time_sale.ConfirmAll();
    choice == Choice::Ok ? Go(Event::GemShop) : home().TutorialStart();
}

void HomeMainState::Exit() {
    HomeScene& scene = home();
    SystemUtility::SetAndroidBackKeyEvent({});
    scene._badges->SetButtonBadgeInactive();
    scene.SetActivePartyAndUpgradeButtonGroup(false);
    scene.TutorialEnd();
}

Task<> HomeExitGameState::Ask() {
    CommonWindowInitData data("Menu", "END_OF_GAME_POPUP_TITLE", "END_OF_GAME_POPUP_BODY");
    data._button1Parameter._cueName = data._backButtonParameter._cueName = "se_sys_menu_cancel";
    data._ignoresHastyPresses = true;
    const Choice choice =
        co_await UIManager::instance()->Ask(std::move(data), CommonWindow::WindowType::Small);
    choice == Choice::Ok ? SystemUtility::ToTitle() : Go(Event::Next);
}

Task<> HomeStartMainQuestState::Leave() {
    // The player has found free mode without its tutorial, so mark that tutorial as completed. The list of
    // tutorials has it under `MenuScene::Quest`.
    if (const MenuTutorial& tutorial = *MenuTutorial::About(MenuScene::Quest); tutorial.IsDue())
        TutorialMaskOrganizer::Utility::TutorialComplete(tutorial.end).Forget();
    // If the debug flag for checking quests is set, continue the current quest instead of starting free mode.
    const int quest = QuestUtility::GetCurrentMainQuest();
    if (quest != 0 && GameDataAccessor::instance()->game->debug_quest_check_flag) {
        co_await PlayStory(quest);
        co_return;
    }
    PrepareFreeMode();
    home()._uiSimpleAnimationPlayer->Play("Out");
    co_await UIManager::instance()->Cover();
    SoundManager::instance()->Stop(0);
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
}

}
