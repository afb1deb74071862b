/*
 * Shows the party menu with different parties, along with the windows and pages reached from it,
 * and the style bonus popup. The exhibits of the menu start with OpenParty, which builds a new
 * player, fills the first party, opens the menu and waits for the characters. They then press
 * buttons as a player would and let some frames pass before each further picture, so that the new
 * page can appear. The bonus popup needs no menu and is added alone.
 */
#include "game/core/MenuScene.h"
#include "game/menus/party/AbilitySetTop.h"
#include "game/menus/party/PartyMenuCharacterController.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/CharacterMasteryBounsPopup.h"
#include "game/ui/InputWindow.h"
#include "game/ui/TipsType.h"
#include "game/ui/TutorialMask.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

// Needs at least three entries in `styles`, because `at` throws for a missing one; 0 leaves a
// place in the party empty. `known` lists the tutorials that count as already seen. A caller that
// passes its own list replaces the whole default, so tutorials left out of it can appear.
PartyMenuScene& OpenParty(Gallery& gallery, std::vector<int> styles, PartyMenuScene::SceneType type,
                          std::vector<TipsType> known = {TipsType::PartyMenu, TipsType::TutorialParty,
                                                         TipsType::TutorialEnd, TipsType::EquipMenu,
                                                         TipsType::AbilityMenu}) {
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterMaster", "CharacterCostumeMaster",
                      "CostumeModelMaster", "PartyStyleActionMaster", "SystemVoiceMaster",
                      "EventSpecialEffectMaster", "BattleEventMaster", "BattleEventQuestMaster",
                      "SkillSetMaster", "AbilityMaster", "AbilityEffectGroupMaster",
                      "PotentialReleaseMaster"});
    auto& player = NewPlayer(gallery.game);
    player.info.styleList.clear();
    for (int style : {1001, 1002, 2001, 2002, 3001, 4001})
        player.info.styleList.push_back({.styleId = style});
    // Assigns whole entries, which resets their other fields. The passive skill of the first
    // member must therefore be set after this loop. For example, {4001, 0, 0} gives a party with
    // one member and two empty places.
    for (int i = 0; i < 3; ++i)
        player.info.partyList.at(0).detailList.at(size_t(i)) = {.partyIndex = i,
                                                                .styleId = styles.at(size_t(i))};
    player.info.characterList.push_back({.characterId = 4});
    for (auto& character : player.info.characterList)
        if (character.characterId == 1) {
            character.potential = 3;
            // The character has three passive skills, but just 10028 is set in the party, so the
            // ability pages have both set and unset ones to show.
            character.passiveSkillList = {{10018, 5}, {10028, 3}, {10029, 1}};
            player.info.partyList.at(0).detailList.at(0).passiveSkillIdList = {10028};
        }
    for (TipsType tutorial : known)
        player.info.tutorialFlagList.push_back(int(tutorial));
    // Comes after all changes to the account and before the menu opens, so that the menu shows the
    // changed player.
    Refresh(gallery.game);
    // Normally the title screen sets this time at the login, but the gallery starts without the title screen.
    PlayerData().SetResLoginUtcTime(SystemUtility::GetUnixTime());
    auto quest = std::make_shared<PartyMenuSceneInitParameter>();
    quest->sceneType = type;
    quest->value2 = 40001;
    MenuManager::instance()->Open(MenuScene::Party, {}, quest);
    // The scene exists before its characters are loaded, so wait for the motion player of the
    // first one. The other two places aren't checked, since they may be empty.
    REQUIRE(gallery.game.Until([&] {
        const auto* members = Game::Find<PartyMenuCharacterController>();
        return members && members->_stands.at(0)->GetMotionPlayer();
    }));
    gallery.game.StepFrames(60);
    return *Game::Find<PartyMenuScene>();
}

}

static const Exhibit party("party-menu", [](Gallery& gallery) {
    auto& menu = OpenParty(gallery, {1002, 2001, 3001}, PartyMenuScene::SceneType::Event);
    gallery.Take("full");
    gallery.game.fingers.Click(*menu._partyNameButton);
    gallery.game.WaitForWindow<InputWindow>();
    gallery.Take("name");
});

static const Exhibit bonus("style-bonus", [](Gallery& gallery) {
    UseMasterContent({"MasteryBonusMaster"});
    // Initialize gets no values for the bonus, so it has to be in the player data before the popup
    // is set up.
    PlayerData().style_level_bonus[1] = {.style_type = 1, .level = 100};
    auto& popup = gallery.AddWindow<CharacterMasteryBounsPopup>("UI/CharacterMasteryBounsPopup");
    popup.Initialize(WindowInitDataBase());
    popup.Open();
});

static const Exhibit alone("party-menu-alone", [](Gallery& gallery) {
    auto& menu = OpenParty(gallery, {4001, 0, 0}, PartyMenuScene::SceneType::Party);
    gallery.Take("");
    // The first place is filled, so it is changed with `_changeButton`. An empty place has
    // `_emptyButton` for this.
    gallery.game.fingers.Click(*menu._partyMenuMemberInfos.at(0)->_changeButton);
    gallery.game.StepFrames(90);
    gallery.Take("select");
});

static const Exhibit members("party-members", [](Gallery& gallery) {
    auto& menu = OpenParty(gallery, {1002, 2001, 3001}, PartyMenuScene::SceneType::Event);
    gallery.game.fingers.Click(*menu._partyMenuMemberInfos.at(1)->_changeButton);
    gallery.game.StepFrames(90);
    gallery.Take("");
});

static const Exhibit partyAbilities("party-abilities", [](Gallery& gallery) {
    auto& menu = OpenParty(gallery, {1001, 2001, 3001}, PartyMenuScene::SceneType::Party);
    gallery.game.fingers.Click(*menu._partyMenuMemberInfos.at(0)->_abilitySetButton);
    gallery.game.StepFrames(90);
    gallery.Take("all");
    const auto& page = *Game::Find<AbilitySetTop>();
    // Any cell under the slots will do, so take the one that the search returns instead of
    // counting on a position.
    gallery.game.fingers.Click(*page._scrollView->_slots->GetInChildren<PartyMenuSetAbilityCell>()->_button);
    gallery.game.StepFrames(60);
    gallery.Take("slot");
});

static const Exhibit partyTutorial("party-menu-tutorial", [](Gallery& gallery) {
    // In the test that presses every button, this exhibit ends here without opening the menu.
    if (gallery.visit) return;
    // TutorialParty isn't in this list, unlike in the default one, so the menu opens with its
    // tutorial.
    OpenParty(gallery, {1001, 0, 0}, PartyMenuScene::SceneType::Party,
              {TipsType::PartyMenu, TipsType::TutorialGachaEnd});
    gallery.Take("explain");
    gallery.game.fingers.Click(*Game::Find<TutorialMask>()->_button);
    gallery.game.StepFrames(10);
    gallery.Take("press");
    // The second style is 0, so this place is empty and its `_emptyButton` is the one to press.
    gallery.game.fingers.Click(*Game::Find<PartyMenuScene>()->_partyMenuMemberInfos.at(1)->_emptyButton);
    gallery.game.StepFrames(90);
    gallery.Take("choose");
});
