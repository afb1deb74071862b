#pragma once

#include "engine/files/Csv.h"
#include "engine/files/DataFolder.h"
#include "engine/files/Json.h"
#include "engine/files/Settings.h"
#include "tests/support/MasterRows.h"

// The text of a master table's file in content/master.
std::string MasterFile(const std::string& table);

// Fills master tables with the rows in content/master, for the rest of a test. Moves the dates of events
// close to the date in the game, or close to the computer's date if the game has no date yet.
void UseMasterContent(std::initializer_list<const char*> tables);
// Like UseMasterContent, but fills all master tables, for tests that go through the whole game.
void UseAllMasterContent();

// The cells of a column such as "StyleMaster.styleId", or the keys of a string table such as
// "texts/StyleName".
std::vector<std::string> MasterColumn(const std::string& place);

// Each line of `references` names columns. Checks that each value of the line's first column is also in one
// of its other columns. Empty cells and 0 refer to nothing.
//
//     CheckMasterReferences({{"StyleMaster.characterId", "AnotherCharacterMaster.anotherCharacterId"},
//                            {"StyleMaster.name", "texts/StyleName"}});
void CheckMasterReferences(const std::vector<std::vector<std::string>>& references);
