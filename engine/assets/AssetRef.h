#pragma once

#include "engine/assets/Catalogue.h"
#include "engine/core/Fields.h"

namespace engine {

// A record that is read once and then kept; none without a key.
std::shared_ptr<const void> ReadShared(const std::string& key, const FieldType& type,
                                       std::shared_ptr<void> (*newValue)());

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
        return std::static_pointer_cast<const T>(ReadShared(key_, FieldTypeOf<T>::type, &NewValue<T>));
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
