#pragma once

namespace engine {

using Bytes = std::string;

// The application's persistent data folder, by names relative to it. A name that would leave the folder is
// refused. Whatever can't be done there, as on a full disk, throws an `Error`.
class DataFolder {
public:
    static std::filesystem::path Path(std::string_view name = "");
    static bool Exists(std::string_view name);
    // Throws when there is no such file or it can't be read.
    static Bytes Read(std::string_view name);
    // Leaves the old or the new file, whole, whatever happens meanwhile; throws when it could not be written.
    static void Write(std::string_view name, std::string_view bytes);
    static void Delete(std::string_view name);
    static void Rename(std::string_view from, std::string_view to);
    // A file that can't be read makes way, and is kept for whoever can repair it: as what this gives,
    // NAME.damaged or the next free NAME.damagedN.
    static std::string SetAside(std::string_view name);
    static void CreateFolder(std::string_view name);
    // Names of the files in a folder whose name ends so, sorted.
    static std::vector<std::string> List(std::string_view folder, std::string_view ending = "");
};

// The same for any file of the machine.
Bytes ReadFile(const std::filesystem::path& path);
void WriteFile(const std::filesystem::path& path, std::string_view bytes);

}
