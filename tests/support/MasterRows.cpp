/*
 * Finds a master table by name and has it convert the text; an unknown name throws.
 */
#include "tests/support/MasterRows.h"

void SetMasterRows(std::string_view table, std::string_view text) {
    auto* found = solvane::ConvertMasterData::Find(table);
    if (!found) throw engine::Error("there is no master table {}", table);
    found->ConvertMaster(text);
}
