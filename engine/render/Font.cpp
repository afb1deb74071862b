/*
 * Rasterises glyphs with FreeType and packs them into one single-channel texture. Font::Get
 * answers from a map; for a new glyph, Make renders the bitmap and Place uploads it at the atlas's
 * pen, enlarging or restarting the atlas if there is no room. Font::Advance takes a separate path
 * that reads only the font's unscaled metrics. The atlas is RunLocal, while the opened faces and
 * the known advances last as long as the process.
 */
#include "engine/render/Font.h"

#include "engine/core/Error.h"
#include "engine/core/RunLocal.h"
#include "engine/files/Settings.h"
#include "engine/render/GraphicsDevice.h"

#include <epoxy/gl.h>
#include <ft2build.h>
#include FT_ADVANCES_H
#include FT_FREETYPE_H
#include FT_STROKER_H

namespace engine {
namespace {

struct FontSettings {
    std::string regular = "/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc";
    std::string bold = "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc";
    FIELDS(FontSettings, regular, bold)
};

constexpr int atlasWidth = 2048;
// Starting from 2048, the height can double three times before the atlas has to start again.
constexpr int highestAtlas = 16384;

// The font files. They are opened only once per process, as the tests start the engine many times.
struct Faces {
    FT_Library library = nullptr;
    std::array<FT_Face, 2> faces = {};

    Faces() {
        if (FT_Init_FreeType(&library) != 0) throw Error("the font library can't be started");
        FontSettings settings = LoadSettings<FontSettings>("fonts");
        for (auto [index, file] : {std::pair(0, settings.regular), std::pair(1, settings.bold)})
            if (FT_New_Face(library, file.c_str(), 0, &faces[size_t(index)]) != 0)
                throw Error("the font {} can't be opened (package fonts-noto-cjk)", file);
    }
    ~Faces() { FT_Done_FreeType(library); }
};

const std::array<FT_Face, 2>& OpenFaces() {
    static Faces faces;
    return faces.faces;
}

// Both faces are shared and hold one size at a time, so the result is set to `size` only until the
// next call for the same weight.
FT_Face Face(int size, FontWeight weight) {
    FT_Face face = OpenFaces()[size_t(weight)];
    if (face->size->metrics.x_ppem != size) FT_Set_Pixel_Sizes(face, 0, FT_UInt(size));
    return face;
}

struct AtlasPage {
    std::unordered_map<uint64_t, Glyph> glyphs;
    unsigned texture = 0;
    int height = 0;
    // The position of the next glyph. Glyphs fill the atlas in rows, from left to right.
    glm::ivec2 pen = {1, 1};
    int rowHeight = 0;
};

RunLocal<AtlasPage> atlas;

// Creates the atlas texture with this height. Existing glyphs are copied to the same positions, since shapes
// that haven't been drawn yet refer to them.
void Resize(int height) {
    unsigned before = std::exchange(atlas->texture, 0);
    glGenTextures(1, &atlas->texture);
    glBindTexture(GL_TEXTURE_2D, atlas->texture);
    // The zeros keep the gaps between glyphs transparent.
    std::vector<uint8_t> nothing(size_t(atlasWidth) * size_t(height));
    glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, atlasWidth, height, 0, GL_RED, GL_UNSIGNED_BYTE, nothing.data());
    // The default filter expects mipmaps, which this texture doesn't have.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    if (before) {
        unsigned reader = 0;
        glGenFramebuffers(1, &reader);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, reader);
        glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, before, 0);
        // This copies from the old texture, through the framebuffer, into the new one. The new
        // texture stays bound afterwards, and Place relies on that for its upload.
        glCopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 0, 0, atlasWidth, std::min(height, atlas->height));
        glDeleteFramebuffers(1, &reader);
        glDeleteTextures(1, &before);
    }
    atlas->height = height;
}

