/*
 * Starts an opening message event with three groups of texts and samples the banner while the game
 * plays. The groups must appear in order, the empty one must be skipped, and the end callback must
 * run once per start, even if the banner disappears early.
 */
#include "game/battle/ui/OpeningMessageEvent.h"
#include "game/battle/ui/OpeningMessageUI.h"
#include "tests/support/FieldGame.h"

using namespace solvane;

TEST_CASE("the messages about buffs at the start of a battle are shown one after the other") {
    FieldGame game;
    int ends = 0;
    const auto begin = [&] {
        game.events.CreateEvent<OpeningMessageEvent>(EventData())
            ->Start({{1, {"攻撃力アップ", "防御力アップ"}}, {2, {}}, {3, {"会心率アップ"}}}, [&] { ++ends; });
    };
    begin();
    std::vector<std::string> said;
    const auto listen = [&] {
        const auto* banner = Game::Find<OpeningMessageUI>();
        // The same banner is sampled many times, so a text is recorded only when it differs from
        // the last one.
        if (banner && (said.empty() || said.back() != banner->text_label->text))
            said.push_back(banner->text_label->text);
        return !game.events.CheckEvent();
    };
    CHECK(game.PlayUntil(listen));
    std::erase(said, "");
    CHECK(said == std::vector<std::string>{"攻撃力アップ\n\r防御力アップ", "会心率アップ"});
    CHECK(ends == 1);
    CHECK_FALSE(Game::Find<OpeningMessageUI>());

    begin();
    REQUIRE(game.PlayUntil([] { return Game::Find<OpeningMessageUI>(); }));
    SceneObject::Remove(&Game::Find<OpeningMessageUI>()->object());
    CHECK(game.PlayUntil([&] { return !game.events.CheckEvent(); }, 3));
    CHECK(ends == 2);
}
