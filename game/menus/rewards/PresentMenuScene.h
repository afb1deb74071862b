#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/net/api/PresentAPI.h"
#include "game/ui/ItemList.h"

namespace solvane {

class CommonTabBar;
class ItemIcon;

struct PresentData {
    int64_t presentId = 0;
    // Says where the present comes from.
    std::string title;
    ItemData item;
    // When the present expires, or in the log, when it was received. Milliseconds since 1970.
    int64_t expiry = 0;
    bool isLog = false;
    // Whether the player has room for `item`.
    bool gain = false;
};

class PresentBoxScrollCellView final : public ItemCell<PresentData> {
public:
    Ref<ItemIcon> _item_icon;
    Ref<Label> _item_name_label, _explanation_label, _date_limit_label, _date_label, _gain_label;
    Color _gain_color;

    void Show(const PresentData& present) override;
};

// The present box, with a log of the presents that the player has received.
class PresentMenuScene final : public MenuSceneBase {
public:
    enum class Tab { List, Log };

    Ref<CommonTabBar> _common_tab_bar;
    Ref<ItemList<PresentData>> _list;
    Ref<CustomButton> _previous_button, _next_button, _all_gain_button;
    Ref<Label> _page_label, _coution_label, noneCellText;

protected:
    Task<> Begin() override;
    void SetupController(ControllerData& data) override;
    void GoBack() override;

private:
    Task<> ShowTab(Tab tab);
    Task<> ShowPage(int page);
    Task<> Gain(std::vector<PresentData> presents, bool is_all);
    Task<> TellResult(const char* body);

    Tab _tab = Tab::List;
    // The number of the visible page, counted from 1; 0 until a page of the tab has been loaded.
    int _current_page = 0;
};

}
