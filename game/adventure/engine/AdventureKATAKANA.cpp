/*
 * Reduces katakana to the vowel that shapes the mouth, using a table that is built on first use.
 * Characters without an entry, such as kanji, hiragana, ッ or small vowels like ァ, give `None`.
 */
#include "game/adventure/engine/AdventureKATAKANA.h"

#include "engine/core/Text.h"

namespace solvane {

static std::unordered_map<char32_t, int> MakeTable() {
    std::unordered_map<char32_t, int> table = {
        {U'ヤ', 0}, {U'ユ', 2}, {U'ヨ', 4}, {U'ワ', 0}, {U'ヲ', 4},
        {U'ン', 5}, {U'ャ', 0}, {U'ュ', 2}, {U'ョ', 4}, {U'ー', AdventureKATAKANA::Long}};
    // Each row lists its characters in the order a, i, u, e, o.
    for (std::u32string_view row : {U"アイウエオ", U"カキクケコ", U"サシスセソ", U"タチツテト", U"ナニヌネノ",
                                    U"ハヒフヘホ", U"マミムメモ", U"ラリルレロ", U"ガギグゲゴ", U"ザジズゼゾ",
                                    U"ダヂヅデド", U"バビブベボ", U"パピプペポ"})
        for (int vowel = 0; vowel < 5; ++vowel)
            table[row[size_t(vowel)]] = vowel;
    return table;
}

int AdventureKATAKANA::GetMouthCord(char32_t character) {
    static const auto moji = MakeTable();
    const auto found = moji.find(character);
    return found == moji.end() ? None : found->second;
}

// The codes `A` to `N` (0 to 5) index `vowels`; `None` and `Long` fall outside and are dropped.
// For example, カード gives 0, 10 and 4, and so becomes アオ.
std::string AdventureKATAKANA::ConverterVowel(std::string_view text) {
    constexpr const char* vowels[] = {"ア", "イ", "ウ", "エ", "オ", "ン"};
    std::string result;
    for (char32_t character : Decode(text))
        if (const int cord = GetMouthCord(character); cord >= A && cord <= N) result += vowels[cord];
    return result;
}

}
