#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/net/api/PresentAPI.h"
#include "game/ui/ItemList.h"

namespace solvane {

class CommonTabBar;
class ItemIcon;

struct PresentData {
    int64_t presentId = 0;
    // Where it comes from.
    std::string title;
    ItemData item;
    // The end of its time, or when it was received.
    int64_t expiry = 0;
    bool isLog = false;
    // The player has room for it.
    bool gain = false;
};

class PresentBoxScrollCellView final : public ItemCell<PresentData> {
public:
    Ref<ItemIcon> _item_icon;
    Ref<Label> _item_name_label, _explanation_label, _date_limit_label, _date_label, _gain_label;
    Color _gain_color;

    void Show(const PresentData& present) override;
};

// What was set aside for the player, and what he has received of it.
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
    // 0 until the tab has one.
    int _current_page = 0;
};

}
