#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Graphic.h"

namespace engine {

// How a sprite looks that has no picture of its own: a shape with a short text, or with the drawing that the
// content has for it.
struct SpriteLook {
    std::string color = "#4C8DFF";
    std::string bottomColor;
    // Without one, the text is white or dark, whichever can be read on the shape.
    std::string textColor;
    std::string text;
    int width = 96;
    int height = 96;
    float radius = 16;
    // Draws the edge only, this thick.
    float border = 0;
    // A dark edge around the text.
    int outline = 0;
    auto operator<=>(const SpriteLook&) const = default;
    FIELDS(SpriteLook, color, bottomColor, textColor, text, width, height, radius, border, outline)
};

Sprite Paint(const SpriteLook& look);

// Sprites by name: a JSON asset that maps names to looks, painted when they are first asked for.
class SpriteAtlas {
public:
    SpriteAtlas(std::string name, std::map<std::string, SpriteLook> looks)
        : name(std::move(name)), looks_(std::move(looks)) {}

    const std::string name;
    // By its name, or by its number in the order of names. Empty when there is none.
    Sprite GetSprite(const std::string& spriteName) const;

private:
    std::map<std::string, SpriteLook> looks_;
    mutable std::map<std::string, Sprite> painted_;
};

template <> struct AssetKind<SpriteAtlas> {
    static Task<AnyAsset> Load(std::string key);
};

}
