#pragma once

#include "game/data/MasterTable.h"
#include "game/data/SystemParameters.h"
#include "game/ui/CustomRichText.h"
#include "game/ui/WindowBase.h"

// Where the player decides whether a character learns an ability, or gets better at it.
namespace solvane {

class CountChangeButtons;
class StyleUpgradeItemIcons;
class StyleUpgradeMoneyChangeList;
struct SkillMasterBase;

// These do all of it: they ask, tell the server and show what has risen. Afterwards the game data holds it.
Task<> LearnAbility(Ref<SceneObject> popups, int styleId, int abilityId);
Task<> RaiseAbility(Ref<SceneObject> popups, int styleId, SkillParameter ability);

// What an ability does at that level.
std::string AbilityText(const MasterRow<SkillMasterBase>& ability, int level);

// An ability with what a step of it costs. It can be confirmed only when the player has all of that.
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
        // What all abilities cost at that level.
        void AddMoney(int level);
    };

    void OnCreate() override;
    Task<> ShowAbility(MasterRow<SkillMasterBase> ability);
    void ShowCost(const Cost& cost);

private:
    Latest icon_;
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
    // Of what the ability does better at the chosen level.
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
