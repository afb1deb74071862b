#pragma once

namespace solvane {

// The shapes of the mouth for katakana texts.
namespace AdventureKATAKANA {

enum MouthCord { None = -1, A, I, U, E, O, N, Long = 10 };
// Returns the shape of the mouth (`MouthCord`) with which this katakana is spoken.
int GetMouthCord(char32_t character);
// Reduces a text to its vowels and ン.
std::string ConverterVowel(std::string_view text);

}

}
