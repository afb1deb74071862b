/*
 * Shows the equipment menu of one party member: status and abilities, the lists for a slot, the
 * question about a piece worn by someone else, and the tutorial. OpenEquip prepares the player,
 * the party and the quest, opens the menu and returns once the character model is there. The
 * exhibits then click on from that state, and the positions and ids they use depend on what
 * OpenEquip handed out. The tutorial exhibit passes an empty list of known tutorials to get the
 * tips.
 */
#include "engine/input/Input.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/data/GameClock.h"
#include "game/menus/equipment/CurrentEquipList.h"
#include "game/menus/equipment/EquipMenuScene.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/SortFilterButtons.h"
#include "game/ui/TipsType.h"
#include "game/ui/TipsWindow.h"
#include "game/world/ModelStage.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

// Opens the equipment menu for a party member who wears some of the player's many pieces of equipment.
EquipMenuScene& OpenEquip(Gallery& gallery, std::vector<TipsType> known = {TipsType::EquipMenu}) {
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterMaster", "CharacterCostumeMaster",
                      "CostumeModelMaster", "EquipMaster", "ExtraAbilityMaster", "EquipLevelMaster",
                      "EquipLevelCapMaster", "StatusEffectMaster", "EventSpecialEffectMaster",
                      "BattleEventMaster", "BattleEventQuestMaster", "TipsMaster"});
    auto& player = NewPlayer(gallery.game);
    player.info.equipList.clear();
    // Values vary by remainder: 102005 gets exp 900, no level release and five ability releases,
    // while 102011 is divisible by 7 and so has exp 0.
    for (int kind = 102001; kind <= 102018; ++kind)
        player.info.equipList.push_back({.equipInsId = kind,
                                         .equipId = kind,
                                         .exp = (kind % 7) * 900,
                                         .levelReleaseNum = kind % 5,
                                         .extraAbilityReleaseNum = kind % 6});
    for (int kind = 102101; kind <= 102107; ++kind)
        player.info.equipList.push_back(
            {.equipInsId = kind, .equipId = kind, .exp = 2500, .extraAbilityReleaseNum = 2});
    auto& members = player.info.partyList.at(0).detailList;
    // The slots refer to instance ids, which equal the kinds here, so each piece named must be in
    // the list built above. Slot 3 is not set and keeps its default.
    members.at(0) = {.partyIndex = 0,
                     .styleId = 1001,
                     .slot1EquipInsId = 102005,
                     .slot2EquipInsId = 102011,
                     .slot4EquipInsId = 102017,
                     .memorySlot1EquipInsId = 102107};
    // Gives 102016 to a second member, which the exhibit for worn pieces needs: it looks for a
    // piece that someone else wears.
    members.at(1) = {.partyIndex = 1, .styleId = 2001, .slot1EquipInsId = 102016};
    // The second member uses this style, so the player has to own it.
    player.info.styleList.push_back({.styleId = 2001});
    for (TipsType tutorial : known)
        player.info.tutorialFlagList.push_back(int(tutorial));
    Refresh(gallery.game);
    // On this day the event of the quest below is running.
    PlayerData().res_login_utc_time = FromJapanTime({2026, 6, 1});
    auto member = std::make_shared<EquipMenuSceneInitParameter>();
    member->_eventQuestId = 40001;
    member->_questType = QuestTypes::Event;
    MenuManager::instance()->Open(MenuScene::Equip, {}, member);
    // The menu appears before its character model has loaded, so the wait covers both.
    REQUIRE(gallery.game.Until([] {
        const auto* menu = Game::Find<EquipMenuScene>();
        return menu && menu->_model->Model();
    }));
    gallery.game.StepFrames(60);
    return *Game::Find<EquipMenuScene>();
}

}

static const Exhibit equipment("equipment", [](Gallery& gallery) {
    auto& menu = OpenEquip(gallery);
    gallery.Take("status");
    // No extra frames are needed after the tab changes, because Gallery::Take lets one second pass
    // before the picture.
    menu._tab->Select(1);
    gallery.Take("abilities");
});

static const Exhibit souls("equipment-list", [](Gallery& gallery) {
    auto& menu = OpenEquip(gallery);
    // Cells count from 0, so this is the third one. Clicking it opens the list of pieces for that
    // slot.
    gallery.game.fingers.Click(*menu._currentEquipList->_cells.at(2)->_button);
    gallery.game.StepFrames(60);
    gallery.Take("souls");
    gallery.game.fingers.Click(*menu._equipListView->_sortFilterButtons->GetFilterButton());
    gallery.game.WaitForWindow<FilterPopup>();
    gallery.Take("filter");
});

static const Exhibit wornSoul("equipment-worn", [](Gallery& gallery) {
    auto& menu = OpenEquip(gallery);
    gallery.game.fingers.Click(*menu._currentEquipList->_cells.at(2)->_button);
    gallery.game.StepFrames(60);
    const auto& list = *menu._equipListView->_list;
    // Choose a piece that another member wears.
    const auto worn = std::ranges::find_if(list.Items(), [](const EquipListCellData& piece) {
        // Style 0 means that nobody wears the piece, and selfEquip marks those of the member
        // shown. What remains is a piece of another member, here 102016 on style 2001.
        return piece.equipStyleId != 0 && !piece.selfEquip;
    });
    // The move takes an instance id and sets the cursor, and the cursor's index then gives the
    // cell to click. The position found in Items() is not used for the cell.
    menu._equipListView->_list->MoveTo(worn->instance_id);
    gallery.game.fingers.Click(*list.CellAt(list.CursorIndex())->_button);
    gallery.game.fingers.Click(*menu._equipListView->_okButton);
    // Taking a piece from another member brings up a question first, and this window is what the
    // picture shows.
    gallery.game.WaitForWindow<CommonWindow>();
    gallery.Take("");
});

static const Exhibit memorySouls("equipment-memories", [](Gallery& gallery) {
    auto& menu = OpenEquip(gallery);
    // The seventh cell holds the memory slot, so its list shows the other group of pieces, 102101
    // to 102107.
    gallery.game.fingers.Click(*menu._currentEquipList->_cells.at(6)->_button);
    gallery.game.StepFrames(60);
    gallery.Take("");
});

static const Exhibit tutorial("equipment-tutorial", [](Gallery& gallery) {
    if (gallery.visit) return;
    // With no tutorial marked as known, the menu opens with its tips. The returned menu is not
    // kept, so it is looked up again for the last click.
    OpenEquip(gallery, {});
    gallery.Take("tips");
    gallery.game.fingers.Click(*gallery.game.WaitForWindow<TipsWindow>()._close_button);
    gallery.game.StepFrames(60);
    gallery.Take("recommend");
    // Without a gamepad, the hint shows a key of the keyboard, whose name is longer.
    Input::ConnectGamepad(false);
    PressKey(gallery.game, "<Keyboard>/enter");
    gallery.game.StepFrames(10);
    gallery.Take("press");
    // The gamepad state is shared by the whole program, so it is put back before going on.
    Input::ConnectGamepad(true);
    gallery.game.fingers.Click(*Game::Find<EquipMenuScene>()->_recommendButton);
    gallery.game.StepFrames(60);
    gallery.Take("back");
});
