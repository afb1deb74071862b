#pragma once

#include <filesystem>

// While this lives, the disk doesn't tell what lies there, nor whether anything does.
class SilentPath {
public:
    explicit SilentPath(std::filesystem::path path) : path_(std::move(path)), away_(path_) {
        away_ += ".away";
        if (std::filesystem::exists(path_)) std::filesystem::rename(path_, away_);
        // Nobody can follow a link that leads to itself.
        std::filesystem::create_symlink(path_, path_);
    }
    ~SilentPath() {
        std::filesystem::remove(path_);
        if (std::filesystem::exists(away_)) std::filesystem::rename(away_, path_);
    }

private:
    std::filesystem::path path_, away_;
};
