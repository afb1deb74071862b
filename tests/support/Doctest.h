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

// Nobody calls these. The preludes instantiate them for what most tests compare, which is compiled once then.
template <class T> void CompileChecks(T value, const T& constant) {
    CHECK(value == constant);
    CHECK(constant == value);
    CHECK(value == T(value));
    CHECK(constant == T(value));
    CHECK(T(value) == value);
    CHECK(T(value) == constant);
    CHECK(T(value) == T(value));
}
template <class T, class Other> void CompileChecks(T value, const T& constant, Other&& other) {
    CHECK(value == std::forward<Other>(other));
    CHECK(constant == std::forward<Other>(other));
    CHECK(T(value) == std::forward<Other>(other));
}

template void CompileChecks(bool, const bool&);
template void CompileChecks(float, const float&);
template void CompileChecks(int, const int&);
template void CompileChecks(int64_t, const int64_t&);
template void CompileChecks(size_t, const size_t&);
template void CompileChecks(std::string, const std::string&);
template void CompileChecks(std::vector<int>, const std::vector<int>&);
template void CompileChecks(std::vector<std::string>, const std::vector<std::string>&);
template void CompileChecks(float, const float&, doctest::Approx&&);
template void CompileChecks(float, const float&, int&&);
template void CompileChecks(int64_t, const int64_t&, int&&);
template void CompileChecks(size_t, const size_t&, int&&);
template void CompileChecks(std::string, const std::string&, const char*&&);
