/*
 * Paints icons from simple shapes: items and gem packs are drawn entirely in code, while pieces
 * set a loaded style icon into a drawn frame. The drawers at the end tie key prefixes to functions
 * that read the number behind a key's last underscore and choose what to draw. Such a function
 * fills a `Sketch`, whose calls append to one draw list, so later shapes cover earlier ones.
 * Nothing is rendered until `Finish` draws that list into a new picture. `DrawItem` and
 * `DrawPiece` return null if they have nothing for a key.
 */
#include "engine/assets/Assets.h"
#include "engine/render/DrawList.h"

using namespace engine;

namespace {

// Width and height of a finished icon in pixels. One unit of the 0 to 100 drawing space is
// therefore 1.92 pixels.
constexpr float side = 192;

// Draws an icon. Coordinates run from 0 to 100, from the upper left corner.
class Sketch {
public:
    Sketch() { list.SetTransform(glm::mat3x2(scale, 0, 0, scale, 0, 0)); }

    // Draws a polygon that is lit from above: at the polygon's lowest point, the brightness of `color` is
    // multiplied by `lower`.
    Sketch& Form(std::vector<glm::vec2> points, const char* color, float lower = 0.75f) {
        // The limits start at the opposite ends of the drawing space, so that the first point
        // inside it replaces both.
        float top = 100, bottom = 0;
        for (const glm::vec2 point : points) {
            top = std::min(top, point.y);
            bottom = std::max(bottom, point.y);
        }
        std::vector<DrawVertex> vertices;
        for (const glm::vec2 point : points) {
            // The brightness falls in proportion to the height. With `lower` = 0.75 and points
            // from y = 20 to 60, a point at y = 48 is 0.7 of the way down and gets 1 - 0.25 * 0.7
            // = 0.825. The divisor is at least 1, so a flat polygon doesn't divide by zero.
            const float light = glm::mix(1.0f, lower, (point.y - top) / std::max(bottom - top, 1.0f));
            vertices.push_back({point, {0, 0}, Color(glm::vec3(ParseColor(color)) * light, 1)});
        }
        list.AddTriangles(vertices, Fan(points.size()));
        return *this;
    }
    // Adds a box, given by its upper left corner and its size. Without `lower`, the style keeps
    // its own default for the bottom colour.
    Sketch& Plate(Box box, const char* color, float radius, const char* lower = nullptr, float border = 0) {
        BoxStyle style{.color = ParseColor(color), .radius = radius, .border = border};
        if (lower) style.bottom = ParseColor(lower);
        list.AddBox(box, style);
        return *this;
    }
    // A disc is a square plate whose corner radius is half its side. For the middle (50, 52) and
    // the radius 44, the square begins at (6, 8) and is 88 wide.
    Sketch& Disc(glm::vec2 middle, float radius, const char* color, const char* lower = nullptr,
                 float border = 0) {
        return Plate({middle - radius, glm::vec2(2 * radius)}, color, radius, lower, border);
    }
    // Builds a star from five kites, one for each tip. Each kite starts in the middle and shares
    // its two inner corners, at 45% of the radius, with its neighbours. The kites are separate
    // polygons, so each is shaded over its own height.
    Sketch& Star(glm::vec2 middle, float radius, const char* color) {
        for (int i = 0; i < 5; ++i) {
            const auto at = [&](float turn, float share) {
                // Tips are 72 degrees apart. As y grows downwards, -90 degrees makes the first tip
                // point up.
                const float angle = glm::radians(72 * (float(i) + turn) - 90);
                return middle + radius * share * glm::vec2(std::cos(angle), std::sin(angle));
            };
            Form({middle, at(-0.5f, 0.45f), at(0, 1), at(0.5f, 0.45f)}, color, 0.9f);
        }
        return *this;
    }
    // Scales everything that is drawn afterwards by `share`, and places the upper left corner of the drawing
    // at `corner`.
    Sketch& Shrink(glm::vec2 corner, float share) {
        // The matrix is built from `scale` again, not from the previous matrix, so `corner` is
        // always in units of the whole icon. With the corner (33, 16) and the share 0.36, the
        // point (50, 94) lands at 33 + 18 = 51 and 16 + 33.84 = 49.84.
        list.SetTransform(
            glm::mat3x2(scale * share, 0, 0, scale * share, scale * corner.x, scale * corner.y));
        return *this;
    }
    // Draws a polygon that is cut out of the picture. The picture is scaled so that all of it would fill the
    // icon.
    Sketch& Cut(std::span<const glm::vec2> points, std::shared_ptr<const Picture> picture) {
        // The texture coordinates are the point's own position divided by 100, so (50, 8) shows
        // the picture at (0.5, 0.08). A smaller polygon thus shows less of the picture, not a
        // smaller picture.
        std::vector<DrawVertex> vertices;
        for (const glm::vec2 point : points)
            vertices.push_back({point, point / 100.0f, Color(1)});
        list.AddTriangles(vertices, Fan(points.size()), std::move(picture));
        return *this;
    }
    // The returned picture is independent of the sketch, so it can outlive a temporary `Sketch`.
    std::shared_ptr<const Picture> Finish() {
        auto picture = Picture::Target({int(side), int(side)});
        list.Draw(*picture);
        return picture;
    }

private:
    // Splits a polygon into triangles that all start at point 0: four points give 0, 1, 2 and 0,
    // 2, 3. This suits convex polygons. Fewer than three points give no triangles.
    static std::vector<uint16_t> Fan(size_t points) {
        std::vector<uint16_t> triangles;
        for (uint16_t i = 2; i < points; ++i)
            triangles.insert(triangles.end(), {0, uint16_t(i - 1), i});
        return triangles;
    }

