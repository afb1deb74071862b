/*
 * Sorts the open banners into two carousels and leads a click on one of them to its destination.
 * UpdateBannerList filters the master data, and Show hides a carousel that has no banners or fills
 * it with OnClickBanner as its handler. OnClickBanner stores the destination in the home scene and
 * then sends the event that makes the scene go there.
 */
#include "game/menus/home/HomeBanners.h"

#include "game/data/master/EventRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/PageCursor.h"
#include "game/menus/home/HomeScene.h"
#include "game/ui/Toast.h"

namespace solvane {

void HomeBanners::UpdateBannerList(int64_t time, const std::set<int>& gachas) {
    const auto master = MasterDataAccessor::instance();
    // An open banner isn't enough for an event: its schedule must be running at `time` too.
    std::set<int> public_events;
    for (const auto& schedule : master->GetEventQuestScheduleMasterDatas(time))
        public_events.insert(schedule->eventQuestScheduleId);
    BannerList::Banners main, events;
    for (const auto& banner : master->GetOpenBannerMasters(time)) {
        if (banner->transition_type == TransitionType::Event) {
            // An event banner without a running schedule is dropped here and doesn't move to the
            // other carousel.
            if (public_events.contains(banner->transition_value)) events.push_back(*banner);
        } else if (banner->transition_type != TransitionType::Gacha ||
                   gachas.contains(banner->transition_value)) {
            // With `gachas` = {10, 11}, a gacha banner for 12 is left out, while banners of other
            // types need no such check.
            main.push_back(*banner);
        }
    }
    Show(_bannerList, std::move(main));
    Show(_eventBannerList, std::move(events));
}

void HomeBanners::Show(const Ref<BannerList>& list, BannerList::Banners banners) {
    // Hiding an empty carousel also matters to Turn, which falls back to the event carousel when
    // the main one is inactive.
    list->object().SetActive(!banners.empty());
    if (banners.empty()) return;
    SortBanners(banners);
    list->Initialize(std::move(banners), {this, &HomeBanners::OnClickBanner}).Forget();
}

void HomeBanners::Turn(bool forward) const {
    // The focus may be on an element outside both carousels, or on nothing. Both cases leave
    // `framed_list` null.
    const SceneObject* focused = object().GetInParents<PageCursor>()->Focused();
    const auto framed_list = focused ? focused->GetInParents<BannerList>() : nullptr;
    const auto& list = framed_list ? framed_list : _bannerList->IsActive() ? _bannerList : _eventBannerList;
    (forward ? list->_rightButton : list->_leftButton)->ClickEventController();
}

void HomeBanners::OnClickBanner(int index, const BannerList::Banners& banners) {
    // The home screen opens a banner's menu only while idle. In other states, `_transitionValue` would stay
    // set, and wrongly apply to the next menu.
    if (!home->IsIdle() || index < 0 || size_t(index) >= banners.size()) return;
    using Event = HomeScene::StateEvent;
    const BannerMasterData& banner = banners[size_t(index)];
    // Clear both values first, so that nothing from an earlier banner reaches the menu that opens
    // next.
    home->_transitionUrl.clear();
    home->_transitionValue = 0;
    // Store the value before sending the event, so that it is in place when the scene reacts.
    const auto lead = [&](Event event) {
        home->_transitionValue = banner.transition_value;
        home->StateMachineSendEvent(event);
    };
    switch (banner.transition_type) {
    case TransitionType::Gacha:
        return lead(Event::Gacha);
    case TransitionType::Event:
        return lead(Event::Event);
    case TransitionType::BirthdayAdv:
        return lead(Event::BirthdayEvent);
    case TransitionType::Help:
    case TransitionType::Url:
        return OpenBannerPage(banner);
    case TransitionType::Info:
        home->_transitionUrl = banner.transition_url;
        return home->StateMachineSendEvent(Event::Info);
    default:
        ToastManager::instance()->ShowNotSupportedAlphaVersion();
    }
}

}
