#pragma once

#include "engine/async/LatestRequest.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"

// Widgets for costs and progress in the menus that strengthen characters and styles.
namespace solvane {

class ItemIcon;
struct ItemData;

// Shows the player's money, and what is left of it after paying.
class StyleUpgradeMoneyChangeList final : public Behaviour {
public:
    Ref<Label> _currentMoneyLabel, _consumeMoneyLabel;
    Color _defaultNeedCoinColor, _notEnoughtNeedCoinColor, _remainCoinClor;

    // The money that it costs to give a style this much experience.
    static int MoneyForStyleExp(int64_t experience);
    // Returns whether there is a cost, and the player can pay it.
    bool SetData(int64_t styleExp) { return SetSkillUpgradeData(MoneyForStyleExp(styleExp)); }
    bool SetSkillUpgradeData(int money);
};

// An item that something costs, with the numbers that the player has and needs.
class StyleUpgradeItemIcon final : public Behaviour {
public:
    Ref<ItemIcon> _itemIcon;
    Ref<Label> _currentItemCountLabel, _needItemCountLabel;
    Color _defaultColor, _notEnoughColor;

    void SetItemData(const ItemData& needed, int held);
};

// All items that something costs.
class StyleUpgradeItemIcons final : public Behaviour {
public:
    TemplateOf<StyleUpgradeItemIcon> _itemIconTemplate;
    // Says where the player finds the missing items.
    Ref<Label> _sourcesLabel;

    // Returns whether the player has enough of each item.
    bool SetNeeded(const std::vector<ItemData>& items);

private:
    Task<> ShowSources(std::vector<ItemData> missing);

    std::vector<Ref<StyleUpgradeItemIcon>> _itemIconList;
    LatestRequest sources_;
};

// A star for each awakening of a style.
class StyleUpgradeCapUnlockCell final : public Behaviour {
public:
    std::vector<Ref<Label>> _stars;
    Color _onColor, _offColor;

    void SetStarImage(int awakening);
};

}