    static constexpr float scale = side / 100;
    DrawList list;
};

// The dark discs sit on the middle of the plate's left and right edges (x = 10 and 90) and look
// like notches. They are painted, not cut out, so they keep their colour on any background.
void Ticket(Sketch& sketch, const char* color, const char* lower) {
    sketch.Plate({{10, 28}, {80, 46}}, color, 7, lower)
        .Plate({{30, 34}, {2, 34}}, "#FFFFFF", 1)
        .Star({60, 51}, 16, "#FFF3C4")
        .Disc({10, 51}, 7, "#28324A")
        .Disc({90, 51}, 7, "#28324A");
}
// Two arrows that point up, each made of two halves mirrored at x = 50. At the middle, the upper
// arrow ends at y = 34 and the lower one begins at 46, which leaves a gap of 12.
void Chevrons(Sketch& sketch, const char* color) {
    for (const float y : {20.0f, 46.0f})
        sketch.Form({{50, y}, {82, y + 28}, {82, y + 40}, {50, y + 14}}, color)
            .Form({{50, y}, {50, y + 14}, {18, y + 40}, {18, y + 28}}, color);
}
// Each column has a light left half and a dark right half. The tall one in the middle comes last,
// because it covers the inner edges of the other two: it spans x = 36 to 64, and they reach in to
// 42 and 58.
void Crystal(Sketch& sketch) {
    for (const auto& [x, y, width] :
         {std::tuple(22.0f, 42.0f, 20.0f), {58.0f, 36.0f, 20.0f}, {36.0f, 14.0f, 28.0f}})
        sketch.Form({{x, y + 14}, {x + width / 2, y}, {x + width / 2, 86}, {x, 76}}, "#9CF0EC")
            .Form({{x + width / 2, y}, {x + width, y + 14}, {x + width, 76}, {x + width / 2, 86}}, "#3FA9B0");
}
// A cut gem. `sides` are the colours of its facets, from light to dark.
void Gem(Sketch& sketch, std::array<const char*, 4> sides) {
    // The whole outline is filled with the darkest colour first. The facets leave the upper right
    // triangle uncovered, so that colour remains visible there. `lower` is 1 throughout, because
    // the four colours already provide the shading.
    sketch.Form({{5, 38}, {26, 12}, {74, 12}, {95, 38}, {50, 94}}, sides[3], 1)
        .Form({{5, 38}, {35, 38}, {50, 94}}, sides[2], 1)
        .Form({{95, 38}, {65, 38}, {50, 94}}, sides[2], 1)
        .Form({{35, 38}, {65, 38}, {50, 94}}, sides[1], 1)
        .Form({{5, 38}, {26, 12}, {35, 38}}, sides[1], 1)
        .Form({{26, 12}, {74, 12}, {65, 38}, {35, 38}}, sides[0], 1)
        .Form({{29, 16}, {48, 16}, {40, 34}, {36, 34}}, "#FFFFFF", 1);
}
// The lowest disc lies 3 units further down, so it shows as a thick lower rim. The face is 8 units
// smaller in radius than the edge. Returns the sketch, so that callers can add an emblem.
Sketch& Coin(Sketch& sketch, const char* face, const char* edge, const char* shade) {
    return sketch.Disc({50, 52}, 44, shade).Disc({50, 49}, 44, edge).Disc({50, 49}, 36, face);
}
// The nested squares are all centred on (50, 49), the middle of the coin's face.
void Money(Sketch& sketch) {
    Coin(sketch, "#E8B23A", "#FFD768", "#94651A")
        .Plate({{38, 37}, {24, 24}}, "#94651A", 0)
        .Plate({{40, 39}, {20, 20}}, "#FFF0BE", 0)
        .Plate({{43, 42}, {14, 14}}, "#94651A", 0);
}
// The darker shape shows about 3 units around the lighter one and serves as its border. The rings
// come first, so that the tag covers their lower ends.
void Amulet(Sketch& sketch) {
    sketch.Disc({43, 12}, 9, "#F4D9A0", nullptr, 3)
        .Disc({57, 12}, 9, "#F4D9A0", nullptr, 3)
        .Form({{33, 20}, {67, 20}, {80, 34}, {80, 96}, {20, 96}, {20, 34}}, "#9C2F33", 1)
        .Form({{34, 23}, {66, 23}, {77, 36}, {77, 93}, {23, 93}, {23, 36}}, "#D9504A", 0.9f)
        .Plate({{37, 39}, {26, 47}}, "#F4D9A0", 3)
        .Disc({50, 53}, 7, "#D9504A")
        .Form({{50, 65}, {57, 73}, {50, 81}, {43, 73}}, "#D9504A", 1);
}
// The strip of pages begins at y = 74, exactly where the line along the spine ends.
void Book(Sketch& sketch, const char* cover, const char* back) {
    sketch.Plate({{20, 16}, {60, 70}}, cover, 6, back)
        .Plate({{26, 74}, {54, 8}}, "#F4F1E6", 2)
        .Plate({{28, 16}, {3, 58}}, back, 1)
        .Star({56, 44}, 15, "#FFE08A");
}
// The dark caps are drawn after the body and overlap it by 4 units at both ends, which hides its
// rounded top and bottom.
void Lantern(Sketch& sketch) {
    sketch.Plate({{22, 20}, {56, 60}}, "#FF6B57", 27, "#C2352B")
        .Plate({{34, 14}, {32, 10}}, "#2A2230", 3)
        .Plate({{34, 76}, {32, 10}}, "#2A2230", 3);
    for (const float y : {34.0f, 48.0f, 62.0f})
        sketch.Plate({{24, y}, {52, 2}}, "#9E2A22", 1);
}
void Crest(Sketch& sketch) {
    sketch
        .Form({{50, 8}, {86, 20}, {84, 54}, {68, 80}, {50, 94}, {32, 80}, {16, 54}, {14, 20}}, "#F4F1E6",
              0.8f)
        .Form({{50, 17}, {78, 26}, {76, 53}, {63, 74}, {50, 84}, {37, 74}, {24, 53}, {22, 26}}, "#4CA8E0",
              0.7f)
        .Star({50, 48}, 21, "#FFF3C4");
}
void Armband(Sketch& sketch) {
    sketch.Form({{8, 34}, {50, 26}, {92, 34}, {92, 72}, {50, 80}, {8, 72}}, "#8C5BD9", 0.7f)
        .Form({{8, 38}, {50, 30}, {92, 38}, {92, 42}, {50, 34}, {8, 42}}, "#FFD66B")
        .Form({{8, 64}, {50, 72}, {92, 64}, {92, 68}, {50, 76}, {8, 68}}, "#FFD66B")
        .Disc({50, 53}, 15, "#FFFFFF")
        .Star({50, 53}, 11, "#8C5BD9");
}
// The shading is weaker than usual, so that the white hardly turns grey. The dark sheet ends at y
// = 84, level with the base.
void RiceBall(Sketch& sketch) {
    sketch.Form({{50, 14}, {60, 20}, {88, 72}, {82, 84}, {18, 84}, {12, 72}, {40, 20}}, "#FFFFFF", 0.86f)
        .Plate({{35, 54}, {30, 30}}, "#2B3A33", 2);
}
// The second ribbon crosses over the first. The disc comes afterwards and hides the lower ends of
// both.
void Medal(Sketch& sketch) {
    sketch.Form({{26, 10}, {44, 10}, {58, 44}, {42, 48}}, "#4C8DFF")
        .Form({{56, 10}, {74, 10}, {58, 48}, {42, 44}}, "#E5586C")
        .Disc({50, 62}, 27, "#FFD66B", "#C98A22")
        .Star({50, 62}, 16, "#FFF3C4");
}
// The side corners of the lower part lie just inside the rims of the discs: (15, 44) is 19.9 units
// from (34, 38), and the radius is 20. If you move one shape, move the others too, or the outline
// gets steps.
Sketch& Heart(Sketch& sketch, const char* color) {
    return sketch.Disc({34, 38}, 20, color)
        .Disc({66, 38}, 20, color)
        .Form({{15, 44}, {50, 36}, {85, 44}, {50, 86}}, color, 0.72f);
}
void Soul(Sketch& sketch) {
    sketch.Disc({50, 62}, 26, "#B58CFF", "#6A3FC0")
        .Form({{58, 8}, {74, 52}, {28, 50}}, "#D9C2FF", 0.8f)
        .Disc({50, 66}, 13, "#F1E8FF", "#B58CFF");
}
// The lid juts out 4 units on both sides and covers the top of the box. The vertical ribbon must
// follow both, because it runs across them.
void Present(Sketch& sketch) {
    sketch.Plate({{16, 40}, {68, 46}}, "#8C5BD9", 5, "#5B3A96")
        .Plate({{12, 28}, {76, 16}}, "#A77BEA", 4)
        .Plate({{44, 28}, {12, 58}}, "#FFD66B", 0)
        .Disc({38, 20}, 11, "#FFD66B", nullptr, 5)
        .Disc({62, 20}, 11, "#FFD66B", nullptr, 5);
}

// How to draw items, by the first digits of their ids. The first match counts, so longer prefixes come first.
struct ItemLook {
    std::string_view beginning;
    void (*draw)(Sketch& sketch);
};
// For example, 14000002 finds its own book, while 14000005 falls through to the entry "14". If
// "14" came first, the special book would never be drawn.
constexpr ItemLook item_looks[] = {
    {"1000001", [](Sketch& sketch) { Ticket(sketch, "#FF8B6B", "#A8402F"); }},
    {"1000002", [](Sketch& sketch) { Ticket(sketch, "#6BC7FF", "#2F6EA8"); }},
    {"1000003", [](Sketch& sketch) { Ticket(sketch, "#7BE0A0", "#2F8A58"); }},
    {"2000001", [](Sketch& sketch) { Ticket(sketch, "#8FA3C7", "#4A5C82"); }},
    {"301", [](Sketch& sketch) { Chevrons(sketch, "#FFC24A"); }},
    {"302", [](Sketch& sketch) { Chevrons(sketch, "#6BC7FF"); }},
    {"10", [](Sketch& sketch) { Ticket(sketch, "#A77BEA", "#5B3A96"); }},
    {"12", Money},
    {"13", [](Sketch& sketch) { Ticket(sketch, "#D96BFF", "#8A2FC0"); }},
    {"14000002", [](Sketch& sketch) { Book(sketch, "#E5586C", "#8F2F42"); }},
    {"14", [](Sketch& sketch) { Book(sketch, "#4C8DFF", "#2B57A8"); }},
    {"15", Crystal},
    {"16", Soul},
    {"18", Present},
    {"19", RiceBall},
    {"20", [](Sketch& sketch) { Ticket(sketch, "#6BA4FF", "#2B57A8"); }},
    {"24", [](Sketch& sketch) { sketch.Star({50, 54}, 42, "#FFD66B"); }},
    {"25", [](Sketch& sketch) { sketch.Star({50, 54}, 42, "#7BE0A0"); }},
    {"26", Medal},
    {"27", [](Sketch& sketch) { Heart(sketch, "#FF8FA8"); }},
    {"28", [](Sketch& sketch) { Chevrons(sketch, "#7BE0A0"); }},
    {"29", [](Sketch& sketch) { Ticket(sketch, "#FFC24A", "#A8702F"); }},
    {"4000002", Crest},
    {"4000003", Armband},
    {"4", Lantern},
    {"7", [](Sketch& sketch) { Heart(sketch, "#D9468C").Disc({30, 34}, 7, "#FFD3E3"); }},
    {"8", Amulet},
    {"9",
     [](Sketch& sketch) { Coin(sketch, "#F3C44B", "#FFE08A", "#A8741C").Star({50, 50}, 27, "#FFF3C4"); }}};
// The colours of gems, by item id. Gems can't be in `item_looks`: there, an entry for the id 1 would also
// apply to longer ids that begin with 1.
constexpr std::pair<int, std::array<const char*, 4>> gems[] = {
    {1, {"#A9CCFF", "#6BA5FF", "#3D7BF0", "#2555BC"}}, {2, {"#B4F5EC", "#6FE0D3", "#34B9B4", "#1E8589"}}};

}

