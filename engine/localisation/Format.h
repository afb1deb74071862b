#pragma once

namespace engine {

using TextArgument = std::variant<std::string, int64_t, double>;

using TextVariables = std::map<std::string, TextArgument, std::less<>>;

// The arguments for FormatText: texts and numbers, by position or by name.
class TextArguments {
public:
    TextArguments() = default;
    TextArguments(std::initializer_list<TextArgument> arguments) : all_(arguments) {}
    explicit TextArguments(std::vector<TextArgument> arguments) : all_(std::move(arguments)) {}
    explicit TextArguments(TextVariables named) : named_(std::move(named)) {}
    const std::vector<TextArgument>& All() const { return all_; }
    const TextVariables& Named() const { return named_; }

private:
    std::vector<TextArgument> all_;
    TextVariables named_;
};

// Formats a number by a pattern such as "#,0.00" (0 for digits that are always shown, # for others, a comma
// for groups of three), or by a short form such as "D2" (at least two digits) or "P1" (percentage with one
// decimal). Ties round away from zero.
std::string FormatNumber(double value, std::string_view pattern);

// Replaces {0}, {1:#,0} … by the arguments, and {global.name} and the like by variables. "{{" and "}}" stand
// for single braces. Placeholders without a value stay as they are.
std::string FormatText(std::string_view text, const TextArguments& arguments,
                       const TextVariables* variables = nullptr);

}
