/*
 * Decrypts downloaded master files and parses the index that lists the tables. An encrypted file
 * starts with a 16-byte vector, and the encrypted data follows. The index is always inflated after
 * decryption, a table only if the caller asks for it. The settings are loaded in the start phase,
 * so they must not be read before that.
 */
#include "game/data/MasterDataFiles.h"

#include "engine/core/Error.h"
#include "engine/core/Phases.h"
#include "engine/core/RunLocal.h"
#include "engine/core/Values.h"
#include "engine/files/Cipher.h"
#include "engine/files/Compress.h"
#include "engine/files/Settings.h"
#include "game/platform/SystemUtility.h"

namespace solvane {
namespace {

RunLocal<MasterSettings> masterSettings;
const PhaseStep readMasterSettings(Phase::Start,
                                   [] { *masterSettings = LoadSettings<MasterSettings>("master"); });

constexpr size_t vectorSize = 16;

std::string Open(std::string_view file, const std::string& key) {
    // A file of exactly 16 bytes is rejected too, because no data would follow the vector.
    if (file.size() <= vectorSize) throw Error("a master file is too short");
    return Decipher(file.substr(vectorSize), FromBase64(key), file.substr(0, vectorSize));
}

int ReadNumber(const std::string& text) {
    int number = 0;
    if (!StoreText(TypeInfoOf<int>::type, &number, text))
        throw Error("the master index has \"{}\" where a number is expected", text);
    return number;
}

// Tables are stored under their names, so a table must not have the name of one of the game's own files.
void CheckName(const std::string& name) {
    // The cast is needed because isalnum is undefined for negative values, which a char outside
    // ASCII can have.
    bool plain =
        !name.empty() && std::ranges::all_of(name, [](char c) { return isalnum(uint8_t(c)) || c == '_'; });
    if (!plain || name.starts_with("sv_save") || name == "UNCACHE_DATA_LIST" || name == "bundles" ||
        name == "cloud")
        throw Error("\"{}\" is no valid name for a master table", name);
}

}

const MasterSettings& MasterSettings::Get() { return *masterSettings; }
// Changes the settings in memory only.
void MasterSettings::SetProductionUrl(std::string url) { masterSettings->productionUrl = std::move(url); }

MasterIndex ReadMasterIndex(std::string_view file, const std::string& key) {
    std::string text = Inflate(Open(file, key));
    MasterIndex index;
    std::string_view rest = text;
    for (int number = 0; !rest.empty(); ++number) {
        // Each \r or \n ends a line by itself. After "7\r\n" the version is 7, and the \n leaves
        // an empty line, which the check of the cell count drops.
        size_t end = std::min(rest.find_first_of("\r\n"), rest.size());
        std::string_view line = rest.substr(0, end);
        rest.remove_prefix(std::min(end + 1, rest.size()));
        if (number == 0) {
            index.version = ReadNumber(std::string(line));
            continue;
        }
        std::vector<std::string> cells = SystemUtility::ParserCSV(line);
        if (cells.size() < 6) continue;
        CheckName(cells[0]);
        // Counted from 0, cells 3 and 4 are ignored. Cell 5 must be a number, and only 1 means
        // that the table is compressed.
        index.tables.push_back({cells[0], cells[1], cells[2], ReadNumber(cells[5]) == 1});
    }
    return index;
}

std::string ReadMasterTable(std::string_view file, const std::string& key, bool compress) {
    std::string plain = Open(file, key);
    return compress ? Inflate(plain) : plain;
}

}
