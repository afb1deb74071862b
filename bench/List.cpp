#include "engine/Engine.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/ui/Build.h"

#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

using namespace engine;

namespace {

struct ShopRow : ListCell {
    Ref<Label> label;
};

void BuildRow(SceneObject& root) {
    auto& image = root.Add<Rect>().object().Add<Image>();
    image.color = theme.surface;
    image.radius = theme.radius;
    auto& row = ui::Row(root, "Row", {.padding = {24, 8}});
    ui::Picture(row, "Icon", {72, 72}).color = theme.accent;
    auto& label = ui::Text(row, "Name", "経験値の巻物");
    ui::Sized(label, {-1, -1}, 1);
    ui::PushButton(row, "Buy", "交換", ui::ButtonKind::Main, {180, 64});
    root.Add<ShopRow>().label = &label;
}

struct ShopRows : Behaviour, ListSource {
    TemplateOf<ShopRow> cell{"Row", BuildRow};
    int count = 0;
    int GetNumberOfCells(RecyclingList&) override { return count; }
    float GetCellViewSize(RecyclingList&, int) override { return 96; }
    ListCell& GetCellView(RecyclingList& list, int index, int) override {
        ShopRow& row = list.GetCell(cell);
        row.label->text = fmt::format("経験値の巻物 {}", index);
        return row;
    }
};

}

// Runs a frame and, if the engine draws pictures, waits until the frame is drawn.
static void StepAndDraw(Engine& engine) {
    engine.Step();
    if (!Engine::Options().pictures) return;
    GraphicsDevice::Screen();
    glFinish();
}

// Measures a frame of a screen with 200 rows that all exist as objects. One of them changes in every frame,
// so the layout is computed each time. With the argument 1, the screen is drawn too.
static void LiveRows(benchmark::State& state) {
    Engine engine({.pictures = state.range(0) != 0, .size = {1280, 720}});
    Scene::Open("bench", [](Scene& scene) {
        auto& grid = ui::Grid(ui::Screen(scene, "Shop"), "Grid", {460, 96}, {.spacing = -76});
        for (int i = 0; i < 200; ++i)
            BuildRow(grid.object().AddChild("Row"));
    });
    for (int i = 0; i < 5; ++i)
        engine.Step();
    const auto labels = FindAll<Label>();
    for (size_t frame = 0; auto _ : state) {
        labels.at(0)->text = std::to_string(++frame);
        StepAndDraw(engine);
    }
}
BENCHMARK(LiveRows)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

// Measures a frame in which a list scrolls by a row. The time should not depend on the number of rows.
static void RecycledRows(benchmark::State& state) {
    Engine engine({.pictures = true, .size = {1280, 720}});
    RecyclingList* list = nullptr;
    Scene::Open("bench", [&](Scene& scene) {
        list = &ui::List(ui::Screen(scene, "Shop"), "List");
        auto& rows = list->object().Add<ShopRows>();
        rows.count = int(state.range(0));
        list->SetSource(&rows);
    });
    engine.Step();
    list->ReloadData();
    for (auto _ : state) {
        float next = list->ScrollPosition() + 100;
        list->SetScrollPosition(next < list->ScrollSize() ? next : 0);
        StepAndDraw(engine);
    }
    state.counters["rows in view"] = double(list->VisibleCells().size());
    state.counters["scrolled"] = list->ScrollPosition();
}
BENCHMARK(RecycledRows)->Arg(200)->Arg(10000)->Unit(benchmark::kMillisecond);
