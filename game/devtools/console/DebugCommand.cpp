/*
 * Parses the words given to a console command, and keeps the list in which DebugCommand objects
 * enter themselves and Find looks them up.
 */
#include "game/devtools/console/DebugCommand.h"

#include "engine/core/Numbers.h"

namespace solvane::debug_menu::command {

int Arguments::Int(size_t index) const {
    int number = 0;
    if (!ReadNumber(Text(index), number)) throw Error("{} is no whole number", Text(index));
    return number;
}

double Arguments::Decimal(size_t index) const {
    double number = 0;
    if (!ReadNumber(Text(index), number)) throw Error("{} is no number", Text(index));
    return number;
}

static std::vector<const DebugCommand*>& Commands() {
    // Built on first use, so commands defined in other files can register in whatever order static
    // initialization runs.
    static std::vector<const DebugCommand*> commands;
    return commands;
}

DebugCommand::DebugCommand(const char* name, const char* short_name, const char* usage, Enter enter)
    : name(name), short_name(short_name), usage(usage), enter(enter) {
    auto& all = Commands();
    all.insert(std::ranges::upper_bound(all, std::string_view(name), {}, &DebugCommand::name), this);
}

const std::vector<const DebugCommand*>& DebugCommand::All() { return Commands(); }

const DebugCommand* DebugCommand::Find(std::string_view word) {
    const auto& all = Commands();
    const auto is_alike = [](char a, char b) { return tolower(a) == tolower(b); };
    // A full name must match exactly, a short name in upper or lower case: DPS finds DPSCheck
    // through its short name dps, but dpscheck doesn't. The first match in name order wins.
    const auto found = std::ranges::find_if(all, [&](const DebugCommand* command) {
        return command->name == word ||
               std::ranges::equal(std::string_view(command->short_name), word, is_alike);
    });
    return found == all.end() ? nullptr : *found;
}

}
