#include "engine/assets/Assets.h"
#include "engine/render/DrawList.h"

using namespace engine;

namespace {

constexpr float side = 192;

// Draws in a square of 100 by 100, from its upper left corner.
class Sketch {
public:
    Sketch() { list.SetTransform(glm::mat3x2(scale, 0, 0, scale, 0, 0)); }

    // Lit from above; the points go around it.
    Sketch& Form(std::vector<glm::vec2> points, const char* color, float lower = 0.75f) {
        float top = 100, bottom = 0;
        for (const glm::vec2 point : points) {
            top = std::min(top, point.y);
            bottom = std::max(bottom, point.y);
        }
        std::vector<DrawVertex> vertices;
        for (const glm::vec2 point : points) {
            const float light = glm::mix(1.0f, lower, (point.y - top) / std::max(bottom - top, 1.0f));
            vertices.push_back({point, {0, 0}, Color(glm::vec3(ParseColor(color)) * light, 1)});
        }
        std::vector<uint16_t> triangles;
        for (uint16_t i = 2; i < points.size(); ++i)
            triangles.insert(triangles.end(), {0, uint16_t(i - 1), i});
        list.AddTriangles(vertices, triangles);
        return *this;
    }
    Sketch& Plate(Box box, const char* color, float radius, const char* lower = nullptr, float border = 0) {
        BoxStyle style{.color = ParseColor(color), .radius = radius, .border = border};
        if (lower) style.bottom = ParseColor(lower);
        list.AddBox(box, style);
        return *this;
    }
    Sketch& Disc(glm::vec2 middle, float radius, const char* color, const char* lower = nullptr,
                 float border = 0) {
        return Plate({middle - radius, glm::vec2(2 * radius)}, color, radius, lower, border);
    }
    Sketch& Star(glm::vec2 middle, float radius, const char* color) {
        for (int i = 0; i < 5; ++i) {
            const auto at = [&](float turn, float share) {
                const float angle = glm::radians(72 * (float(i) + turn) - 90);
                return middle + radius * share * glm::vec2(std::cos(angle), std::sin(angle));
            };
            Form({middle, at(-0.5f, 0.45f), at(0, 1), at(0.5f, 0.45f)}, color, 0.9f);
        }
        return *this;
    }
    std::shared_ptr<const Picture> Finish() {
        auto picture = Picture::Target({int(side), int(side)});
        list.Draw(*picture);
        return picture;
    }

private:
    static constexpr float scale = side / 100;
    DrawList list;
};

void Ticket(Sketch& sketch, const char* color, const char* lower) {
    sketch.Plate({{10, 28}, {80, 46}}, color, 7, lower)
        .Plate({{30, 34}, {2, 34}}, "#FFFFFF", 1)
        .Star({60, 51}, 16, "#FFF3C4")
        .Disc({10, 51}, 7, "#28324A")
        .Disc({90, 51}, 7, "#28324A");
}
void Chevrons(Sketch& sketch, const char* color) {
    for (const float y : {20.0f, 46.0f})
        sketch.Form({{50, y}, {82, y + 28}, {82, y + 40}, {50, y + 14}}, color)
            .Form({{50, y}, {50, y + 14}, {18, y + 40}, {18, y + 28}}, color);
}
void Crystal(Sketch& sketch) {
    for (const auto& [x, y, width] :
         {std::tuple(22.0f, 42.0f, 20.0f), {58.0f, 36.0f, 20.0f}, {36.0f, 14.0f, 28.0f}})
        sketch.Form({{x, y + 14}, {x + width / 2, y}, {x + width / 2, 86}, {x, 76}}, "#9CF0EC")
            .Form({{x + width / 2, y}, {x + width, y + 14}, {x + width, 76}, {x + width / 2, 86}}, "#3FA9B0");
}
void Book(Sketch& sketch) {
    sketch.Plate({{20, 16}, {60, 70}}, "#4C8DFF", 6, "#2B57A8")
        .Plate({{26, 74}, {54, 8}}, "#F4F1E6", 2)
        .Plate({{28, 16}, {3, 58}}, "#2B57A8", 1)
        .Star({56, 44}, 15, "#FFE08A");
}
void Lantern(Sketch& sketch) {
    sketch.Plate({{22, 20}, {56, 60}}, "#FF6B57", 27, "#C2352B")
        .Plate({{34, 14}, {32, 10}}, "#2A2230", 3)
        .Plate({{34, 76}, {32, 10}}, "#2A2230", 3);
    for (const float y : {34.0f, 48.0f, 62.0f})
        sketch.Plate({{24, y}, {52, 2}}, "#9E2A22", 1);
}
void RiceBall(Sketch& sketch) {
    sketch.Form({{50, 14}, {60, 20}, {88, 72}, {82, 84}, {18, 84}, {12, 72}, {40, 20}}, "#FFFFFF", 0.86f)
        .Plate({{35, 54}, {30, 30}}, "#2B3A33", 2);
}
void Medal(Sketch& sketch) {
    sketch.Form({{26, 10}, {44, 10}, {58, 44}, {42, 48}}, "#4C8DFF")
        .Form({{56, 10}, {74, 10}, {58, 48}, {42, 44}}, "#E5586C")
        .Disc({50, 62}, 27, "#FFD66B", "#C98A22")
        .Star({50, 62}, 16, "#FFF3C4");
}
void Heart(Sketch& sketch) {
    sketch.Disc({34, 38}, 20, "#FF8FA8")
        .Disc({66, 38}, 20, "#FF8FA8")
        .Form({{15, 44}, {50, 36}, {85, 44}, {50, 86}}, "#FF8FA8", 0.72f);
}
void Soul(Sketch& sketch) {
    sketch.Disc({50, 62}, 26, "#B58CFF", "#6A3FC0")
        .Form({{58, 8}, {74, 52}, {28, 50}}, "#D9C2FF", 0.8f)
        .Disc({50, 66}, 13, "#F1E8FF", "#B58CFF");
}
void Present(Sketch& sketch) {
    sketch.Plate({{16, 40}, {68, 46}}, "#8C5BD9", 5, "#5B3A96")
        .Plate({{12, 28}, {76, 16}}, "#A77BEA", 4)
        .Plate({{44, 28}, {12, 58}}, "#FFD66B", 0)
        .Disc({38, 20}, 11, "#FFD66B", nullptr, 5)
        .Disc({62, 20}, 11, "#FFD66B", nullptr, 5);
}

// By what an item's number begins with, the longest first. Other kinds have pictures beside this file.
struct ItemLook {
    std::string_view beginning;
    void (*draw)(Sketch& sketch);
};
constexpr ItemLook item_looks[] = {
    {"1000001", [](Sketch& sketch) { Ticket(sketch, "#FF8B6B", "#A8402F"); }},
    {"1000002", [](Sketch& sketch) { Ticket(sketch, "#6BC7FF", "#2F6EA8"); }},
    {"1000003", [](Sketch& sketch) { Ticket(sketch, "#7BE0A0", "#2F8A58"); }},
    {"2000001", [](Sketch& sketch) { Ticket(sketch, "#8FA3C7", "#4A5C82"); }},
    {"301", [](Sketch& sketch) { Chevrons(sketch, "#FFC24A"); }},
    {"302", [](Sketch& sketch) { Chevrons(sketch, "#6BC7FF"); }},
    {"10", [](Sketch& sketch) { Ticket(sketch, "#A77BEA", "#5B3A96"); }},
    {"14", Book},
    {"15", Crystal},
    {"16", Soul},
    {"18", Present},
    {"19", RiceBall},
    {"20", [](Sketch& sketch) { Ticket(sketch, "#6BA4FF", "#2B57A8"); }},
    {"24", [](Sketch& sketch) { sketch.Star({50, 54}, 42, "#FFD66B"); }},
    {"25", [](Sketch& sketch) { sketch.Star({50, 54}, 42, "#7BE0A0"); }},
    {"26", Medal},
    {"27", Heart},
    {"28", [](Sketch& sketch) { Chevrons(sketch, "#7BE0A0"); }},
    {"29", [](Sketch& sketch) { Ticket(sketch, "#FFC24A", "#A8702F"); }},
    {"4", Lantern}};

}

static std::shared_ptr<const Picture> DrawItem(const std::string& key) {
    const std::string_view number = std::string_view(key).substr(key.rfind('_') + 1);
    for (const ItemLook& look : item_looks) {
        if (!number.starts_with(look.beginning)) continue;
        Sketch sketch;
        look.draw(sketch);
        return sketch.Finish();
    }
    return nullptr;
}

static const DrawnPictures drawnItems("Assets/2D/Texture/Icon/Item/Item/", &DrawItem),
    eventItems("ItemIcom_Event_", &DrawItem);
