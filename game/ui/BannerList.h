#pragma once

#include "engine/assets/Assets.h"
#include "game/data/master/MissionRows.h"
#include "game/ui/CarouselScroller.h"
#include "game/ui/CustomButton.h"
#include "game/ui/DotIndicator.h"

namespace solvane {

struct BannerListCellData {
    AssetHandle<Picture> _handler;
    std::string _typeTextId, _nameId;
};

class BannerListCellView final : public ListCell {
public:
    // The background of the label that names the banner's type, for the types 001 to 006. Other types use the
    // fourth background.
    std::vector<Sprite> _banner_type_images;
    // Shown until the banner's picture has loaded.
    Ref<Image> _loading;
    Ref<Image> _bannerImage;
    Ref<CustomButton> _button;
    Ref<SceneObject> _type;
    Ref<Image> _type_Image;
    Ref<Label> _typeLabel, _nameLabel;

    // `callback` gets the cell's data index when the banner is clicked.
    void Initialize(Callback<int> callback) { _callback = std::move(callback); }
    void SetData(const BannerListCellData& data);
    const Ref<CustomButton>& GetButton() const { return _button; }

protected:
    void OnCreate() override;

private:
    void SetVisibleBanner(bool visible);
    Callback<int> _callback;
};

// Sorts by priority, and banners of equal priority by opening date, the newest first.
void SortBanners(std::vector<BannerMasterData>& banners);
// Opens the web page of a Help or Url banner in the web browser, in the player's language.
void OpenBannerPage(const BannerMasterData& banner, Callback<> closed = {});

// A list of banners that scrolls automatically, and begins again after the last banner.
class BannerList final : public Behaviour, public ListSource, public ControllerBase {
public:
    using Banners = std::vector<BannerMasterData>;

    Ref<RecyclingList> _scroller;
    TemplateOf<BannerListCellView> _cellTemplate;
    float _cellSize = 200;
    Ref<CarouselScroller> _carouselScroller;
    Ref<DotIndicator> _dotIndicator;
    Ref<CustomButton> _leftButton, _rightButton;
    Ref<SceneObject> parentCursor;

    // `callback` gets the index of the chosen banner, and all banners. The task ends when the pictures have
    // loaded.
    Task<> Initialize(Banners banners, Callback<int, const Banners&> callback);
    // The index in `_datas` of the cell in view. `_datas` repeats the banners of a short list, so the index
    // can exceed the number of banners.
    int GetIndex() const { return _carouselScroller->NearestIndex(); }
    const BannerListCellData& GetBannerCell() const { return _datas.at(size_t(GetIndex())); }
    void ClearData() { _datas.clear(); }

    int GetNumberOfCells(RecyclingList&) override { return int(_datas.size()); }
    float GetCellViewSize(RecyclingList&, int) override { return _cellSize; }
    ListCell& GetCellView(RecyclingList& list, int dataIndex, int cellIndex) override;
    SceneObject* cursor() const override { return parentCursor.Get(); }
    // Clicks the visible banner. Does nothing while the list is hidden.
    void SelectController() override {
        if (IsActive()) OnClickBanner(GetIndex());
    }
    void OnCursor() { CursorEnable(true); }
    void OffCursor() { CursorEnable(false); }

protected:
    void OnCreate() override;
    void OnRemove() override { picturesRequest_.Clear(); }

private:
    void OnClickBanner(int dataIndex);
    // Shows or hides the arrow buttons that turn the pages.
    void ShowArrows(bool shown);

    std::vector<BannerListCellData> _datas;
    Callback<int, const Banners&> _callback;
    Banners _bannerDatas;
    LatestRequest picturesRequest_;
};

}
