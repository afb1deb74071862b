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
    // Visible if the style is in the party.
    Ref<SceneObject> _partyMemberMark;
    // Shows the style's position in the party, counted from 1. May be null.
    Ref<Label> _memberNumLabel;
    std::vector<Ref<EventBonusBadge>> _eventBonusBadges;

    void Show(const PartyMemberSelectCellData& style) override;

protected:
    void OnCreate() override;
};

// The page where the player chooses a member for one place of a party: a style and the style's costumes. When
// the page has closed, the player's data contains the changes.
class PartyMemberSelect : public MenuPage {
public:
    using Styles = std::vector<PartyMemberSelectCellData>;

    Ref<ItemList<PartyMemberSelectCellData>> _scrollView;
    Ref<SortFilterButtons> _sortFilterButtons;
    // Shows the selected style.
    Ref<MemberSelectInfo> _memberSelectInfo;
    Ref<PartyMenuCharacterController> _partyMenuCharacterController;
    Ref<CustomButton> _styleInfoButton, _dressUpButton, _changeButton, _removeButton;

    // Call this each time before the page opens. `styles` returns the player's styles with their current
    // values. `show` is called with false when another menu covers this page, and with true when that menu
    // closes. If `tutorial` is set, it guides the player to a style that can join the party.
    Task<> Initialize(int party, int member, std::function<Styles()> styles, Callback<bool> show,
                      Ref<TutorialMask> tutorial = {});
    // Whether the player has confirmed a member, perhaps the same one as before, instead of going back.
    bool IsDecided() const { return _isChange; }

protected:
    void SetupController(ControllerData& data) override;
    void OnShown() override;

    // Overridden for teams that aren't one of the player's parties. The functions that change the team return
    // false if the server refused.
    virtual std::vector<PartyStyleParameter> Members() const;
    virtual bool CanRemove() const;
    virtual Task<bool> ChangeMember();
    virtual Task<bool> RemoveMember();
    virtual Task<bool> ChangeCostumes(ModelGenerator::CostumeDatas put_on, std::vector<int> taken_off);
    // Sends the costumes to the server if they have changed. Returns false if the server refused them.
    Task<bool> SendCostumes();
    // Opens another menu over this page, and waits until it closes.
    Task<> OpenMenu(MenuScene menu, MenuSceneInitParameterPtr parameter);
    // Reads the styles again and updates the page.
    void Refresh();

    int _partyIndex = 0, _memberIndex = 0;
    int _selectStyleId = 0;
    ModelGenerator::CostumeDatas _equipCostumeDatas;
    KeyGuideType _keyGuide = KeyGuideType::PartyMemberSelect;
    ControllerData::UICommonType _removeKey = ControllerData::UICommonType::West;

private:
    void SetupButtons();
    // Index of the style in the party, or -1.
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
    Task<> RunTutorial();

    bool _isChange = false;
    std::function<Styles()> _styles;
    Callback<bool> _onSceneChangeEvent;
    Ref<TutorialMask> _tutorialCtrl;
    Styles _datas;
    Own<StyleListOrder> order_;
};

}
