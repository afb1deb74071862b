#pragma once

#include "game/devtools/debug_menu/Item.h"

namespace solvane::debug_menu::command {

// The words behind a command's name. One that is no number where a number is wanted ends the command.
class Arguments {
public:
    explicit Arguments(std::vector<std::string> words) : words_(std::move(words)) {}

    size_t size() const { return words_.size(); }
    bool empty() const { return words_.empty(); }
    const std::string& Text(size_t index) const { return words_.at(index); }
    int Int(size_t index) const;
    double Decimal(size_t index) const;
    // Any number but 0.
    bool Flag(size_t index) const { return Int(index) != 0; }
    bool Flag(size_t index, bool otherwise) const { return index < size() ? Flag(index) : otherwise; }

private:
    std::vector<std::string> words_;
};

// What a developer can type into the console. A command stands beside its code:
//
//     const DebugCommand playerDead("PlayerDead", "None", "", [](const Arguments&, Completion complete) { …
//     });
class DebugCommand {
public:
    // Told whether it succeeded. Some commands say nothing.
    using Completion = Callback<bool>;
    using Enter = void (*)(const Arguments& arg, const Completion& complete);

    // Most have no short name of their own, which is "None" then.
    DebugCommand(const char* name, const char* short_name, const char* usage, Enter enter);

    const char* const name;
    const char* const short_name;
    // What its arguments are.
    const char* const usage;
    const Enter enter;

    // By its name, or by its short name in any case of letters; null when there is none.
    static const DebugCommand* Find(std::string_view word);
    // By their names.
    static const std::vector<const DebugCommand*>& All();
};

}
