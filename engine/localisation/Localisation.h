#pragma once

#include "engine/async/Task.h"
#include "engine/localisation/Format.h"

namespace engine {

struct StringTable {
    // "Menu_ja"
    std::string assetName;
    std::unordered_map<std::string, std::string> entries;

    const std::string* Find(const std::string& key) const;
};
using StringTableRef = std::shared_ptr<const StringTable>;

// The asset keys that stand for one thing in different languages.
struct AssetTable {
    std::unordered_map<std::string, std::string> entries;
};
using AssetTableRef = std::shared_ptr<const AssetTable>;

// Texts by locale and table: content/texts/LOCALE/TABLE.json, asset tables beside them in TABLE.assets.json.
class Localisation {
public:
    // Selects the start locale if none is selected, and loads the tables that stay.
    static Task<> Initialize();
    // Forgets everything loaded, so that tables come from an updated catalogue.
    static void Reset();

    static std::vector<std::string> Locales();
    // Empty before the start.
    static const std::string& SelectedLocale();
    // False when there is no such locale.
    static bool SelectLocale(std::string_view code);

    // The table in the selected locale, none when there is no such table. Done at once when it is loaded.
    static Task<StringTableRef> GetTable(std::string name);
    static StringTableRef GetTableNow(const std::string& name);
    static void ReleaseTable(const std::string& name);
    static AssetTableRef GetAssetTable(const std::string& name);
    static void ReleaseAssetTable(const std::string& name);

    // The variables that every text may use.
    static TextVariables& Variables();
    static std::string Format(const std::string& text, const TextArguments& arguments);
};

}
