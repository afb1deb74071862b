/*
 * Feeds extreme numbers and impossible dates to the engine's value functions, and checks that the
 * results stay in range. LimitNumbers finds the numbers through the type information of a record,
 * including those inside vectors, maps and optionals.
 */
#include "engine/core/DateTime.h"
#include "engine/core/Values.h"

using namespace engine;

namespace {

struct Price {
    int count = 0;
    int64_t date = 0;
    int8_t grade = 0;
    FIELDS(Price, count, date, grade)
};
struct Shop {
    std::vector<Price> prices;
    std::map<int, int> stock;
    std::optional<int> rest;
    FIELDS(Shop, prices, stock, rest)
};

}

TEST_CASE("LimitNumbers reduces a record's large numbers, so that adding two numbers can't overflow") {
    constexpr int most = std::numeric_limits<int>::max(), least = std::numeric_limits<int>::min();
    constexpr int64_t last = std::numeric_limits<int64_t>::max();
    Shop shop = {{{most, last, 127}, {least, -last, -127}, {5, 6, 7}}, {{1, most}, {2, 3}}, most};
    LimitNumbers(TypeInfoOf<Shop>::type, &shop);
    for (const Price& price : shop.prices)
        for (const Price& other : shop.prices) {
            // Adds in 64 bits, so that the check itself can't overflow.
            CHECK(std::abs(int64_t(price.count) + other.count) <= most);
            // No wider type is used here, so both dates are halved before they are added.
            CHECK(std::abs(price.date / 2 + other.date / 2) <= last / 2);
        }
    // The 8-bit number keeps even its highest value, unlike the larger types.
    CHECK(shop.prices[0].grade == 127);
    CHECK(shop.prices[2].count == 5);
    CHECK(shop.prices[2].date == 6);
    CHECK(shop.stock[1] == most / 2);
    CHECK(shop.stock[2] == 3);
    CHECK(shop.rest == most / 2);
}

TEST_CASE("a time after the last possible date is shown as 9999/12/31") {
    // Half of the highest value leaves room for the added hours.
    const DateTime last = DateTime::FromUnixMilliseconds(std::numeric_limits<int64_t>::max() / 2);
    CHECK(last.AddHours(9).Format("yyyy/MM/dd") == "9999/12/31");
}

TEST_CASE("the date parser refuses impossible dates, including dates whose numbers are too large") {
    struct Row {
        const char* text;
        bool is_date;
    };
    // Several rows would look valid if their numbers were cut to 8 or 16 bits: 257 would become 1,
    // 260 would become 4, and 67562 would become 2026.
    for (const Row& row : {Row{"2028-02-29", true},
                           {"2027-02-29", false},
                           {"2026-04-257", false},
                           {"2026-260-01", false},
                           {"9999-12-31", true},
                           {"67562-04-01", false},
                           {"2026-04-01 256:00", false}}) {
        CAPTURE(row.text);
        DateTime date;
        CHECK(ReadText(row.text, date) == row.is_date);
    }
}
