#pragma once

namespace solvane {

struct DailyQuestGroupMasterData;

// How often the player can still play a group of daily quests today.
struct DailyQuestTries {
    // How many fights can be skipped at once.
    static constexpr int MAX_SKIP_COUNT = 10;

    DailyQuestTries() = default;
    explicit DailyQuestTries(const DailyQuestGroupMasterData& group);

    // If false, the player can play the quests any number of times, and the numbers below stay 0.
    bool is_limited = false;
    int remaining = 0;
    // `on_sale` is the number of tries that the player may still buy today. `buyable` is how many of them can
    // be bought now: `remaining` may not exceed the group's `maxClearCount`.
    int on_sale = 0, buyable = 0;

    bool IsPlayable() const { return !is_limited || remaining > 0; }
    int Skippable() const { return is_limited ? std::min(remaining, MAX_SKIP_COUNT) : MAX_SKIP_COUNT; }
};

}
