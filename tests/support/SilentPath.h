#pragma once

#include <filesystem>

// While this object exists, opening the path or asking whether it exists fails with an error other than "not
// found".
class SilentPath {
public:
    explicit SilentPath(std::filesystem::path path) : path_(std::move(path)), away_(path_) {
        away_ += ".away";
        if (std::filesystem::exists(path_)) std::filesystem::rename(path_, away_);
        // Link the path to itself, so that every attempt to open it fails.
        std::filesystem::create_symlink(path_, path_);
    }
    ~SilentPath() {
        std::filesystem::remove(path_);
        if (std::filesystem::exists(away_)) std::filesystem::rename(away_, path_);
    }

private:
    std::filesystem::path path_, away_;
};
