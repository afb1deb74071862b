#pragma once

// All that replies bring and requests cost, as the game knows it.
std::string Possessions();
