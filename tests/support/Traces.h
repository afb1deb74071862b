#pragma once

// Everything that a fight or a battle could leave behind, and how much there is of it now.
struct Traces {
    Traces();

    // In lines such as "left behind: 2 × asset Sound/battle".
    std::vector<std::string> MoreThan(const Traces& before) const;

private:
    std::map<std::string, int> counts;
};
