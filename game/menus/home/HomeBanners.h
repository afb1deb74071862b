#pragma once

#include "game/ui/BannerList.h"

namespace solvane {

class HomeScene;

// Home's two banner carousels: gachas and pages in `_bannerList`, events in `_eventBannerList`.
class HomeBanners final : public Behaviour {
public:
    Ref<HomeScene> home;
    Ref<BannerList> _bannerList, _eventBannerList;

    // Shows the banners that are open at that time. Those of gachas need their id in `gachas`.
    void UpdateBannerList(int64_t time, const std::set<int>& gachas);
    void OnClickBanner(int index, const BannerList::Banners& banners);
    // Turns the carousel that has the focus, otherwise `_bannerList`, or the events while that one is hidden.
    void Turn(bool forward) const;

private:
    void Show(const Ref<BannerList>& list, BannerList::Banners banners);
};

}
