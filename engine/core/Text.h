#pragma once

namespace engine {

// Invalid UTF-8 becomes U+FFFD.
std::u32string Decode(std::string_view utf8);
std::string Encode(std::u32string_view text);
void Append(std::string& utf8, char32_t character);
// The byte position of the first invalid character, if there is one.
std::optional<size_t> FindBroken(std::string_view utf8);

// The length in UTF-16 units, as the server and stored data count it.
int Length(std::string_view utf8);
// Returns at most `units` UTF-16 units from the start. A character is never cut in half.
std::string Cut(std::string_view utf8, int units);

// Whether a text is empty, or has only spaces and invisible characters.
bool IsBlank(std::string_view utf8);

// A hash of a name for quick comparisons. It is the same in every run.
uint32_t NameHash(std::string_view name);

std::vector<std::string> Split(std::string_view text, char separator);
std::string Replace(std::string text, std::string_view from, std::string_view to);

}
