#pragma once

#include "engine/async/Task.h"
#include "engine/localisation/Format.h"

namespace engine {

struct StringTable {
    // The table's name with its locale, such as "Menu_ja".
    std::string assetName;
    std::unordered_map<std::string, std::string> entries;

    const std::string* Find(const std::string& key) const;
};
using StringTableRef = std::shared_ptr<const StringTable>;

// The assets for one language, such as images with text. Maps language-independent names to asset keys.
struct AssetTable {
    std::unordered_map<std::string, std::string> entries;
};
using AssetTableRef = std::shared_ptr<const AssetTable>;

// Loads the texts of the selected language from content/texts/LOCALE/TABLE.json, and asset tables from
// TABLE.assets.json beside them.
class Localisation {
public:
    // Selects the first locale if none is selected, and loads the tables that always stay loaded.
    static Task<> Initialize();
    // Drops all loaded tables, so that they are read again from an updated catalogue.
    static void Reset();

    static std::vector<std::string> Locales();
    // Empty until a locale is selected.
    static const std::string& SelectedLocale();
    // Returns false if there is no such locale.
    static bool SelectLocale(std::string_view code);

    // Returns the table in the selected locale; null if there is none. Completes at once if the table is
    // already loaded.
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
