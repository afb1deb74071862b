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

// The menu of the player's parties. If it was opened for a quest, the player starts the quest here with the
// visible party. When the menu closes, the visible party becomes the active one, unless it is empty.
class PartyMenuScene : public MenuSceneBase {
public:
    enum class SceneType { Party, DailyQuest, Event, Arena, MainStory };

    // One panel for each place in the party.
    std::vector<Ref<PartyMenuMemberInfo>> _partyMenuMemberInfos;
    // Shows and hides the controls in front of the characters. The controls are hidden while a page about one
    // member is open.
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
    // The scenery behind the characters.
    Ref<Image> _background;

protected:
    Task<> Begin() override;
    void OnOpened() override;
    void GoBack() override;
    void SetupController(ControllerData& data) override;

private:
    // Updates the page after any change.
    void ShowParty();
    // Returns a cell for each style that the player owns.
    std::vector<PartyMemberSelectCellData> SetupPrtyMemberSelectCellData() const;
    PartyMemberSelectCellData CellOf(const StyleParameter& style) const;
    PartyMenuMemberInfoData MemberAt(int index) const;
    int StyleAt(int index) const;
    bool IsEmpty() const;
    void ChangeParty(int step);

    // Changing one member

    // Opens the page or menu that belongs to `button` on the panel of `member`.
    Task<> Use(int member, PartyMenuMemberInfo::ButtonType button);
    // Opens `page`, and meanwhile shows the selected member alone in the left half of the screen. With
    // `strikes_pose`, the member poses and, if `page` returns true, plays the motion for a confirmed choice.
    Task<> ShowMember(Task<bool> (PartyMenuScene::*page)(), bool strikes_pose);
    Task<bool> ChangeMember();
    Task<bool> SetAbilities();
    // Shows or hides this menu, which is hidden while another menu covers the screen.
    void SetShown(bool is_shown);
    Task<> OpenMenu(MenuScene menu, MenuSceneInitParameterPtr parameter);
    Task<> StrengthenCharacter();
    Task<> ChangeEquip();
    Task<> ShowStyleBonus();

    // Changing the whole party
    Task<> ChangeName();
    Task<> RecommendMembers();
    Task<> ResetMembers();
    // With `keeps_equipment`, members who stay in the party keep their equipment, abilities and costumes.
    Task<> EditMembers(std::vector<int> styles, bool keeps_equipment);

    // Leaving the menu, and starting a quest
    Task<> Leave();
    Task<> StartQuest();
    Task<bool> ConfirmStart();
    Task<bool> SavePartyIndex();

    // Returns whether the tutorial about forming a party is due. Despite its name, changes nothing.
    bool SetuupTutorialFlag() const;
    Task<> RunIntroduction();
    Task<> RunPartyTutorial();
    Task<> WaitForPress(Ref<CustomButton> button, std::string text);

    int _selectParty = 0, _selectPartyMember = 0;
    std::shared_ptr<const struct PartyMenuSceneInitParameter> _sceneInit;
    std::map<int, std::vector<EventSpecialEffectData>> _eventSpecialEffects;
    Ref<TutorialMask> _tutorialCtrl;
};

// The quest or battle for which the player prepares a party. Without this parameter, the menu only edits
// parties.
struct PartyMenuSceneInitParameter final : MenuSceneInitParameter {
    PartyMenuScene::SceneType sceneType = PartyMenuScene::SceneType::Party;
    // The id of the quest, or of the battle event.
    int value1 = 0;
    // For a daily quest, how often it can still be cleared today. For a battle event, the id of the event's
    // quest.
    int value2 = 0;
    // The id of the arena ticket, and whether the player pays for the battle in gems.
    std::string strValue1;
    bool boolValue = false;
};

}
