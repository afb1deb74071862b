#pragma once

#include "game/core/MenuPage.h"
#include "game/menus/gacha/GachaWidgets.h"

namespace engine {
class ScrollView;
}

namespace solvane {

class CommonTabBar;

// A line in the list of drop rates: the rate of a rarity, the rate of a single style, or a heading.
struct GachaRate {
    std::string heading;
    int rarity = 0;
    // Empty if the line is about the rarity as a whole.
    std::string style_name;
    std::string rate;
};

class GachaRateCell final : public ItemCell<GachaRate> {
public:
    Ref<SceneObject> _line;
    Ref<Label> _heading_label, _style_name_text, _rate_text;
    Ref<Image> _rarity_image;

    void Show(const GachaRate& rate) override;
};

// A style that the gacha gives more often than other styles of the same rarity.
class GachaPickupStyleItem final : public ItemCell<GachaResultData::StyleResultData> {
public:
    Ref<StyleIcon> _style_icon;
    Ref<Label> _style_name_label;

    void Show(const GachaResultData::StyleResultData& style) override;
};

// The page that describes a gacha, and lists the drop rates of its styles.
class GachaDetailPage final : public MenuPage {
public:
    enum class TabIndex { GachaDetail, OfferRatio };

    Ref<CommonTabBar> _common_tab_bar;
    Ref<SceneObject> _detail_tab, _rate_tab;
    Ref<SceneObject> _period;
    Ref<Label> _period_label, _gacha_outline_info_label;
    // Contains `_pickup_style_list`. Hidden if that list is empty.
    Ref<SceneObject> _pickup;
    Ref<ItemList<GachaResultData::StyleResultData>> _pickup_style_list;
    Ref<ItemList<GachaRate>> _rate_list;

    // Loads the page's texts. Call it once, before anything else.
    Task<> Setup();
    // Loads the gacha's drop rates from the server. Returns false if the request fails.
    Task<bool> Load(GachaInfo gacha);

protected:
    void OnCreate() override;
    void SetupController(ControllerData& data) override;

private:
    void ShowTab(TabIndex tab) const;

    std::weak_ptr<ControllerData> controls_;
};

}
