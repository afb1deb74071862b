#pragma once

#include "game/ui/BannerList.h"

namespace solvane {

class HomeScene;

// The home screen's two banner carousels: events in `_eventBannerList`, gachas and everything else in
// `_bannerList`.
class HomeBanners final : public Behaviour {
public:
    Ref<HomeScene> home;
    Ref<BannerList> _bannerList, _eventBannerList;

    // Shows the banners that are open at `time`. A gacha's banner is shown only if `gachas` contains the
    // gacha's id.
    void UpdateBannerList(int64_t time, const std::set<int>& gachas);
    void OnClickBanner(int index, const BannerList::Banners& banners);
    // Turns the focused carousel. If neither carousel has the focus, turns `_bannerList` if visible, and
    // otherwise `_eventBannerList`.
    void Turn(bool forward) const;

private:
    void Show(const Ref<BannerList>& list, BannerList::Banners banners);
};

}
