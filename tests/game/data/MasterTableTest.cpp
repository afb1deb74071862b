/*
 * Checks how a MasterTable turns CSV text into typed rows, how rows are looked up by one or more
 * fields, and how long they live. A small struct with unusual default values stands in for the
 * game's rows, so that a cell that was read can be told from one that was refused. The last case
 * uses the real character tables for lookups that go by thresholds or through several tables.
 */
#include "game/data/master/CharacterRows.h"
#include "game/data/master/CharacterTables.h"
#include "tests/support/MasterRows.h"

using namespace solvane;

namespace {

NAMED_ENUM(Colour, None, Red, Blue)

struct PaintMasterData {
    // The default is 7 and not 0, so that an empty cell can be told from one read as 0.
    int paint_id = 7;
    std::string name = "none";
    bool wet = false;
    Colour colour = Colour::None;
    float price = 0.5f;
    DateTime soldSince;
    int64_t amount = 0;
    FIELDS(PaintMasterData, paint_id, name, wet, colour, price, soldSince, amount)
};

}

TEST_CASE(
    "table cells are read into struct fields by column name, and invalid cells give the default value") {
    MasterTable<PaintMasterData> paints("PaintMasterA");
    // The header begins with a byte order mark, names two fields twice and has a column that no
    // field reads. Case and underscores don't matter in names, and the first of two matching
    // columns counts, so row 1 has id 1 and not 9. The rows end in three different kinds of line
    // break.
    paints.ConvertMaster("\xef\xbb\xbfPAINTID,paint_id,Name,wet,Colour,price,soldsince,unknown,NAME\r\n"
                         "1,9,  \"a, b\" ,TRUE,Blue, 1.5 ,2024/01/05 9:05:00,x,second\n"
                         ",2, c ,1,2,x,2024-02-30,,\r"
                         "3,,\"d \"\"e\"\"\", True ,7,-2e1,2023-12-31,,\n");
    REQUIRE(paints.data().size() == 3);
    const auto& [a, b, c] = std::tie(paints.data().at(0), paints.data().at(1), paints.data().at(2));
    CHECK(a.paint_id == 1);
    // Spaces outside the quotes are dropped, and the comma inside doesn't split the cell. Without
    // quotes, as in the second row, the spaces belong to the text.
    CHECK(a.name == "a, b");
    CHECK(a.wet);
    CHECK(a.colour == Colour::Blue);
    CHECK(a.price == 1.5f);
    CHECK(a.soldSince == DateTime(2024, 1, 5, 9, 5));
    CHECK(b.paint_id == 7);
    CHECK(b.name == " c ");
    // The cell holds 1, which doesn't count as true.
    CHECK_FALSE(b.wet);
    CHECK(b.colour == Colour::Blue);
    CHECK(b.price == 0.5f);
    // 30 February doesn't exist, so the default date is kept.
    CHECK(b.soldSince == DateTime());
    // Only the outer quotes are removed. The doubled ones inside stay doubled.
    CHECK(c.name == "d \"\"e\"\"");
    CHECK(c.wet);
    // An enum can be given as a number, and a number without a name is kept as it is.
    CHECK(int(c.colour) == 7);
    CHECK(c.soldSince == DateTime(2023, 12, 31));

    CHECK_THROWS(paints.ConvertMaster("paintid,name\n1\n"));
    CHECK_THROWS(paints.ConvertMaster("paintid,name\n1,\"open\n"));
    // Both failed loads left the earlier three rows in place. A header without rows, however, is
    // valid and empties the table.
    CHECK(paints.data().size() == 3);
    paints.ConvertMaster("paintid,name\n");
    CHECK(paints.data().empty());
}

TEST_CASE("pointers to a master table's rows stay valid after the table is loaded again") {
    MasterTable<PaintMasterData> paints("PaintMasterB");
    std::string text = "paintid,name,amount\n";
    // Each id from 0 to 999 occurs three times, 1000 rows apart, so id 5 has the amounts 5, 1005
    // and 2005.
    for (int i = 0; i < 3000; ++i)
        text += fmt::format("{},n{},{}\n", i % 1000, i % 7, i);
    paints.ConvertMaster(text);
    auto kept = paints.First<&PaintMasterData::paint_id>(5);
    CHECK(kept->amount == 5);
    std::vector<int64_t> amounts;
    for (auto row : paints.All<&PaintMasterData::paint_id>(int64_t(5)))
        amounts.push_back(row->amount);
    CHECK(amounts == std::vector<int64_t>{5, 1005, 2005});
    // All given fields must match. 1005 % 7 is 4, while the first row with id 5 has the name "n5".
    CHECK(paints.First<&PaintMasterData::paint_id, &PaintMasterData::name>(5, "n4")->amount == 1005);
    CHECK_FALSE(paints.First<&PaintMasterData::paint_id>(1000));
    // A missing row can be tested like a null pointer. Reading a field through it throws an error
    // that names the row's type.
    CHECK_THROWS_WITH((void)paints.First<&PaintMasterData::paint_id>(1000)->amount,
                      "a row of PaintMasterData was used that is not in the master data");

    auto all = paints.data();
    // Taken before the reload below, to show that the old rows outlive it while new lookups see
    // only the new ones.
    const PaintMasterData& last = all.at(2999);
    paints.ConvertMaster("paintid,name\n5,new\n");
    CHECK(kept->amount == 5);
    CHECK(last.amount == 2999);
    CHECK(all.size() == 3000);
    CHECK(paints.All<&PaintMasterData::paint_id>(5).size() == 1);
    CHECK(paints.First<&PaintMasterData::paint_id>(5)->name == "new");
}

TEST_CASE("levels and ranks are calculated from experience") {
    CharacterTables tables;
    SetMasterRows("StyleLevelMaster", "rarity,level,exp\n1,1,0\n1,3,300\n1,2,100\n2,1,0\n");
    // Experience below the lowest threshold gives level 1, and so does a rarity without any rows.
    CHECK(tables.GetStyleGetLevel(-1, 1) == 1);
    CHECK(tables.GetStyleGetLevel(100, 1) == 2);
    CHECK(tables.GetStyleGetLevel(9999, 1) == 3);
    CHECK(tables.GetStyleGetLevel(9999, 9) == 1);
    SetMasterRows("PlayerRankMaster", "rank,needexperience\n1,0\n2,50\n3,120\n");
    CHECK(tables.GetRankMasterFromExp(119)->rank == 2);
    CHECK(tables.GetRankTotalExp(2) == 50);
    // Rank 3 is the highest, so the result is -1 and not the 120 of its row.
    CHECK(tables.GetRankTotalExp(3) == -1);
    CHECK(tables.GetRankTotalExp(0) == 0);
    SetMasterRows("StyleMaster", "styleid,characterid\n10,201\n");
    SetMasterRows("AnotherCharacterMaster", "anothercharacterid,characterid\n201,1\n");
    SetMasterRows("CharacterMaster", "characterid,name\n1,HARU\n");
    // The style's characterid 201 is looked up in AnotherCharacterMaster, whose row leads to
    // character 1.
    CHECK(tables.GetCharacterMaster(tables.GetStyleMaster(10))->name == "HARU");
    // The text above has no such column, so this is the field's default.
    CHECK(tables.GetStyleMaster(10)->guard_elevation_angle == 360);
    CHECK_FALSE(tables.GetCharacterMaster(tables.GetStyleMaster(11)));
}
