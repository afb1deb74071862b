/*
 * Builds the cells of a login bonus from its schedule, and ticks and highlights single days.
 * Initialize must run first and only once for each sheet, because it appends cells and adds to the
 * size of the area. The other methods find a cell by its day number, not by its position, and do
 * nothing if the day has no cell.
 */
#include "game/menus/rewards/LoginBonusSheet.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "game/core/LocalizeManager.h"
#include "game/data/master/MissionRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/ItemIcon.h"
#include "game/ui/TimeLimitInfo.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

void LoginBonusDailyReward::Initialize(const LoginBonusScheduleMasterData& day, bool is_past) {
    _login_bonus_login_days = day.login_days;
    _day_label->text = LocalizeManager::instance()->GetLocalizedString(
        "Menu", "DAY", {fmt::format("<size={}>{}</size>", _day_font_size, day.login_days)});
    _item_icon->SetData(day.item_id, day.item_type, day.item_num, false);
    // Relies on the order of the enum: every type above Normal counts as special.
    _special_image->SetEnabled(day.pickup_type > LoginBonusPickupType::Normal);
    ResetFocusAndCheck(is_past);
}

void LoginBonusDailyReward::ResetFocusAndCheck(bool is_past) {
    _check_image->alpha = is_past ? 1 : 0;
    _focus_image->alpha = 0;
}

void LoginBonusSheet::Initialize(const LoginBonusMasterData& bonus, int today) {
    const auto texts = LocalizeManager::instance();
    _name_label->text = texts->GetLocalizedString("LoginBonusName", bonus.name_id);
    _period_label->object().SetActive(bonus.layout_type != LoginBonusLayoutType::Normal &&
                                      bonus.close_date.Year() < TimeLimitInfo::InvalidYear);
    const DateTime end = SystemUtility::ConvertJapanTimeToLocalTime(bonus.close_date);
    _period_label->text = texts->GetLocalizedString("Menu", "THROUGH", {end.Format("yyyy/MM/dd HH:mm")});
    for (const auto& day :
         MasterDataAccessor::instance()->GetLoginBonusScheduleMasterDataList(bonus.login_bonus_id)) {
        auto& cell = _cellTemplate.Instantiate(*_login_bonus_daily_reward_root);
        // Today itself stays without a tick until PlayCheckAnim. With today = 3, only days 1 and 2
        // start ticked.
        cell.Initialize(*day, day->login_days < today);
        _login_bonus_daily_reward_list.push_back(&cell);
    }
    const int days = int(_login_bonus_daily_reward_list.size());
    // Rows are rounded up. With 7 columns, 10 days need 2 rows and no column is missing, while 5
    // days need 1 row and leave 2 columns missing.
    const int rows = (days + _columns - 1) / _columns, missing = std::max(_columns - days, 0);
    Rect& area = *Rect::Of(object());
    // The area must start with the width of a full row but without the height of the rows: missing
    // columns are taken off, and each row is added.
    area.size += glm::vec2(-missing, rows) * _daySize;
    // Only scales down. With a limit of 800, a height of 1000 gives 0.8, and a height of 600 stays
    // at 1.
    transform().SetLocalScale(glm::vec3(std::min(_highest / area.size.y, 1.0f)));
}

LoginBonusDailyReward* LoginBonusSheet::Find(int day) const {
    const auto found =
        std::ranges::find(_login_bonus_daily_reward_list, day, [](auto& cell) { return cell->LoginDays(); });
    return found == _login_bonus_daily_reward_list.end() ? nullptr : found->Get();
}

void LoginBonusSheet::PlayFocus(int day) {
    if (auto* cell = Find(day)) cell->_focus_image->alpha = 1;
}

Task<> LoginBonusSheet::ResetProgress() {
    co_await _ui_state_animation_player->PlayToEnd("Out");
    // The ticks are cleared between the two animations, while the sheet is out.
    for (const auto& day : _login_bonus_daily_reward_list)
        day->ResetFocusAndCheck();
    co_await _ui_state_animation_player->PlayToEnd("In");
}

Task<> LoginBonusSheet::Play(int day, const char* animation) {
    auto* cell = Find(day);
    // For a day without a cell the task ends at once, so callers that wait for it simply go on.
    if (!cell) co_return;
    // Removes the highlight that PlayFocus has set directly, before the animation takes over.
    cell->_focus_image->alpha = 0;
    co_await cell->_ui_state_animation_player->PlayToEnd(animation);
}

}
