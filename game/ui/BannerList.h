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
    // Behind the types 001 to 006; the fourth stands for all others.
    std::vector<Sprite> _banner_type_images;
    // Shown while there is no picture.
    Ref<Image> _loading;
    Ref<Image> _bannerImage;
    Ref<CustomButton> _button;
    Ref<SceneObject> _type;
    Ref<Image> _type_Image;
    Ref<Label> _typeLabel, _nameLabel;

    // Gets the cell's data index.
    void Initialize(Callback<int> callback) { _callback = std::move(callback); }
    void SetData(const BannerListCellData& data);
    const Ref<CustomButton>& GetButton() const { return _button; }

protected:
    void OnCreate() override;

private:
    void SetVisibleBanner(bool visible);
    Callback<int> _callback;
};

// By their priority, the newest first among equals.
void SortBanners(std::vector<BannerMasterData>& banners);
// What a banner of the type Help or Url is for: its page, in the player's language, outside the game.
void OpenBannerPage(const BannerMasterData& banner, Callback<> closed = {});

// The home's banners, which turn by themselves and round and round.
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

    // The callback gets the number of the chosen banner, and all of them. Done once the pictures are there.
    Task<> Initialize(Banners banners, Callback<int, const Banners&> callback);
    // The banner in view, among the repeated ones.
    int GetIndex() const { return _carouselScroller->NearestIndex(); }
    const BannerListCellData& GetBannerCell() const { return _datas.at(size_t(GetIndex())); }
    void ClearData() { _datas.clear(); }

    int GetNumberOfCells(RecyclingList&) override { return int(_datas.size()); }
    float GetCellViewSize(RecyclingList&, int) override { return _cellSize; }
    ListCell& GetCellView(RecyclingList& list, int dataIndex, int cellIndex) override;
    SceneObject* cursor() const override { return parentCursor.Get(); }
    // Its key does nothing while it is hidden.
    void SelectController() override {
        if (IsActive()) OnClickBanner(GetIndex());
    }
    void OnCursor() { CursorEnable(true); }
    void OffCursor() { CursorEnable(false); }

protected:
    void OnCreate() override;
    void OnRemove() override { pictures_.Clear(); }

private:
    void OnClickBanner(int dataIndex);
    // Arrows that lead nowhere aren't shown.
    void SetTurns(bool turns);

    std::vector<BannerListCellData> _datas;
    Callback<int, const Banners&> _callback;
    Banners _bannerDatas;
    Latest pictures_;
};

}