void Place(Glyph& glyph, const FT_Bitmap& bitmap) {
    if (!GraphicsDevice::IsOpen() || bitmap.width == 0) return;
    glm::ivec2 size(bitmap.width, bitmap.rows);
    // Starts a new row if the glyph and a gap of one pixel don't fit. With the pen at (2030, 1), a
    // width of 20 needs 2051 pixels, so after a row of height 30 the pen moves to (1, 32).
    if (atlas->pen.x + size.x + 1 > atlasWidth) {
        atlas->pen = {1, atlas->pen.y + atlas->rowHeight + 1};
        atlas->rowHeight = 0;
    }
    // Atlas() creates the texture on first use and so sets the height, which the next check needs.
    glBindTexture(GL_TEXTURE_2D, Font::Atlas());
    if (atlas->pen.y + size.y + 1 > atlas->height) {
        if (atlas->height < highestAtlas)
            Resize(atlas->height * 2);
        else {
            // The atlas is full, so start again at its top. Glyphs that are still needed are added again in
            // the next frame.
            atlas->glyphs.clear();
            atlas->pen = {1, 1};
            atlas->rowHeight = 0;
        }
    }
    // Rows of single bytes needn't start at multiples of 4, and FreeType's rows can be longer than
    // the glyph is wide. The defaults are restored below for other uploads.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_UNPACK_ROW_LENGTH, bitmap.pitch);
    glTexSubImage2D(GL_TEXTURE_2D, 0, atlas->pen.x, atlas->pen.y, size.x, size.y, GL_RED, GL_UNSIGNED_BYTE,
                    bitmap.buffer);
    glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    glyph.place = atlas->pen;
    atlas->pen.x += size.x + 1;
    atlas->rowHeight = std::max(atlas->rowHeight, size.y);
}

Glyph Make(char32_t character, int size, FontWeight weight, int outline) {
    FT_Face face = Face(size, weight);
    Glyph glyph;
    if (FT_Load_Char(face, character, FT_LOAD_TARGET_LIGHT) != 0) return glyph;
    // The advance is a 16.16 fixed-point number: 819200 means 12.5 pixels. It is read before the
    // outline is added, so an outlined glyph moves the pen as far as a plain one.
    glyph.advance = float(face->glyph->linearHoriAdvance) / 65536;
    FT_Glyph image;
    FT_Get_Glyph(face->glyph, &image);
    if (outline > 0) {
        FT_Stroker stroker;
        FT_Stroker_New(face->glyph->library, &stroker);
        // The radius is in 64ths of a pixel, so an outline of 2 becomes 128.
        FT_Stroker_Set(stroker, outline * 64, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&image, stroker, false, true);
        FT_Stroker_Done(stroker);
    }
    // On success the bitmap replaces `image`, and on failure `image` remains as it was. Either way
    // there is one glyph to free below.
    if (FT_Glyph_To_Bitmap(&image, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
        auto* bitmap = reinterpret_cast<FT_BitmapGlyph>(image);
        // FreeType measures `top` upwards from the baseline, but y grows downwards here: a top of
        // 20 becomes an offset of -20.
        glyph.offset = {bitmap->left, -bitmap->top};
        glyph.size = {bitmap->bitmap.width, bitmap->bitmap.rows};
        Place(glyph, bitmap->bitmap);
    }
    FT_Done_Glyph(image);
    return glyph;
}

}

// The returned reference survives the insertion of other glyphs, but not a restart of the full
// atlas, which clears the map.
const Glyph& Font::Get(char32_t character, int size, FontWeight weight, int outline) {
    size = std::clamp(size, 4, 200);
    outline = std::clamp(outline, 0, 15);
    // The limits above keep the parts of the key apart: the outline fits into 4 bits and the size
    // into 8. Size 20, bold, with an outline of 2 gives 5120 + 16 + 2 in the lower half.
    uint64_t key =
        uint64_t(character) << 32 | uint64_t(size) << 8 | uint64_t(weight) << 4 | uint64_t(outline);
    auto at = atlas->glyphs.find(key);
    if (at != atlas->glyphs.end()) return at->second;
    Glyph glyph = Make(character, size, weight, outline);
    // Insert only after Make, as Place may clear the map on the way.
    return atlas->glyphs.emplace(key, glyph).first->second;
}

float Font::Advance(char32_t character, FontWeight weight) {
    static std::array<std::unordered_map<char32_t, float>, 2> known;
    auto [at, isNew] = known[size_t(weight)].try_emplace(character);
    if (!isNew) return at->second;
    FT_Face face = OpenFaces()[size_t(weight)];
    FT_Fixed advance = 0;
    FT_Get_Advance(face, FT_Get_Char_Index(face, character), FT_LOAD_NO_SCALE, &advance);
    // Font units divided by units per em don't depend on the size, so one value per character and
    // weight is enough: 500 of 1000 units give 0.5.
    return at->second = float(advance) / float(face->units_per_EM);
}

unsigned Font::Atlas() {
    if (!atlas->texture && GraphicsDevice::IsOpen()) Resize(2048);
    return atlas->texture;
}

}
