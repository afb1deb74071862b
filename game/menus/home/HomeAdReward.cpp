/*
 * Shows how many advertisements are left and loops an animation while there are some. A press
 * sends AdReward to the home scene, or shows a toast if none are left.
 */
#include "game/menus/home/HomeAdReward.h"

#include "game/menus/home/HomeScene.h"
#include "game/platform/DisplayNames.h"
#include "game/ui/Toast.h"

namespace solvane {

void HomeAdReward::pushEvent() {
    if (_count > 0) return home_scene->StateMachineSendEvent(HomeScene::StateEvent::AdReward);
    const std::string text = SystemUtility::GetMenuName("HOME_AD_END_TOAST");
    ToastManager::instance()->Show(ToastType::Normal, std::make_shared<ToastData>(text, text));
}

void HomeAdReward::SetAdRewardCount(int count) {
    _count = count;
    object().SetActive(count >= 0);
    if (count < 0) return;
    count_text->text = fmt::format("{}({}/{})", SystemUtility::GetMenuName("HOME_CM"), count, max_ad_reward);
    count_text_base_obj->SetActive(count > 0);
    // At zero the button stays visible, but its animation rests on the last frame.
    if (count == 0) {
        animation_player->SetLastFrame("Loop");
        animation_player->Stop("Loop");
    } else if (!animation_player->isPlaying("Loop")) {
        animation_player->Play("Loop");
    }
}

}
