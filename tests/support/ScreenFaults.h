#pragma once

// What a player would find wrong with the picture of now, one line each: texts that are cut, that overlap
// others or run out of their box, and what lies under a phone's notch.
std::vector<std::string> ScreenFaults();
