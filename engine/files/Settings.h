#pragma once

#include "engine/core/Reflection.h"

namespace engine {

// Reads content/settings/NAME.json into a record that holds the defaults. An environment variable
// GAME_NAME_FIELD, in capitals, overrides a field. If the file is invalid, the error is logged and the
// defaults stay.
void ReadSettings(std::string_view name, const TypeInfo& type, void* value);
template <class T> T LoadSettings(std::string_view name) {
    T settings{};
    ReadSettings(name, TypeInfoOf<T>::type, &settings);
    return settings;
}

// The folder of the authored files: "content" in the checkout, or the one that the environment variable
// GAME_CONTENT names.
std::filesystem::path ContentFolder();

}
