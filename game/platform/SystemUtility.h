#pragma once

namespace solvane {

// Conversions of texts and bits, the game's version, and settings that take effect at once.
namespace SystemUtility {

std::string GetDataSizeString(int64_t bytes);
std::vector<std::string> ParserCSV(std::string_view line);
// Converts ASCII characters, including spaces, to their full-width forms.
std::string ConvertToFullWidth(std::string_view inputText);
// Element n of the bit array is bit n % 8 of byte n / 8.
std::vector<bool> BytesToBitArray(const std::vector<uint8_t>& bytes);
std::vector<uint8_t> BitArrayToBytes(const std::vector<bool>& in_bit_array);
// The first two parts of the version as one number: 1002 for version 1.2.3.
int GetAppVersion();

// Apply settings that the player has chosen.
void SetQuality(int in_level);
void SetSystemNotice(bool is_active, const std::string& in_lang);

}

}
