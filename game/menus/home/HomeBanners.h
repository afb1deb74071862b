#pragma once

#include "game/ui/BannerList.h"

namespace solvane {

class HomeScene;

// What the home advertises, in one carousel: events, gachas and pages.
class HomeBanners final : public Behaviour {
public:
    Ref<HomeScene> home;
    Ref<BannerList> _bannerList;

    // Shows the banners that are open at that time. Those of gachas need their id in `gachas`.
    void UpdateBannerList(int64_t time, const std::set<int>& gachas);
    void OnClickBanner(int index, const BannerList::Banners& banners);
};

}
