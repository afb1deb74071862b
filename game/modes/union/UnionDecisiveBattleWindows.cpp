/*
 * Drives the event's pop-ups. A tap window hides its label while it opens and shows it, animated,
 * once the opening has ended. The reward window starts with the old points and counts up to the
 * new ones frame by frame, and its opening isn't over before the count is. The stamina pop-up
 * reads the new stamina from the game data, so these must be up to date when its Initialize is
 * called.
 */
#include "game/modes/union/UnionDecisiveBattleWindows.h"

#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/input/TextControllerSetting.h"
#include "game/platform/DisplayNames.h"
#include "game/ui/ItemIcon.h"
#include "game/ui/TitleIcon.h"

#include <cmath>

namespace solvane {

void UnionTapWindow::OnCreate() { _screenButton->AddClickEvent({this, &UnionTapWindow::ClickToClose}); }

void UnionTapWindow::Open() {
    SoundManager::instance()->PlayCRI("se_sys_login_bonus", "Sound/login_bonus", false);
    _screenButtonLabel->object().SetActive(false);
    PopupTransition::Open();
}

void UnionTapWindow::FinishOpen() {
    PopupTransition::FinishOpen();
    _screenButtonLabel->object().SetActive(true);
    _animationPlayer->Play("Roop");
}

void UnionTapWindow::OnController() {
    _controllerData = ControllerData::New(guide_, "UnionTapWindow");
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Decide, _screenButton);
    _controllerData->SetTextController(std::make_shared<TextControllerSetting>(
        SystemUtility::GetUnionSystemText("TAP_SCREEN"), "PRESS (<sprite=1>) BUTTON", _screenButtonLabel));
    _controllerData->SetFinished();
}

// The rewards for a past day

void UnionDecisiveBattleReceiveReward::Initialize(const UnionDecisiveBattleReceiveRewardData& data) {
    data_ = data;
    _look.Show(data._themeId);
    const auto texts = LocalizeManager::instance();
    _score->text = texts->ToStringInteger(data._beforeThemaPoint);
    _scoreIncrease->text = fmt::format("(+{})", texts->ToStringInteger(data._score - data._beforeThemaPoint));
    for (size_t i = 0; i < _itemList.size(); ++i) {
        const bool is_there = i < data._getItems.size();
        _itemList[i]->object().SetActive(is_there);
        if (!is_there) continue;
        const auto& item = data._getItems[i];
        _itemList[i]->SetData(item.itemId, ItemType(item.itemType), item.itemNum, false);
    }
}

// The opening also includes the counting of the points. With the default times this adds 0.5 + 1 =
// 1.5 seconds after the base class's animation.
bool UnionDecisiveBattleReceiveReward::IsFinishOpenAnimation() const {
    return UnionTapWindow::IsFinishOpenAnimation() &&
           countSeconds_ >= _incrementScoreWaitTime + _incrementScoreTime;
}

void UnionDecisiveBattleReceiveReward::OnFrame() {
    // Ask the base class here, not this class's own IsFinishOpenAnimation: that one waits for
    // countSeconds_, which only this block advances, so the count would never begin.
    if (IsOpening() && UnionTapWindow::IsFinishOpenAnimation()) {
        countSeconds_ += Time::Delta();
        // With the default times, `done` is (1 - 0.5) / 1 = 0.5 after one second, so 1000 points
        // that grow to 1500 read 1250. The clamp keeps the old points on display during the delay
        // and ends exactly at the new ones.
        const double done =
            std::clamp((countSeconds_ - _incrementScoreWaitTime) / _incrementScoreTime, 0.0f, 1.0f);
        const int64_t gain = data_._score - data_._beforeThemaPoint;
        _score->text = LocalizeManager::instance()->ToStringInteger(data_._beforeThemaPoint +
                                                                    std::llround(double(gain) * done));
    }
    UnionTapWindow::OnFrame();
}

void UnionDecisiveBattleResultReward::Initialize(int title_id) { _titleIcon->SetData(title_id); }

// The pop-up that shows the new amount of stamina

void UnionStaminaResultPopup::Initialize(int before) {
    const UnionStruggleParameter& event = GameDataAccessor::instance()->system->union_struggle_data;
    const int after = event.stamina + event.addStamina;
    CommonWindowInitData window;
    window._titleText = SystemUtility::GetUnionSystemText("STAMINA_RECOVER_RESULT_TITLE");
    window._bodyText = LocalizeManager::instance()->GetLocalizedString(
        "UnionStruggleThemeSystem", "STAMINA_RECOVER_RESULT_BODY", {after - before});
    window._button1Parameter._key = "CLOSE";
    window._button2Parameter._enable = false;
    window._key_guide_type = KeyGuideType::DailyBattleTryCount;
    Initialize(window);
    // The second argument is negative for a gain: from 3 to 8 it is -5, while the text above gets
    // 5.
    _stamina.Show(before, before - after);
    _remainingStaminaText->text = std::to_string(event.staminaRecoverCount);
}

}
