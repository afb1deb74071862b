/*
 * Fills the fixed places for a gacha's advertisements. SetGachaAppeal hides all places, then
 * passes each current master data row to the place that its type and index select. SetData shows a
 * text at once, but a picture only after it has loaded.
 */
#include "game/menus/gacha/GachaAppealCanvas.h"

#include "engine/ui/Label.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameClock.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

using AppealType = GachaAppealMasterData::AppealType;

void GachaAppealItem::SetData(const GachaAppealMasterData& appeal) {
    const bool is_text = appeal.appealType == int(AppealType::Text);
    // Drops the request for an earlier picture, which could otherwise arrive late and cover the
    // new content.
    pictureRequest_.Clear();
    object().SetActive(true);
    _moved->position = {appeal.offsetX, appeal.offsetY};
    _appealRibbon->SetActive(is_text);
    _appealImage->SetEnabled(false);
    if (is_text)
        _appealText->text = LocalizeManager::instance()->GetLocalizedString("GachaAppeal", appeal.nameKey);
    else
        ShowSprite(appeal.nameKey).Forget();
}

// Takes the address by value, because the caller does not wait for this task.
Task<> GachaAppealItem::ShowSprite(std::string address) {
    co_await ShowPicture(pictureRequest_, address, _appealImage);
    if (_appealImage->Enabled()) _appealImage->SetNativeSize();
}

void GachaAppealCanvas::SetGachaAppeal(int gacha_top_id) const {
    for (const Items* items : {&_gachaAppealImage, &_gachaAppealText})
        for (const auto& item : *items)
            item->object().SetActive(false);
    auto appeals = MasterDataAccessor::instance()->GetGachaAppealMasters(gacha_top_id, GameNowMilliseconds());
    appeals.SortBy<&GachaAppealMasterData::index>();
    for (const auto& appeal : appeals) {
        const Items& items =
            appeal->appealType == int(AppealType::Image) ? _gachaAppealImage : _gachaAppealText;
        // Index 1 selects items[0]. Rows with an index below 1 or beyond the last place are logged
        // and skipped.
        if (appeal->index < 1 || size_t(appeal->index) > items.size())
            log::Error("正しくないindexであります。index[{}]. key{}", appeal->index, appeal->nameKey);
        else
            items[size_t(appeal->index - 1)]->SetData(*appeal);
    }
}

}
