/*
 * Turns gacha data into the widgets of the gacha menu: banners, draw buttons, the gem and ticket
 * counts, and the styles a player has drawn. Pictures load in the background through a request
 * kept by the widget, so texts appear without waiting for them. The counts differ from the rest in
 * that they also refresh by themselves: UseItemInfo remembers the ticket's id and redraws when the
 * game data reports a change.
 */
#include "game/menus/gacha/GachaWidgets.h"

#include "game/core/LocalizeManager.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/styles/StyleDetailMenuScene.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/platform/IconAddresses.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/ShowPicture.h"
#include "game/ui/StyleIcon.h"

namespace solvane {
namespace {

std::string Count(int id) {
    return LocalizeManager::instance()->ToStringInteger(SystemUtility::GetItemNum(id));
}

}

Task<> VisitStyleDetail(int style_id) {
    co_await MenuManager::instance()->ShowMenuModal(
        MenuScene::StyleDetail, std::make_shared<StyleDetailMenuScene::InitParameter>(style_id));
}

void GachaBannerScrollViewCell::Show(const GachaInfo& gacha) {
    const GachaMasterData& row = *gacha.gacha_master_data;
    ShowPicture(pictureRequest_, fmt::format("Assets/2D/Texture/Banner/Common/{}.png", row.banner_id),
                _banner_image)
        .Forget();
    _banner_text_background->SetActive(!row.IsDisplayHideFullMat(GachaMasterData::NameHide));
    _banner_text->text = LocalizeManager::instance()->GetLocalizedString("GachaName", row.name_id);
    // The counter needs a gacha with a limit; its text is still set below when it is hidden.
    _banner_remain_count_text_background->SetActive(
        row.limit_num >= 1 && !row.IsDisplayHideFullMat(GachaMasterData::TimesLimitHide));
    // If no single draw is offered, the remaining count is given in tens: 30 shows as 3, and 35
    // would also show as 3, since the division drops the rest.
    const int draws_at_once = gacha.Offers(GachaPurchaseType::One) ? 1 : 10;
    _banner_remain_count_text->text =
        GachaText("GACHA_BANNER_REMAIN_COUNT_TEXT", {gacha.remain_count / draws_at_once});
}

void GachaButton::UpdateData(const GachaInfo& gacha) {
    object().SetActive(gacha.Offers(_gacha_purchase_type));
    _button->interactable = gacha.Allows(_gacha_purchase_type);
    const bool is_ten = _gacha_purchase_type == GachaPurchaseType::Ten;
    _main_text->text = GachaText(is_ten ? "TEN_DRAW" : "ONE_DRAW");
    std::string note;
    if (_gacha_purchase_type == GachaPurchaseType::OnceADay) note = GachaText("ONCE_A_DAY");
    // Only a ten-draw carries this note. Rarity 3 selects the UR text, and any other value except
    // 0 the SR text.
    if (const int rarity = gacha.gacha_master_data->fix_rarity; is_ten && rarity != 0)
        note = GachaText(rarity == 3 ? "GACHA_GUARANTEED_UR" : "GACHA_GUARANTEED_SR");
    _sub_back_ground->SetActive(!note.empty());
    _sub_text->text = note;

    const bool has_price = !gacha.IsTutorial();
    _cost_back_ground->SetActive(has_price);
    // Without a price, the button's caption is centred.
    Rect::Of(_main_text->object())->Fill(16, 24, 16, has_price ? 84 : 24);
    _notation->SetActive(false);
    // A tutorial gacha has no price, so the purchase data isn't read.
    if (!has_price) return;
    const GachaPurchaseData purchase = gacha.GetGachaPurchaseData(_gacha_purchase_type);
    // A ticket takes precedence over gems: if both flags are set, the paid-gem note stays hidden
    // and the ticket's icon is used below.
    _notation->SetActive(purchase.is_use_paid_stone && !purchase.is_use_ticket);
    _cost_count_text->text = purchase.cost == 0 ? SystemUtility::GetMenuName("SPECIAL_FREE")
                                                : LocalizeManager::instance()->ToStringInteger(purchase.cost);
    const std::string icon =
        purchase.is_use_ticket
            ? SystemUtility::GetItemIconAddressName(purchase.ticket_item_id, ItemType::GachaTicket)
            : SystemUtility::GetItemIconAddressName(purchase.is_use_paid_stone ? GameDefine::ITEM_PAID_GEM
                                                                               : GameDefine::ITEM_FREE_GEM,
                                                    ItemType::Stone);
    ShowPicture(_texture_handler, icon, _cost_image).Forget();
}

// Keeps the counts current between calls of UpdateUseItemInfo. ticket_id_ starts at 0, so a change
// before the first such call just leaves the ticket label blank.
void UseItemInfo::OnCreate() { GameDataAccessor::instance()->changed.Add(this, &UseItemInfo::ShowCounts); }

void UseItemInfo::UpdateUseItemInfo(const GachaInfo& gacha) {
    ticket_id_ = gacha.gacha_master_data->need_item_id;
    _gacha_ticket->SetActive(ticket_id_ > 0);
    // Clears the previous icon request even if this gacha takes no ticket, as no new request would
    // then replace it.
    ticketRequest_.Clear();
    if (ticket_id_ > 0)
        ShowPicture(ticketRequest_, SystemUtility::GetItemIconAddressName(ticket_id_, ItemType::GachaTicket),
                    _gacha_ticket_image_icon)
            .Forget();
    ShowCounts();
}

void UseItemInfo::ShowCounts() {
    _gacha_ticket_count_label->text = ticket_id_ > 0 ? Count(ticket_id_) : "";
    _free_gem_count_label->text = Count(GameDefine::ITEM_FREE_GEM);
    _paid_gem_count_label->text = Count(GameDefine::ITEM_PAID_GEM);
}

void GachaItem::Show(const GachaResultData::StyleResultData& drawn) {
    const auto style = MasterDataAccessor::instance()->GetStyleMaster(drawn.style_id);
    _style_icon->SetData(nullptr, style);
    _style_name_label->text = SystemUtility::GetStyleCharacterName(style);
    _new_image->SetActive(drawn.is_new);
    ShowPicture(_piece_texture_handle,
                SystemUtility::GetItemIconAddressName(drawn.piece.itemId, ItemType::Piece), _piece_icon)
        .Forget();
    const auto texts = LocalizeManager::instance();
    _piece_count_label->text = "×" + texts->ToStringInteger(drawn.piece.itemNum);
    // Zero amulets, as for a new style, hide the whole block; icon and count are still set.
    _amulet->SetActive(drawn.amulet.itemNum > 0);
    ShowPicture(amulet_picture_,
                SystemUtility::GetItemIconAddressName(GameDefine::ITEM_AMULET, ItemType::Amulet),
                _amulet_icon)
        .Forget();
    _amulet_count_label->text = "×" + texts->ToStringInteger(drawn.amulet.itemNum);
}

}
