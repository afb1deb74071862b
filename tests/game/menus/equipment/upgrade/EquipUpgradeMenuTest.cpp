/*
 * Plays the equipment upgrade menu by simulated clicks and key presses against a local server, and
 * checks stored equipment, money, labels, masking and scroll positions. Workshop prepares one
 * known account and offers the steps that the tests combine: open the menu, choose a piece, enter
 * an upgrade page and confirm. The table of four changes pairs such steps with the request they
 * send and the holdings they must leave, and it drives both the fault test and the interruption
 * test. Tests that edit the server's account must call Refresh before the game sees the edit.
 */
#include "game/battle/pawn/BattleParameter.h"
#include "game/core/MenuScene.h"
#include "game/data/master/ItemRows.h"
#include "game/field/main/MainUtility.h"
#include "game/menus/equipment/CurrentEquipList.h"
#include "game/menus/equipment/EquipMenuScene.h"
#include "game/menus/equipment/upgrade/EquipUpgrade.h"
#include "game/menus/equipment/upgrade/EquipUpgradeMenuScene.h"
#include "game/menus/equipment/upgrade/EquipUpgradePlan.h"
#include "game/menus/equipment/upgrade/EquipUpgradeStatus.h"
#include "game/menus/social/GalleryMenuScene.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/SortFilterButtons.h"
#include "game/ui/StatusItemCells.h"
#include "game/ui/TipsType.h"
#include "tests/support/InterruptedRequest.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

// Id of the item that a limit break uses up. The player starts with 7, and the limit break in the
// table below leaves 2.
constexpr int shard = 16000001;

