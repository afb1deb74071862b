#pragma once

namespace engine {

using Bytes = std::string;

// The application's folder for persistent data. Names are relative to it; a name that leads out of it is
// refused. Reading or changing files throws an `Error` if it fails, for example because the disk is full.
class DataFolder {
public:
    static std::filesystem::path Path(std::string_view name = "");
    static bool Exists(std::string_view name);
    // Throws when there is no such file or it can't be read.
    static Bytes Read(std::string_view name);
    // Replaces the file as a whole: after a crash or power cut, it has either the old or the new content.
    // Throws if it can't be written.
    static void Write(std::string_view name, std::string_view bytes);
    static void Delete(std::string_view name);
    static void Rename(std::string_view from, std::string_view to);
    // Renames a file that can't be read, so that it isn't overwritten and can still be repaired. Returns the
    // new name: NAME.damaged, or the next free NAME.damagedN.
    static std::string SetAside(std::string_view name);
    static void CreateFolder(std::string_view name);
    // Returns the sorted names of the files in `folder` that end with `ending`.
    static std::vector<std::string> List(std::string_view folder, std::string_view ending = "");
};

// The same as DataFolder::Read and Write, for any path.
Bytes ReadFile(const std::filesystem::path& path);
void WriteFile(const std::filesystem::path& path, std::string_view bytes);

}
