#pragma once

namespace engine {

using TextArgument = std::variant<std::string, int64_t, double>;

using TextVariables = std::map<std::string, TextArgument, std::less<>>;

// What callers hand over: texts and numbers of any kind, in order or by name.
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

// Number patterns as in "#,0.00" (0 for digits that always show, # for others, a comma for groups of three)
// or the short forms C, D2, F1, N0, P0 and X. Ties round away from zero.
std::string FormatNumber(double value, std::string_view pattern);

// Puts the arguments in the places {0}, {1:#,0} … of the text, and variables in places like {global.name}; a
// doubled brace is a brace. What names nothing stays as it stands.
std::string FormatText(std::string_view text, const TextArguments& arguments,
                       const TextVariables* variables = nullptr);

}
