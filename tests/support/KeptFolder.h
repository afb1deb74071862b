#pragma once

#include "engine/core/Error.h"

#include <filesystem>

// A new temporary folder that is deleted with this object. Several runs of the game can use it, one after the
// other.
struct KeptFolder {
    std::filesystem::path path;
    KeptFolder() {
        // Use a random name: under a name that can be guessed, another user could have placed a link to one
        // of the developer's files.
        std::string made = (std::filesystem::temp_directory_path() / "kept-XXXXXX").string();
        if (!mkdtemp(made.data())) throw engine::Error("no temporary folder: {}", std::strerror(errno));
        path = made;
    }
    KeptFolder(const KeptFolder&) = delete;
    ~KeptFolder() { std::filesystem::remove_all(path); }
};
