#pragma once

#include "engine/core/Fields.h"

namespace engine {

// Reads a JSON text into a record. What is missing, null or of a hopelessly wrong type leaves the field's
// initial value; numbers given as text and the like are converted; unknown names are skipped. A text that is
// no JSON throws an Error that tells where it breaks.
void ReadJson(std::string_view text, const FieldType& type, void* value);
template <class T> T FromJson(std::string_view text) {
    T value{};
    ReadJson(text, FieldTypeOf<T>::type, &value);
    return value;
}

// Throws as the readers do when the text is no JSON.
void CheckJson(std::string_view text);

std::string WriteJson(const FieldType& type, const void* value);
template <class T> std::string ToJson(const T& value) { return WriteJson(FieldTypeOf<T>::type, &value); }

}
