/*
 * Copies rank, experience, money and gems from the game data to the labels and the gauge. A
 * refresh runs when the object is enabled and whenever the game data raises `changed`.
 */
#include "game/menus/home/PlayerStatus.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/CounterWidgets.h"

namespace solvane {

void PlayerStatus::OnCreate() { GameDataAccessor::instance()->changed.Add(this, &PlayerStatus::Update); }

void PlayerStatus::Update() {
    UpdateUserRankDisplay();
    UpdateMoneyAndGemInfo();
}

void PlayerStatus::UpdateUserRankDisplay() {
    const UserParameter& user = GameDataAccessor::instance()->system->user;
    _userRankLabel->text = std::to_string(user.rank);
    const auto master = MasterDataAccessor::instance();
    const auto next = master->GetRankMaster(user.rank + 1);
    const int reached = master->GetRankTotalExp(user.rank);
    // Experience counts from the start of the game, not from the last rank. If this rank began at
    // 100 and the next needs 300, 150 fills (150 - 100) / (300 - 100) = 0.25. Without a next rank
    // the gauge is full.
    _userRankGauge->fillAmount =
        next ? float(user.exp - reached) / float(next->need_experience - reached) : 1.0f;
}

void PlayerStatus::UpdateMoneyAndGemInfo() {
    _moneyAndGemInfo->SetMoneyCount(SystemUtility::GetItemNum(GameDefine::ITEM_MONEY));
    _moneyAndGemInfo->SetGemCount(SystemUtility::GetGemNumPaidAndFree());
}

}
