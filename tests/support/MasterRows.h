#pragma once

#include "game/data/MasterTable.h"

// Replaces a master table's rows for the rest of a test. `text` is a header and rows, as in the table's file.
void SetMasterRows(std::string_view table, std::string_view text);
