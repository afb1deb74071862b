/*
 * Converts between UTF-8 and code points, and measures, cuts, checks, hashes and splits text.
 * Decode, FindBroken, Length and Cut all read through NextCharacter, so they agree on where a
 * character ends and on what is invalid.
 */
#include "engine/core/Text.h"

namespace engine {

// Takes one character off the front of a text that must not be empty. Invalid input uses up at
// least one byte too, so the loops that call this come to an end.
static char32_t NextCharacter(std::string_view& utf8) {
    auto first = uint8_t(utf8.front());
    int more = first < 0x80                    ? 0
               : first >= 0xc2 && first < 0xe0 ? 1
               : (first & 0xf0) == 0xe0        ? 2
               : first >= 0xf0 && first < 0xf5 ? 3
                                               : -1;
    // The shift leaves only the payload bits of the first byte. For c3 a9, 0x3f >> 1 keeps 3, and
    // the loop then makes 3 << 6 | 0x29 = 0xe9.
    char32_t c = more <= 0 ? first : first & (0x3f >> more);
    size_t used = 1;
    for (; int(used) <= more && used < utf8.size() && (uint8_t(utf8[used]) & 0xc0) == 0x80; ++used)
        c = c << 6 | (uint8_t(utf8[used]) & 0x3f);
    // The lowest code point for each number of further bytes. Lower results are overlong forms,
    // such as e0 80 80 for zero.
    static constexpr char32_t least[] = {0, 0x80, 0x800, 0x10000};
    if (more < 0 || int(used) != more + 1 || c < least[more] || c > 0x10ffff || (c >= 0xd800 && c < 0xe000))
        c = 0xfffd;
    utf8.remove_prefix(used);
    return c;
}

std::u32string Decode(std::string_view utf8) {
    std::u32string text;
    text.reserve(utf8.size());
    while (!utf8.empty())
        text += NextCharacter(utf8);
    return text;
}

std::optional<size_t> FindBroken(std::string_view utf8) {
    std::string_view rest = utf8;
    while (!rest.empty()) {
        // Most texts are ASCII, so check eight bytes at a time.
        uint64_t next = 0x80;
        // With fewer than eight bytes left, next keeps its high bit, so the text is decoded
        // character by character.
        if (rest.size() >= sizeof next) std::memcpy(&next, rest.data(), sizeof next);
        if ((next & 0x8080808080808080) == 0) {
            rest.remove_prefix(sizeof next);
            continue;
        }
        size_t at = utf8.size() - rest.size();
        // A genuine U+FFFD decodes to the same value as a broken character, so only its bytes tell
        // them apart.
        bool replacement = rest.starts_with("\xef\xbf\xbd");
        if (NextCharacter(rest) == 0xfffd && !replacement) return at;
    }
    return std::nullopt;
}

void Append(std::string& utf8, char32_t c) {
    if (c < 0x80) {
        utf8 += char(c);
    } else if (c < 0x800) {
        utf8 += {char(0xc0 | c >> 6), char(0x80 | (c & 0x3f))};
    } else if (c < 0x10000) {
        utf8 += {char(0xe0 | c >> 12), char(0x80 | (c >> 6 & 0x3f)), char(0x80 | (c & 0x3f))};
    } else {
        utf8 += {char(0xf0 | c >> 18), char(0x80 | (c >> 12 & 0x3f)), char(0x80 | (c >> 6 & 0x3f)),
                 char(0x80 | (c & 0x3f))};
    }
}

std::string Encode(std::u32string_view text) {
    std::string utf8;
    for (char32_t c : text)
        Append(utf8, c);
    return utf8;
}

int Length(std::string_view utf8) {
    int units = 0;
    while (!utf8.empty())
        units += NextCharacter(utf8) > 0xffff ? 2 : 1;
    return units;
}

std::string Cut(std::string_view utf8, int units) {
    std::string_view rest = utf8;
    while (!rest.empty()) {
        std::string_view next = rest;
        units -= NextCharacter(next) > 0xffff ? 2 : 1;
        // With one unit left, a character above U+FFFF brings units to -1, and rest still holds
        // that character.
        if (units < 0) break;
        rest = next;
    }
    return std::string(utf8.substr(0, utf8.size() - rest.size()));
}

bool IsBlank(std::string_view utf8) {
    static constexpr std::u32string_view blanks = U"\u00A0\u1680\u202F\u205F\u2060\u3000\u3164\uFEFF";
    return std::ranges::all_of(Decode(utf8), [](char32_t c) {
        return c <= ' ' || (c >= 0x2000 && c <= 0x200F) || blanks.find(c) != blanks.npos;
    });
}

uint32_t NameHash(std::string_view name) {
    uint32_t hash = 2166136261u;
    // Without the cast, bytes from 0x80 up would be negative where char is signed, and give
    // another hash there.
    for (char c : name)
        hash = (hash ^ uint8_t(c)) * 16777619u;
    return hash;
}

std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    for (;;) {
        size_t at = text.find(separator);
        // Empty parts are kept: "a,,b" gives three parts, and an empty text gives one empty part.
        parts.emplace_back(text.substr(0, at));
        if (at == std::string_view::npos) return parts;
        text.remove_prefix(at + 1);
    }
}

// The search goes on behind the inserted text, so a `to` that contains `from` isn't replaced
// again.
std::string Replace(std::string text, std::string_view from, std::string_view to) {
    for (size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size())
        text.replace(at, from.size(), to);
    return text;
}

}
