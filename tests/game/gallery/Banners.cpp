/*
 * Shows the banner list twice, once with all the banners open at a fixed time and once with a
 * single banner.
 */
#include "game/core/LocalizeManager.h"
#include "game/data/MasterDataAccessor.h"
#include "game/ui/BannerList.h"
#include "tests/support/Gallery.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

static const Exhibit banners("banners", [](Gallery& gallery) {
    UseMasterContent({"BannerMaster"});
    gallery.game.Run(LocalizeManager::instance()->LoadStringTableAsync("HomeBanner"));
    BannerList::Banners all;
    // The constant time keeps the selection independent of the day of the run.
    for (auto banner : MasterDataAccessor::instance()->GetOpenBannerMasters(1800000000000))
        all.push_back(*banner);
    auto& list = gallery.Add<BannerList>("UI/Common/BannerList");
    list.CursorEnable(true);
    gallery.game.Run(list.Initialize(all, {}));
    // Taking index 3 needs at least four open banners.
    gallery.game.Run(gallery.Add<BannerList>("UI/Common/BannerList").Initialize({all.at(3)}, {}));
});