// Equipment 1 to 4 and 8 are copies of the same item, and number 4 has reached its level limit. All but
// number 7 have rarity 1. Haru wears numbers 1 and 7.
struct Workshop : Game {
    explicit Workshop(engine::EngineOptions options = {})
        : Game(std::move(options)), player(NewPlayer(*this)) {
        // Master content has to be chosen before the account is filled, because the equipment and
        // style ids below refer to it.
        UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterMaster", "EquipMaster",
                          "EquipLevelMaster", "EquipLevelCapMaster", "EquipBaseExpMaster", "ItemCondMaster",
                          "ExtraAbilityMaster", "ExtraAbilityUpgradeMaster", "ItemMaster", "SettingMaster"});
        // Pairs of equipment id and experience, in the order of the instance ids. Here 1130
        // experience is the start of level 10, the level limit of this item.
        const std::pair<int, int64_t> pieces[] = {{102001, 0}, {102001, 0},   {102001, 0},  {102001, 1130},
                                                  {102002, 0}, {102002, 283}, {102003, 40}, {102001, 0}};
        // The list must be empty first, because each instance id is taken from the list's size.
        // The first piece gets 0 + 1 = 1 and the last 7 + 1 = 8, and the tests refer to pieces by
        // these numbers.
        player.info.equipList.clear();
        for (const auto& [kind, exp] : pieces)
            player.info.equipList.push_back(
                {.equipInsId = int64_t(player.info.equipList.size()) + 1, .equipId = kind, .exp = exp});
        // Indexes 0 and 6 are instances 1 and 7. A non-empty status marks a piece as worn, so it
        // has to agree with the two slots filled in the party below.
        player.info.equipList.at(0).partyUseStatus = player.info.equipList.at(6).partyUseStatus = "0";
        player.info.styleList = {{.styleId = 1001}};
        player.info.partyList.at(0).detailList = {
            {.partyIndex = 0, .styleId = 1001, .slot1EquipInsId = 1, .slot2EquipInsId = 7},
            {.partyIndex = 1},
            {.partyIndex = 2}};
        // Enough for each change in the table, but not for using up three copies at once, which
        // costs 18,000.
        player.info.currency = 10000;
        player.Give(int(ItemType::EquipUpgrade), shard, 7);
        // Marks the menu's tip as known in advance, so that the tests start with the menu itself.
        player.info.tutorialFlagList.push_back(int(TipsType::EquipmentUpgradeMenu));
        // Everything above changed the server's account. This brings the changes into the game's
        // own data, which Holdings and the menus read.
        Refresh(*this);
    }
    // Opens the menu directly and returns once it can take clicks. The scene may not exist in the
    // first frames, so the search result is tested before use, and an alpha of 1 means that the
    // menu has faded in completely.
    EquipUpgradeMenuScene& Open() {
        MenuManager::instance()->Open(MenuScene::EquipUpgrade);
        REQUIRE(Until([] {
            const auto* menu = Find<EquipUpgradeMenuScene>();
            return menu && menu->_animationPlayer->object().GetRequired<CanvasGroup>().alpha == 1;
        }));
        StepFrames(30);
        return *Find<EquipUpgradeMenuScene>();
    }
    // Clicks the cell of a piece in any of the menu's lists. The cursor has to move there first,
    // because the cell is looked up by the cursor's index, and the frames in between let the list
    // scroll and lay out its cells. In a list of materials, a second call for the same piece takes
    // the choice back.
    void Choose(EquipUpgradeList& list, int64_t piece) {
        REQUIRE(list.MoveTo(piece));
        StepFrames(5);
        fingers.Click(*list.CellAt(list.CursorIndex())->_button);
        StepFrames(2);
    }
    // Selects the piece before pressing the button, because the button opens the upgrade page for
    // the selected piece. The caller passes the button for levels or the one for extra abilities.
    // The same page object serves both kinds of upgrade.
    EquipUpgrade& Begin(EquipUpgradeMenuScene& menu, int64_t piece, const Ref<CustomButton>& button) {
        Choose(*menu._equipUpgradeList, piece);
        fingers.Click(*button);
        StepFrames(40);
        return *menu._equipUpgrade;
    }
    // Presses the upgrade button and confirms in the window that follows. It doesn't wait for the
    // server's answer, so callers wait until the page is no longer busy before they check results.
    // The test with a slow reply depends on this to press buttons while the request is still
    // running.
    void Finish(EquipUpgrade& page) {
        fingers.Click(*page._upgradeButton);
        fingers.Click(*WaitForWindow<CommonWindow>()._button2);
        StepFrames(20);
    }
    // Writes the game's own copy of the holdings as one line, so that a single comparison covers
    // everything an upgrade may touch: money, shards, then id:experience/limit breaks/extra
    // abilities for each piece, and last the slots of the first character. For example,
    // "4:1130/1/0" is piece 4 with 1130 experience after one limit break, and a final "w" marks a
    // worn piece.
    static std::string Holdings() {
        std::string text = fmt::format("{} {}", SystemUtility::GetItemNum(GameDefine::ITEM_MONEY),
                                       SystemUtility::GetItemNum(shard));
        for (const EquipParameter& piece : PlayerData().equipments)
            text += fmt::format(" {}:{}/{}/{}{}", piece.instance_id, piece.exp, piece.level_release_num,
                                piece.extra_ability_release_num, piece.partyUseStatus.empty() ? "" : "w");
        for (int64_t worn : PlayerData().party.at(0).party_style_parameters.at(0).equip_instance_ids)
            text += fmt::format(" {}", worn);
        return text;
    }
    // The server's record of the player, not the game's copy. After a change here, Refresh is
    // needed before the game shows it.
    localserver::PlayerAccount& player;
};

// One way to change equipment in the menu, with what is needed to disturb its request and to judge
// its result.
struct Strengthening {
    const char* name;
    // The request that the change sends. Faults and interruptions are tied to this path, so other
    // requests run undisturbed.
    const char* path;
    // Performs the change from the freshly opened menu up to sending the request, without waiting
    // for the reply.
    void (*make)(Workshop& game, EquipUpgradeMenuScene& menu);
    // What Holdings returns if the change was made exactly once.
    const char* after;
};
// The holdings right after the constructor. They are also the expected result when the server
// refuses a change. The last seven numbers are the character's slots, where 0 is an empty one.
const char* const atFirst =
    "10000 7 1:0/0/0w 2:0/0/0 3:0/0/0 4:1130/0/0 5:0/0/0 6:283/0/0 7:40/0/0w 8:0/0/0 1 7 0 0 0 0 0";
