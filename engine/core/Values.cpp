/*
 * Writes numbers and text into fields whose type is known only from a TypeInfo, and reads or
 * limits the integers in them. StoreText parses the text and passes numbers on to StoreNumber. The
 * integer overloads choose by kind in Store, and integer fields end in Put, which checks the
 * range. The double overload handles text and floating-point fields itself, and sends whole
 * numbers for other kinds back to the int64_t overload.
 */
#include "engine/core/Values.h"

#include "engine/core/Numbers.h"

#include <cmath>

namespace engine {
namespace {

// in_range compares the true values even if the signedness differs, so -1 doesn't fit uint32_t and
// 300 doesn't fit uint8_t. The field is written only after this check, so a failure leaves it
// unchanged.
template <class T> bool Put(void* value, auto number) {
    if (!std::in_range<T>(number)) return false;
    T stored = T(number);
    std::memcpy(value, &stored, sizeof(T));
    return true;
}

template <class N> bool PutInteger(const TypeInfo& type, void* value, N number) {
    switch (type.size) {
    case 1:
        return type.isSigned ? Put<int8_t>(value, number) : Put<uint8_t>(value, number);
    case 2:
        return type.isSigned ? Put<int16_t>(value, number) : Put<uint16_t>(value, number);
    case 4:
        return type.isSigned ? Put<int32_t>(value, number) : Put<uint32_t>(value, number);
    // Any size other than 1, 2 or 4 is treated as eight bytes.
    default:
        return type.isSigned ? Put<int64_t>(value, number) : Put<uint64_t>(value, number);
    }
}

template <class T> int64_t Load(const void* value) {
    T loaded;
    std::memcpy(&loaded, value, sizeof(T));
    return int64_t(loaded);
}

template <class N> bool Store(const TypeInfo& type, void* value, N number) {
    switch (type.kind) {
    case TypeKind::Bool:
        *static_cast<bool*>(value) = number != 0;
        return true;
    case TypeKind::Signed:
    case TypeKind::Unsigned:
    case TypeKind::Enum:
        return PutInteger(type, value, number);
    case TypeKind::Float:
        // The double overload writes Float fields itself and doesn't come back here. Integers
        // beyond 2^53 may be rounded on the way.
        return StoreNumber(type, value, double(number));
    case TypeKind::Text:
        *static_cast<std::string*>(value) = std::to_string(number);
        return true;
    default:
        return false;
    }
}

}

bool StoreNumber(const TypeInfo& type, void* value, int64_t number) { return Store(type, value, number); }
bool StoreNumber(const TypeInfo& type, void* value, uint64_t number) { return Store(type, value, number); }

bool StoreNumber(const TypeInfo& type, void* value, double number) {
    if (type.kind == TypeKind::Text) {
        *static_cast<std::string*>(value) = ToText(number);
        return true;
    }
    if (type.kind == TypeKind::Float) {
        if (type.size == 4)
            *static_cast<float*>(value) = float(number);
        else
            *static_cast<double*>(value) = number;
        return true;
    }
    // Whole numbers may also be written as 3.0 or 3e2. Reject fractions, and numbers near or beyond the
    // limits of int64_t.
    if (!(std::abs(number) < 9.2e18) || number != std::floor(number)) return false;
    // The cast is exact here, as NaN has failed the comparison above as well. For integer fields,
    // Put still checks the range: 3e2 becomes 300, which fits int16_t but not int8_t.
    return StoreNumber(type, value, int64_t(number));
}

bool StoreText(const TypeInfo& type, void* value, std::string_view text) {
    switch (type.kind) {
    case TypeKind::Text:
        *static_cast<std::string*>(value) = text;
        return true;
    case TypeKind::Custom:
        return type.custom->read(value, text);
    case TypeKind::Bool: {
        // If the text has only blanks, min turns npos into the full length and everything is
        // removed. The next line then computes npos + 1, which is 0, so the text stays empty and
        // matches neither word.
        text.remove_prefix(std::min(text.find_first_not_of(" \t"), text.size()));
        text = text.substr(0, text.find_last_not_of(" \t") + 1);
        auto is = [&](std::string_view word) {
            // Setting bit 0x20 makes ASCII capitals lower case, so "TRUE" matches too. The word
            // itself must be in lower case.
            return std::ranges::equal(text, word, [](char a, char b) { return (a | 0x20) == b; });
        };
        if (!is("true") && !is("false")) return false;
        *static_cast<bool*>(value) = is("true");
        return true;
    }
    case TypeKind::Enum:
        // Names come first. A text that isn't a name, or a type without names, falls through and
        // is read as a number.
        if (const int64_t* named = type.names ? type.names().ValueOf(text) : nullptr)
            return StoreNumber(type, value, *named);
        [[fallthrough]];
    case TypeKind::Signed: {
        int64_t number;
        return ReadNumber(text, number) && StoreNumber(type, value, number);
    }
    case TypeKind::Unsigned: {
        uint64_t number;
        return ReadNumber(text, number) && StoreNumber(type, value, number);
    }
    case TypeKind::Float: {
        double number;
        return ReadNumber(text, number) && StoreNumber(type, value, number);
    }
    default:
        return false;
    }
}

int64_t LoadInteger(const TypeInfo& type, const void* value) {
    switch (type.size) {
    case 1:
        return type.isSigned ? Load<int8_t>(value) : Load<uint8_t>(value);
    case 2:
        return type.isSigned ? Load<int16_t>(value) : Load<uint16_t>(value);
    case 4:
        return type.isSigned ? Load<int32_t>(value) : Load<uint32_t>(value);
    default:
        // Unsigned values from 2^63 up come out negative, as their bits are read as int64_t.
        return Load<int64_t>(value);
    }
}

// Goes down through records, lists, holders and maps, and changes signed integers in place. Other
// kinds, including enumerations, stay as they are.
void LimitNumbers(const TypeInfo& type, void* value) {
    const auto limitAll = [&](const Elements& elements) {
        for (size_t i = 0; i < elements.count; ++i)
            LimitNumbers(*type.element, const_cast<char*>(static_cast<const char*>(elements.first)) +
                                            i * type.element->size);
    };
    switch (type.kind) {
    case TypeKind::Signed: {
        // Shorter types need no limit: C++ adds their values as int, so the sum of two can't overflow.
        if (type.size < sizeof(int)) break;
        // Half of the type's largest value, so that the sum of two values can't overflow.
        const int64_t most = std::numeric_limits<int64_t>::max() >> (64 - 8 * type.size) >> 1;
        // For four bytes, most is 2^30 - 1 = 1073741823, so 2000000000 becomes 1073741823, and
        // twice that still fits int32_t.
        const int64_t number = LoadInteger(type, value);
        if (number > most || number < -most) StoreNumber(type, value, std::clamp(number, -most, most));
        break;
    }
    case TypeKind::Record:
        for (const Field& field : type.record().fields)
            LimitNumbers(*field.type, field.In(value));
        break;
    case TypeKind::List:
    case TypeKind::Holder:
        limitAll(type.list->view(value));
        break;
    case TypeKind::Map:
        // The callback captures nothing, so the element type reaches it through the void*
        // argument. The cast inside makes it const again.
        type.map->each(value, const_cast<TypeInfo*>(type.element),
                       [](void* element, std::string_view, const void* held) {
                           LimitNumbers(*static_cast<const TypeInfo*>(element), const_cast<void*>(held));
                       });
        break;
    default:
        break;
    }
}

}
