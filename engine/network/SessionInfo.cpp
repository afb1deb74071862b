/*
 * Lets callers read session values and properties without checks: whatever is missing or of the
 * other type comes back as 0 or an empty text.
 */
#include "engine/network/SessionInfo.h"

#include "engine/core/Numbers.h"

namespace engine {

// Holds the number 0. PropertyOf returns a reference to it, so it must outlive every call.
static const SessionValue nothing;

int SessionValue::Number() const {
    const int* number = std::get_if<int>(&value_);
    return number ? *number : 0;
}

const std::string& SessionValue::Text() const {
    static const std::string empty;
    const std::string* text = std::get_if<std::string>(&value_);
    return text ? *text : empty;
}

// Texts are stored with a quotation mark in front, so that a text of digits doesn't become a number.
bool ReadText(std::string_view text, SessionValue& value) {
    if (text.starts_with('"')) {
        value = std::string(text.substr(1));
        return true;
    }
    int number = 0;
    if (!ReadNumber(text, number)) return false;
    value = number;
    return true;
}

std::string ToText(const SessionValue& value) {
    // Number() is 0 for a text, and a text never equals the number 0, so texts take the second
    // branch. The number 12 becomes 12, the text 12 becomes "12.
    return value == SessionValue(value.Number()) ? std::to_string(value.Number()) : '"' + value.Text();
}

static const SessionValue& PropertyOf(const SessionInfo& info, const std::string& property) {
    auto at = info.properties.find(property);
    return at == info.properties.end() ? nothing : at->second;
}

int SessionInfo::Number(const std::string& property) const { return PropertyOf(*this, property).Number(); }
const std::string& SessionInfo::Text(const std::string& property) const {
    return PropertyOf(*this, property).Text();
}

}