// Each entry starts from the same holdings, so the expected texts don't build on each other.
const Strengthening changes[] = {
    {"level", "/equipment/levelUp",
     [](Workshop& game, EquipUpgradeMenuScene& menu) {
         // Piece 5 gives 100 experience and piece 6, at level 5, gives 140. Piece 1 therefore ends
         // with 240, the price is 360 of the 10,000, and both materials disappear from the list.
         EquipUpgrade& page = game.Begin(menu, 1, menu._levelUpgradeButton);
         for (int material : {5, 6})
             game.Choose(*page._materialSelectList, material);
         game.Finish(page);
     },
     "9640 7 1:240/0/0w 2:0/0/0 3:0/0/0 4:1130/0/0 7:40/0/0w 8:0/0/0 1 7 0 0 0 0 0"},
    {"limit", "/equipment/levelRelease",
     [](Workshop& game, EquipUpgradeMenuScene& menu) {
         // Piece 4 is at its level limit, so the same button leads to a limit break instead of a
         // level upgrade. No material is chosen. The price is 2,000 money and 5 shards, and the
         // experience stays at 1130.
         game.Finish(game.Begin(menu, 4, menu._levelUpgradeButton));
     },
     "8000 2 1:0/0/0w 2:0/0/0 3:0/0/0 4:1130/1/0 5:0/0/0 6:283/0/0 7:40/0/0w 8:0/0/0 1 7 0 0 0 0 0"},
    {"extra abilities", "/equipment/extraAbilityUpgrade",
     [](Workshop& game, EquipUpgradeMenuScene& menu) {
         // Pieces 2 and 8 are copies of piece 1. Each copy used up raises the extra abilities by
         // one step, so two copies give "0/0/2" and cost 9,000 together.
         EquipUpgrade& page = game.Begin(menu, 1, menu._exAbilityUpgradeButton);
         for (int copy : {2, 8})
             game.Choose(*page._exAblitymaterialSelectList, copy);
         game.Finish(page);
     },
     "1000 7 1:0/0/2w 3:0/0/0 4:1130/0/0 5:0/0/0 6:283/0/0 7:40/0/0w 1 7 0 0 0 0 0"},
    {"taken off", "/equipment/removeAll",
     [](Workshop& game, EquipUpgradeMenuScene& menu) {
         // Taking equipment off happens in the list itself, in a mode that this button starts, so
         // no upgrade page opens and no window asks for confirmation. Piece 7 stays in the
         // player's possession. Only its worn mark and its slot are cleared.
         game.fingers.Click(*menu._removeButton);
         game.StepFrames(10);
         game.Choose(*menu._equipUpgradeList, 7);
         game.fingers.Click(*menu._removeDecideButton);
     },
     "10000 7 1:0/0/0w 2:0/0/0 3:0/0/0 4:1130/0/0 5:0/0/0 6:283/0/0 7:40/0/0 8:0/0/0 1 0 0 0 0 0 0"}};

}

