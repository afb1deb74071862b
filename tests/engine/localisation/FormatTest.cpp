/*
 * Checks number patterns and the insertion of arguments and variables into a text by comparing
 * whole result strings.
 */
#include "engine/localisation/Format.h"

using namespace engine;

TEST_CASE("FormatNumber formats a number according to the given pattern") {
    struct Case {
        double value;
        const char *pattern, *text;
    };
    // Halves are rounded away from zero (2.5 gives 3), and a value that rounds to zero loses its
    // minus sign. Unlike 0, # leaves out missing digits, so zero gives an empty text.
    for (Case c :
         {Case{1234567, "#,0", "1,234,567"}, Case{-1000, "#,0", "-1,000"}, Case{0, "#,0", "0"},
          Case{1234.5, "#,0.00", "1,234.50"}, Case{1234.5, "#,#.##", "1,234.5"}, Case{0.25, "#,#.##", ".25"},
          Case{0, "#,#.##", ""}, Case{1234.567, "#,0", "1,235"}, Case{2.5, "0", "3"}, Case{-0.4, "0", "0"},
          Case{7, "D2", "07"}, Case{-7, "D2", "-07"}, Case{0.256, "P0", "26%"}, Case{3, "F1", "3.0"},
          Case{12, "第0章", "第12章"}, Case{1234567, "000 000 000 000", "000 001 234 567"},
          Case{1200, "C", "¥1,200"}, Case{600000000000001, "#,0", "600,000,000,000,001"}}) {
        CAPTURE(std::string(c.pattern));
        CHECK(FormatNumber(c.value, c.pattern) == c.text);
    }
}

TEST_CASE("FormatText inserts arguments and variables into a text") {
    TextVariables variables = {{"name", std::string("ハル")}};
    // Doubled braces become single ones, while {2}, which has no argument, and an unclosed brace
    // stay as written.
    CHECK(FormatText("{1:#,0}個の{0} {{x}} {2} {global.name}{name} {", {std::string("剣"), int64_t(1200)},
                     &variables) == "1,200個の剣 {x} {2} ハルハル {");
}
