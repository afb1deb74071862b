/*
 * Paints sprites from descriptions when they are first requested, instead of loading finished
 * images. GetSprite finds the look for a name and keeps the result in the atlas. Paint shares
 * pictures between equal looks, and PaintPicture draws the shape and, on top of it, an icon or
 * else the text.
 */
#include "engine/ui/SpriteAtlas.h"

#include "engine/assets/Catalogue.h"
#include "engine/core/Numbers.h"
#include "engine/core/RunLocal.h"
#include "engine/core/Text.h"
#include "engine/files/Json.h"
#include "engine/render/DrawList.h"
#include "engine/ui/Build.h"

namespace engine {

// A cache of the pictures that PaintPicture has drawn. Equal SpriteLooks share a picture.
static RunLocal<std::map<SpriteLook, std::weak_ptr<const Picture>>> paintedLooks;
static RunLocal<std::optional<std::map<std::string, std::string>>> drawnSigns;

// Returns the icon that icons/Signs lists for `text`, white on transparent, or null if there is none.
static std::shared_ptr<const Picture> DrawingOf(const std::string& text) {
    // An empty optional means that the list hasn't been read yet. If the file is missing, an empty
    // map is stored, so that it isn't looked for again.
    if (!*drawnSigns)
        *drawnSigns = Catalogue::HasFile("icons/Signs")
                          ? FromJson<std::map<std::string, std::string>>(Catalogue::ReadFile("icons/Signs"))
                          : std::map<std::string, std::string>();
    const auto found = (*drawnSigns)->find(text);
    if (found == (*drawnSigns)->end()) return nullptr;
    return std::make_shared<Picture>(Pixels::FromPng(Catalogue::ReadFile("icons/signs/" + found->second)));
}

static std::shared_ptr<const Picture> PaintPicture(const SpriteLook& look) {
    glm::vec2 size(look.width, look.height);
    std::shared_ptr<Picture> picture = Picture::Target(size);
    DrawList list;
    Color color = ParseColor(look.color);
    BoxStyle style{.color = color, .radius = look.radius, .border = look.border};
    if (!look.bottomColor.empty()) style.bottom = ParseColor(look.bottomColor);
    // The shape leaves one pixel free on each side: a picture of 64 by 32 gets a box of 62 by 30.
    // Paint therefore adds 1 to the radius for the sprite's border.
    list.AddBox({{1, 1}, size - 2.0f}, style);
    const auto drawing = DrawingOf(look.text);
    // If the look sets no text colour, choose a colour that is readable on the filled shape. Use white if
    // there is no filled shape, and for text with an outline, because outlines are black.
    const bool isFilled = color.a > 0.5f && look.border == 0 && look.outline == 0;
    const Color textColor =
        !look.textColor.empty() ? ParseColor(look.textColor)
        : isFilled ? ui::TextColorOn(glm::mix(color, style.bottom.value_or(color), 0.5f), drawing ? 3 : 4.5f)
                   : Color(1);
    if (drawing) {
        const glm::vec2 side(std::min(size.x, size.y) * 0.62f), edge(look.outline);
        const Box middle = {(size - side) / 2.0f, side};
        // The outline is a larger black copy beneath the icon. In a picture of 100 by 50 the icon
        // has a side of 31, and an outline of 2 makes the copy 35.
        if (look.outline > 0) list.AddPicture({middle.min - edge, side + 2.0f * edge}, drawing, {0, 0, 0, 1});
        list.AddPicture(middle, drawing, textColor);
        list.Draw(*picture);
        return picture;
    }
    std::u32string text = Decode(look.text);
    float width = 0;
    for (char32_t c : text)
        width += Font::Advance(c, FontWeight::Bold);
    int pixels = int(size.y * 0.62f);
    // Long text gets a smaller font: in a picture of 100 by 50, text 4 times as wide as its font
    // size would take 124 pixels at size 31, so the size becomes 21. It doesn't fall below 8, even
    // if the text is then too wide. Empty text has width 0 and never reaches the division.
    if (width * float(pixels) > size.x * 0.86f) pixels = std::max(int(size.x * 0.86f / width), 8);
    glm::vec2 pen((size.x - width * float(pixels)) / 2, size.y / 2 + float(pixels) * 0.36f);
    for (char32_t c : text) {
        if (look.outline > 0)
            list.AddGlyph(pen, Font::Get(c, pixels, FontWeight::Bold, look.outline), {0, 0, 0, 1});
        const Glyph& glyph = Font::Get(c, pixels, FontWeight::Bold);
        list.AddGlyph(pen, glyph, textColor);
        pen.x += glyph.advance;
    }
    list.Draw(*picture);
    return picture;
}

Sprite Paint(const SpriteLook& look) {
    std::weak_ptr<const Picture>& painted = (*paintedLooks)[look];
    Sprite sprite{painted.lock()};
    // The sprite must receive the picture first. The cache holds only a weak pointer, which
    // wouldn't keep the new picture alive.
    if (!sprite) painted = sprite.picture = PaintPicture(look);
    // Plain shapes keep their corners when they are stretched.
    if (look.text.empty() && look.border == 0) sprite.border = glm::vec4(look.radius + 1);
    return sprite;
}

Sprite SpriteAtlas::GetSprite(const std::string& spriteName) const {
    if (auto painted = painted_.find(spriteName); painted != painted_.end()) return painted->second;
    auto found = looks_.find(spriteName);
    // A name that isn't in the atlas may be an index instead: "2" means the third look in the
    // order of `looks_`. A look that is itself named "2" comes first.
    if (size_t number = 0; found == looks_.end() && ReadNumber(spriteName, number) && number < looks_.size())
        found = std::next(looks_.begin(), ptrdiff_t(number));
    // The sprite is stored under the requested name. Unknown names give an empty sprite and aren't
    // stored.
    return found == looks_.end() ? Sprite() : painted_[spriteName] = Paint(found->second);
}

// The key is taken by value because it is used again after the coroutine has been suspended.
// Nothing is painted here.
Task<AnyAsset> AssetKind<SpriteAtlas>::Load(std::string key) {
    auto looks = co_await LoadAsset<std::map<std::string, SpriteLook>>(key).WhenLoaded();
    co_return std::make_shared<const SpriteAtlas>(key, *looks);
}

}
