#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Graphic.h"

namespace engine {

// Describes a sprite without a picture of its own: a shape with a short text. If icons/Signs lists an icon
// for the text, the shape shows the icon instead.
struct SpriteLook {
    std::string color = "#4C8DFF";
    std::string bottomColor;
    // If empty, the text is white or dark, whichever can be read on the shape.
    std::string textColor;
    std::string text;
    int width = 96;
    int height = 96;
    float radius = 16;
    // The thickness of the border, if only a border is drawn. With 0 the shape is filled.
    float border = 0;
    // The thickness of a black outline around the text.
    int outline = 0;
    auto operator<=>(const SpriteLook&) const = default;
    FIELDS(SpriteLook, color, bottomColor, textColor, text, width, height, radius, border, outline)
};

Sprite Paint(const SpriteLook& look);

// A JSON asset that maps the names of sprites to their looks. Sprites are painted when they are first used.
class SpriteAtlas {
public:
    SpriteAtlas(std::string name, std::map<std::string, SpriteLook> looks)
        : name(std::move(name)), looks_(std::move(looks)) {}

    const std::string name;
    // Finds a sprite by its name, or by its index in the sorted names, written as text ("3"). Returns an
    // empty sprite if there is none.
    Sprite GetSprite(const std::string& spriteName) const;

private:
    std::map<std::string, SpriteLook> looks_;
    mutable std::map<std::string, Sprite> painted_;
};

template <> struct AssetKind<SpriteAtlas> {
    static Task<AnyAsset> Load(std::string key);
};

}