TEST_CASE("the game and the server store the same equipment after a successful or failed upgrade") {
    // How the request ends: normally, with an error code from the server, with its reply lost on
    // the way, or with a late reply.
    enum class End { Done, Refused, ReplyLost, Slow };
    for (const Strengthening& change : changes)
        for (const End end : {End::Done, End::Refused, End::ReplyLost, End::Slow}) {
            CAPTURE(change.name);
            CAPTURE(int(end));
            // A new game for each combination, because every change uses up or alters the starting
            // equipment.
            Workshop game;
            EquipUpgradeMenuScene& menu = game.Open();
            REQUIRE(game.Holdings() == atFirst);
            // For a normal end the path is "-", which matches none of the requests in the table,
            // so the fault never takes effect.
            localserver::Fault fault = {.path = end == End::Done ? "-" : change.path};
            if (end == End::Refused) fault.code = "1002";
            if (end == End::ReplyLost) fault.cut = 0;
            if (end == End::Slow) fault.delay = 0.5;
            // Has to come before the change is made, since making it already sends the request.
            game.server.api.InjectFault(fault);
            change.make(game, menu);
            // Further presses and the back buttons are ignored while the request runs.
            if (end == End::Slow)
                for (const auto& button :
                     {menu._equipUpgrade->_upgradeButton, menu._removeDecideButton, menu._backButton->_button,
                      menu._equipUpgrade->_backButton->_button})
                    if (button->IsActive()) game.fingers.Click(*button);
            // After a lost reply the player retries.
            if (end == End::ReplyLost) game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
            // A refusal is closed with the first button, while the retry above uses the second.
            // Nothing is sent again, so the holdings must stay as they were.
            if (end == End::Refused) game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
            // Taking equipment off never opens the upgrade page, so the menu itself is asked in
            // that case. In the other cases the active page knows whether its request is still
            // running.
            REQUIRE(game.Until([&] {
                return !(menu._equipUpgrade->IsActive() ? menu._equipUpgrade->IsBusy() : menu.IsBusy());
            }));
            game.StepFrames(40);
            // A lost or late reply must lead to the same holdings as a normal one. If the retry or
            // the extra presses were carried out as a second upgrade, more money or equipment
            // would be gone than `after` allows.
            CHECK(game.Holdings() == (end == End::Refused ? atFirst : change.after));
            // Go back to the list of equipment, which must agree with what the player still has.
            if (menu._equipUpgrade->IsActive()) {
                game.fingers.Click(*menu._equipUpgrade->_backButton->_button);
                game.StepFrames(40);
            }
            // The list must have dropped the used materials. After a level upgrade with two
            // materials, for example, it has 6 items instead of 8.
            CHECK(menu._equipUpgradeList->Items().size() == PlayerData().equipments.size());
            // Compares what the game worked out by itself with what it receives from the server. A
            // difference would mean that the two had stored different results.
            const std::string here = game.Holdings();
            Refresh(game);
            CHECK(game.Holdings() == here);
        }
}

TEST_CASE("if the program ends during an equipment upgrade, the upgrade is made completely or not at all") {
    for (const Strengthening& change : changes) {
        CAPTURE(change.name);
        // The callback opens the menu itself, because the helper is given the type Workshop and
        // not a game that is already running.
        CheckInterruptedRequest<Workshop>(change.path,
                                          [&](Workshop& game) { change.make(game, game.Open()); });
    }
}

TEST_CASE("the stats and the money predicted for an equipment upgrade match the upgrade's result") {
    Workshop game;
    EquipUpgradeMenuScene& menu = game.Open();
    EquipUpgrade& page = game.Begin(menu, 1, menu._levelUpgradeButton);
    // Reads the label again at each call, so the same function gives the value before the choice,
    // the predicted value and the final one. At the end it is compared with the attack value used
    // in battle.
    const auto shown = [&] {
        return menu._equipUpgradeStatus->_parameterViews.at(1)->_statusCountLabel->text;
    };
    const std::string before = shown();
    game.Choose(*page._materialSelectList, 4);
    game.Choose(*page._materialSelectList, 6);
    // Both texts have to be copied before the upgrade, because the page then shows the new state.
    const std::string promised = shown(), left = page._remainingMoneyLabel->text;
    // Without this check, a prediction that never changed could still pass the comparisons below.
    CHECK(promised != before);
    game.Finish(page);
    REQUIRE(game.Until([&] { return !page.IsBusy(); }));
    game.StepFrames(40);
    CHECK(shown() == promised);
    CHECK(page._currentManeyLabel->text == left);
    // Builds the battle values anew from the upgraded equipment. Piece 1 is in the first slot, so
    // its attack is found at index 0 of the first party member.
    MainUtility::CreatePartyParameter(true);
    const BattleParameter& haru = *GameDataAccessor::instance()->game->party.at(0);
    CHECK(std::to_string(haru.equipments.at(0).status.atk) == promised);
}

