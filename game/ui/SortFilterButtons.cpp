/*
 * Changes the look of the sort and filter buttons to match the state that the caller passes in.
 * Nothing here stores that state, so the caller must call the setters again whenever it changes.
 */
#include "game/ui/SortFilterButtons.h"

#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"

namespace solvane {

static void SetLook(const Ref<CustomButton>& button, const std::string& spriteName) {
    // The picture belongs to an Image on the button's own object, which must exist.
    button->object().GetRequired<Image>().sprite =
        UIManager::instance()->GetSprite(SpriteAtlasNameEnum::CommonSpriteAtlas, spriteName);
}

void SortFilterButtons::SetSort(const std::string& inKey) {
    _sortButtonLabel->text = LocalizeManager::instance()->GetLocalizedString("Menu", inKey);
}

void SortFilterButtons::SetAscAndDes(bool inIsAsc) {
    SetLook(_sortAscAndDesButton, inIsAsc ? _ascSpriteName : _desSpriteName);
}

void SortFilterButtons::SetFilter(bool inIsFilter) {
    SetLook(_filterButton, inIsFilter ? _filterOnSpriteName : _filterOffSpriteName);
    _filterButtonLabel->color = inIsFilter ? _filterOnColor : _filterOffColor;
    _filterButtonLabel->text =
        LocalizeManager::instance()->GetLocalizedString("Menu", inIsFilter ? "FILTER_ON" : "FILTER");
}

}
