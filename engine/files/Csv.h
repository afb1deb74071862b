#pragma once

namespace engine {

// Splits a line into cells, which are views into the line. A cell in double quotes may hold commas; white
// space around the quotes is dropped, and quotes within the cell stay as they are. Throws when a quoted cell
// never closes.
void SplitCsvLine(std::string_view line, std::vector<std::string_view>& cells);

}
