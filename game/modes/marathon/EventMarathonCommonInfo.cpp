/*
 * Fills the background, catchphrase, character and end date that stay in place while the menu
 * switches between its pages. Initialize starts loading the pictures without waiting for them, and
 * ChangeChara later swaps the character with an animation. Both remember the address of the
 * character, so a repeated request can be recognised.
 */
#include "game/modes/marathon/EventMarathonCommonInfo.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameClock.h"
#include "game/data/master/EventRows.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

void EventMarathonCommonInfo::Initialize(const BattleEventMasterData& event) {
    // Without an address the image is left as it is.
    if (!event.bgAddressable.empty()) ShowPicture({}, event.bgAddressable, _bgImage).Forget();
    const auto texts = LocalizeManager::instance();
    ShowPicture({}, texts->GetLocalizedAssetKey("MarathonEventCatch", event.catchphrase), _catchphraseImage)
        .Forget();
    _currentCharaAddressable = event.topBossAddressable;
    // Uses the same request object as ChangeChara, because both load into the same image.
    ShowPicture(_charaRequest, event.topBossAddressable, _charaImage).Forget();
}

void EventMarathonCommonInfo::UpdatePeriod(const EventQuestScheduleMasterData& schedule, bool inIsEnd) {
    if (inIsEnd) {
        _endDateLabel->text = SystemUtility::GetMenuName("EVENT_END");
        return;
    }
    const auto texts = LocalizeManager::instance();
    const DateTime end = SystemUtility::ConvertUnixTimeToLocalTime(ReadEpoch(schedule.closeDate));
    _endDateLabel->text = texts->GetLocalizedString("Menu", "THROUGH", {texts->ToStringDateTime(end)});
}

Task<> EventMarathonCommonInfo::ChangeChara(std::string address) {
    // The new address is stored before the first wait, so a second call for the same character
    // returns at once even while the first is still fading.
    if (address == std::exchange(_currentCharaAddressable, address)) co_return;
    co_await _charaAnimationPlayer->PlayToEnd("Out");
    // The picture is replaced between the two animations, while the old character is faded out.
    co_await ShowPicture(_charaRequest, address, _charaImage);
    co_await _charaAnimationPlayer->PlayToEnd("In");
}

}
