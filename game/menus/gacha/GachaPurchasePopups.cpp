/*
 * Builds the windows that ask the player before gems or tickets are spent, and the one that offers
 * to sell more gems. Each `Initialize` takes the common settings from `Question`, adds its own
 * texts, buttons and key guide, and passes the result to the general `Initialize(window)`. After
 * that it fills in the labels that only its own window has, mostly the player's holdings. The
 * buttons for the legal texts work separately and open web pages.
 */
#include "game/menus/gacha/GachaPurchasePopups.h"

#include "game/core/LocalizeManager.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/platform/IconAddresses.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/ShowPicture.h"
#include "game/ui/WebViewPopup.h"

namespace solvane {
namespace {

// Gives the settings that the windows below share. The title is only a default, which a caller may
// replace before it passes the window on, as `GemPurchasePopup` does.
CommonWindowInitData Question(std::string body) {
    CommonWindowInitData window;
    window._titleTableName = "GachaMenu";
    window._titleKey = "GACHA_CONFIRMATION";
    window._bodyText = std::move(body);
    window._ignoresHastyPresses = true;
    return window;
}

int FreeGems() { return SystemUtility::GetItemNum(GameDefine::ITEM_FREE_GEM); }
int PaidGems() { return SystemUtility::GetItemNum(GameDefine::ITEM_PAID_GEM); }

}

// Legal texts

void LegalTextButtons::OnCreate() {
    using Page = WebViewPopup::WebID;
    // The first element names `std::pair` so that the type of the list can be deduced; the second
    // can then be written with braces alone.
    for (const auto& [button, page] :
         {std::pair(_funds_settlement_button, Page::FundsSettlement),
          {_specified_commercial_transactions_button, Page::SpecifiedCommercialTransactions}})
        button->AddClickEvent({this, [this, page] {
                                   pageTask_.Do([&] {
                                       // The page gets the same parent as the window that contains
                                       // these buttons, so it becomes a sibling of the window and
                                       // not a part of it.
                                       const auto popup = object().GetInParents<CommonWindow>();
                                       return WebViewPopup::Show(page, popup->object().Parent());
                                   });
                               }});
}

void LegalTextButtons::SetController(ControllerData& data) const {
    using Type = ControllerData::UICommonType;
    data.SetUICommonButton(Type::LeftStickPress, _funds_settlement_button);
    data.SetUICommonButton(Type::RightStickPress, _specified_commercial_transactions_button);
}

// Paying with gems

void GemGachaPurchasePopup::Initialize(const InitData& data) {
    const GachaPurchaseData& purchase = data.purchase;
    auto window = Question(
        GachaText(purchase.cost == 0 ? "GACHA_CONFIRMATION_POPUP_FREE" : "GACHA_CONFIRMATION_POPUP_BODY",
                  {purchase.cost, purchase.gacha_count}));
    window._button1Parameter._tableName = "Menu";
    window._button1Parameter._key = "CLOSE";
    window._key_guide_type = KeyGuideType::GachaNotEnoughGems;
    Initialize(window);
    // With 200 free gems and a cost of 300, `from_free` is 200 and the paid gems cover the other
    // 100. If the draw takes only paid gems, the shares are 0 and 300. A free draw gives 0 for
    // both.
    const int free = FreeGems(), paid = PaidGems();
    // Free gems are spent first, unless the draw takes only paid gems.
    const int from_free = purchase.is_use_paid_stone ? 0 : std::min(free, purchase.cost);
    _free_gem_count.Show(free, from_free);
    _paid_gem_count.Show(paid, purchase.cost - from_free);
    _period->SetActive(!data.period.empty());
    _period_label->text = data.period;
}

// Loads the "GachaMenu" table first, because the window takes texts from it. Any answer but `Ok`
// ends the task without opening the shop. The caller isn't told whether gems were bought, so it
// must read the holdings again if it needs them.
Task<> GemPurchasePopup::Offer(Ref<SceneObject> popups, InitData data) {
    co_await LocalizeManager::instance()->LoadStringTableAsync("GachaMenu");
    const auto popup = co_await CreatePopup<GemPurchasePopup>(address, popups, data);
    if (co_await popup->Ask() == Choice::Ok)
        co_await MenuManager::instance()->ShowMenuModal(MenuScene::GemShop, nullptr, {}, false);
}

void GemPurchasePopup::Initialize(const InitData& data) {
    auto window = Question(GachaText("GEM_PURCHASE_POPUP_BODY"));
    // Replaces the title from `Question` with the caller's, so that the window can name the
    // purchase for which gems are lacking.
    window._titleTableName = data.table_name;
    window._titleKey = data.table_key;
    window._button1Parameter._cueName = "se_sys_menu_cancel";
    window._button2Parameter._tableName = "GachaMenu";
    window._button2Parameter._key = "PURCHASE";
    window._key_guide_type = KeyGuideType::GachaNotEnoughGems;
    Initialize(window);
    const auto texts = LocalizeManager::instance();
    _free_gem_count_label->text = texts->ToStringInteger(FreeGems());
    _paid_gem_count_label->text = texts->ToStringInteger(PaidGems());
    _alert_label->object().SetActive(data.is_use_paid_gem);
}

// Paying with tickets

void TiketGachaPurchasePopup::Initialize(const GachaPurchaseData& purchase) {
    const auto gacha = MasterDataAccessor::instance()->GetGachaMaster(purchase.gacha_id);
    const int ticket = purchase.ticket_item_id;
    // The values fill the text in this order: ticket name, number of tickets, gacha name, number
    // of draws.
    auto window =
        Question(GachaText("TIKET_GACHA_PURCHASE_POPUP_BODY",
                           {SystemUtility::GetItemName(ticket, ItemType::GachaTicket), purchase.cost,
                            LocalizeManager::instance()->GetLocalizedString("GachaName", gacha->name_id),
                            purchase.gacha_count}));
    window._button1Parameter._cueName = "se_sys_menu_cancel";
    window._button2Parameter._tableName = "GachaMenu";
    window._button2Parameter._key = "DRAW_GACHA";
    Initialize(window);
    ShowPicture(_ticket_texture_handle, SystemUtility::GetItemIconAddressName(ticket, ItemType::GachaTicket),
                _ticket_icon)
        .Forget();
    // Tickets of this one kind pay the whole cost, so unlike gems there is nothing to split.
    _ticket_count.Show(SystemUtility::GetItemNum(ticket), purchase.cost);
}

}