TEST_CASE("if a filter hides the equipment selected for an upgrade, the first item is selected") {
    Workshop game;
    EquipUpgradeMenuScene& menu = game.Open();
    game.Choose(*menu._equipUpgradeList, 7);
    // The selection must start away from the top. Otherwise an index of 0 at the end wouldn't show
    // that the selection had moved.
    REQUIRE(menu._equipUpgradeList->CursorIndex() > 1);
    // This filter hides equipment of rarity 2.
    GameDataAccessor::instance()->temp->equip_filter.at(0) = 1 << 7;
    // The filter was written directly into the stored settings, which doesn't update the list.
    // Changing the sort direction makes the menu filter and sort its items again.
    game.fingers.Click(*menu._sortFilterButtons->GetSortAscAndDesButton());
    CHECK(menu._equipUpgradeList->Items().size() == 7);
    CHECK(menu._equipUpgradeList->CursorIndex() == 0);
}

TEST_CASE("an equipment list keeps the scroll position until the player sorts the list") {
    Workshop game;
    // Adds 21 ordinary pieces, 9 to 29, and 20 memory souls, 30 to 49, so that both lists are
    // longer than the screen and can scroll.
    for (int64_t piece = 9; piece < 50; ++piece)
        game.player.info.equipList.push_back({.equipInsId = piece, .equipId = piece < 30 ? 102002 : 102101});
    Refresh(game);
    EquipUpgradeMenuScene& menu = game.Open();
    const EquipUpgradeList& souls = *menu._equipUpgradeList;
    game.Choose(*menu._equipUpgradeList, 20);
    REQUIRE(souls._scroller->ScrollPosition() > 0);
    // Sorting puts the list back to the top but must not change the selection, which is why piece
    // 20 is still expected below.
    game.fingers.Click(*menu._sortFilterButtons->GetSortAscAndDesButton());
    CHECK(souls._scroller->ScrollPosition() == 0);
    CHECK(souls.Current()->instance_id == 20);
    // The keyboard's cursor starts at the selected item, so the list scrolls there.
    PressKey(game, "<Keyboard>/m");
    CHECK(souls._scroller->ScrollPosition() > 0);
    // The cell exists only if the selected item is really among those laid out, so this checks
    // more than the position does.
    CHECK(souls.CellAt(souls.CursorIndex()));

    // Scrolls to the middle and returns the position actually reached after two frames, which
    // later checks compare exactly.
    const auto scroll = [&](const EquipUpgradeList& list) {
        list._scroller->SetScrollPosition(list._scroller->ScrollSize() / 2);
        game.StepFrames(2);
        return list._scroller->ScrollPosition();
    };
    // Filling the list again keeps its position, also while no item is selected.
    menu._equipUpgradeList->MoveCursor(-1);
    const float half = scroll(souls);
    menu._equipUpgradeList->Set(std::vector(souls.Items()));
    CHECK(souls._scroller->ScrollPosition() == half);
    // The ordinary list comes first. The loop's end goes back from the upgrade page to the menu,
    // where the memory soul button can then be pressed.
    for (const bool is_memory : {false, true}) {
        CAPTURE(is_memory);
        if (is_memory) {
            game.fingers.Click(*menu._memorySoulButton);
            game.StepFrames(10);
        }
        const auto& all = is_memory ? menu._equipUpgradeMemorySoulList : menu._equipUpgradeList;
        game.Choose(*all, is_memory ? 40 : 1);
        game.fingers.Click(*menu._levelUpgradeButton);
        game.StepFrames(40);
        EquipUpgrade& page = *menu._equipUpgrade;
        EquipUpgradeList& materials =
            is_memory ? *page._memorySoulMaterialSelectList : *page._materialSelectList;
        CHECK(materials._scroller->ScrollPosition() == 0);
        // A masked piece can't serve as material. If a worn piece is at the front, the unworn
        // piece 5 is used instead, which exists only among the ordinary equipment.
        game.Choose(materials,
                    materials.Items().front().isMasked ? 5 : materials.Items().front().instance_id);
        const float place = scroll(materials);
        REQUIRE(place > 0);
        // Switch to the upgrade of extra abilities, and back.
        for (int i = 0; i < 2; ++i) {
            game.fingers.Click(*page._stateChangeButton);
            game.StepFrames(10);
        }
        CHECK(materials._scroller->ScrollPosition() == place);
        // Choosing a piece near the top can move the list, so it is scrolled to the middle again.
        // Nothing has been used up yet, so the middle is still `place`, and the list must stay
        // there when the upgrade removes the material.
        game.Choose(materials, materials.Items().at(3).instance_id);
        scroll(materials);
        game.Finish(page);
        REQUIRE(game.Until([&] { return !page.IsBusy(); }));
        CHECK(materials._scroller->ScrollPosition() == place);
        game.fingers.Click(*page._backButton->_button);
        game.StepFrames(40);
    }
}

