#include "game/ui/DuskBackdrop.h"

#include "engine/render/DrawList.h"
#include "engine/render/GraphicsDevice.h"

namespace solvane {

namespace {

struct Dusk {
    Color night, evening, glow, farRoofs, nearRoofs;
};
const Dusk darkDusk = {ParseColor("#12172A"), ParseColor("#2A2548"), ParseColor("#553047"),
                       ParseColor("#33264A"), ParseColor("#171A30")};
// This sky is lighter than the menus' plain buttons at every height of the screen: the buttons have no
// borders, and would not stand out otherwise.
const Dusk brightDusk = {ParseColor("#332F5A"), ParseColor("#5E4A72"), ParseColor("#8A6480"),
                         ParseColor("#5C4669"), ParseColor("#332C4C")};

// A corner in the outline of the roofs, in units of the canvas. `height` is the distance from the screen's
// lower edge.
struct Corner {
    float x, height;
};

// The width of the row of roofs, in units of the canvas. On wider screens, the row is repeated at both sides.
constexpr float street = 1920;

constexpr Corner farRoofs[] = {
    {0, 150},    {96, 150},   {96, 178},   {128, 178},  {128, 192},  {150, 192},  {150, 178},  {214, 178},
    {214, 140},  {300, 140},  {300, 164},  {352, 186},  {404, 164},  {404, 146},  {520, 146},  {520, 206},
    {548, 206},  {548, 232},  {551, 232},  {551, 206},  {600, 206},  {600, 158},  {700, 158},  {700, 136},
    {790, 136},  {790, 170},  {880, 170},  {880, 150},  {960, 150},  {960, 174},  {1020, 198}, {1080, 174},
    {1080, 144}, {1190, 144}, {1190, 188}, {1214, 188}, {1214, 200}, {1240, 200}, {1240, 188}, {1306, 188},
    {1306, 152}, {1420, 152}, {1420, 134}, {1500, 134}, {1500, 216}, {1562, 216}, {1562, 160}, {1660, 160},
    {1660, 142}, {1740, 142}, {1740, 168}, {1786, 186}, {1832, 168}, {1832, 150}, {1920, 150}};
constexpr Corner nearRoofs[] = {
    {0, 104},   {110, 104},  {110, 88},   {190, 88},   {190, 120}, {268, 150}, {346, 120},  {346, 92},
    {470, 92},  {470, 112},  {640, 112},  {640, 84},   {742, 84},  {742, 172}, {746, 172},  {746, 84},
    {860, 84},  {860, 126},  {884, 126},  {884, 142},  {922, 142}, {922, 126}, {1050, 126}, {1050, 90},
    {1160, 90}, {1160, 108}, {1236, 136}, {1312, 108}, {1312, 86}, {1430, 86}, {1430, 118}, {1610, 118},
    {1610, 94}, {1700, 94},  {1700, 166}, {1704, 166}, {1704, 94}, {1790, 94}, {1790, 104}, {1920, 104}};

void AddRoofs(DrawList& list, std::span<const Corner> outline, const Box& screen, Color color) {
    // The upper edge of the roofs fades out over this height. Without the fade, the edge would look jagged.
    constexpr float soft = 1.5f;
    std::vector<DrawVertex> vertices;
    std::vector<uint16_t> indices;
    const float middle = screen.Center().x, bottom = screen.Max().y;
    const int beside = int(std::ceil(screen.size.x / street / 2 - 0.5f));
    for (int i = -beside; i <= beside; ++i)
        for (const Corner& corner : outline) {
            const float x = middle + (float(i) - 0.5f) * street + corner.x, y = bottom - corner.height;
            const auto first = uint16_t(vertices.size());
            vertices.push_back({{x, y - soft}, {}, Faded(color, 0)});
            vertices.push_back({{x, y}, {}, color});
            vertices.push_back({{x, bottom}, {}, color});
            if (first == 0) continue;
            for (const int next : {-3, -2, 0, -2, 0, 1, -2, -1, 1, -1, 1, 2})
                indices.push_back(uint16_t(first + next));
        }
    list.AddTriangles(vertices, indices);
}

}

void DuskBackdrop::Draw(DrawList& list, glm::vec2) {
    const glm::vec2 low = rect().FromScreen({0, 0}), high = rect().FromScreen(GraphicsDevice::Size());
    const Box screen = {low, high - low};
    const Color tint = TintedColor();
    const Dusk& dusk = isBright ? brightDusk : darkDusk;
    list.AddBox(screen, {.color = dusk.night * tint, .bottom = dusk.evening * tint});
    // The glow begins `top` below the screen's upper edge, and ends `horizon` above the lower edge, behind
    // the lowest of the far roofs.
    const float top = 0.45f * screen.size.y, horizon = 130;
    list.AddBox({{low.x, low.y + top}, {screen.size.x, screen.size.y - top - horizon}},
                {.color = Faded(dusk.glow, 0) * tint, .bottom = dusk.glow * tint});
    AddRoofs(list, farRoofs, screen, dusk.farRoofs * tint);
    AddRoofs(list, nearRoofs, screen, dusk.nearRoofs * tint);
}

}
