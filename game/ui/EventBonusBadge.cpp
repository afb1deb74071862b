/*
 * Shows an event bonus as a number with a suffix and an icon, and hides itself when the bonus is
 * 0.
 */
#include "game/ui/EventBonusBadge.h"

#include "game/core/LocalizeManager.h"
#include "game/platform/DisplayNames.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

void EventBonusBadge::SetData(int inValue, bool inUpText, const std::string& inIconPath) {
    // A hidden badge needs no icon, so none is requested for 0.
    if (inValue != 0) LoadThumbnail(inIconPath);
    SetData(inValue, inUpText);
}

void EventBonusBadge::SetData(int inValue, bool inUpText) {
    object().SetActive(inValue != 0);
    if (inValue == 0) return;
    // For example, 1250 becomes 12.5.
    _bonusNumLabel->text = LocalizeManager::instance()->ToStringFloat(float(inValue) / 100, 2, false);
    _bonusUpLabel->text = inUpText ? SystemUtility::GetMenuName("EVENT_BONUS_UP") : "%";
}

void EventBonusBadge::LoadThumbnail(const std::string& inIconPath) {
    // Repeating the current path loads nothing; an empty path is always passed on.
    if (!inIconPath.empty() && inIconPath == _bonusIconAddressableName) return;
    _bonusIconAddressableName = inIconPath;
    ShowPicture(_bonusIconHandle, inIconPath, _bonusIcon).Forget();
}

}
