/*
 * Teaches doctest to print more types, so that a failed check shows values. The templates build on
 * each other through `toString`, so a list of pairs prints each pair in its own form.
 */
#pragma once

#include <doctest/doctest.h>

// Converts texts, pointers, lists and records to strings for the messages of failed checks.
namespace doctest {

template <> struct StringMaker<const char*> {
    static String convert(const char* text) { return text ? text : "null"; }
};
template <size_t length> struct StringMaker<char[length]> : StringMaker<const char*> {};

template <> struct StringMaker<const void*> {
    static String convert(const void* address) { return fmt::format("{}", address).c_str(); }
};
// Other pointers print as addresses, while `const char*` keeps its own specialization above.
template <class T> struct StringMaker<T*> : StringMaker<const void*> {};

// Types that can already be written to a stream are left out and keep that form.
template <class T>
concept Listed = !detail::has_insertion_operator<T>::value && requires(const T& list) {
    list.begin();
    list.end();
};
template <Listed T> struct StringMaker<T> {
    static String convert(const T& list) {
        String text = "[";
        // The separator is empty before the first element and a comma afterwards: three numbers
        // give "[1, 2, 3]".
        for (const char* between = ""; const auto& element : list)
            text += std::exchange(between, ", ") + toString(element);
        return text + "]";
    }
};
template <class First, class Second> struct StringMaker<std::pair<First, Second>> {
    static String convert(const std::pair<First, Second>& pair) {
        return toString(pair.first) + ": " + toString(pair.second);
    }
};

template <class T>
    requires(engine::detail::Described<T> || std::same_as<T, glm::vec2> || std::same_as<T, glm::vec3>)
struct StringMaker<T> {
    static String convert(const T& record) { return engine::ToJson(record).c_str(); }
};

}
