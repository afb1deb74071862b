#pragma once

#include "game/devtools/debug_menu/Item.h"

namespace solvane::debug_menu::command {

// The arguments that were typed after a command's name. Int and Decimal throw if the argument isn't a number,
// which ends the command.
class Arguments {
public:
    explicit Arguments(std::vector<std::string> words) : words_(std::move(words)) {}

    size_t size() const { return words_.size(); }
    bool empty() const { return words_.empty(); }
    const std::string& Text(size_t index) const { return words_.at(index); }
    int Int(size_t index) const;
    double Decimal(size_t index) const;
    bool Flag(size_t index) const { return Int(index) != 0; }
    bool Flag(size_t index, bool otherwise) const { return index < size() ? Flag(index) : otherwise; }

private:
    std::vector<std::string> words_;
};

// A command of the developers' console. To add a command, define a constant:
//
//     const DebugCommand playerDead("PlayerDead", "None", "",
//                                   [](const Arguments&, const Completion& complete) { … });
class DebugCommand {
public:
    // Called with true if the command succeeded. Some commands never call it.
    using Completion = Callback<bool>;
    using Enter = void (*)(const Arguments& arg, const Completion& complete);

    // `short_name` is "None" for commands without a short name.
    DebugCommand(const char* name, const char* short_name, const char* usage, Enter enter);

    const char* const name;
    const char* const short_name;
    // The arguments, as the list of commands shows them.
    const char* const usage;
    const Enter enter;

    // Finds a command by its name or short name. Case is ignored only for the short name. Null if not found.
    static const DebugCommand* Find(std::string_view word);
    // Sorted by name.
    static const std::vector<const DebugCommand*>& All();
};

}
