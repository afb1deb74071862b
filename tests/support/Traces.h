#pragma once

// Counts what a battle could leave behind: objects, assets, sounds and waiting coroutines.
struct Traces {
    Traces();

    // Lists what has increased since `before`, in lines such as "left behind: 2 × asset Sound/battle".
    std::vector<std::string> MoreThan(const Traces& before) const;

private:
    std::map<std::string, int> counts;
};
