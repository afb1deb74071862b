#pragma once

// Lists everything that the game's requests can add or take away, as the game knows it.
std::string Possessions();
