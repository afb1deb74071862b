#pragma once

#include <filesystem>

#include <unistd.h>

// Outlives the runs of the game that keep their files in it.
struct KeptFolder {
    std::filesystem::path path = std::filesystem::temp_directory_path() / fmt::format("kept-{}", getpid());
    KeptFolder() { std::filesystem::remove_all(path); }
    ~KeptFolder() { std::filesystem::remove_all(path); }
};
