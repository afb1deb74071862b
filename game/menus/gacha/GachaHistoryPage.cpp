/*
 * Fetches the player's past draws from the server, lists them, and shows one of them in detail on
 * a second page. Load drops and sorts the entries before it fills the list; choosing a cell starts
 * ShowDetails, which fills the detail page and then opens it as a modal page. Both pages start
 * their work from clicks through RunExclusive. The names of gachas come from the master data, so
 * the list holds only draws whose gacha has a row there.
 */
#include "game/menus/gacha/GachaHistoryPage.h"

#include "game/data/master/ItemRows.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/platform/GameDefine.h"
#include "game/platform/IconAddresses.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/ShowPicture.h"

namespace solvane {
namespace {

// Returns an empty name if the master data has no row for the gacha.
std::string NameOfGacha(int gacha_id) {
    const auto gacha = MasterDataAccessor::instance()->GetGachaMaster(gacha_id);
    return gacha ? LocalizeManager::instance()->GetLocalizedString("GachaName", gacha->name_id) : "";
}

std::string TimeOfDraw(const GachaHistoryData& use) {
    return SystemUtility::ConvertUnixTimeToLocalTime(use.drawDate).Format("yyyy/MM/dd HH:mm");
}

}

void GachaHistoryScrollViewCell::Show(const GachaHistoryData& use) {
    const auto texts = LocalizeManager::instance();
    _date_text->text = TimeOfDraw(use);
    _gacha_name_text->text = NameOfGacha(use.gachaId);
    _paid_gem_text->text = texts->ToStringInteger(use.paidStone);
    _free_gem_text->text = texts->ToStringInteger(use.freeStone);
}

Task<> GachaHistoryDetailPage::Setup() {
    return Prepare(KeyGuideType::Profile_CharacterChange, {"GachaMenu"}, "GACHA_HISTORY");
}

void GachaHistoryDetailPage::OnCreate() {
    _style_list->chosen = {this, [this](const GachaResultData::StyleResultData& drawn) {
                               RunExclusive([&] { return VisitStyleDetail(drawn.style_id); });
                           }};
}

void GachaHistoryDetailPage::Show(const GachaHistoryData& use) {
    _gacha_name_label->text = NameOfGacha(use.gachaId);
    _date_label->text = TimeOfDraw(use);
    // A single ticket is enough to treat the draw as paid with tickets; the gems are then left out
    // of the count.
    const bool for_tickets = use.ticketNum != 0;
    const auto gacha = MasterDataAccessor::instance()->GetGachaMaster(use.gachaId);
    // The ticket's icon depends on the gacha's row. In the other cases a gem is shown, and it is
    // the paid gem only if no free gem was spent: 100 paid and 200 free gems give the free gem's
    // icon and the count 300.
    const std::string icon =
        for_tickets && gacha
            ? SystemUtility::GetItemIconAddressName(gacha->need_item_id, ItemType::GachaTicket)
            : SystemUtility::GetItemIconAddressName(use.freeStone == 0 ? GameDefine::ITEM_PAID_GEM
                                                                       : GameDefine::ITEM_FREE_GEM,
                                                    ItemType::Stone);
    // The picture loads in the background, so the rest of the page is filled without waiting for
    // it.
    ShowPicture(_ticket_texture_handle, icon, _use_item_image).Forget();
    _use_item_count_label->text = LocalizeManager::instance()->ToStringInteger(
        for_tickets ? use.ticketNum : use.paidStone + use.freeStone);
    std::vector<GachaResultData::StyleResultData> styles;
    for (const GachaStyleData& style : use.gachaStyleList)
        styles.push_back(DrawnStyle(style.styleId, style.newStyle, use.gachaId));
    _style_list->Set(std::move(styles));
    _style_list->MoveCursor(0);
}

Task<> GachaHistoryPage::Setup() {
    co_await Prepare(KeyGuideType::PopupScroll, {"GachaMenu"}, "GACHA_HISTORY");
    co_await _details->Setup();
}

void GachaHistoryPage::OnCreate() {
    _list->chosen = {this,
                     [this](const GachaHistoryData& use) { RunExclusive([&] { return ShowDetails(use); }); }};
}

Task<bool> GachaHistoryPage::Load() {
    const auto api = std::make_shared<ClientAPI::GachaHistoryAPI>();
    if (!co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api)) co_return false;
    auto uses = api->response()->gachaHistory;
    // Without its row, a draw would have no name in the list and no ticket icon on the detail
    // page.
    std::erase_if(uses, [](const GachaHistoryData& use) {
        const bool is_unknown = !MasterDataAccessor::instance()->GetGachaMaster(use.gachaId);
        if (is_unknown) log::Warning("GachaMasterDataが見つかりませんでした。 gacha_id:{}", use.gachaId);
        return is_unknown;
    });
    // The sort is stable, so draws with the same time keep the server's order.
    std::ranges::stable_sort(uses, std::greater(), &GachaHistoryData::drawDate);
    _list->Set(std::move(uses));
    _list->MoveCursor(0);
    co_return true;
}

// Takes the draw by value, so the coroutine has its own copy and doesn't depend on the list's
// entry.
Task<> GachaHistoryPage::ShowDetails(GachaHistoryData use) {
    _details->Show(use);
    co_await _details->ShowModal();
}

}