static std::shared_ptr<const Picture> DrawItem(const std::string& key) {
    // Without an underscore, `rfind` gives npos, and adding 1 makes it 0, so the whole key is
    // used. The view reaches to the end of `key`, so `data()` is null-terminated, as `atoi` needs.
    const std::string_view number = std::string_view(key).substr(key.rfind('_') + 1);
    for (const auto& [id, sides] : gems) {
        // Compares the whole number, not a prefix: 1 is a gem, but 12 goes on to the table below.
        if (std::atoi(number.data()) != id) continue;
        Sketch sketch;
        Gem(sketch, sides);
        return sketch.Finish();
    }
    for (const ItemLook& look : item_looks) {
        if (!number.starts_with(look.beginning)) continue;
        Sketch sketch;
        look.draw(sketch);
        return sketch.Finish();
    }
    return nullptr;
}

// A piece of a style: the style's icon in a frame that all pieces share.
static std::shared_ptr<const Picture> DrawPiece(const std::string& key) {
    const std::string file = "icons/StyleIcon_" + key.substr(key.rfind('_') + 1);
    if (!Catalogue::HasFile(file)) return nullptr;
    // This hexagon lies about 7 units inside the frame drawn below, so that much of the frame
    // stays visible around the icon.
    constexpr glm::vec2 inside[] = {{50, 8}, {86, 29}, {86, 71}, {50, 92}, {14, 71}, {14, 29}};
    return Sketch()
        .Form({{50, 1}, {93, 25}, {93, 75}, {50, 99}, {7, 75}, {7, 25}}, "#FFE08A", 0.85f)
        .Cut(inside, std::make_shared<Picture>(Pixels::FromPng(Catalogue::ReadFile(file))))
        .Finish();
}

