#pragma once

#include "game/net/api/CommonRecords.h"
#include "game/ui/CustomScrollView.h"

namespace solvane {

class ItemIcon;

// The list of a pop-up. Scrolling the list doesn't change which item has the focus.
class PopupScrollView final : public CustomScrollView {
protected:
    void ScrollerScrolledEvent(float) override {}
};

// A reward from an expired mission, which the player finds in the present box.
struct ExpiredListScrollItemData final : CustomScrollItemData {
    ExpiredListScrollItemData(ItemData item, int mission) : challengeId(mission), item_data(item) {}
    int challengeId;
    ItemData item_data;
};

class ExpiredPopupScrollViewCell final : public CustomScrollViewCell {
public:
    Ref<ItemIcon> item_icon;
    Ref<Label> _item_name, _challenge_text;

    void UpdateData(const CustomScrollItem& item) override;
};

}
