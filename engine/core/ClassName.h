#pragma once

namespace engine {

// The readable name of a class: "HomeScene", or with its namespaces "solvane.HomeScene".
std::string ClassName(const std::type_info& type);
std::string FullClassName(const std::type_info& type);

template <class T> std::string ClassName(const T& object) { return ClassName(typeid(object)); }
template <class T> std::string FullClassName(const T& object) { return FullClassName(typeid(object)); }

}
