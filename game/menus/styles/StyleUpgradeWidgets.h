#pragma once

#include "engine/async/Latest.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"

// What the menus in which characters and styles grow show of costs and progress.
namespace solvane {

class ItemIcon;
struct ItemData;

// The money that the player has, and what a cost leaves of it.
class StyleUpgradeMoneyChangeList final : public Behaviour {
public:
    Ref<Label> _currentMoneyLabel, _consumeMoneyLabel;
    Color _defaultNeedCoinColor, _notEnoughtNeedCoinColor, _remainCoinClor;

    // What a style costs to get that much experience.
    static int MoneyForStyleExp(int64_t experience);
    // Whether there is something to pay, and the player can.
    bool SetData(int64_t styleExp) { return SetSkillUpgradeData(MoneyForStyleExp(styleExp)); }
    bool SetSkillUpgradeData(int money);
};

// An item that something costs: how many the player has of it, and how many he needs.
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
    // Tells where the player finds what he lacks.
    Ref<Label> _sourcesLabel;

    // Whether the player has enough of each.
    bool SetNeeded(const std::vector<ItemData>& items);

private:
    Task<> ShowSources(std::vector<ItemData> missing);

    std::vector<Ref<StyleUpgradeItemIcon>> _itemIconList;
    Latest sources_;
};

// A star for each step in which a style awakens.
class StyleUpgradeCapUnlockCell final : public Behaviour {
public:
    std::vector<Ref<Label>> _stars;
    Color _onColor, _offColor;

    void SetStarImage(int awakening);
};

}
