#pragma once

#include "engine/assets/Catalogue.h"
#include "engine/core/Reflection.h"

namespace engine {

// Reads the record with this key when it is first requested, and caches it. Returns null if the key is empty.
std::shared_ptr<const void> ReadShared(const std::string& key, const TypeInfo& type,
                                       std::shared_ptr<void> (*newValue)());

// Refers to a record by its asset key, in templates and other assets. The record is read synchronously when
// it is first used, and then shared. Use this for small files that belong to the referring asset.
template <class T> class AssetRef {
public:
    AssetRef() = default;
    AssetRef(std::string key) : key_(std::move(key)) {}
    AssetRef(const char* key) : key_(key) {}

    const std::string& Key() const { return key_; }
    explicit operator bool() const { return !key_.empty(); }
    // Returns null if the key is empty; throws if there is no such asset.
    std::shared_ptr<const T> Get() const {
        return std::static_pointer_cast<const T>(ReadShared(key_, TypeInfoOf<T>::type, &NewValue<T>));
    }
    const T* operator->() const {
        if (key_.empty()) throw Error("an asset reference is not set");
        return Get().get();
    }

    // In files, an AssetRef is stored as its key.
    friend bool ReadText(std::string_view text, AssetRef& ref) {
        ref.key_ = text;
        return true;
    }
    friend std::string ToText(const AssetRef& ref) { return ref.key_; }

private:
    std::string key_;
};

}
