/*
 * Checks that texts are looked up by table and key, with missing ones coming back empty, and that
 * numbers and dates take their Japanese form.
 */
#include "game/core/LocalizeManager.h"
#include "tests/support/Game.h"

using namespace solvane;

TEST_CASE("a text can be read from its table, whether or not the table was loaded before") {
    Game game;
    auto texts = LocalizeManager::instance();
    CHECK(texts->GetLocalizedString("Menu", "CLOSE") == "閉じる");
    // The lookup loads the table again by itself, so callers don't have to load it first.
    texts->UnloadStringTable("CharacterName");
    CHECK(texts->GetLocalizedString("CharacterName", "CHARACTERNAME_1") == "ハル");
    // CLOSE is a key of Menu, and a lookup doesn't fall back to other tables.
    CHECK(texts->GetLocalizedString("CharacterName", "CLOSE").empty());
    CHECK(texts->GetLocalizedString("NoSuchTable", "CLOSE").empty());
    CHECK(game.Run(texts->AsyncWaitGetLocalizedString("Menu", "CLOSE")) == "閉じる");
}

TEST_CASE("numbers and dates are formatted the Japanese way") {
    Game game;
    auto texts = LocalizeManager::instance();
    // INT64_MIN has no positive counterpart in 64 bits, so grouping its digits can't begin by
    // negating it.
    const std::pair<int64_t, const char*> integers[] = {
        {0, "0"},          {999, "999"},           {-999, "-999"},
        {-1000, "-1,000"}, {1234567, "1,234,567"}, {INT64_MIN, "-9,223,372,036,854,775,808"}};
    for (auto& [value, text] : integers)
        CHECK(texts->ToStringInteger(value) == text);
    CHECK(texts->ToStringFloat(1234.5) == "1,234.50");
    // With false, zeros at both ends are dropped, but a plain 0 keeps its digit.
    CHECK(texts->ToStringFloat(1234.5, 2, false) == "1,234.5");
    CHECK(texts->ToStringFloat(0.25, 2, false) == ".25");
    CHECK(texts->ToStringFloat(0, 2, false) == "0");
    CHECK(texts->ToStringFloat(1234.567, 0) == "1,235");
    DateTime time(2024, 1, 5, 9, 5, 7);
    using Style = LocalizeManager::DateTimeStyle;
    CHECK(texts->ToStringDateTime(time) == "2024/01/05 9:05");
    CHECK(texts->ToStringDateTime(time, Style::Long, Style::Long) == "2024年1月5日 9:05:07");
}
