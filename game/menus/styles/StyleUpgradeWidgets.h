#pragma once

#include "engine/async/LatestRequest.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"

// Widgets for costs and progress in the menus that strengthen characters and styles.
namespace solvane {

class ItemIcon;
struct ItemData;

// Shows the player's money, and in `_consumeMoneyLabel` the money that remains after paying.
class StyleUpgradeMoneyChangeList final : public Behaviour {
public:
    Ref<Label> _currentMoneyLabel, _consumeMoneyLabel;
    Color _defaultNeedCoinColor, _notEnoughtNeedCoinColor, _remainCoinClor;

    // Returns how much money it costs to give a style this much experience.
    static int MoneyForStyleExp(int64_t experience);
    // Shows how much money remains after buying `styleExp` experience. Returns true if the cost isn't 0 and
    // the player has enough money.
    bool SetData(int64_t styleExp) { return SetSkillUpgradeData(MoneyForStyleExp(styleExp)); }
    bool SetSkillUpgradeData(int money);
};

// Shows an item that an upgrade costs, with the numbers that the player has and needs.
class StyleUpgradeItemIcon final : public Behaviour {
public:
    Ref<ItemIcon> _itemIcon;
    Ref<Label> _currentItemCountLabel, _needItemCountLabel;
    Color _defaultColor, _notEnoughColor;

    void SetItemData(const ItemData& needed, int held);
};

// Shows all items that an upgrade costs.
class StyleUpgradeItemIcons final : public Behaviour {
public:
    TemplateOf<StyleUpgradeItemIcon> _itemIconTemplate;
    // Tells where the player can get the missing items.
    Ref<Label> _sourcesLabel;

    // Shows the items that are needed, and returns whether the player has enough of each item.
    bool SetNeeded(const std::vector<ItemData>& items);

private:
    Task<> ShowSources(std::vector<ItemData> missing);

    std::vector<Ref<StyleUpgradeItemIcon>> _itemIconList;
    LatestRequest sourcesRequest_;
};

// Shows a lit star for each time that the player has awakened a style. Each awakening raises the style's
// maximum level.
class StyleUpgradeCapUnlockCell final : public Behaviour {
public:
    std::vector<Ref<Label>> _stars;
    Color _onColor, _offColor;

    void SetStarImage(int awakening);
};

}
