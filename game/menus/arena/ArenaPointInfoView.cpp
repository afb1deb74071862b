/*
 * Shows the counts of points and gems when the view is created, and again after changes to the
 * player's data.
 */
#include "game/menus/arena/ArenaPointInfoView.h"

#include "game/core/LocalizeManager.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/data/GameDataAccessor.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"

namespace solvane {

void ArenaPointInfoView::OnCreate() {
    GameDataAccessor::instance()->changed.Add(this, &ArenaPointInfoView::Update);
    Update();
}

Task<> ArenaPointInfoView::BuyGems() {
    co_await MenuManager::instance()->ShowMenuModal(MenuScene::GemShop, nullptr, {}, false);
}

void ArenaPointInfoView::Update() {
    Show(_arenaReputationPoint, GameDefine::ARENA_REPUTATION_POINT_ITEM_ID);
    Show(_arenaRetryPoint, GameDefine::ARENA_RETRY_POINT_ITEM_ID);
    _diaLabel->text = LocalizeManager::instance()->ToStringInteger(SystemUtility::GetGemNumPaidAndFree());
}

void ArenaPointInfoView::Show(const Points& points, int item) const {
    const int held = SystemUtility::GetItemNum(item), most = SystemUtility::GetItemNumLimit(item);
    const auto texts = LocalizeManager::instance();
    points.count->text = texts->ToStringInteger(held);
    points.max->text = fmt::format("/ {}", texts->ToStringInteger(most));
    // A count at or above its limit gets _pointMaxColor. Below the limit it copies the colour of
    // the label with the maximum, which restores the normal colour after points are spent: 10 of
    // 10 stands out, 9 of 10 doesn't.
    points.count->color = held < most ? points.max->color : _pointMaxColor;
}

}
