/*
 * Finds texts and asset keys by table and key in the state that Localisation holds, and formats
 * numbers and dates. The synchronous getters ask for a table with GetTableNow, while the
 * asynchronous ones wait for GetTable; both paths end in Lookup, which fills in the arguments. A
 * table or entry that can't be found gives an empty string, not an exception, so callers can show
 * the result unchecked.
 */
#include "game/core/LocalizeManager.h"

#include "game/data/GameDataAccessor.h"

namespace solvane {

// The saved language is applied second, because ChangeLocale compares it with the locale that is
// selected by then. If the two are equal, nothing is initialised again.
Task<> LocalizeManager::Initilize() {
    co_await Localisation::Initialize();
    co_await ChangeLocale(GameDataAccessor::instance()->system->language_data.lang);
}

Task<> LocalizeManager::ChangeLocale(std::string code) {
    if (Localisation::SelectedLocale() == code || !Localisation::SelectLocale(code)) co_return;
    co_await Localisation::Initialize();
}

Task<> LocalizeManager::Reinitialize() {
    Localisation::Reset();
    co_await Localisation::Initialize();
}

void LocalizeManager::LoadStringTable(const std::string& tableName) {
    if (!Localisation::GetTableNow(tableName)) log::Warning("Not Found StringTable : {}", tableName);
}

// The name is taken by value, because a reference could dangle once the coroutine has suspended.
// The result may be null, which Lookup accepts.
Task<StringTableRef> LocalizeManager::AsyncWaitLoadStringTable(std::string tableName) {
    StringTableRef table = co_await Localisation::GetTable(tableName);
    if (!table) log::Warning("Not Found StringTable : {}", tableName);
    co_return table;
}

Task<> LocalizeManager::LoadStringTableAsync(std::string tableName) {
    co_await AsyncWaitLoadStringTable(tableName);
}
void LocalizeManager::UnloadStringTable(const std::string& tableName) {
    Localisation::ReleaseTable(tableName);
}

Task<> LocalizeManager::LoadAssetTableAsync(std::string tableName) {
    co_await NextFrame();
    if (!Localisation::GetAssetTable(tableName)) log::Warning("Not Found AssetDatabase : {}", tableName);
}

void LocalizeManager::UnloadAssetTable(const std::string& tableName) {
    Localisation::ReleaseAssetTable(tableName);
}

std::string LocalizeManager::Lookup(const StringTableRef& table, const std::string& key,
                                    const TextArguments& arguments) {
    // No warning here: the functions that load the table have already logged that it is missing.
    if (!table) return "";
    if (const std::string* text = table->Find(key)) return Localisation::Format(*text, arguments);
    log::Warning("Not Found StringTableEntry : {} [ {} ]", table->assetName, key);
    return "";
}

std::string LocalizeManager::GetLocalizedString(const std::string& tableName, const std::string& key,
                                                TextArguments arguments) {
    LoadStringTable(tableName);
    return Lookup(Localisation::GetTableNow(tableName), key, arguments);
}

Task<std::string> LocalizeManager::AsyncWaitGetLocalizedString(std::string tableName, std::string key,
                                                               TextArguments arguments) {
    StringTableRef table = co_await AsyncWaitLoadStringTable(tableName);
    co_return Lookup(table, key, arguments);
}

std::string LocalizeManager::GetControllerString(const std::string& tableName, const std::string& key) {
    LoadStringTable(tableName);
    const StringTableRef table = Localisation::GetTableNow(tableName);
    // For the key "Jump" this looks for "CONTROLLER_Jump". Find is asked before Lookup because a
    // missing entry is normal here and must not log a warning.
    const std::string own = "CONTROLLER_" + key;
    return table && table->Find(own) ? Lookup(table, own, {}) : "";
}

std::string LocalizeManager::GetLocalizedAssetKey(const std::string& tableName, const std::string& key) {
    AssetTableRef table = Localisation::GetAssetTable(tableName);
    if (!table) return "";
    auto at = table->entries.find(key);
    return at == table->entries.end() ? "" : at->second;
}

std::string LocalizeManager::OneLine(std::string text) {
    // Nothing is put in place of a break: "A\r\nB" becomes "AB".
    std::erase_if(text, [](char letter) { return letter == '\n' || letter == '\r'; });
    return text;
}

std::string LocalizeManager::ToStringInteger(int64_t value) const {
    std::string text = std::to_string(value);
    // Works from the right, so earlier insertions don't shift later positions: 1234567 gets commas
    // at 4 and 1, giving 1,234,567. For negative values the limit is 1, so -123456 becomes
    // -123,456 without a comma after the sign.
    for (int at = int(text.size()) - 3; at > (value < 0 ? 1 : 0); at -= 3)
        text.insert(size_t(at), ",");
    return text;
}

std::string LocalizeManager::ToStringFloat(double value, uint8_t decimals, bool zeroPlace) const {
    // Two decimals give "#,0.00" with `zeroPlace` and "#,#.##" without it. The second pattern may
    // leave no digits for zero, so an empty result becomes "0".
    char place = zeroPlace ? '0' : '#';
    std::string pattern = std::string("#,") + place;
    if (decimals > 0) pattern += "." + std::string(decimals, place);
    std::string text = FormatNumber(value, pattern);
    return text.empty() ? "0" : text;
}

std::string LocalizeManager::ToStringDateTime(DateTime time, DateTimeStyle date, DateTimeStyle clock) const {
    std::string pattern = date == DateTimeStyle::Long ? "yyyy'年'M'月'd'日' " : "yyyy/MM/dd ";
    return time.Format(pattern + (clock == DateTimeStyle::Long ? "H:mm:ss" : "H:mm"));
}

void LocalizeManager::SetGlobalVariable(const std::string& name, TextArgument value) {
    // Only replaces a variable that exists and holds the same type. Setting an integer on a
    // variable that holds a double is silently ignored, as is an unknown name.
    auto at = Localisation::Variables().find(name);
    if (at != Localisation::Variables().end() && at->second.index() == value.index())
        at->second = std::move(value);
}

}
