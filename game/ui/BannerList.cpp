/*
 * Shows banners in a carousel that loops if there are at least two of them. Initialize adds the
 * banners to the list's data, repeated as often as the carousel needs, waits for the pictures and
 * only then reloads the list and turns on the arrows. The list asks GetCellView for its cells, and
 * a tapped cell reports its index to OnClickBanner, which turns it back into the number of a
 * banner.
 */
#include "game/ui/BannerList.h"

#include "engine/localisation/Localisation.h"
#include "engine/ui/Label.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/platform/GameDefine.h"
#include "game/ui/WebViewPopup.h"

namespace solvane {

void SortBanners(std::vector<BannerMasterData>& banners) {
    std::ranges::stable_sort(banners, [](auto& a, auto& b) {
        // Lower priorities come first. The dates are swapped between the two sides, so among equal
        // priorities the later `open_date` comes first. Banners equal in both keep their order, as
        // the sort is stable.
        return std::pair(a.priority, b.open_date) < std::pair(b.priority, a.open_date);
    });
}

void OpenBannerPage(const BannerMasterData& banner, Callback<> closed) {
    std::string url = banner.transition_url;
    // An address that begins with a slash is a path on the product site. The first "{0}", if there
    // is one, is then replaced by the selected locale.
    if (url.starts_with('/')) url = WebSettings::Get().productSite + url;
    if (const size_t at = url.find("{0}"); at != std::string::npos)
        url.replace(at, 3, Localisation::SelectedLocale());
    UIManager::instance()->OpenWebBrowser(std::move(url), std::move(closed));
}

void BannerListCellView::OnCreate() {
    // `dataIndex` is read at the click, as the list reuses a cell for different banners.
    _button->AddClickEvent({this, [this] { _callback(dataIndex); }});
}

void BannerListCellView::SetVisibleBanner(bool visible) {
    _bannerImage->SetEnabled(visible);
    _loading->SetEnabled(!visible);
}

void BannerListCellView::SetData(const BannerListCellData& data) {
    // While a picture loads, and also if its load failed, the loading sign shows in its place.
    bool there = data._handler.Status() == LoadStatus::Succeeded;
    if (there) _bannerImage->sprite = {data._handler.Result()};
    SetVisibleBanner(there);

    // "HOME_BANNER_TYPE_001" picks image 0 and "HOME_BANNER_TYPE_006" image 5. An id that matches
    // none picks image 3, so the list of images needs at least four entries.
    size_t type = 3;
    for (size_t i = 0; i < std::min(_banner_type_images.size(), size_t(6)); ++i)
        if (data._typeTextId == fmt::format("HOME_BANNER_TYPE_{:03}", i + 1)) type = i;
    _type_Image->sprite = _banner_type_images.at(type);
    auto show = [](SceneObject& part, Label& label, const std::string& key) {
        part.SetActive(!key.empty());
        if (!key.empty()) label.text = LocalizeManager::instance()->GetLocalizedString("HomeBanner", key);
    };
    show(*_type, *_typeLabel, data._typeTextId);
    show(_nameLabel->object(), *_nameLabel, data._nameId);
}

void BannerList::OnCreate() {
    _scroller->SetSource(Ref<ListSource>(this, this));
    _scroller->cellInstantiated.Add({this, [this](RecyclingList&, ListCell& cell) {
                                         dynamic_cast<BannerListCellView&>(cell).Initialize(
                                             {this, &BannerList::OnClickBanner});
                                     }});
    _leftButton->AddClickEvent({_carouselScroller.Get(), &CarouselScroller::DecrementScroll});
    _rightButton->AddClickEvent({_carouselScroller.Get(), &CarouselScroller::IncrementScroll});
    ShowArrows(false);
}

void BannerList::ShowArrows(bool shown) {
    _leftButton->object().SetActive(shown);
    _rightButton->object().SetActive(shown);
}

ListCell& BannerList::GetCellView(RecyclingList& list, int dataIndex, int) {
    auto& cell = list.GetCell(_cellTemplate);
    cell.SetData(_datas.at(size_t(dataIndex)));
    return cell;
}

Task<> BannerList::Initialize(Banners banners, Callback<int, const Banners&> callback) {
    _callback = std::move(callback);
    _bannerDatas = std::move(banners);
    ClearData();
    // While the new pictures load, the list doesn't scroll, and no banner can be chosen.
    _scroller->ClearActive();
    _carouselScroller->SetEnableScroll(false);
    ShowArrows(false);
    int count = int(_bannerDatas.size());
    _scroller->loop = count >= 2;
    _scroller->object().GetRequired<ScrollView>().SetEnabled(count >= 2);
    int copies = CarouselScroller::CalcDuplicationCount(count, _cellSize, GameDefine::CANVAS_WIDTH, true);
    // Whole rounds of the banners are added, never part of one, so that an index modulo the number
    // of banners gives the banner.
    for (int i = 0; i < copies; ++i)
        for (auto& banner : _bannerDatas) {
            const char* folder = banner.transition_type == TransitionType::Event ? "Event" : "Common";
            std::string key =
                fmt::format("Assets/2D/Texture/Banner/{}/{}.tga", folder, banner.banner_image_id);
            _datas.push_back({LoadAsset<Picture>(key), banner.type_text_id, banner.name_id});
        }
    // The wait checks its own copy, as another call of Initialize can change `_datas` in the
    // meantime.
    auto loads = _datas;
    // Failed loads count as done: a banner without a picture keeps its place in the list.
    auto settled = [loads] {
        return std::ranges::all_of(loads, [](auto& data) { return data._handler.IsDone(); });
    };
    // If the wait returns false, the list, dots and arrows are left alone.
    if (!co_await picturesRequest_.Await(Until(settled))) co_return;
    _scroller->ReloadData();
    _dotIndicator->Initialize(count, 0);
    _carouselScroller->Initialize(0, {_dotIndicator.Get(), &DotIndicator::SetIndex});
    ShowArrows(count >= 2);
}

void BannerList::OnClickBanner(int dataIndex) {
    // Without banners, the modulo below would divide by zero.
    if (_bannerDatas.empty()) return;
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Choose);
    // Pass a copy, as the callback may call Initialize with other banners.
    Banners banners = _bannerDatas;
    // With 3 banners, cell 7 belongs to the third round and gives banner 1.
    _callback(dataIndex % int(banners.size()), banners);
}

}
