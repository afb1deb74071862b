#pragma once

#include "engine/files/Csv.h"
#include "engine/files/DataFolder.h"
#include "engine/files/Json.h"
#include "engine/files/Settings.h"
#include "tests/support/MasterRows.h"

// The master rows that come with the build, as they stand in content/master.
std::string MasterFile(const std::string& table);

// Gives tables the rows that come with the build, for the rest of a test: as a server has them whose first
// day is the game's day, or today while the game has none.
void UseMasterContent(std::initializer_list<const char*> tables);
// All of them, for whoever goes through the whole game.
void UseAllMasterContent();

// The cells of "StyleMaster.styleId", or the keys of a string table, "texts/StyleName".
std::vector<std::string> MasterColumn(const std::string& place);

// Whatever the first place names must stand in one of the others; empty cells and 0 name nothing.
//
//     CheckMasterReferences({{"StyleMaster.characterId", "AnotherCharacterMaster.anotherCharacterId"},
//                            {"StyleMaster.name", "texts/StyleName"}});
void CheckMasterReferences(const std::vector<std::vector<std::string>>& references);
