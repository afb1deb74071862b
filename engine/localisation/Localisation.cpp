/*
 * Loads string and asset tables for the selected locale on demand and keeps them in two maps keyed
 * by table name. Every function works on the shared `texts` state. Table names carry no locale, so
 * selecting another locale has to clear both maps; otherwise a lookup would return the old
 * language. Tables are handed out as shared pointers, so clearing or releasing only drops the
 * reference held here. A locale must be selected before the first table is requested, because it
 * is part of the file path.
 */
#include "engine/localisation/Localisation.h"

#include "engine/assets/Catalogue.h"
#include "engine/async/Async.h"
#include "engine/core/Error.h"
#include "engine/core/RunLocal.h"
#include "engine/files/Json.h"
#include "engine/files/Settings.h"

namespace engine {
namespace {

struct LocalisationSettings {
    std::vector<std::string> locales = {"ja"};
    // The tables that stay loaded: Initialize loads them, and ReleaseTable ignores them.
    std::vector<std::string> resident;
    FIELDS(LocalisationSettings, locales, resident)
};

struct State {
    std::optional<LocalisationSettings> settings;
    std::string locale;
    int changes = 0;
    std::unordered_map<std::string, StringTableRef> tables;
    std::unordered_map<std::string, AssetTableRef> assetTables;
    TextVariables variables;
};

RunLocal<State> texts;

const LocalisationSettings& Settings() {
    if (!texts->settings) texts->settings = LoadSettings<LocalisationSettings>("localisation");
    return *texts->settings;
}

// Uses the locale at the moment of the call: with "ja" selected, "Menu" gives "texts/ja/Menu".
std::string FileOf(std::string_view name) { return fmt::format("texts/{}/{}", texts->locale, name); }

std::unordered_map<std::string, std::string> ReadEntries(const std::string& file) {
    try {
        return FromJson<std::unordered_map<std::string, std::string>>(Catalogue::ReadFile(file));
    } catch (const Error& error) {
        throw Error("{}: {}", file, error.what());
    }
}

}

const std::string* StringTable::Find(const std::string& key) const {
    auto at = entries.find(key);
    return at == entries.end() ? nullptr : &at->second;
}

Task<> Localisation::Initialize() {
    if (texts->locale.empty()) SelectLocale(Settings().locales.front());
    // Copied because the loop is suspended while a table loads, and its iterators must stay valid
    // until it resumes.
    std::vector<std::string> resident = Settings().resident;
    for (const std::string& name : resident)
        co_await GetTable(name);
}

void Localisation::Reset() {
    texts->tables.clear();
    texts->assetTables.clear();
}

std::vector<std::string> Localisation::Locales() { return Settings().locales; }
const std::string& Localisation::SelectedLocale() { return texts->locale; }

bool Localisation::SelectLocale(std::string_view code) {
    if (std::ranges::find(Settings().locales, code) == Settings().locales.end()) return false;
    if (texts->locale == code) return true;
    texts->locale = code;
    // Lets a GetTable call that is waiting for the next frame notice that the locale has changed.
    ++texts->changes;
    Reset();
    return true;
}

Task<StringTableRef> Localisation::GetTable(std::string name) {
    if (auto at = texts->tables.find(name); at != texts->tables.end()) co_return at->second;
    int change = texts->changes;
    co_await NextFrame();
    // Start over if the locale changed during the wait, since the new locale may change again
    // before its own load.
    if (change != texts->changes) co_return co_await GetTable(name);
    // This looks in the map again, so two callers that waited for the same table share one load.
    co_return GetTableNow(name);
}

StringTableRef Localisation::GetTableNow(const std::string& name) {
    if (auto at = texts->tables.find(name); at != texts->tables.end()) return at->second;
    // A missing table isn't remembered, so each later request checks the catalogue again.
    if (!Catalogue::HasFile(FileOf(name))) return nullptr;
    auto table = std::make_shared<StringTable>();
    table->assetName = fmt::format("{}_{}", name, texts->locale);
    table->entries = ReadEntries(FileOf(name));
    return texts->tables[name] = table;
}

void Localisation::ReleaseTable(const std::string& name) {
    if (std::ranges::find(Settings().resident, name) == Settings().resident.end()) texts->tables.erase(name);
}

AssetTableRef Localisation::GetAssetTable(const std::string& name) {
    if (auto at = texts->assetTables.find(name); at != texts->assetTables.end()) return at->second;
    std::string file = FileOf(name) + ".assets";
    if (!Catalogue::HasFile(file)) return nullptr;
    auto table = std::make_shared<AssetTable>(ReadEntries(file));
    return texts->assetTables[name] = table;
}

void Localisation::ReleaseAssetTable(const std::string& name) { texts->assetTables.erase(name); }

TextVariables& Localisation::Variables() { return texts->variables; }

std::string Localisation::Format(const std::string& text, const TextArguments& arguments) {
    return FormatText(text, arguments, &texts->variables);
}

}
