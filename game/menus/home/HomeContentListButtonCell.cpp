/*
 * Shows one content entry in a reusable cell: texts, icon, campaign note, time limit, lock and
 * badge. SetData stores the entry and then refreshes each part from it, and a later SetData puts
 * another entry into the same cell. Work that outlasts a frame therefore has to check that the
 * entry is still the same.
 */
#include "game/menus/home/HomeContentListButtonCell.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/home/MenuTutorials.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

void HomeContentListButtonCell::OnCreate() {
    // The handler is added once and looks up `_data` at the time of the press, so it needs no
    // change when the cell gets another entry.
    _content_badge_button->AddClickEvent({this, [this] {
                                              if (_data) _data->content_badge_button_event();
                                          }});
}

void HomeContentListButtonCell::SetData(std::shared_ptr<const Data> data) {
    _data = std::move(data);
    _name_label->text = _data->name_text;
    _description_label->text = _data->description_text;
    _content_lock_label->text = _data->lock_text;
    _campaign_base->SetActive(_data->is_campaign);
    if (_data->is_campaign)
        _campaign_info_label->text = LocalizeManager::instance()->GetLocalizedString(
            "DailyQuestMenu", "DAILY_QUEST_CLEAR_REWARD_TWICE");
    SetTimeLimit();
    // Keep this before UpdateBadge, which reads the `interactable` flag that is set here before
    // the first wait.
    SetButtonContestRelease().Forget();
    UpdateBadge();
    // DailyQuest has the number 1, so its picture is HomeIcon_Content_01.tga.
    ShowPicture(_iconRequest,
                fmt::format("Assets/2D/Texture/Icon/Home/HomeIcon_Content_{:02}.tga", int(_data->content)),
                _button_icon)
        .Forget();
}

void HomeContentListButtonCell::UpdateBadge() {
    // Locked entries show no badge.
    _content_badge_button->SetActiveBadge(_data && _data->has_badge && _content_badge_button->interactable,
                                          0);
}

// Shows how many days are left of the season of team conflicts. Other entries show no time limit.
void HomeContentListButtonCell::SetTimeLimit() {
    constexpr int64_t day = 24 * 60 * 60 * 1000;
    const int64_t now = GameDataAccessor::instance()->system->GetNowTime();
    const auto season = _data->content == Content::TeamConflict
                            ? MasterDataAccessor::instance()->GetTeamStruggleMasterDataByDate(now)
                            : nullptr;
    // Without a season the result is -1, which hides the time limit. Whole days are shown, rounded
    // down: 216,000,000 ms are 2.5 days and appear as 2, and the last day appears as 0.
    const int64_t left = season ? season->GetEndDateEpoch() - now : -1;
    _time_limit_base->SetActive(left >= 0);
    if (left >= 0)
        _time_limit_label->text = LocalizeManager::instance()->GetLocalizedString(
            "Menu", "DAYS_TO_GO", {fmt::format("<color=#FFCB4E>{}</color>", left / day)});
}

Task<> HomeContentListButtonCell::SetButtonContestRelease() {
    // Keep the entry to compare it after the wait, since the cell may show another one by then.
    const auto data = _data;
    const auto game = GameDataAccessor::instance();
    // Without a tutorial both flags are true, so the entry is unlocked and plays no animation.
    const bool is_open = !data->tutorial || game->IsEndTutorial(data->tutorial->open);
    const bool is_end = !data->tutorial || game->IsEndTutorial(data->tutorial->end);
    _content_badge_button->interactable = is_open || is_end;
    _content_lock_canvas_group->alpha = is_open || is_end ? 0 : 1;
    co_await NextFrame();
    // The release animation belongs to the time between the two tutorial steps: the entry is
    // unlocked, but its introduction isn't finished.
    if (_data == data && is_open && !is_end) _open_animation->Play("Release");
}

}
