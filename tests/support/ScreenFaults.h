#pragma once

// Lists what a player would find wrong with the current screen, one line each: texts that are cut, covered or
// hard to read, that overlap others, run out of their box or lie under a phone's notch, and covered buttons.
std::vector<std::string> ScreenFaults();
