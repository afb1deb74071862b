#pragma once

namespace solvane {

struct DailyQuestGroupMasterData;

// How often the player can still play a group of daily quests today.
struct DailyQuestTries {
    // At once, however many there are.
    static constexpr int MAX_SKIP_COUNT = 10;

    DailyQuestTries() = default;
    explicit DailyQuestTries(const DailyQuestGroupMasterData& group);

    // Without a limit there is nothing to count.
    bool is_limited = false;
    int remaining = 0;
    // How many more he can buy today, and how many of them now: nobody has more than in the morning.
    int on_sale = 0, buyable = 0;

    bool IsPlayable() const { return !is_limited || remaining > 0; }
    int Skippable() const { return is_limited ? std::min(remaining, MAX_SKIP_COUNT) : MAX_SKIP_COUNT; }
};

}
