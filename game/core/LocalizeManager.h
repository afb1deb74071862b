#pragma once

#include "engine/assets/Assets.h"
#include "engine/localisation/Localisation.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

// The texts of the game, by table and key, in the selected language.
class LocalizeManager final : public SingletonBehaviour<LocalizeManager> {
public:
    static constexpr const char* FriendMenu = "FriendMenu";
    enum class DateTimeStyle { Short, Long };

    Task<> Initilize();
    Task<> ChangeLocale(std::string code = "");
    // Loads the texts again after an update of the asset catalogue, whose tables may have changed.
    static Task<> Reinitialize();

    void LoadStringTable(const std::string& tableName);
    Task<> LoadStringTableAsync(std::string tableName);
    void UnloadStringTable(const std::string& tableName);
    Task<> LoadAssetTableAsync(std::string tableName);
    void UnloadAssetTable(const std::string& tableName);

    // Loads the table first if necessary. Empty if there is no such text.
    std::string GetLocalizedString(const std::string& tableName, const std::string& key,
                                   TextArguments arguments = {});
    Task<std::string> AsyncWaitGetLocalizedString(std::string tableName, std::string key,
                                                  TextArguments arguments = {});
    // The text for players with a keyboard or gamepad; empty if it is the same as for players with a touch
    // screen.
    std::string GetControllerString(const std::string& tableName, const std::string& key);
    // The key of the asset for the selected language; empty if there is none.
    std::string GetLocalizedAssetKey(const std::string& tableName, const std::string& key);
    // Null if the table has no such entry.
    template <class T>
    Task<std::shared_ptr<const T>> GetLocalizedAsset(std::string tableName, std::string key) {
        std::string asset = GetLocalizedAssetKey(tableName, key);
        if (asset.empty()) co_return nullptr;
        co_return co_await LoadAsset<T>(asset).WhenLoaded();
    }

    // Removes line breaks, so that the text can be shown in a single line.
    static std::string OneLine(std::string text);

    // Numbers and dates are written as in Japan, whatever the language.
    std::string ToStringInteger(int64_t value) const;
    std::string ToStringFloat(double value, uint8_t decimals = 2, bool zeroPlace = true) const;
    std::string ToStringDateTime(DateTime time, DateTimeStyle date = DateTimeStyle::Short,
                                 DateTimeStyle clock = DateTimeStyle::Short) const;

    void SetGlobalStringVariable(const std::string& name, std::string value) {
        SetGlobalVariable(name, std::move(value));
    }
    void SetGlobalIntVariable(const std::string& name, int value) { SetGlobalVariable(name, int64_t(value)); }
    void SetGlobalFloatVariable(const std::string& name, float value) {
        SetGlobalVariable(name, double(value));
    }

private:
    static Task<StringTableRef> AsyncWaitLoadStringTable(std::string tableName);
    static std::string Lookup(const StringTableRef& table, const std::string& key,
                              const TextArguments& arguments);
    void SetGlobalVariable(const std::string& name, TextArgument value);
};

}
