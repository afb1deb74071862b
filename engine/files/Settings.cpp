/*
 * Fills a settings record in layers, where a later one overrides an earlier one: the defaults it
 * arrives with, the JSON file, then environment variables.
 */
#include "engine/files/Settings.h"

#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/core/Values.h"
#include "engine/files/DataFolder.h"
#include "engine/files/Json.h"

namespace engine {

std::filesystem::path ContentFolder() {
    const char* chosen = std::getenv("GAME_CONTENT");
    // SOURCE_FOLDER has to be a string literal, as the compiler joins it to "/content".
    return chosen ? chosen : SOURCE_FOLDER "/content";
}

void ReadSettings(std::string_view name, const TypeInfo& type, void* value) {
    auto path = ContentFolder() / "settings" / fmt::format("{}.json", name);
    try {
        if (std::filesystem::exists(path)) {
            std::string text = ReadFile(path);
            // Check the whole text first: an invalid text must not leave half of its values in the record.
            CheckJson(text);
            ReadJson(text, type, value);
        }
    } catch (const Error& error) {
        log::Error("the settings file {} can't be read: {}", path.string(), error.what());
    }
    // This also runs if the file is missing or was rejected above.
    for (const Field& field : type.record().fields) {
        std::string variable = fmt::format("GAME_{}_{}", name, field.name);
        // The name "http" and a field named "silenceSeconds" give GAME_HTTP_SILENCESECONDS.
        for (char& c : variable)
            c = c == '-' ? '_' : char(toupper(c));
        const char* text = std::getenv(variable.c_str());
        if (text && !StoreText(*field.type, field.In(value), text))
            log::Error("the environment variable {} has a value that its setting can't take", variable);
    }
}

}
