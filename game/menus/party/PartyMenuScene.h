#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/menus/party/PartyMenuMemberInfo.h"

namespace solvane {

class AbilitySetTop;
class DotIndicator;
class PartyMemberSelect;
class PartyMenuCamera;
class PartyMenuCharacterController;
class TutorialMask;

// The player's parties, whose members stand side by side. Before a quest, it starts from here with the one on
// screen. What he leaves with is the party that he fights with from then on, unless nobody is in it.
class PartyMenuScene : public MenuSceneBase {
public:
    enum class SceneType { Party, DailyQuest, Event, Arena, MainStory };

    // By their places.
    std::vector<Ref<PartyMenuMemberInfo>> _partyMenuMemberInfos;
    // All that stands before the members; away while one of the pages is shown.
    Ref<UISimpleAnimationPlayer> _partySelectTop;
    Ref<PartyMemberSelect> _partyMemberSelect;
    Ref<AbilitySetTop> _skillSetTop;
    Ref<PartyMenuCamera> _partyMenuCamera;
    Ref<PartyMenuCharacterController> _partyMenuCharacterController;
    Ref<CustomButton> _dailyQuestStartButton;
    Ref<CustomButton> _partyNameButton, _partyChangePrevButton, _partyChangeNextButton;
    Ref<CustomButton> _recommendedMemberButton, _resetMemberButton, _styleBonusButton;
    Ref<Label> _partyNameLabel, _totalPowerNumberLabel;
    Ref<DotIndicator> _dotIndicator;
    // The place where they stand.
    Ref<Image> _background;

protected:
    Task<> Begin() override;
    void OnOpened() override;
    void GoBack() override;
    void SetupController(ControllerData& data) override;

private:
    // Anew, after whatever has changed.
    void ShowParty();
    // All that the player has, as they are now.
    std::vector<PartyMemberSelectCellData> SetupPrtyMemberSelectCellData() const;
    PartyMemberSelectCellData CellOf(const StyleParameter& style) const;
    PartyMenuMemberInfoData MemberAt(int index) const;
    int StyleAt(int index) const;
    bool IsEmpty() const;
    void ChangeParty(int step);

    // What the player works on
    Task<> Use(int member, PartyMenuMemberInfo::ButtonType button);
    // The member stands alone in the left half of the screen meanwhile.
    // The page tells whether somebody was chosen there.
    Task<> ShowMember(Task<bool> (PartyMenuScene::*page)(), bool strikes_pose);
    Task<bool> ChangeMember();
    Task<bool> SetAbilities();
    // Not while another menu covers it.
    void SetShown(bool is_shown);
    Task<> OpenMenu(MenuScene menu, MenuSceneInitParameterRef parameter);
    Task<> StrengthenCharacter();
    Task<> ChangeEquip();
    Task<> ShowStyleBonus();

    // Changes of the whole party
    Task<> ChangeName();
    Task<> RecommendMembers();
    Task<> ResetMembers();
    // Those who stay may keep what they carry.
    Task<> EditMembers(std::vector<int> styles, bool keeps_equipment);

    // Ways on
    Task<> Leave();
    Task<> StartQuest();
    Task<bool> ConfirmStart();
    Task<bool> SavePartyIndex();

    // Whether he now learns to form a party.
    bool SetuupTutorialFlag() const;
    Task<> Welcome();
    Task<> TeachForming();
    Task<> Demand(Ref<CustomButton> button, std::string text);

    int _selectParty = 0, _selectPartyMember = 0;
    std::shared_ptr<const struct PartyMenuSceneInitParameter> _sceneInit;
    std::map<int, std::vector<EventSpecialEffectData>> _eventSpecialEffects;
    Ref<TutorialMask> _tutorialCtrl;
};

// What the party gets ready for; without one the player only forms it.
struct PartyMenuSceneInitParameter final : MenuSceneInitParameter {
    PartyMenuScene::SceneType sceneType = PartyMenuScene::SceneType::Party;
    // The id of the quest, or of the battle event.
    int value1 = 0;
    // How often the player may still clear it today, or the event's quest.
    int value2 = 0;
    // The arena's ticket, and whether gems pay for it.
    std::string strValue1;
    bool boolValue = false;
};

}
