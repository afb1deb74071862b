/*
 * Fills a popup with the data of one rank row, namely its number and its health, attack and
 * defence bonuses, in a window that has a single close button.
 */
#include "game/menus/social/ProfileMenuUserLankPopup.h"

#include "game/data/master/CharacterRows.h"
#include "game/platform/DisplayNames.h"
#include "game/ui/StatusItemCells.h"

namespace solvane {

void ProfileMenuUserLankPopup::Initialize(const PlayerRankMasterData& rank) {
    CommonWindowInitData window;
    window._titleText = "プレイヤーランクボーナス";
    window._bodyText = "所持しているすべてのメンバーに加算されます。";
    window._button1Parameter._key = "CLOSE";
    window._button2Parameter._enable = false;
    window._key_guide_type = KeyGuideType::PopupCancel;
    // The argument type selects the CommonWindow overload, which the using declaration in the
    // class keeps visible.
    Initialize(window);
    _playerRankLabel->text = "現在のプレイヤーランク";
    _playerRankNumLabel->text = std::to_string(rank.rank);
    _hpData->SetDataOnlyNum(SystemUtility::GetMenuName("STATUS_HEALTH"), rank.hp_bonus);
    _atkData->SetDataOnlyNum("攻撃力", rank.atk_bonus);
    _defData->SetDataOnlyNum("防御力", rank.def_bonus);
}

}
