/*
 * Reads the tables and texts in the content folder, either to fill the game's master tables or to
 * check the references between them. Filling passes through `localserver::ReadTable`, which is
 * given a day to work with. `MasterColumn` reads the files themselves, so the reference checks
 * don't depend on which tables a test has filled.
 */
#include "tests/support/MasterContent.h"

#include "game/data/GameClock.h"
#include "localserver/MasterFiles.h"

std::string MasterFile(const std::string& table) {
    return engine::ReadFile(engine::ContentFolder() / "master" / (table + ".csv"));
}

static void UseContentOf(const std::string& table) {
    const DateTime now = solvane::JapanNow();
    // A year up to 1970 counts as a clock that has no date yet.
    const DateTime day = now.Year() > 1970 ? now.Date() : localserver::Calendar::JapanToday();
    const auto file = engine::ContentFolder() / "master" / (table + ".csv");
    SetMasterRows(table.c_str(), localserver::ReadTable(file, {.today = day, .firstStart = day}));
}

void UseMasterContent(std::initializer_list<const char*> tables) {
    for (const char* table : tables)
        UseContentOf(table);
}

void UseAllMasterContent() {
    for (const auto& file : std::filesystem::directory_iterator(engine::ContentFolder() / "master"))
        if (file.path().extension() == ".csv") UseContentOf(file.path().stem().string());
}

std::vector<std::string> MasterColumn(const std::string& place) {
    std::vector<std::string> found;
    // For "texts/StyleName", `substr(6)` leaves "StyleName", and the keys come from
    // StyleName.json.
    if (place.starts_with("texts/")) {
        auto file = engine::ContentFolder() / "texts/ja" / (place.substr(6) + ".json");
        for (auto& [key, text] : engine::FromJson<std::map<std::string, std::string>>(engine::ReadFile(file)))
            found.push_back(key);
        return found;
    }
    // In "StyleMaster.styleId" the dot is at 11, so the table is the first 11 characters and the
    // column's name starts at 12.
    size_t dot = place.find('.');
    // The cells are views, so this text has to live until the loop ends. `found` keeps copies.
    std::string text = MasterFile(place.substr(0, dot));
    std::vector<std::string_view> cells;
    size_t column = std::string::npos;
    for (std::string_view rest = text; !rest.empty();) {
        size_t end = std::min(rest.find('\n'), rest.size());
        engine::SplitCsvLine(rest.substr(0, end), cells);
        // Drops the line and its line break. The last line may lack one: with 5 characters left,
        // `end` is 5, and the limit turns 6 back into 5.
        rest.remove_prefix(std::min(end + 1, rest.size()));
        // `column` is still `npos` at the header, which is searched for the name; each later line
        // gives one cell.
        if (column != std::string::npos) {
            found.emplace_back(cells.at(column));
            continue;
        }
        column = size_t(std::ranges::find(cells, std::string_view(place).substr(dot + 1)) - cells.begin());
        if (column == cells.size()) throw engine::Error("there is no column {}", place);
    }
    return found;
}

void CheckMasterReferences(const std::vector<std::vector<std::string>>& references) {
    for (auto& places : references) {
        std::set<std::string> known{"", "0"};
        for (size_t i = 1; i < places.size(); ++i)
            for (const std::string& cell : MasterColumn(places[i]))
                known.insert(cell);
        for (const std::string& cell : MasterColumn(places[0]))
            CHECK_MESSAGE(known.contains(cell), places[0], " refers to ", cell, ", which isn't in ",
                          places[1]);
    }
}
