#pragma once

#include "engine/core/Reflection.h"

namespace engine {

// Write `number` or `text` into the field at the address `value`, which has the type `type`. If the number or
// text doesn't fit, these functions return false and leave the field as it is.
bool StoreNumber(const TypeInfo& type, void* value, int64_t number);
bool StoreNumber(const TypeInfo& type, void* value, uint64_t number);
bool StoreNumber(const TypeInfo& type, void* value, double number);
bool StoreText(const TypeInfo& type, void* value, std::string_view text);

// Reads the value of an integer or an enumeration.
int64_t LoadInteger(const TypeInfo& type, const void* value);

// Limits the signed integers of 32 and 64 bits in a value to half of what their types can hold, so that the
// sum or difference of two never overflows. For records that come from the server.
void LimitNumbers(const TypeInfo& type, void* value);

}
