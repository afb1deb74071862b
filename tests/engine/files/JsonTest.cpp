/*
 * Converts records to JSON and back, then feeds the reader values of the wrong type, misspelt
 * names and damaged text. Item has a field of almost every kind the reader handles, and its
 * defaults show when a value was ignored. Wrong values are skipped silently unless a JsonCheck
 * exists, which has them logged, while malformed text throws an Error.
 */
#include "engine/files/Json.h"
#include "engine/core/Error.h"
#include "engine/core/Random.h"
#include "engine/files/JsonCheck.h"

using namespace engine;

namespace {

// Written to JSON as a number, so Shield becomes 2, but read from a name such as "Sword" as well.
NAMED_ENUM(Kind, None, Sword, Shield)

struct Price {
    int coins = 1;
    FIELDS(Price, coins)
};

struct Named {
    std::string name = "nobody";
    FIELDS(Named, name)
};

struct Item : Named {
    int64_t id = 0;
    uint8_t level = 5;
    float weight = 0.5f;
    // `new` is a C++ keyword. The underscore at the end is left out in JSON, where the field is
    // called "new".
    bool new_ = false;
    Kind kind = Kind::None;
    Price price;
    std::vector<Price> offers = {Price()};
    std::map<int, std::string> notes;
    std::optional<Price> discount;
    // An Item can't contain another Item directly, and the null default ends the nesting.
    std::shared_ptr<Item> inner;
    DERIVED_FIELDS(Item, Named, id, level, weight, new_, kind, price, offers, notes, discount, inner)
};

}

TEST_CASE("a record is unchanged after conversion to JSON and back") {
    Item item;
    item.name = "剣 \"\\\n";
    // This is 2^53 + 1, which a double can't hold: going through one would change the last digit.
    item.id = 9007199254740993;
    // Must be written as 0.1, not with the extra digits that appear when the float is widened to a
    // double.
    item.weight = 0.1f;
    item.new_ = true;
    item.kind = Kind::Shield;
    item.offers = {{2}, {3}};
    item.notes = {{-7, "x"}, {12, ""}};
    item.discount = Price{4};
    item.inner = std::make_shared<Item>();
    std::string json = ToJson(item);
    CHECK(json.find(R"("id":9007199254740993,"level":5,"weight":0.1,"new":true,"kind":2)") !=
          std::string::npos);
    CHECK(ToJson(FromJson<Item>(json)) == json);
    CHECK(FromJson<Item>(R"({"name": "a\ud83d\ude00\/b"})").name == "a😀/b");
    CHECK(FromJson<Item>(R"({"notes": {"\u0031": "x\ty"}})").notes.at(1) == "x\ty");
}

TEST_CASE(
    "a JSON value of the wrong type is converted to the field's type, or ignored if that is impossible") {
    // 256 doesn't fit in a uint8_t, so level keeps its 5, while "12" can be read as a number.
    // "notes" comes after the nested unknown field to show that the reader skips exactly that
    // field and goes on.
    Item item =
        FromJson<Item>(R"({"level": 256, "id": "12", "name": 3, "weight": "heavy", "new": 1, "kind": "Sword",
        "price": [1, {"coins": 9}], "offers": {"coins": 2}, "discount": null, "inner": {"price": {"coins": 8.0}},
        "unknown": {"level": 1, "deep": [[{"id": 1}]]}, "notes": {"1": "one"}})");
    CHECK(item.level == 5);
    CHECK(item.id == 12);
    CHECK(item.name == "3");
    CHECK(item.weight == 0.5f);
    CHECK(item.new_);
    CHECK(item.kind == Kind::Sword);
    CHECK(item.price.coins == 1);
    CHECK(item.offers.size() == 1);
    CHECK_FALSE(item.discount);
    CHECK(item.inner->price.coins == 8);
    CHECK(item.notes.at(1) == "one");
}

TEST_CASE("misspelt names and values in content files are reported once each") {
    constexpr auto text =
        R"({"nmae": "", "kind": "Swrod", "level": 256, "price": [1], "name": "x", "weight": 2,
        "offers": [{"coin": 1}, {"coin": 2}, {"coins": "many"}], "discount": null, "notes": {"1": "one"}})";
    // The first reading happens before the JsonCheck exists and must log nothing, though the text
    // is the same.
    const LoggedErrors errors;
    FromJson<Item>(text);
    CHECK(errors.texts.empty());
    const JsonCheck check("shop");
    FromJson<Item>(text);
    // "coin" occurs in two offers but is reported once. The whole number 2 for a float and null
    // for an optional are valid and not reported.
    CHECK(errors.texts == std::vector<std::string>{
                              "shop: Item has no field nmae", "shop: kind of Item can't be \"Swrod\"",
                              "shop: level of Item can't be \"256\"", "shop: price of Item can't be \"[…]\"",
                              "shop: Price has no field coin", "shop: coins of Price can't be \"many\""});
}

TEST_CASE("malformed JSON throws an Error and never crashes the reader") {
    CHECK_THROWS_WITH_AS(FromJson<Item>(R"({"id": 1)"),
                         "JSON breaks at byte 8 of 8: Missing a comma or '}' after an object member.", Error);
    // Without a limit on nesting, a recursive reader would run out of stack here.
    CHECK_THROWS_AS(FromJson<Item>(std::string(400000, '[')), Error);
    CHECK_THROWS_AS(FromJson<Item>("{\"name\": \"\xff\"}"), Error);

    Item item;
    item.inner = std::make_shared<Item>();
    const std::string json = ToJson(item);
    for (int round = 0; round < 5000; ++round) {
        std::string text = json;
        // Makes one to four changes, since the loop includes 0. The literal has 18 characters, so
        // index 18 picks its terminating zero byte.
        for (int change = Random::Below(4); change >= 0; --change)
            text[size_t(Random::Below(int(text.size())))] = "{}[],:\"0-9e.ntf\\u\x80"[Random::Below(19)];
        try {
            // The length may be anything from 0 to the full size. An Error is an accepted outcome,
            // but another kind of exception fails the test.
            FromJson<Item>(text.substr(0, size_t(Random::Below(int(text.size()) + 1))));
        } catch (const Error&) {
        }
    }
}
