/*
 * Checks the order and the filter of the player's equipment, and the name order that equipment and
 * styles share. The fixture replaces the equipment master rows with four kinds and gives the
 * player five pieces. Tests write the sort type, direction and filter into the shared temporary
 * parameters, and EquipSort reads them when InOrder is called. The results are compared as lists
 * of instance ids.
 */
#include "game/ui/EquipSort.h"
#include "game/data/EquipFilter.h"
#include "game/data/master/ItemRows.h"
#include "game/platform/SystemUtility.h"
#include "game/ui/StyleSort.h"
#include "tests/support/GameState.h"

using namespace solvane;

namespace {

// The player's five pieces of equipment, told apart by their instance ids.
struct Pieces : GameState {
    Pieces() : GameState({"EquipNameSort"}) {
        UseMasterContent({"ExtraAbilityMaster"});
        SetMasterRows("EquipMaster", "equipId,rarity,equipType,extraAbilityConStyleType,extraAbilityId1,"
                                     "extraAbilityId2\n"
                                     "102001,1,1,0,1,5\n" // More HP, stronger skills.
                                     "102002,3,1,2,2,0\n" // More attack.
                                     "102003,2,1,1,0,1\n" // More HP.
                                     "102004,2,1,3,0,0\n");
        Add(1, 102003, 5, 0);
        Add(2, 102001, 9, 4);
        Add(3, 102002, 5, 1);
        // Pieces 4 and 5 appear in none of the expected lists below. Piece 4 has no extra ability.
        Add(4, 102004, 1, 0);
        // A piece that isn't in the master data.
        Add(5, 999999, 1, 0);
    }
    void Add(int64_t id, int kind, uint8_t level, uint8_t limitBreaks) {
        EquipParameter& piece = System().equipments.emplace_back();
        piece.instance_id = id;
        piece.equip_id = kind;
        piece.level = level;
        piece.level_release_num = limitBreaks;
    }
    std::vector<int64_t> InOrder() {
        std::vector<int64_t> ids;
        for (const EquipCellData& cell : EquipSort::InOrder(EquipCellData::Owned()))
            ids.push_back(cell.instance_id);
        return ids;
    }
    TempParameters& Choice() { return *GameDataAccessor::instance()->temp; }
};

}

TEST_CASE("equipment is sorted in the chosen order, and equal items by their type") {
    Pieces pieces;
    // By level, pieces 1 and 3 are equal at 5, so the lower equipment id, 102002, puts piece 3
    // first, and piece 2 with level 9 comes last. By limit breaks the values are 0, 1 and 4, which
    // gives 1, 3, 2.
    const struct {
        EquipSortType type;
        std::vector<int64_t> ascending;
    } cases[] = {{EquipSortType::Level, {3, 1, 2}},
                 {EquipSortType::LimitBreak, {1, 3, 2}},
                 {EquipSortType::Type, {2, 1, 3}},
                 {EquipSortType::Rarity, {2, 1, 3}}};
    for (const auto& [type, ascending] : cases) {
        CAPTURE(int(type));
        pieces.Choice().equip_sort_type = type;
        pieces.Choice().equip_sort_ascending = true;
        CHECK(pieces.InOrder() == ascending);
        pieces.Choice().equip_sort_ascending = false;
        // Descending order is the exact reverse, so equal items change places too: by level it is
        // 2, 1, 3.
        CHECK(pieces.InOrder() == std::vector(ascending.rbegin(), ascending.rend()));
    }
}

TEST_CASE("names are sorted as in a Japanese dictionary, also with voiced and small kana") {
    // Already in the right order. A voiced mark or a small kana decides only between names that
    // are otherwise equal: かき comes before がき, but がき before the longer かきね. みつか comes before みっき
    // because か precedes き.
    const std::string names[] = {"",         "かき",     "がき", "かきね",   "きょう", "きよう",
                                 "ごうわん", "こんごう", "じつ", "しっぷう", "みつか", "みっき"};
    for (size_t i = 1; i < std::size(names); ++i) {
        CAPTURE(names[i]);
        EquipCellData piece, next_piece;
        IStyleSort style, next_style;
        piece.sortName = style.sortName = names[i - 1];
        next_piece.sortName = next_style.sortName = names[i];
        const auto pieces = EquipSort::GetSort(EquipSortType::Name, true);
        const auto styles = StyleSort::GetSort(StyleSortType::Name, true);
        CHECK(pieces(piece, next_piece));
        CHECK_FALSE(pieces(next_piece, piece));
        CHECK(styles(style, next_style));
        CHECK_FALSE(styles(next_style, style));
    }
}

TEST_CASE("an equipment filter shows only items that match the player's selection") {
    Pieces pieces;
    // Finds the bit that stands for a filter value. The value must be in the list, since the found
    // entry is read directly.
    const auto bit = [](const EquipFilter::Bits& filter, int value) {
        return std::ranges::find(filter, value, &std::pair<int, int>::first)->second;
    };
    const int more_hp = bit(EquipFilter::EXTRA_ABILITY_TYPE_FILTER, 1),
              stronger_skills = bit(EquipFilter::EXTRA_ABILITY_TYPE_FILTER, 16);
    pieces.Choice().equip_sort_type = EquipSortType::Rarity;
    // A bit that is set hides its value. Piece 2 has two abilities, so it stays visible while one
    // of them is still selected: without `more_hp` only piece 1 goes, and without both abilities
    // piece 2 goes as well.
    const struct {
        std::vector<int> off;
        std::vector<int64_t> shown;
    } cases[] = {{{}, {2, 1, 3}},
                 {{bit(EquipFilter::RARITY_FILTER, 3)}, {2, 1}},
                 {{bit(EquipFilter::TYPE_FILTER, 0)}, {1, 3}},
                 {{bit(EquipFilter::LIMIT_BREAK_FILTER, 4)}, {1, 3}},
                 {{more_hp}, {2, 3}},
                 {{more_hp, stronger_skills}, {3}}};
    for (const auto& [off, shown] : cases) {
        std::vector<bool> bits(128);
        for (int hidden : off)
            bits[size_t(hidden)] = true;
        pieces.Choice().equip_filter = SystemUtility::BitArrayToBytes(bits);
        CHECK(pieces.InOrder() == shown);
    }
}
