#pragma once

#include "game/data/MasterTable.h"

// Gives a table these rows for the rest of a test: a header and lines as in its file.
void SetMasterRows(std::string_view table, std::string_view text);
