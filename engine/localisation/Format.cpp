/*
 * Fills the placeholders of a text and formats numbers by pattern. FormatText copies the text
 * piece by piece, looks up the argument of each placeholder and has ArgumentText write it.
 * FormatNumber turns short forms such as "N2" into patterns of 0 and # where it can, and Custom
 * lays out the digits that Fixed has rounded. The functions keep no state between calls.
 */
#include "engine/localisation/Format.h"

#include "engine/core/Numbers.h"

#include <cmath>

namespace engine {
namespace {

// Works from the right: "1234567" becomes "1234,567", then "1,234,567". The index is signed so
// that the loop also ends for fewer than three digits.
std::string Grouped(std::string digits) {
    for (int at = int(digits.size()) - 3; at > 0; at -= 3)
        digits.insert(size_t(at), ",");
    return digits;
}

// Formats `value`, which must not be negative, with exactly `decimals` decimals.
std::string Fixed(double value, int decimals) {
    double scale = std::pow(10.0, decimals), scaled = value * scale;
    if (scaled != std::floor(scaled)) value = std::round(scaled * (1 + 1e-15)) / scale;
    return fmt::format("{:.{}f}", value, decimals);
}

std::string Custom(double value, std::string_view pattern) {
    size_t begin = pattern.find_first_of("0#");
    if (begin == std::string_view::npos) return std::string(pattern);
    size_t end = pattern.find_last_of("0#") + 1;
    std::string_view core = pattern.substr(begin, end - begin);
    size_t dot = core.find('.');
    std::string_view whole = core.substr(0, dot),
                     part = dot == std::string_view::npos ? "" : core.substr(dot + 1);
    bool percent = pattern.find('%') != std::string_view::npos;
    // Drops the sign, which is put back at the end, and scales percentages before rounding: 0.256
    // with "0%" gives "26%".
    std::string digits = Fixed(std::abs(value) * (percent ? 100 : 1), int(part.size()));
    size_t point = digits.find('.');
    std::string left = digits.substr(0, point),
                right = point == std::string::npos ? "" : digits.substr(point + 1);
    // Decimals beyond the zeros in the pattern are optional: "0.0#" writes 1.5 as "1.5" and 1.25
    // as "1.25".
    size_t least = size_t(std::ranges::count(part, '0'));
    while (right.size() > least && right.back() == '0')
        right.pop_back();
    size_t leastWhole = size_t(std::ranges::count(whole, '0'));
    if (left == "0" && leastWhole == 0) left.clear();
    if (left.size() < leastWhole) left.insert(0, leastWhole - left.size(), '0');
    // Must follow the padding, so that added zeros are grouped too: "0,000" writes 5 as "0,005".
    if (whole.find(',') != std::string_view::npos) left = Grouped(left);
    // Insert the characters between the pattern's placeholders: with "000-0000", 1234567 becomes "123-4567".
    for (size_t i = whole.size(), at = left.size(); i-- > 0;)
        if (whole[i] == '0' || whole[i] == '#')
            at -= at > 0;
        else if (whole[i] != ',')
            left.insert(at, 1, whole[i]);
    std::string text = left + (right.empty() ? "" : "." + right);
    // A value that rounds to zero gets no minus sign: -0.004 with "0.00" gives "0.00". Otherwise
    // the sign goes before the prefix, as in "-¥5".
    bool nothing = text.find_first_of("123456789") == std::string::npos;
    return std::string(value < 0 && !nothing ? "-" : "") + std::string(pattern.substr(0, begin)) + text +
           std::string(pattern.substr(end));
}

std::string ArgumentText(const TextArgument& argument, std::string_view pattern) {
    if (auto* text = std::get_if<std::string>(&argument)) return *text;
    auto* whole = std::get_if<int64_t>(&argument);
    if (pattern.empty()) return whole ? std::to_string(*whole) : ToText(std::get<double>(argument));
    return FormatNumber(whole ? double(*whole) : std::get<double>(argument), pattern);
}

}

std::string FormatNumber(double value, std::string_view pattern) {
    if (pattern.empty()) return ToText(value);
    // Stays -1 if the pattern is a single letter, so that "N" gets the usual two decimals while
    // "N0" gets none.
    int64_t digits = -1;
    bool standard =
        isalpha(pattern.front()) && (pattern.size() == 1 || ReadNumber(pattern.substr(1), digits));
    if (!standard || digits > 30) return Custom(value, pattern);
    int count = int(digits);
    std::string sign = value < 0 ? "-" : "";
    auto withDecimals = [&](std::string whole, int usual) {
        size_t decimals = size_t(count < 0 ? usual : count);
        return decimals ? whole + '.' + std::string(decimals, '0') : whole;
    };
    switch (toupper(pattern.front())) {
    case 'D':
        // Cuts off decimals and pads the digits without counting the sign: -5 with "D3" gives
        // "-005".
        return sign + fmt::format("{:0{}d}", int64_t(std::abs(value)), std::max(count, 1));
    case 'C':
        return Custom(value, withDecimals("¥#,0", 0));
    case 'F':
        return Custom(value, withDecimals("0", 2));
    case 'N':
        return Custom(value, withDecimals("#,0", 2));
    case 'P':
        return Custom(value, withDecimals("0", 2) + '%');
    case 'X':
        return fmt::format("{:0{}X}", int64_t(value), std::max(count, 1));
    default:
        return ToText(value);
    }
}

std::string FormatText(std::string_view text, const TextArguments& arguments,
                       const TextVariables* variables) {
    std::string result;
    while (!text.empty()) {
        size_t next = text.find_first_of("{}");
        result += text.substr(0, next);
        if (next == std::string_view::npos) break;
        text.remove_prefix(next);
        if (text.size() > 1 && text[1] == text[0]) {
            result += text[0];
            text.remove_prefix(2);
            continue;
        }
        // A closing brace on its own, or an opening one that is never closed, is copied as it is.
        size_t close = text[0] == '{' ? text.find('}') : std::string_view::npos;
        if (close == std::string_view::npos) {
            result += text[0];
            text.remove_prefix(1);
            continue;
        }
        std::string_view place = text.substr(1, close - 1);
        std::string_view name = place.substr(0, place.find(':'));
        std::string_view pattern = name.size() < place.size() ? place.substr(name.size() + 1) : "";
        int64_t index = -1;
        const TextArgument* argument = nullptr;
        if (ReadNumber(name, index)) {
            if (index >= 0 && index < int64_t(arguments.All().size()))
                argument = &arguments.All()[size_t(index)];
        } else if (auto named = arguments.Named().find(name); named != arguments.Named().end()) {
            argument = &named->second;
        } else if (variables) {
            // Variables come last, so a named argument hides a variable of the same name. The
            // prefix "global." is optional.
            if (auto at = variables->find(name.starts_with("global.") ? name.substr(7) : name);
                at != variables->end())
                argument = &at->second;
        }
        // An unknown placeholder stays in the result with its braces. Inserted text isn't searched
        // for placeholders, as the loop scans just the rest of `text`.
        result += argument ? ArgumentText(*argument, pattern) : std::string(text.substr(0, close + 1));
        text.remove_prefix(close + 1);
    }
    return result;
}

}
