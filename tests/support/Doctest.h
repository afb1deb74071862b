#pragma once

#include <doctest/doctest.h>

// What a failing check prints of texts and pointers, one way for all lengths and types.
namespace doctest {

template <> struct StringMaker<const char*> {
    static String convert(const char* text) { return text ? text : "null"; }
};
template <size_t length> struct StringMaker<char[length]> : StringMaker<const char*> {};

template <> struct StringMaker<const void*> {
    static String convert(const void* address) { return fmt::format("{}", address).c_str(); }
};
template <class T> struct StringMaker<T*> : StringMaker<const void*> {};

}
