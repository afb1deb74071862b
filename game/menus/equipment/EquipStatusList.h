#pragma once

#include "engine/scene/Template.h"
#include "engine/ui/Controls.h"
#include "game/ui/CustomRichText.h"

namespace solvane {

class BattleParameter;
class CharacterUpgradeStatusItemCell;

// What somebody is worth with his equipment: his values, or what the equipment can do besides.
class EquipStatusList final : public Behaviour {
public:
    enum class TabState : uint8_t { Status, ExtraAbility };

    Ref<SceneObject> _statusCanvas, _extraAbilityCanvas;
    // Who he is.
    Ref<SceneObject> _charaNameObject;
    Ref<Image> _styleIcon;
    Ref<Label> _charaNameLabel;
    // HP, attack, defence, chance and damage of critical hits, skills.
    std::array<Ref<CharacterUpgradeStatusItemCell>, 6> _statuses;
    // A line for each extra ability.
    Ref<ScrollView> _equipExtraAbilityList;
    TemplateOf<CustomRichText> _equipExtraAbilityTemplate;
    Ref<SceneObject> _emptyLabel;
    Color _disabledColor = {0.5f, 0.5f, 0.5f, 1};

    void Initialize(const BattleParameter& parameter);
    // His values if he were that one, beside those that he has.
    void SetChangeData(const BattleParameter& parameter);
    void ChangeStatusView(TabState tab);
    // Through the extra abilities, while they are shown, by so many lines.
    void Scroll(int lines);

private:
    void ShowExtraAbilities(const BattleParameter& parameter);
};

}