TEST_CASE(
    "if the player has no memory souls, the upgrade menu shows a message and can still open the gallery") {
    Workshop game;
    EquipUpgradeMenuScene& menu = game.Open();
    game.fingers.Click(*menu._memorySoulButton);
    game.StepFrames(10);
    REQUIRE(menu._equipUpgradeStatus->_emptyLabel->IsActive());
    CHECK(menu._equipUpgradeStatus->_emptyLabel->GetRequired<Label>().text ==
          LocalizeManager::instance()->GetLocalizedString("Menu", "MEMORYSOUL_EMPTY"));
    // The key for the gallery also works while the player chooses equipment to remove from the parties.
    game.fingers.Click(*menu._removeButton);
    game.StepFrames(10);
    // The second key press is only meaningful in the removal mode, so the test makes sure that the
    // mode has started.
    REQUIRE(menu._removeButtonList->ActiveSelf());
    PressKey(game, "<Keyboard>/n");
    CHECK(game.Until([] { return Game::Find<GalleryMenuScene>(); }));
}

TEST_CASE("equipment gains the experience of the materials used, up to the equipment's level limit") {
    Workshop game;
    // The price is 1.5 times the experience gained: 240 experience cost 360. In the last case only
    // the 1130 experience up to the limit is charged, 1695, and the surplus costs nothing.
    const struct {
        std::vector<int64_t> materials;
        int64_t exp, cost;
        int level;
    } cases[] = {{{}, 0, 0, 1},
                 {{5}, 100, 150, 3},
                 // Material gives 100 experience at level 1, and 10 more for each further level.
                 {{6}, 140, 210, 3},
                 {{5, 6}, 240, 360, 4},
                 // Equipment stops gaining experience at its level limit, here at the beginning of level 10.
                 {{4, 6, 7, 5, 2, 3, 8}, 1130, 1695, 10}};
    for (const auto& [materials, exp, cost, level] : cases) {
        CAPTURE(materials.size());
        // The plan is calculated from the game's data alone, without a menu or a request. Piece 1
        // starts with 0 experience, so the planned total equals the gain.
        const auto plan = EquipUpgradePlan::LevelUp(PlayerData().equipments.at(0), materials);
        CHECK(plan.next.exp == exp);
        CHECK(plan.cost == cost);
        CHECK(plan.next.level == level);
    }
}

TEST_CASE("equipment that a character is wearing can't be used as material for an upgrade") {
    Workshop game;
    EquipUpgradeMenuScene& menu = game.Open();
    EquipUpgrade& page = game.Begin(menu, 2, menu._levelUpgradeButton);
    const auto masked = [&] {
        std::vector<int64_t> ids;
        for (const EquipUpgradeCellData& piece : page._materialSelectList->Items())
            if (piece.isMasked) ids.push_back(piece.instance_id);
        std::ranges::sort(ids);
        return ids;
    };
    // Pieces 1 and 7 are the worn ones. Piece 2 is upgraded here because nobody wears it.
    CHECK(masked() == std::vector<int64_t>{1, 7});
    CHECK_FALSE(page._upgradeButton->interactable);
    // A click on a masked piece must have no effect, so the button stays disabled until the free
    // piece 5 is chosen. The second click on 5 removes it again.
    game.Choose(*page._materialSelectList, 7);
    CHECK_FALSE(page._upgradeButton->interactable);
    game.Choose(*page._materialSelectList, 5);
    CHECK(page._upgradeButton->interactable);
    game.Choose(*page._materialSelectList, 5);
    CHECK_FALSE(page._upgradeButton->interactable);

    game.fingers.Click(*page._stateChangeButton);
    game.StepFrames(10);
    // Using up equipment 3, 4 and 8 would cost 18,000, but the player has only 10,000.
    for (int copy : {3, 4, 8})
        game.Choose(*page._exAblitymaterialSelectList, copy);
    CHECK(page._remainingMoneyLabel->text == "-8,000");
    CHECK_FALSE(page._upgradeButton->interactable);
}

