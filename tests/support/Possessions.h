#pragma once

// Lists all the player's data in the game that requests can add or take away.
std::string Possessions();
