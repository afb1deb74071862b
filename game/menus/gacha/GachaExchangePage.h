#pragma once

#include "game/core/MenuPage.h"
#include "game/menus/gacha/GachaInfo.h"
#include "game/ui/ItemList.h"

namespace engine {
class Label;
}

namespace solvane {

class StyleIcon;

// A character style that the player can get in exchange for a gacha's points.
struct GachaExchangeScrollItemData {
    int style_id = 0;
    int need_exchange_point = 0;
    // How many more times the player can exchange points for this style; below 0 without a limit.
    int exchange_limit = -1;
    int64_t end_date = 0;
    bool is_trade_active = false;
};

class GachaExchangeScrollViewCell final : public ItemCell<GachaExchangeScrollItemData> {
public:
    Ref<StyleIcon> _style_icon;
    Ref<Label> _style_text, _exchange_text, _exchange_limit_text, _remain_date_text;

    void Show(const GachaExchangeScrollItemData& item) override;

protected:
    void OnCreate() override;
};

// The page on which the player exchanges a gacha's points for character styles.
class GachaExchangePage final : public MenuPage {
public:
    Ref<Label> _exchange_point_num_label;
    Ref<ItemList<GachaExchangeScrollItemData>> _list;

    // Loads the page's texts. Call it once, before anything else.
    Task<> Setup();
    void Show(GachaInfo gacha);
    void ShowStyle(int style_id);

protected:
    void OnCreate() override;
    void SetupController(ControllerData& data) override;

private:
    // Shows the player's points, and the styles on offer with the remaining number of exchanges for each.
    void ShowStyles();
    Task<> Exchange(GachaExchangeScrollItemData item);

    GachaInfo gacha_;
};

}
