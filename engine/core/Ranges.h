/*
 * Tests by linear search whether an element, or its projected part, equals a value.
 */
#pragma once

namespace engine {

template <class Range, class Value, class Part = std::identity>
bool Contains(const Range& range, const Value& value, Part part = {}) {
    return std::ranges::find(range, value, part) != std::ranges::end(range);
}

}
