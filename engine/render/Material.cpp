/*
 * Stores a surface's values and pictures in two separate lists, which are searched from the front
 * by the hash of the name. A float is kept as the red part of a colour.
 */
#include "engine/render/Material.h"

#include "engine/core/RunLocal.h"

namespace engine {

static RunLocal<Properties> globalProperties;

Properties& Properties::Global() { return *globalProperties; }

// The pointer is valid only until the list changes, as adding a value may move the others.
// Pictures aren't searched, so Has() doesn't find them.
const Color* Properties::Find(PropertyName name) const {
    for (auto& [hash, value] : values_)
        if (hash == name.hash) return &value;
    return nullptr;
}

float Properties::GetFloat(PropertyName name, float otherwise) const {
    const Color* value = Find(name);
    return value ? value->r : otherwise;
}

Color Properties::GetColor(PropertyName name, Color otherwise) const {
    const Color* value = Find(name);
    return value ? *value : otherwise;
}

void Properties::SetColor(PropertyName name, Color value) {
    if (const Color* found = Find(name))
        const_cast<Color&>(*found) = value;
    else
        values_.emplace_back(name.hash, value);
}

std::shared_ptr<const Picture> Properties::GetPicture(PropertyName name) const {
    for (auto& [hash, picture] : pictures_)
        if (hash == name.hash) return picture;
    return nullptr;
}

void Properties::SetPicture(PropertyName name, std::shared_ptr<const Picture> picture) {
    // Removing the old entry first keeps names unique, and lets a null picture delete the
    // property.
    std::erase_if(pictures_, [&](auto& entry) { return entry.first == name.hash; });
    if (picture) pictures_.emplace_back(name.hash, std::move(picture));
}

void Properties::Clear() {
    values_.clear();
    pictures_.clear();
}

}
