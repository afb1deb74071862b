#pragma once

#include "game/ui/BannerList.h"

namespace solvane {

class HomeScene;

// What the home advertises: gachas and pages in one carousel, events in the other.
class HomeBanners final : public Behaviour {
public:
    Ref<HomeScene> home;
    Ref<BannerList> _bannerList, _eventBannerList;

    // Of that moment; gachas only when they are among those that can still be drawn.
    void UpdateBannerList(int64_t time, const std::set<int>& gachas);
    void OnClickBanner(int index, const BannerList::Banners& banners);
    // Of the carousel that the frame is on, or else of the first that shows.
    void Turn(bool forward) const;

private:
    void Show(const Ref<BannerList>& list, BannerList::Banners banners);
};

}
