/*
 * Cuts a line at its commas without copying any text, so the cells are valid only as long as the
 * line's memory. A cell that opens with a quote is extended from comma to comma until it ends with
 * one.
 */
#include "engine/files/Csv.h"

#include "engine/core/Error.h"

namespace engine {
namespace {

constexpr std::string_view wideSpace = "\u3000";

std::string_view WithoutLeadingSpace(std::string_view text) {
    for (;;) {
        // The range from tab to carriage return also covers line feed, vertical tab and form feed.
        if (!text.empty() && (text[0] == ' ' || (text[0] >= '\t' && text[0] <= '\r')))
            text.remove_prefix(1);
        else if (text.starts_with(wideSpace))
            text.remove_prefix(wideSpace.size());
        else
            return text;
    }
}

std::string_view WithoutTrailingSpace(std::string_view text) {
    for (;;) {
        if (!text.empty() && (text.back() == ' ' || (text.back() >= '\t' && text.back() <= '\r')))
            text.remove_suffix(1);
        else if (text.ends_with(wideSpace))
            text.remove_suffix(wideSpace.size());
        else
            return text;
    }
}

}

void SplitCsvLine(std::string_view line, std::vector<std::string_view>& cells) {
    cells.clear();
    bool quotes = line.find('"') != std::string_view::npos;
    for (size_t begin = 0;;) {
        size_t comma = std::min(line.find(',', begin), line.size());
        std::string_view cell = line.substr(begin, comma - begin);
        if (quotes) {
            std::string_view opened = WithoutLeadingSpace(cell);
            if (opened.starts_with('"')) {
                size_t open = size_t(opened.data() - line.data());
                std::string_view closed = WithoutTrailingSpace(opened);
                // A lone quote must not count as both the opening and the closing one. In "a,b",c
                // the first piece is "a, so the search moves on to the next comma and finds "a,b".
                while (closed.size() < 2 || closed.back() != '"') {
                    if (comma == line.size())
                        throw Error("a quoted cell never closes: {}", line.substr(open));
                    comma = std::min(line.find(',', comma + 1), line.size());
                    closed = WithoutTrailingSpace(line.substr(open, comma - open));
                }
                cell = closed.substr(1, closed.size() - 2);
            }
        }
        cells.push_back(cell);
        // The check comes after the push, so an empty line gives one empty cell, and "a," gives
        // two.
        if (comma == line.size()) return;
        begin = comma + 1;
    }
}

}
