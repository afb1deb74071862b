#pragma once

#include "game/data/TempParameters.h"
#include "game/menus/daily/DailyQuestTexts.h"
#include "game/ui/CommonWindow.h"

namespace solvane {

class ItemIcon;
class StyleIcon;

// Shows what the player pays and gets in an exchange of points: first as a question, and afterwards as a
// result.
class GachaExchangeCompletedPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Assets/Prefabs/GachaMenu/Exchange/ExchangeCompletedPopup.prefab";

    struct Count {
        int before = 0, after = 0;
    };
    struct InitData {
        bool is_confirm = false;
        int style_id = 0;
        // Whether the style is new to the player. Players who already have the style also get amulets.
        bool is_new = false;
        Count piece, amulet, exchange_point;
        // How many more times the player can exchange points for the style; negative if there is no limit.
        Count exchange_count;
    };

    Ref<StyleIcon> _style_icon;
    Ref<Label> _style_name_label;
    Ref<ItemIcon> _piece_icon, _amulet_icon;
    Ref<SceneObject> _new_image, _amulet_line, _exchange_count, _exchange_unlimited_label;
    HoldingLabels _piece_change_line, _amulet_change_line, _exchange_point_change_line,
        _exchange_count_change_line;

    using CommonWindow::Initialize;
    void Initialize(const InitData& data);
};

// Tells the player that a gacha has ended, and that its points were converted to medals.
class GachaExchangePointCompletedPopup final : public CommonWindow {
public:
    static constexpr const char* address =
        "Assets/Prefabs/GachaMenu/Exchange/ExchangePointCompletedPopup.prefab";

    using InitData = ConversionMedalInfo;

    Ref<Image> _banner_image;
    HoldingLabels _exchange_point_line, _medal_line;

    using CommonWindow::Initialize;
    void Initialize(const InitData& data);

private:
    LatestRequest bannerRequest_;
};

}
