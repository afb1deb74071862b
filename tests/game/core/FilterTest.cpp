/*
 * Checks how Filter narrows lists of cells by a bit set in which a set bit hides what it stands
 * for. The tests build master rows, wrap them in small cell types and compare what remains with
 * what they put in. Cells can name their row differently or be held by shared pointers, and Filter
 * has to find the row in either case.
 */
#include "game/core/EnumerableExtension.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"

using namespace solvane;

namespace {

struct StyleCell {
    MasterRow<StyleMasterData> _styleMasterData;
};
struct MenuCell {
    MasterRow<StyleMasterData> master_data;
};
struct EquipCell {
    MasterRow<EquipMasterData> equipMasterData;
    EquipParameter* piece;
    MasterRows<ExtraAbilityMasterData> extraAbilityMasterDatas;
    EquipParameter* parameter() const { return piece; }
};

template <class Cell> Cell Style(uint8_t rarity, int type) {
    StyleMasterData row;
    row.rarity = rarity;
    row.style_type = type;
    return {MasterRow(row)};
}

// Counts from the lowest bit of the first byte, so 13 becomes bit 5 of byte 1. The 16 bytes hold
// the bits 0 to 127, and the numbers passed in must stay within them.
std::vector<uint8_t> Bits(std::initializer_list<int> set) {
    std::vector<uint8_t> bytes(16);
    for (int bit : set)
        bytes[size_t(bit / 8)] |= uint8_t(1 << bit % 8);
    return bytes;
}

}

TEST_CASE("the filter hides styles by rarity and by type") {
    std::vector<StyleCell> cells;
    std::vector<std::shared_ptr<MenuCell>> pointers;
    for (uint8_t rarity : {1, 2, 3})
        for (int type : {1, 2, 3}) {
            cells.push_back(Style<StyleCell>(rarity, type));
            pointers.push_back(std::make_shared<MenuCell>(Style<MenuCell>(rarity, type)));
        }
    CHECK(EnumerableExtension::Filter(cells, Bits({})).size() == 9);
    // Together the three bits hide rarity 2 and the types 1 and 3. Type 2 is at index 1 with
    // rarity 1 and at index 7 with rarity 3.
    auto shown = EnumerableExtension::Filter(cells, Bits({2, 4, 6}));
    REQUIRE(shown.size() == 2);
    CHECK(shown[0]._styleMasterData == cells[1]._styleMasterData);
    CHECK(shown[1]._styleMasterData == cells[7]._styleMasterData);
    CHECK(EnumerableExtension::Filter(pointers, Bits({2, 4, 6})).size() == 2);
    CHECK_THROWS_WITH(EnumerableExtension::Filter(std::vector<StyleCell>(), Bits({})),
                      "Cannot compute for a null or empty set.");
}

TEST_CASE("the filter shows equipment that has one of the selected extra abilities") {
    // Sized once, because the cells point into this vector and growing it later would leave those
    // pointers dangling.
    std::vector<EquipParameter> owned(3);
    std::vector<EquipCell> cells;
    for (size_t i = 0; i < owned.size(); ++i) {
        owned[i].instance_id = int64_t(i) + 1;
        owned[i].level_release_num = uint8_t(i);
        EquipMasterData row;
        row.equipId = 70 + int(i) / 2;
        row.rarity = 2;
        row.extraAbilityConStyleType = uint8_t(i);
        cells.push_back({MasterRow(row), &owned[i], {}});
        // The first piece of equipment gets no ability, the second piece gets one, and the third piece gets
        // two.
        for (size_t effect = 1; effect <= i; ++effect) {
            ExtraAbilityMasterData ability;
            ability.effectType = int(effect);
            cells.back().extraAbilityMasterDatas.push_back(MasterRow(ability));
        }
    }
    auto shown = [&](std::initializer_list<int> bits) {
        std::string ids;
        for (const EquipCell& cell : EnumerableExtension::Filter(cells, Bits(bits)))
            ids += std::to_string(cell.piece->instance_id);
        return ids;
    };
    CHECK(shown({}) == "23");
    // Bit 13 hides effect type 1, but the third piece also has type 2, and one visible ability is
    // enough. With bit 14 set as well, it has none left.
    CHECK(shown({13}) == "3");
    CHECK(shown({13, 14}) == "");
    CHECK(shown({7}) == "");
    CHECK(shown({10}) == "3");
    CHECK(shown({3}) == "2");
    // Two pieces pass the empty bit set, and two have equipId 70. Passing an instance id brings
    // each count down to one.
    CHECK(EnumerableExtension::Filter(cells, Bits({}), int64_t(3)).size() == 1);
    CHECK(EnumerableExtension::Filter(cells, 70, int64_t(1)).size() == 1);

    // Give the first piece an ability that isn't among the filter's choices. The piece is shown only if no
    // filter is set.
    ExtraAbilityMasterData of_event;
    of_event.effectType = 50;
    cells.front().extraAbilityMasterDatas.push_back(MasterRow(of_event));
    CHECK(shown({}) == "123");
    CHECK(shown({14}) == "23");
}
