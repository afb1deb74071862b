/*
 * Shows the equipment upgrade menu in its different uses: the lists, removal, level, level cap and
 * ability upgrades, and the details view. Each exhibit calls OpenEquipUpgrade, which builds the
 * same player from scratch, so piece ids and list contents can be relied on. Choose then moves the
 * list to one piece and presses an upgrade button, and Pick clicks materials by their place in a
 * list.
 */
#include "game/menus/equipment/upgrade/EquipUpgrade.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/equipment/upgrade/EquipUpgradeMenuScene.h"
#include "game/ui/TipsType.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

// Opens the menu for a player with pieces of each kind, three copies of one, and a piece at its level cap,
// which the player can raise.
EquipUpgradeMenuScene& OpenEquipUpgrade(Gallery& gallery, MenuSceneInitParameterPtr parameter = nullptr) {
    UseMasterContent({"EquipMaster", "ExtraAbilityMaster", "EquipLevelMaster", "EquipLevelCapMaster",
                      "EquipBaseExpMaster", "ExtraAbilityUpgradeMaster", "ItemCondMaster", "ItemMaster",
                      "StatusEffectMaster", "SettingMaster", "TipsMaster"});
    auto& player = NewPlayer(gallery.game);
    auto& pieces = player.info.equipList;
    pieces.clear();
    // The instance id equals the kind, and remainders spread the values: 102001 gets exp 400, one
    // level release and one ability release, while 102005 gets exp 100, none and five.
    for (int kind = 102001; kind <= 102018; ++kind)
        pieces.push_back({.equipInsId = kind,
                          .equipId = kind,
                          .exp = (kind % 7) * 100,
                          .levelReleaseNum = kind % 5,
                          .extraAbilityReleaseNum = kind % 6});
    for (int kind = 102101; kind <= 102107; ++kind)
        pieces.push_back({.equipInsId = kind, .equipId = kind, .exp = 900, .extraAbilityReleaseNum = 2});
    // Ids 1 to 4 stay clear of the kind numbers used as ids above. Copies 1, 2 and 3 have exp
    // 1000, 2000 and 3000.
    for (int copy = 1; copy <= 3; ++copy)
        pieces.push_back({.equipInsId = copy, .equipId = 102005, .exp = copy * 1000});
    // The piece at its level cap. It has no level release set, unlike the piece with id 102001 of
    // the same kind.
    pieces.push_back({.equipInsId = 4, .equipId = 102001, .exp = 1130});
    // These are positions in the list, not ids: 2 is 102003, 6 is 102007, and 20 is 102103, the
    // third piece of the second loop. Adding pieces earlier in the list would shift them.
    for (size_t worn : {2, 6, 20})
        pieces.at(worn).partyUseStatus = "0";
    player.Give(int(ItemType::EquipUpgrade), 16000001, 3);
    player.info.tutorialFlagList.push_back(int(TipsType::EquipmentUpgradeMenu));
    Refresh(gallery.game);
    MenuManager::instance()->Open(MenuScene::EquipUpgrade, {}, parameter);
    REQUIRE(gallery.game.Until([] { return Game::Find<EquipUpgradeMenuScene>(); }));
    gallery.game.StepFrames(90);
    return *Game::Find<EquipUpgradeMenuScene>();
}

void Choose(Gallery& gallery, EquipUpgradeMenuScene& menu, int64_t piece, const Ref<CustomButton>& button) {
    // Takes an equipInsId, not a kind, and stops the exhibit if the list has no such piece. The
    // move must come first, as the button acts on the selected piece.
    REQUIRE(menu._equipUpgradeList->MoveTo(piece));
    gallery.game.fingers.Click(*button);
    gallery.game.StepFrames(60);
}

void Pick(Gallery& gallery, EquipUpgradeList& list, std::initializer_list<int> places) {
    for (int place : places) {
        // Places count from 0 in the list as the menu shows it, which need not be the order of the
        // player's pieces.
        gallery.game.fingers.Click(*list.CellAt(place)->_button);
        gallery.game.StepFrames(4);
    }
}

}

static const Exhibit upgradeable("equip-upgrade", [](Gallery& gallery) {
    auto& menu = OpenEquipUpgrade(gallery);
    gallery.Take("list");
    gallery.game.fingers.Click(*menu._memorySoulButton);
    gallery.game.StepFrames(20);
    gallery.Take("memories");
});

static const Exhibit removal("equip-upgrade-remove", [](Gallery& gallery) {
    auto& menu = OpenEquipUpgrade(gallery);
    gallery.game.fingers.Click(*menu._removeButton);
    gallery.game.StepFrames(20);
    // Picks the worn pieces among the first seven entries. The items are read again in each round,
    // after the click of the round before.
    for (int i = 0; i < 7; ++i)
        if (menu._equipUpgradeList->Items().at(size_t(i)).isEquip)
            Pick(gallery, *menu._equipUpgradeList, {i});
    gallery.Take("");
});

static const Exhibit levels("equip-upgrade-level", [](Gallery& gallery) {
    auto& menu = OpenEquipUpgrade(gallery);
    Choose(gallery, menu, 102005, menu._levelUpgradeButton);
    gallery.Take("none");
    Pick(gallery, *menu._equipUpgrade->_materialSelectList, {0, 2, 3});
    gallery.Take("picked");
});

static const Exhibit limits("equip-upgrade-limit", [](Gallery& gallery) {
    auto& menu = OpenEquipUpgrade(gallery);
    // Piece 4 is at its cap, so the button that leads to the level upgrade for 102005 leads to
    // raising the cap here.
    Choose(gallery, menu, 4, menu._levelUpgradeButton);
    gallery.Take("");
});

static const Exhibit abilities("equip-upgrade-ability", [](Gallery& gallery) {
    auto& menu = OpenEquipUpgrade(gallery);
    // Piece 1 is one of the copies of 102005, so the player has more of the same kind besides it.
    Choose(gallery, menu, 1, menu._exAbilityUpgradeButton);
    gallery.Take("none");
    Pick(gallery, *menu._equipUpgrade->_exAblitymaterialSelectList, {0, 1});
    gallery.Take("picked");
});

// Opens the same scene in display mode for one kind. For both kinds shown below, the player's
// piece has an equipInsId equal to its equipId.
static EquipUpgradeMenuScene& OpenEquipDetails(Gallery& gallery, int kind) {
    auto shown = std::make_shared<EquipUpgradeMenuSceneInitParameter>();
    shown->display_mode = true;
    shown->display_id = kind;
    return OpenEquipUpgrade(gallery, shown);
}

static const Exhibit soulDetails("equip-upgrade-detail-soul", [](Gallery& gallery) {
    OpenEquipDetails(gallery, 102005);
    gallery.Take("");
});

static const Exhibit equipUpgradeDetails("equip-upgrade-detail", [](Gallery& gallery) {
    auto& menu = OpenEquipDetails(gallery, 102107);
    gallery.Take("first");
    gallery.game.fingers.Click(*menu._maxUpgradeButton);
    gallery.Take("full");
});
