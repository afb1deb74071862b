#pragma once

#include <filesystem>

#include <unistd.h>

// A temporary data folder that several runs of the game use, one after the other.
struct KeptFolder {
    std::filesystem::path path = std::filesystem::temp_directory_path() / fmt::format("kept-{}", getpid());
    KeptFolder() { std::filesystem::remove_all(path); }
    ~KeptFolder() { std::filesystem::remove_all(path); }
};
