/*
 * Fills one entry of the event list with its closing time, name and picture, and reports a tap by
 * the event's schedule id.
 */
#include "game/menus/home/ContentEventSelectBannerItem.h"

#include "engine/ui/Label.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameClock.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/MissionRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

void ContentEventSelectBannerItem::Initialize(Callback<int> callback,
                                              const EventQuestScheduleMasterData& schedule, bool shows_time) {
    // Copies the id, because the click comes long after this call, when `schedule` may no longer
    // exist.
    _button->AddClickEvent({this, [callback, id = schedule.eventQuestScheduleId] { callback(id); }});
    const auto end = SystemUtility::ConvertUnixTimeToLocalTime(ReadEpoch(schedule.closeDate));
    const auto texts = LocalizeManager::instance();
    _schedule_text->text = fmt::format("{} {} {}", SystemUtility::GetMenuName("EVENT_PERIOD"),
                                       texts->ToStringDateTime(end), SystemUtility::GetMenuName("TIME_TO"));
    _schedule->SetActive(shows_time);
    // An event may have no banner row, so its name and picture are read only if the row was found.
    // The picture loads in the background, and Initialize returns without waiting for it.
    const auto banner = MasterDataAccessor::instance()->GetEventBannerMaster(schedule.eventQuestScheduleId);
    _nameLabel->text = banner ? texts->GetLocalizedString("HomeBanner", banner->name_id) : "";
    ShowPicture(_bannerRequest,
                banner ? fmt::format("Assets/2D/Texture/Banner/Event/{}.tga", banner->banner_image_id) : "",
                _bannerImage, _loading)
        .Forget();
}

}
