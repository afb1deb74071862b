#pragma once

namespace engine {

// Broken UTF-8 becomes U+FFFD.
std::u32string Decode(std::string_view utf8);
std::string Encode(std::u32string_view text);
void Append(std::string& utf8, char32_t character);
// Where the first broken character begins; none when there is no such.
std::optional<size_t> FindBroken(std::string_view utf8);

// In UTF-16 units, as servers and stored texts count.
int Length(std::string_view utf8);
// At most so many units from the start; a character is never cut in half.
std::string Cut(std::string_view utf8, int units);

// Nothing to see in it: spaces of any width only, or no text at all.
bool IsBlank(std::string_view utf8);

// A name as callers address it: quick to compare, and the same in every run.
uint32_t NameHash(std::string_view name);

std::vector<std::string> Split(std::string_view text, char separator);
std::string Replace(std::string text, std::string_view from, std::string_view to);

}
