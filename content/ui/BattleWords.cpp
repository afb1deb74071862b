#include "content/ui/Widgets.h"
#include "game/battle/ui/CutInCanvasComponent.h"

#include <glm/gtc/quaternion.hpp>

using namespace solvane;

// A sound to read, on a splash that takes the colour of whoever was hit.
template <const char* text, int size> static void Word(SceneObject& root) {
    constexpr float height = float(size);
    Rect& splash = parts::SizedRoot(root, {height * 2.6f, height * 1.5f});
    splash.transform().SetLocalRotation(glm::angleAxis(glm::radians(8.0f), glm::vec3(0, 0, 1)));
    parts::Shape(splash, "Splash", theme.warning, height * 0.7f);
    Label& label = ui::Text(splash, "Text", text,
                            {.size = height, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    label.outline = 4;
}

static constexpr char bashi[] = "バシッ", doka[] = "ドカッ", dogo[] = "ドゴッ", bako[] = "バコッ",
                      dokan[] = "ドカーン！", gakin[] = "ガキンッ", bakin[] = "バキィン！";
static const AuthoredTemplate words[] = {
    {"Battle/Word/Bashi", &Word<bashi, 34>}, {"Battle/Word/Doka", &Word<doka, 34>},
    {"Battle/Word/Dogo", &Word<dogo, 48>},   {"Battle/Word/Bako", &Word<bako, 48>},
    {"Battle/Word/Dokan", &Word<dokan, 68>}, {"Battle/Word/Gakin", &Word<gakin, 48>},
    {"Battle/Word/Bakin", &Word<bakin, 68>},
};

static const AuthoredTemplate cutIns("Battle/CutInCanvas", [](SceneObject& root) {
    Canvas& canvas = ui::Screen(root, 50);
    root.Add<CutInCanvasComponent>().canvas_trans = &ui::Area(canvas, "CutIns").object();
});
