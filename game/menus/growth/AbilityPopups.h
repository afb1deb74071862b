#pragma once

#include "game/data/MasterTable.h"
#include "game/data/SystemParameters.h"
#include "game/ui/CustomRichText.h"
#include "game/ui/WindowBase.h"

// Pop-ups in which a character learns an ability or raises an ability's level.
namespace solvane {

class CountChangeButtons;
class StyleUpgradeItemIcons;
class StyleUpgradeMoneyChangeList;
struct SkillMasterBase;

// Both functions ask the player to confirm, play a sound, and send the request to the server. Afterwards the
// game data contains the change.
Task<> LearnAbility(Ref<SceneObject> popups, int styleId, int abilityId);
Task<> RaiseAbility(Ref<SceneObject> popups, int styleId, SkillParameter ability);

// Returns the description of an ability at this level.
std::string AbilityText(const MasterRow<SkillMasterBase>& ability, int level);

// Shows an ability, and what it costs to learn it or to raise its level. The player can confirm only with
// enough items and money.
class AbilityPopup : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    Ref<CustomButton> _okButton, _cancelButton, _backgroundButton;
    Ref<Label> _skillName;
    Ref<CustomRichText> _skillBodyLabel;
    Ref<Image> _skillIcon;
    Ref<StyleUpgradeItemIcons> _needItems;
    Ref<StyleUpgradeMoneyChangeList> _moneyData;

protected:
    struct Cost {
        std::vector<ItemData> items;
        int money = 0;
        void AddItems(int conditionId);
        // Adds the price of this ability level to `money`. The price is the same for all abilities.
        void AddMoney(int level);
    };

    void OnCreate() override;
    Task<> ShowAbility(MasterRow<SkillMasterBase> ability);
    void ShowCost(const Cost& cost);

private:
    LatestRequest iconRequest_;
};

class StyleUpgradePopup_SkillLearning final : public AbilityPopup {
public:
    static constexpr const char* address = "StyleUpgradeMenu/SkillLearningPopup";

    Task<> SetData(MasterRow<SkillMasterBase> ability, int styleId);

protected:
    void OnController() override;
};

class StyleUpgradePopup_SkillLvUp final : public AbilityPopup {
public:
    static constexpr const char* address = "StyleUpgradeMenu/SkillLvUpPopup";

    Ref<CountChangeButtons> _countChangeButtons;
    Ref<Label> _currentLevelLabel, _maxLevelLabel;
    // The colour of the numbers in the description that change with the chosen level.
    std::string _upgradeColor = "#FF0000";

    Task<> SetData(SkillParameter ability);
    int Level() const { return _nextLevel; }

protected:
    void OnController() override;

private:
    void OnChangeLevel(int level);

    MasterRow<SkillMasterBase> _skillMaster;
    int _currentLevel = 0, _nextLevel = 0;
};

}
