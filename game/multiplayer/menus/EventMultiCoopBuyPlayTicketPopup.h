#pragma once

#include "game/ui/CommonWindow.h"

namespace solvane {

class ItemIcon;
enum class ItemType : int;

// Offers more tickets to a player who has too few of them for a stage.
class EventMultiCoopBuyPlayTicketPopup final : public CommonWindow {
public:
    struct InitData : WindowInitDataBase {
        int itemId = 0;
        ItemType itemType{};
        int currentNum = 0, needNum = 0;
        std::string offer;
    };

    Ref<ItemIcon> _itemIcon;
    Ref<Label> _currentNumLabel, _needNumLabel;

    using CommonWindow::Initialize;
    void Initialize(const InitData& data);
};

}
