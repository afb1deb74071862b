#pragma once

#include "game/core/MenuManager.h"
#include "game/core/MenuPage.h"
#include "game/input/ControllerData.h"
#include "game/menus/party/PartyMemberSelectCellData.h"
#include "game/ui/ItemList.h"
#include "game/world/ModelGenerator.h"

namespace solvane {

class EventBonusBadge;
class MemberSelectInfo;
class PartyMenuCharacterController;
class SortFilterButtons;
class StyleIcon;
class TutorialMask;
struct PartyStyleParameter;

class PartyMemberSelectCell final : public ItemCell<PartyMemberSelectCellData> {
public:
    Ref<StyleIcon> _icon;
    // When he has a place in the party, and which; the number may be missing.
    Ref<SceneObject> _partyMember;
    Ref<Label> _memberNumLabel;
    std::vector<Ref<EventBonusBadge>> _eventBonusBadges;

    void Show(const PartyMemberSelectCellData& style) override;

protected:
    void OnCreate() override;
};

// Where the player chooses who stands at one place of a party, and what he wears there. Afterwards the
// player's data tells what has become of it.
class PartyMemberSelect : public MenuPage {
public:
    using Styles = std::vector<PartyMemberSelectCellData>;

    Ref<ItemList<PartyMemberSelectCellData>> _scrollView;
    Ref<SortFilterButtons> _sortFilterButtons;
    // The chosen one.
    Ref<MemberSelectInfo> _memberSelectInfo;
    Ref<PartyMenuCharacterController> _partyMenuCharacterController;
    Ref<CustomButton> _styleInfoButton, _dressUpButton, _changeButton, _removeButton;

    // Before each visit. `styles` gives all that the player has, as they are now; `show` hides what lies
    // below when another menu covers it, and shows it again. A lesson leads him to somebody who can join.
    Task<> Initialize(int party, int member, std::function<Styles()> styles, Callback<bool> show,
                      Ref<TutorialMask> lesson = {});
    // Whether he has decided, instead of going back, also for who stood there already.
    bool IsDecided() const { return _isChange; }

protected:
    void SetupController(ControllerData& data) override;
    void OnVisited() override;

    // These differ where it isn't about one of the player's parties: among whom he is to stand, and how he
    // comes to them or goes, and in what. False when the server has refused that.
    virtual std::vector<PartyStyleParameter> Members() const;
    virtual bool CanRemove() const;
    virtual Task<bool> ChangeMember();
    virtual Task<bool> RemoveMember();
    virtual Task<bool> ChangeCostumes(ModelGenerator::CostumeDatas put_on, std::vector<int> taken_off);
    // When his costumes have changed.
    Task<bool> SendCostumes();
    // Covers the page meanwhile.
    Task<> OpenMenu(MenuScene menu, MenuSceneInitParameterRef parameter);
    // As everything is now.
    void Refresh();

    int _partyIndex = 0, _memberIndex = 0;
    int _selectStyleId = 0;
    ModelGenerator::CostumeDatas _equipCostumeDatas;
    KeyGuideType _keyGuide = KeyGuideType::PartyMemberSelect;
    ControllerData::UICommonType _removeKey = ControllerData::UICommonType::West;

private:
    void SetupButtons();
    // -1 when he isn't among them.
    int PlaceOf(int style) const;
    PartyMemberSelectCellData Candidate() const;
    const PartyMemberSelectCellData* Find(int style) const;

    void ShowStyles();
    void Choose(const PartyMemberSelectCellData& style);
    void UpdateCostume(ModelGenerator::CostumeDatas costumes);
    Task<> UpgradeStyle(int style);
    Task<> ChangeCostume();

    Task<> Leave(Task<bool> change);
    Task<bool> SwapMembers(int place);
    Task<> Teach();

    bool _isChange = false;
    std::function<Styles()> _styles;
    Callback<bool> _onSceneChangeEvent;
    Ref<TutorialMask> _tutorialCtrl;
    Styles _datas;
    Own<StyleListOrder> order_;
};

}
