#pragma once

#include "engine/core/Reflection.h"

namespace engine {

// Reads a JSON text into a record. Fields that are missing, null or of a type that can't be converted keep
// their initial value, but null empties an optional or a pointer. Other values are converted, such as numbers
// given as text. Unknown names are skipped. Throws an Error with the position if the text is not valid JSON.
void ReadJson(std::string_view text, const TypeInfo& type, void* value);
template <class T> T FromJson(std::string_view text) {
    T value{};
    ReadJson(text, TypeInfoOf<T>::type, &value);
    return value;
}

// Throws like ReadJson if the text is not valid JSON.
void CheckJson(std::string_view text);

std::string WriteJson(const TypeInfo& type, const void* value);
template <class T> std::string ToJson(const T& value) { return WriteJson(TypeInfoOf<T>::type, &value); }

}
