/*
 * Maps names to paths within one folder and reads, replaces and lists the files there. The start
 * step picks the folder from the options or makes a temporary one, and must have run before the
 * other functions are used; the stop step removes only a temporary folder. The DataFolder
 * functions that take a name pass it through Path, which checks it. ReadFile and WriteFile do the
 * actual input and output and also take paths outside the folder.
 */
#include "engine/files/DataFolder.h"

#include "engine/core/Error.h"
#include "engine/core/Phases.h"
#include "engine/core/RunLocal.h"
#include "engine/Engine.h"

#include <fcntl.h>
#include <unistd.h>

namespace engine {
namespace {

namespace fs = std::filesystem;

struct Folder {
    fs::path path;
    bool temporary = false;
};

RunLocal<Folder> folder;

const PhaseStep chooseFolder(
    Phase::Start,
    [] {
        folder->path = Engine::Options().dataFolder;
        // The empty name stands for the folder itself. `temporary` stays false here, so the stop
        // step keeps the folder.
        if (!folder->path.empty()) return DataFolder::CreateFolder("");
        // mkdtemp replaces the X characters in place, so `made` then holds the real name.
        std::string made = (fs::temp_directory_path() / "game-XXXXXX").string();
        if (!mkdtemp(made.data())) throw Error("no temporary folder: {}", std::strerror(errno));
        *folder = {made, true};
    },
    -1000);

const PhaseStep dropFolder(
    Phase::Stop,
    [] {
        std::error_code ignored;
        if (folder->temporary) fs::remove_all(folder->path, ignored);
    },
    -1000);

void Check(const std::error_code& error, std::string_view name, std::string_view what) {
    if (error) throw Error("{} {}: {}", name, what, error.message());
}

[[noreturn]] void ThrowErrno(std::string_view what, const fs::path& path) {
    throw Error("{} {}: {}", path.string(), what, std::strerror(errno));
}

// Closes the file when the scope ends, even through an exception. Don't copy it: each copy would
// close the same number.
struct Descriptor {
    int number;
    ~Descriptor() {
        if (number >= 0) close(number);
    }
};

}

Bytes ReadFile(const fs::path& path) {
    Descriptor file{open(path.c_str(), O_RDONLY | O_CLOEXEC)};
    if (file.number < 0) ThrowErrno("could not be opened", path);
    Bytes bytes;
    std::error_code error;
    size_t size = size_t(fs::file_size(path, error));
    if (error) ThrowErrno("is no file", path);
    // The spare byte lets the last read find the end of the file without growing the buffer: for
    // 10 bytes, the first read fills 10 of 11 and the second returns 0.
    bytes.resize(size + 1);
    size_t have = 0;
    for (ssize_t got; (got = read(file.number, bytes.data() + have, bytes.size() - have)) != 0;
         have += size_t(got)) {
        if (got < 0) ThrowErrno("could not be read", path);
        // A full buffer must grow before the next read, because a read into no room returns 0,
        // which would pass for the end of the file.
        if (have + size_t(got) == bytes.size()) bytes.resize(2 * bytes.size());
    }
    bytes.resize(have);
    return bytes;
}

// Writes to a neighbouring file first and then renames it over the target. Both lie in the same
// folder, so the rename replaces the target in one step, and a failure before it leaves the old
// content untouched.
void WriteFile(const fs::path& path, std::string_view bytes) {
    fs::path temporary = path;
    temporary += ".writing";
    try {
        {
            Descriptor file{open(temporary.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600)};
            if (file.number < 0) ThrowErrno("could not be created", temporary);
            // A write may take fewer bytes than it was given, so continue after those already
            // written.
            for (size_t done = 0; done < bytes.size();) {
                ssize_t wrote = write(file.number, bytes.data() + done, bytes.size() - done);
                if (wrote < 0) ThrowErrno("could not be written", path);
                done += size_t(wrote);
            }
            // The content must reach the disk before the rename, or a power cut could leave the
            // new name with incomplete content.
            if (fsync(file.number) != 0) ThrowErrno("could not be flushed", path);
        }
        if (rename(temporary.c_str(), path.c_str()) != 0) ThrowErrno("could not be replaced", path);
    } catch (...) {
        unlink(temporary.c_str());
        throw;
    }
    // Flush the folder too, so that the new name survives a power cut.
    const fs::path parent = path.has_parent_path() ? path.parent_path() : ".";
    Descriptor directory{open(parent.c_str(), O_RDONLY | O_DIRECTORY)};
    if (directory.number < 0 || fsync(directory.number) != 0) ThrowErrno("could not be flushed", parent);
}

fs::path DataFolder::Path(std::string_view name) {
    // Normalising first resolves inner steps: "a/../b" becomes "b" and is accepted, "a/../../b"
    // becomes "../b" and is refused. An absolute name must be refused because the / operator would
    // drop the folder in front of it.
    fs::path relative = fs::path(name).lexically_normal();
    if (relative.is_absolute() || (!relative.empty() && *relative.begin() == "..") ||
        name.find('\0') != std::string_view::npos)
        throw Error("\"{}\" is no name within the data folder", name);
    return folder->path / relative;
}

bool DataFolder::Exists(std::string_view name) {
    std::error_code error;
    const bool exists = fs::exists(Path(name), error);
    Check(error, name, "could not be searched for");
    return exists;
}

Bytes DataFolder::Read(std::string_view name) { return ReadFile(Path(name)); }
void DataFolder::Write(std::string_view name, std::string_view bytes) { WriteFile(Path(name), bytes); }

void DataFolder::Delete(std::string_view name) {
    std::error_code error;
    // A missing file is no error for remove, so deleting it twice doesn't throw.
    fs::remove(Path(name), error);
    Check(error, name, "could not be deleted");
}

void DataFolder::Rename(std::string_view from, std::string_view to) {
    std::error_code error;
    fs::rename(Path(from), Path(to), error);
    Check(error, from, "could not be renamed");
}

std::string DataFolder::SetAside(std::string_view name) {
    std::string aside = fmt::format("{}.damaged", name);
    // A rename would replace an existing file, so look for a free name first; the numbers begin
    // with 2.
    for (int i = 2; Exists(aside); ++i)
        aside = fmt::format("{}.damaged{}", name, i);
    Rename(name, aside);
    return aside;
}

void DataFolder::CreateFolder(std::string_view name) {
    std::error_code error;
    fs::create_directories(Path(name), error);
    Check(error, Path(name).string(), "could not be created");
}

std::vector<std::string> DataFolder::List(std::string_view name, std::string_view ending) {
    std::vector<std::string> names;
    std::error_code error, none;
    // A missing folder gives an empty list.
    for (fs::directory_iterator at(Path(name), error), end; !error && at != end; at.increment(error))
        if (std::string file = at->path().filename().string();
            at->is_regular_file(none) && file.ends_with(ending))
            names.push_back(file);
    // Directories are listed in no particular order.
    std::ranges::sort(names);
    return names;
}

}
