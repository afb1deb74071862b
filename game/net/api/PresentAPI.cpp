#include "game/net/api/PresentAPI.h"

#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"

namespace solvane::ClientAPI {

void PresentListAPI::SetRequestParam(int start, int end) {
    auto& request = ClientAPIBase::SetRequestParam();
    request.startIndex = start;
    request.endIndex = end;
}

void PresentListAPI::Success(const ResponsePresentListData& reply) {
    GameDataAccessor::instance()->badge->present = reply.presentCount;
}

void PresentLogAPI::SetRequestParam(int start, int end) {
    auto& request = ClientAPIBase::SetRequestParam();
    request.startIndex = start;
    request.endIndex = end;
}

void PresentGetAPI::Success(const ResponsePresentGetData& reply) {
    for (const InsItemData& item : reply.itemList)
        if (item.itemType == int(ItemType::PlayerExperience))
            SystemUtility::SetPlayerExp(item.itemNum);
        else if (item.itemType != int(ItemType::Style) || !SystemUtility::HasStyle(item.itemId))
            SystemUtility::SetItem(item);
    SystemUtility::AddItems(IoItemResult{.newCharacterIdList = reply.newCharacterIdList});
    int& waiting = GameDataAccessor::instance()->badge->present;
    waiting = std::max(waiting - int(reply.presentList.size() + reply.expiredList.size()), 0);
}

void PresentGetAPI::Failure() {
    auto ui = UIManager::instance();
    if (!ui) return;
    CommonWindowInitData data("PresentMenu", "RESULT", "GET_FAILED");
    data._button1Parameter._enable = false;
    data._button2Parameter._cueName = "se_sys_menu_choose_02";
    data._selectButtonEvent = _failed_callback_action;
    ui->OpenPopup(std::move(data), CommonWindow::WindowType::Middle);
}

void ItemSaleAPI::Success(const ResponseItemSaleData& reply) {
    for (const InsItemData& left : reply.saleResultList)
        SystemUtility::SetItem(left.itemType, left.itemId, left.itemNum);
    if (reply.saleResultList.empty())
        for (const InsItemData& sold : requestParam().saleItemList)
            SystemUtility::AddItem(sold.itemType, sold.itemId, -sold.itemNum);
    SystemUtility::SetItem(reply.currencry);
}

}