TEST_CASE("equipment at the level limit can gain further levels after a limit break") {
    Workshop game;
    // The limit is at 1130, so piece 2 lacks only 30 experience, and the 100 from piece 5 are more
    // than enough.
    game.player.info.equipList.at(1).exp = 1100;
    Refresh(game);
    EquipUpgradeMenuScene& menu = game.Open();
    EquipUpgrade& page = game.Begin(menu, 2, menu._levelUpgradeButton);
    game.Choose(*page._materialSelectList, 5);
    // Equipment 5 is enough to reach the level limit, so all other materials are locked.
    CHECK(std::ranges::all_of(page._materialSelectList->Items(), [](const EquipUpgradeCellData& piece) {
        return piece.isMasked == (piece.instance_id != 5);
    }));
    game.Finish(page);
    // At the limit the page changes from levels to the limit break, which needs no list of
    // materials. The list's disappearance therefore shows that the first upgrade is complete.
    REQUIRE(game.Until([&] { return !page._materialSelectList->IsActive(); }));
    game.StepFrames(20);
    // The same presses now carry out the limit break. Afterwards the list of materials returns,
    // because piece 2 can gain levels again.
    game.Finish(page);
    CHECK(game.Until([&] { return page._materialSelectList->IsActive(); }));
    CHECK(GameDataAccessor::instance()->GetEquipParameter(2)->level_release_num == 1);
}

TEST_CASE("the equipment menu shows the changes that the player made in the upgrade menu") {
    Workshop game;
    game.player.info.tutorialFlagList.push_back(int(TipsType::EquipMenu));
    Refresh(game);
    MenuManager::instance()->Open(MenuScene::Equip);
    REQUIRE(game.Until([] { return Game::Find<EquipMenuScene>(); }));
    game.StepFrames(60);
    // The reference is kept while the upgrade menu is open on top, so the final check looks at the
    // same equipment menu and not at a newly opened one.
    EquipMenuScene& equipment = *Game::Find<EquipMenuScene>();
    game.fingers.Click(*equipment._upgradeButton);
    REQUIRE(game.Until([] { return Game::Find<EquipUpgradeMenuScene>(); }));
    game.StepFrames(60);
    EquipUpgradeMenuScene& menu = *Game::Find<EquipUpgradeMenuScene>();
    game.fingers.Click(*menu._removeButton);
    game.StepFrames(10);
    game.Choose(*menu._equipUpgradeList, 1);
    game.fingers.Click(*menu._removeDecideButton);
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    game.StepFrames(10);
    game.fingers.Click(*menu._backButton->_button);
    REQUIRE(game.Until([] { return !Game::Find<EquipUpgradeMenuScene>(); }));
    // Piece 1 was in the first slot, so the first cell must now show its empty image.
    CHECK(game.Until([&] { return equipment._currentEquipList->_cells.at(0)->_emptyImage->ActiveSelf(); }));
}

TEST_CASE("the equipment tutorial leads to the upgrade menu, and is completed there") {
    Workshop game;
    // Refers to the list in the server's account, so the final check waits until the server has
    // stored the flag, not just until the game has set it.
    auto& tutorials = game.player.info.tutorialFlagList;
    for (TipsType known : {TipsType::TutorialSoulEquipOpen, TipsType::TutorialCharUpgradeEnd})
        tutorials.push_back(int(known));
    Refresh(game);
    game.Open();
    CHECK(
        game.Until([&] { return std::ranges::count(tutorials, int(TipsType::TutorialSoulEquipEnd)) == 1; }));
}
