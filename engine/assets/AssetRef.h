#pragma once

#include "engine/assets/Catalogue.h"
#include "engine/core/Global.h"
#include "engine/files/Json.h"

namespace engine {

// Data that a template or another asset names by its key. It is read on the spot when it is first looked at,
// and shared by all who name it: for small files that belong to whoever names them.
template <class T> class AssetRef {
public:
    AssetRef() = default;
    AssetRef(std::string key) : key_(std::move(key)) {}
    AssetRef(const char* key) : key_(key) {}

    const std::string& Key() const { return key_; }
    explicit operator bool() const { return !key_.empty(); }
    // None without a key; throws when there is no such asset.
    std::shared_ptr<const T> Get() const {
        if (key_.empty()) return nullptr;
        static Global<std::map<std::string, std::shared_ptr<const T>>> read;
        std::shared_ptr<const T>& data = (*read)[Catalogue::Version() + key_];
        if (!data) data = std::make_shared<T>(FromJson<T>(Catalogue::ReadFile(key_)));
        return data;
    }
    const T* operator->() const {
        if (key_.empty()) throw Error("an asset is not set");
        return Get().get();
    }

    // A key in records.
    friend bool ReadText(std::string_view text, AssetRef& ref) {
        ref.key_ = text;
        return true;
    }
    friend std::string ToText(const AssetRef& ref) { return ref.key_; }

private:
    std::string key_;
};

}
