/*
 * Runs one advertisement offer, from the question to the result, as a chain of coroutines. Offer
 * asks the player, Watch loads the video behind a connection indicator, Play shows it with the
 * sound muted, and Grant claims the reward. A step that returns false ends the chain early. Offer
 * then sends Next in either case, so a refusal or a failure also leaves this state.
 */
#include "game/menus/home/HomeAdRewardState.h"

#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/menus/home/ADMovieReward.h"
#include "game/menus/home/HomeAdReward.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/DailyLoginAPI.h"
#include "game/ui/SafeAreaAdjuster.h"
#include "game/ui/SystemUI.h"

namespace solvane {

static CommonWindowInitData AdText(const char* title, const char* body) {
    CommonWindowInitData data("Menu", title, body);
    return data;
}

Task<> HomeAdRewardState::Offer() {
    CommonWindowInitData offer = AdText("HOME_AD_EXP_TOP", "HOME_AD_EXP_BODY");
    offer._button1Parameter._cueName = offer._backButtonParameter._cueName = "se_sys_menu_cancel";
    offer._button2Parameter._tableName = "Menu";
    offer._button2Parameter._key = "HOME_AD_BUTTON";
    const auto ui = UIManager::instance();
    using WindowType = CommonWindow::WindowType;
    // Without an Ok, no video is loaded. The result window needs both the Ok and a granted reward.
    if (co_await ui->Ask(offer, WindowType::Small) == Choice::Ok && co_await Watch()) {
        CommonWindowInitData result = AdText("HOME_AD_RESULT_TOP", "HOME_AD_RESULT_BODY");
        result._button1Parameter = {._tableName = "Menu", ._key = "OK"};
        result._button2Parameter._enable = false;
        co_await ui->Ask(result, WindowType::Small);
    }
    Go(Event::Next);
}

Task<bool> HomeAdRewardState::Watch() {
    const auto system = UIManager::instance()->SystemUI();
    system->ConnectUIDisp(true, SystemUI::ConnectType::net, false);
    const bool is_there = co_await home()._adMovieReward->LoadMovie();
    // Hide the indicator before testing the outcome, so that a failed load doesn't leave it on the
    // screen.
    system->ConnectUIDisp(false, SystemUI::ConnectType::net, false);
    if (!is_there || !co_await Play()) co_return false;
    co_return co_await Grant();
}

Task<bool> HomeAdRewardState::Play() {
    const auto sound = SoundManager::instance();
    std::map<SoundManager::VolumeCategory, float> sound_volume;
    for (int i = 0; i < 4; ++i) {
        const auto category = SoundManager::VolumeCategory(i);
        // Remember each volume before muting it. The loop after the video restores these levels,
        // even if the player didn't watch to the end.
        sound_volume[category] = sound->GetCategoryVolume(category);
        sound->SetCategoryVolume(category, 0);
    }
    const bool is_watched = co_await home()._adMovieReward->PlayMovie();
    for (auto [category, volume] : sound_volume)
        sound->SetCategoryVolume(category, volume);
    // The video ad may have changed the screen's orientation.
    home()._safe_area_adjuster->ForceUpdateSafeArea();
    co_return is_watched;
}

Task<bool> HomeAdRewardState::Grant() {
    const auto api = std::make_shared<ClientAPI::GetAdvertisementRewardAPI>();
    // A failed request leaves the button's count as it was and, through Watch, skips the result
    // window.
    if (!co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api, true)) co_return false;
    home()._adReward->SetAdRewardCount(api->response()->watchLimit);
    co_return true;
}

}
