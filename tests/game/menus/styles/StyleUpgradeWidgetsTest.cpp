/*
 * Compares the costs and stats that the style upgrade screen displays with the values the game
 * itself works with. The cost checks put single widgets on a bare screen, set the player's
 * holdings, and read back the label, its colour and the returned verdict. The stats check lets the
 * panel predict a level, then writes that level into the player's data and builds a fighter from
 * it, so both numbers come from the same bonuses.
 */
#include "game/menus/styles/StyleUpgradeWidgets.h"
#include "content/ui/GrowthParts.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/styles/StyleUpgradeStatusAddItemCellCanvas.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/StatusItemCells.h"
#include "tests/support/Player.h"

using namespace solvane;

static SceneObject& NewScreen() { return ui::Screen(Scene::Open("test", nullptr), "Screen", 900).object(); }

TEST_CASE("upgrading a character style costs 1.5 coins for each point of experience") {
    Game game;
    UseMasterContent({"ItemMaster"});
    // Each point of experience costs 1.5. Halves are rounded to the even number.
    const std::pair<int, int> costs[] = {{0, 0}, {1, 2}, {3, 4}, {5, 8}, {25, 38}};
    // The halves show which rounding is used: 3 points cost 4.5, which becomes 4, while 5 points
    // cost 7.5, which becomes 8.
    for (const auto& [experience, money] : costs)
        CHECK(StyleUpgradeMoneyChangeList::MoneyForStyleExp(experience) == money);

    SystemUtility::SetItem(GameDefine::ITEM_MONEY, 1000);
    auto& money = parts::MoneyLine(NewScreen());
    // The label shows what is left of the 1,000 coins. Spending all of them still counts as paid,
    // but a cost of 0 returns false although the player has enough.
    const std::tuple<int, bool, const char*, Color> cases[] = {
        {0, false, "1,000", money._defaultNeedCoinColor},
        {1000, true, "0", money._remainCoinClor},
        {2500, false, "-1,500", money._notEnoughtNeedCoinColor}};
    for (const auto& [cost, is_paid, left, color] : cases) {
        CHECK(money.SetSkillUpgradeData(cost) == is_paid);
        CHECK(money._consumeMoneyLabel->text == left);
        CHECK(money._consumeMoneyLabel->color == color);
    }

    const auto book = [](int count) { return ItemData{int(ItemType::SkillAbilityUpgrade), 14000001, count}; };
    SystemUtility::SetItem(14000001, 5);
    auto& items = parts::NeededItems(NewScreen());
    // Holding exactly the needed 5 is enough. One entry that asks for 6 fails the whole list, and
    // an empty list passes.
    CHECK(items.SetNeeded({book(5)}));
    CHECK_FALSE(items.SetNeeded({book(1), book(6)}));
    CHECK(items.SetNeeded({}));
}

TEST_CASE("a character style's status panel shows the same stats that are used in battle") {
    Game game;
    UseMasterContent({"StyleMaster", "StyleAwakeningMaster", "StyleLevelMaster", "CharacterMaster",
                      "AnotherCharacterMaster", "PotentialReleaseMaster", "MasteryBonusMaster",
                      "PlayerRankMaster"});
    NewPlayer(game);
    Refresh(game);
    SystemParameters& system = PlayerData();
    auto& rows = ui::Column(NewScreen(), "Status");
    auto& status = parts::StyleStatus(rows, 40);
    struct {
        int level, character_level, potentials, rank_hp;
        uint32_t mastery;
    } const cases[] = {{1, 1, 0, 0, 0}, {40, 63, 2, 120, 80}, {100, 100, 5, 900, 400}};
    for (const auto& [level, character_level, potentials, rank_hp, mastery] : cases) {
        StyleParameter& style = *GameDataAccessor::instance()->GetStyleParameter(1001);
        CharacterParameter& character = *GameDataAccessor::instance()->GetCharacterParameter(1);
        character.level = character_level;
        character.migrate_num = uint8_t(potentials);
        system.player_rank_bonus = {.hp = rank_hp, .atk = rank_hp / 10, .def = rank_hp / 20};
        // The panel must show the new stats before the player pays for the level.
        status.SetUpgradeParameterData(1001, level);
        // The level is stored after the panel has been filled, so the panel can't have read it
        // from here. The bonuses are recalculated before the fighter is built from them.
        style.level = level;
        GameDataAccessor::instance()->CalcStyleLevelBonusParameters();
        GameStyleParameter brought;
        brought.style_id = 1001;
        brought.style_level = level;
        const BattleParameter fighter(brought);
        // Takes the number after the bracket, so "1,200(1,350)" gives 1350. Without a bracket,
        // `npos + 1` wraps to 0 and the whole text is read.
        const auto total = [&](size_t row) {
            std::string text = status._cells.at(row)->_statusCountLabel->text;
            std::erase(text, ',');
            return std::atoi(text.substr(text.find('(') + 1).c_str());
        };
        const BattleStatus& now = fighter.status;
        // The order must match the panel's rows, because one index is used for both.
        const int fought[] = {now.hp, now.atk, now.def, now.guard, now.cri, now.cri_damage, now.skill};
        for (size_t i = 0; i < std::size(fought); ++i)
            CHECK(total(i) == fought[i]);
    }
}
