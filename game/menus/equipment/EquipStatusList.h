#pragma once

#include "engine/scene/Template.h"
#include "engine/ui/Controls.h"
#include "game/ui/CustomRichText.h"

namespace solvane {

class BattleParameter;
class CharacterUpgradeStatusItemCell;

// Shows a character's stats with equipment, or on another tab the equipment's extra abilities.
class EquipStatusList final : public Behaviour {
public:
    enum class TabState : uint8_t { Status, ExtraAbility };

    Ref<SceneObject> _statusCanvas, _extraAbilityCanvas;
    // The row with the character's name.
    Ref<SceneObject> _charaNameObject;
    Ref<Image> _styleIcon;
    Ref<Label> _charaNameLabel;
    // In this order: HP, attack, defence, chance of critical hits, damage of critical hits, skills.
    std::array<Ref<CharacterUpgradeStatusItemCell>, 6> _statuses;
    // Contains a line for each extra ability.
    Ref<ScrollView> _equipExtraAbilityList;
    TemplateOf<CustomRichText> _equipExtraAbilityTemplate;
    Ref<SceneObject> _emptyLabel;
    Color _disabledColor = {0.5f, 0.5f, 0.5f, 1};

    void Initialize(const BattleParameter& parameter);
    // Shows the stats from `parameter` beside the present ones.
    void SetChangeData(const BattleParameter& parameter);
    void ChangeStatusView(TabState tab);
    // Scrolls the extra abilities by this number of lines, if they are visible.
    void Scroll(int lines);

private:
    void ShowExtraAbilities(const BattleParameter& parameter);
};

}
