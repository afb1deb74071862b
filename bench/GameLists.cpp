#include "engine/ui/Build.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/ui/CommonItemListCell_Small.h"
#include "game/ui/MemorySoulIcon.h"
#include "game/ui/StyleIcon.h"
#include "tests/support/Game.h"
#include "tests/support/MasterContent.h"

#include <benchmark/benchmark.h>

using namespace solvane;

namespace {

// Returns the id at `index` in a column of master data. After the end, the index starts again at the first
// id.
int Known(const std::string& column, int index) {
    static std::map<std::string, std::vector<std::string>> columns;
    auto& ids = columns[column];
    if (ids.empty()) ids = MasterColumn(column);
    return std::stoi(ids[size_t(index) % ids.size()]);
}

template <class Icon> constexpr const char* iconKey = "UI/Common/StyleIcon";
template <> constexpr const char* iconKey<MemorySoulIcon> = "UI/Common/MemorySoulIcon";

// A row of icons, as in menus that show what the player owns.
template <class Icon> struct IconRow final : CustomScrollViewCell {
    static constexpr int icons = 6;

    void UpdateData(const CustomScrollItem&) override {
        auto shown = object().template GetAllInChildren<Icon>();
        for (int i = 0; i < int(shown.size()); ++i)
            Show(*shown[size_t(i)], cellIndex * icons + i);
    }
    static void Show(StyleIcon& icon, int index) {
        StyleParameter owned(Known("StyleMaster.styleId", index), 0);
        owned.level = index % 100;
        icon.SetData(&owned, MasterDataAccessor::instance()->GetStyleMaster(owned.style_id));
    }
    static void Show(MemorySoulIcon& icon, int index) { icon.SetData(Known("EquipMaster.equipId", index)); }
};

template <class Icon> TemplateOf<CustomScrollViewCell> RowTemplate(IconRow<Icon>*) {
    return {"Row", [](SceneObject& root) {
                root.Add<Rect>().size = {1200, 200};
                auto& row = ui::Row(root, "Icons", {.spacing = 12});
                for (int i = 0; i < IconRow<Icon>::icons; ++i)
                    AuthoredTemplate::Find(iconKey<Icon>)->Instantiate(row.object());
                root.Add<IconRow<Icon>>();
            }};
}
TemplateOf<CustomScrollViewCell> RowTemplate(CommonItemListCell_Small*) {
    return AuthoredTemplate::Find("UI/Common/ItemListCell_Small");
}

// A menu with a list. The benchmark's arguments say how many rows it has, and whether it is drawn.
struct ListGame : Game {
    CustomScrollView* view = nullptr;
    CustomScrollView::Items items;

    ListGame(benchmark::State& state, TemplateOf<CustomScrollViewCell> cell)
        : Game({.pictures = state.range(1) != 0, .size = {320, 180}}) {
        UseMasterContent({"EquipMaster", "ItemMaster", "StyleMaster"});
        for (int i = 0; i < int(state.range(0)); ++i)
            items.push_back(std::make_shared<CommonItemListScrollItemData>(
                ItemData{Known("ItemMaster.itemType", i), Known("ItemMaster.itemId", i), i}));
        engine::Scene::Open("Menu", [&](engine::Scene& scene) {
            auto& list = ui::List(ui::Screen(scene, "Screen", 2000), "List");
            view = &list.object().Add<CustomScrollView>();
            view->scroller = &list;
            view->_cellTemplate = std::move(cell);
        });
        StepFrames(2);
        view->InitScrollView();
    }
};

}

// The CPU time of this thread in seconds, which other programs don't affect.
static double Worked() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

// Measures frames in which the list scrolls by a row. Also reports the slowest frame, which may take at most
// 16.6 ms.
template <class Cell> static void ScrollGameList(benchmark::State& state) {
    ListGame game(state, RowTemplate((Cell*)nullptr));
    game.view->UpdateScrollView(game.items);
    game.StepFrames(60);
    double slowest = 0;
    RecyclingList& list = *game.view->scroller;
    for (auto _ : state) {
        double begin = Worked();
        float next = list.ScrollPosition() + game.view->GetCellViewSize(list, 0);
        list.SetScrollPosition(next < list.ScrollSize() ? next : 0);
        game.engine.Step();
        double time = Worked() - begin;
        slowest = std::max(slowest, time);
        state.SetIterationTime(time);
    }
    state.counters["slowest ms"] = slowest * 1000;
}

// Measures filling the list, in which only the rows in view get a cell.
template <class Cell> static void FillGameList(benchmark::State& state) {
    ListGame game(state, RowTemplate((Cell*)nullptr));
    for (auto _ : state) {
        double begin = Worked();
        game.view->UpdateScrollView(game.items);
        state.SetIterationTime(Worked() - begin);
        game.engine.Step();
    }
    state.counters["cells"] = double(game.view->scroller->VisibleCells().size());
}

// The third run doesn't draw the list, because drawing without a graphics card stalls now and then and
// distorts the times.
static void Lengths(benchmark::internal::Benchmark* benchmark) {
    benchmark->ArgNames({"rows", "drawn"})->Args({50, 1})->Args({5000, 1})->Args({5000, 0});
    benchmark->UseManualTime()->Iterations(1000)->Unit(benchmark::kMillisecond);
}
#define GAME_LIST(Cell)                                                                                      \
    BENCHMARK(ScrollGameList<Cell>)->Apply(Lengths);                                                         \
    BENCHMARK(FillGameList<Cell>)->Apply(Lengths)
GAME_LIST(CommonItemListCell_Small);
GAME_LIST(IconRow<StyleIcon>);
GAME_LIST(IconRow<MemorySoulIcon>);
