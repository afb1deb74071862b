/*
 * Fills two popups of the gacha exchange. The first serves both as the question before an exchange
 * and as the report after it, depending on is_confirm. The second reports how a gacha's points
 * were converted to medals. Both set up the common window first, then their own labels, and pass
 * each line the old count and the amount by which it falls.
 */
#include "game/menus/gacha/GachaExchangePopups.h"

#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/ui/ItemIcon.h"
#include "game/ui/ShowPicture.h"
#include "game/ui/StyleIcon.h"

namespace solvane {

void GachaExchangeCompletedPopup::Initialize(const InitData& data) {
    CommonWindowInitData window;
    window._titleTableName = "GachaMenu";
    window._titleKey = data.is_confirm ? "EXCHANGE_CONFIRM" : "EXCHANGE_COMPLETE";
    window._bodyTableName = "GachaMenu";
    window._bodyKey =
        data.is_confirm ? "GACHA_EXCHANGE_CONFIRM_POPUP_BODY" : "GACHA_EXCHANGE_COMPLETED_POPUP_BODY";
    window._button1Parameter._key = "CLOSE";
    // Only the question offers a second button; the report can just be closed.
    window._button2Parameter._enable = data.is_confirm;
    window._button2Parameter._tableName = "GachaMenu";
    window._button2Parameter._key = "EXCHANGE";
    Initialize(window);

    const auto style = MasterDataAccessor::instance()->GetStyleMaster(data.style_id);
    _style_icon->SetData(nullptr, style);
    _style_name_label->text = SystemUtility::GetStyleCharacterName(style);
    _new_image->SetActive(data.is_new);
    // Amulets are shown only for a style that the player already had, in place of the "new" mark.
    _amulet_line->SetActive(!data.is_new);
    // Tests the count after the exchange: 0 means that this was the last one, and below 0 that
    // there is no limit.
    const bool is_limited = data.exchange_count.after >= 0;
    _exchange_count->SetActive(is_limited);
    _exchange_unlimited_label->SetActive(!is_limited);
    const auto name = [](const HoldingLabels& line, const Ref<ItemIcon>& icon, int id, ItemType type) {
        line.caption->text = SystemUtility::GetItemName(id, type);
        icon->SetData(id, type, 0, false);
        icon->DisableCount();
    };
    // Pieces use the id of their style as item id.
    name(_piece_change_line, _piece_icon, data.style_id, ItemType::Piece);
    name(_amulet_change_line, _amulet_icon, GameDefine::ITEM_AMULET, ItemType::Amulet);
    const auto show = [](const HoldingLabels& line, const Count& count) {
        // The second number is a decrease, so a gain is negative: points from 500 to 200 give 300,
        // and pieces from 10 to 15 give -5.
        line.Show(count.before, count.before - count.after);
    };
    show(_piece_change_line, data.piece);
    show(_amulet_change_line, data.amulet);
    show(_exchange_point_change_line, data.exchange_point);
    show(_exchange_count_change_line, data.exchange_count);
}

void GachaExchangePointCompletedPopup::Initialize(const InitData& data) {
    CommonWindowInitData window("GachaMenu", "EXCHANGE_POINT_COMPLETED",
                                "EXCHANGE_POINT_COMPLETED_POPUP_BODY");
    window._button1Parameter._key = "CLOSE";
    window._button2Parameter._enable = false;
    window._controller_button1 = ControllerData::UICommonType::Decide;
    Initialize(window);
    const auto gacha = MasterDataAccessor::instance()->GetGachaMaster(data.gacha_id);
    ShowPicture(bannerRequest_,
                gacha ? fmt::format("Assets/2D/Texture/Banner/Common/{}.png", gacha->banner_id) : "",
                _banner_image)
        .Forget();
    // The same number twice means that all points are used up.
    _exchange_point_line.Show(data.conversion_medal_num, data.conversion_medal_num);
    // With 10 medals waiting and 30 converted, this passes -20, a gain of 20.
    _medal_line.Show(data.medals_before, data.medals_waiting - data.conversion_medal_num);
}

}