// Draws a pack of gems. Larger packs show more gems. Number 5, a special offer, shows a present with a gem.
static std::shared_ptr<const Picture> DrawGemPack(const std::string& key) {
    Sketch sketch;
    sketch.Plate({{0, 0}, {100, 100}}, "#33508F", 12, "#1C2A52");
    // Draws one gem per corner, in the given order. Lists run from the top row to the bottom row,
    // so that lower gems overlap the ones behind them.
    const auto pile = [&](std::initializer_list<glm::vec2> corners, float share) {
        for (const glm::vec2 corner : corners)
            Gem(sketch.Shrink(corner, share), gems[0].second);
    };
    // Number 1 has no case of its own. It takes the default, as does any number that isn't listed.
    switch (std::atoi(key.substr(key.rfind('_') + 1).c_str())) {
    case 2:
        pile({{33, 16}, {14, 44}, {52, 44}}, 0.36f);
        break;
    case 3:
        pile({{35, 10}, {17, 32}, {53, 32}, {4, 56}, {36, 56}, {68, 56}}, 0.3f);
        break;
    case 4:
        // Rows of one, two, three and four gems. At the share 0.26 a gem is 23.4 wide and 21.3
        // high, so gems in a row stay apart, while rows about 19 apart overlap slightly.
        pile({{37, 6},
              {24, 24},
              {50, 24},
              {12, 43},
              {37, 43},
              {62, 43},
              {2, 63},
              {26, 63},
              {50, 63},
              {74, 63}},
             0.26f);
        break;
    case 5:
        // The gem must come after the present to lie in front of it. `pile` sets its own
        // transform, so the present's scale doesn't affect the gem.
        Present(sketch.Shrink({8, 6}, 0.76f));
        pile({{54, 52}}, 0.42f);
        break;
    default:
        pile({{24, 24}}, 0.52f);
    }
    return sketch.Finish();
}

static const PictureDrawer gemPacks("GemPack_", &DrawGemPack);
static const PictureDrawer pieces("PieceIcon_", &DrawPiece);
// Both prefixes can share one function, because it ignores everything before the last underscore.
static const PictureDrawer drawnItems("Assets/2D/Texture/Icon/Item/Item/", &DrawItem),
    eventItems("ItemIcom_Event_", &DrawItem);
