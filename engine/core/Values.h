#pragma once

#include "engine/core/Fields.h"

namespace engine {

// Single values of a field, for the readers and writers of records. A value that does not fit leaves the
// field alone and gives false.
bool StoreNumber(const FieldType& type, void* value, int64_t number);
bool StoreNumber(const FieldType& type, void* value, uint64_t number);
bool StoreNumber(const FieldType& type, void* value, double number);
bool StoreText(const FieldType& type, void* value, std::string_view text);

// Of integers and enumerations.
int64_t LoadInteger(const FieldType& type, const void* value);

// Cuts the signed integers in a value to half of what their types can hold, so that no sum or difference of
// two ever overflows. For records that come from outside.
void LimitNumbers(const FieldType& type, void* value);

}
