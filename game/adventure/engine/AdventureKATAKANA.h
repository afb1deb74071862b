#pragma once

namespace solvane {

// How the mouth forms what a katakana text says.
namespace AdventureKATAKANA {

enum MouthCord { None = -1, A, I, U, E, O, N, Long = 10 };
// Of one character.
int GetMouthCord(char32_t character);
// Only the vowels, and ン.
std::string ConverterVowel(std::string_view text);

}

}
