#pragma once

#include "game/data/MasterTable.h"

// Gives a table these rows for the rest of a test: a header and lines as in its file.
inline void SetMasterRows(std::string_view table, std::string_view text) {
    auto* found = solvane::ConvertMasterData::Find(table);
    if (!found) throw engine::Error("there is no master table {}", table);
    found->ConvertMaster(text);
}
