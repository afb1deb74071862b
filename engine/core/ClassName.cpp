/*
 * Turns the compiler's type names into readable ones with dots between the parts.
 */
#include "engine/core/ClassName.h"

#include <cxxabi.h>

namespace engine {

std::string FullClassName(const std::type_info& type) {
    int status = 0;
    std::unique_ptr<char, decltype(&std::free)> text(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), &std::free);
    // If demangling fails, `text` is null and the raw name is used.
    std::string name = status == 0 ? text.get() : type.name();
    for (size_t at; (at = name.find("::")) != std::string::npos;)
        name.replace(at, 2, ".");
    return name;
}

std::string ClassName(const std::type_info& type) {
    std::string name = FullClassName(type);
    // Searches only before the template arguments, which may contain dots themselves:
    // "a.List<b.Item>" becomes "List<b.Item>".
    size_t dot = name.substr(0, name.find('<')).rfind('.');
    return dot == std::string::npos ? name : name.substr(dot + 1);
}

}
