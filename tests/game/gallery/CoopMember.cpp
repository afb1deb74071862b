/*
 * Shows the co-op party page with its ability view, and the co-op equipment menu. Both exhibits
 * follow the same order: load the master tables, fill a new player's account, call Refresh, then
 * open the menu with a parameter object that names quest 602. The equipment exhibit also writes a
 * pending change of equipment into the shared temporary game data before it opens its menu.
 */
#include "game/core/MenuScene.h"
#include "game/menus/party/PartyMenuCharacterController.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/multiplayer/menus/MultiCoopEquipMenuScene.h"
#include "game/multiplayer/menus/MultiplayPartyMemberSelect.h"
#include "game/net/api/CoopAPI.h"
#include "game/ui/TipsType.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

static const Exhibit coopMember("coop-member", [](Gallery& gallery) {
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterMaster", "CharacterCostumeMaster",
                      "CostumeModelMaster", "PartyStyleActionMaster", "SystemVoiceMaster", "EquipMaster",
                      "EventSpecialEffectMaster", "SkillSetMaster", "AbilityMaster",
                      "AbilityEffectGroupMaster", "PotentialReleaseMaster"});
    auto& player = NewPlayer(gallery.game);
    // Starts from an empty list, so that the player owns exactly the six styles added below.
    player.info.styleList.clear();
    player.info.characterList.push_back({.characterId = 4});
    for (int style : {1001, 1002, 2001, 2002, 3001, 4001})
        player.info.styleList.push_back({.styleId = style});
    player.info.equipList = {{.equipInsId = 1, .equipId = 102005}, {.equipInsId = 2, .equipId = 102001}};
    // Slots refer to a piece by equipInsId, not by equipId: the 1 here is the piece of kind 102005
    // in the list above.
    player.coop.styles = {{.styleId = 4001, .slot1EquipInsId = 1}};
    // Marks these tutorials as known, so that their tips do not come up over the page.
    for (TipsType tutorial : {TipsType::PartyMenu, TipsType::TutorialParty, TipsType::TutorialEnd,
                              TipsType::EquipMenu, TipsType::AbilityMenu})
        player.info.tutorialFlagList.push_back(int(tutorial));
    Refresh(gallery.game);
    Call(gallery.game, NewRequest<ClientAPI::MultiCoopQuestListApi>());
    auto event = std::make_shared<PartyMenuSceneInitParameter>();
    event->value2 = 602;
    MenuManager::instance()->Open(MenuScene::MultiplayParty, {}, event);
    // The page exists before its characters are ready, so this waits until the first stand has a
    // motion player. A picture taken earlier could miss the figure.
    REQUIRE(gallery.game.Until([&] {
        const auto* page = Game::Find<MultiplayPartyMemberSelect>();
        return page && page->_partyMenuCharacterController->_stands.at(0)->GetMotionPlayer();
    }));
    gallery.game.StepFrames(60);
    gallery.Take("");
    const auto& page = *Game::Find<MultiplayPartyMemberSelect>();
    gallery.game.fingers.Click(*page._abilitySetButton);
    gallery.game.StepFrames(60);
    gallery.Take("abilities");
});

static const Exhibit coopEquipment("coop-equipment", [](Gallery& gallery) {
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterMaster", "CharacterCostumeMaster",
                      "CostumeModelMaster", "EquipMaster", "EventSpecialEffectMaster", "SkillSetMaster",
                      "AbilityMaster"});
    auto& player = NewPlayer(gallery.game);
    player.info.equipList = {{.equipInsId = 1, .equipId = 102005}, {.equipInsId = 2, .equipId = 102001}};
    player.info.tutorialFlagList.push_back(int(TipsType::EquipMenu));
    Refresh(gallery.game);
    auto& changes = GameDataAccessor::instance()->temp->multicoop_change_equip;
    // Style 1001 gets seven slots: slot 1 holds the piece with equipInsId 1 and the other six hold
    // 0, which is no piece. This is a reference into the shared data, so the assignment has to
    // come before the menu opens.
    changes = {1001, {{1, 1}, {2, 0}, {3, 0}, {4, 0}, {5, 0}, {6, 0}, {7, 0}}};
    auto event = std::make_shared<EquipMenuSceneInitParameter>();
    event->_eventQuestId = 602;
    event->_questType = QuestTypes::Multi;
    MenuManager::instance()->Open(MenuScene::MultiplayEquip, {}, event);
    // Waits just for the scene object to exist; the 90 frames after it leave time for the contents
    // to load.
    REQUIRE(gallery.game.Until([&] { return Game::Find<MultiCoopEquipMenuScene>(); }));
    gallery.game.StepFrames(90);
});
