#include "bench/FrameCost.h"
#include "engine/core/Text.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/equipment/upgrade/EquipUpgradeMenuScene.h"
#include "game/menus/party/PartyMemberSelectCellData.h"
#include "game/menus/party/RecommendedMembers.h"
#include "game/menus/styles/StyleMenuScene.h"
#include "game/platform/OwnedThings.h"
#include "game/ui/EquipSort.h"
#include "game/ui/TipsType.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

// Has played for years.
struct Collector : Game {
    static constexpr int styles = 500, pieces = 2000, first_style = 50000;

    Collector() : Game({.pictures = false}) {
        auto& account = NewPlayer(*this);
        account.info.tutorialFlagList.push_back(int(TipsType::EquipmentUpgradeMenu));
        Refresh(*this);
        UseMasterContent({"AnotherCharacterMaster", "CharacterMaster", "EquipMaster", "EquipLevelMaster",
                          "SkillSetMaster", "SkillMaster", "SettingMaster", "ExtraAbilityMaster",
                          "EquipLevelCapMaster", "EquipBaseExpMaster", "ItemCondMaster",
                          "ExtraAbilityUpgradeMaster", "ItemMaster"});
        std::istringstream file(MasterFile("StyleMaster"));
        std::string rows, row;
        std::vector<std::string> known;
        std::getline(file, rows);
        while (std::getline(file, row))
            known.push_back(row.substr(row.find(',')));
        for (int i = 0; i < styles; ++i)
            rows += fmt::format("\n{}{}", first_style + i, known[size_t(i) % known.size()]);
        SetMasterRows("StyleMaster", rows);
        PlayerData().style.clear();
        for (int i = 0; i < styles; ++i)
            PlayerData().style.emplace_back(first_style + i, i).level = 1 + i * 7 % 100;
        const std::vector<std::string> kinds = MasterColumn("EquipMaster.equipId");
        for (int i = 0; i < pieces; ++i)
            PlayerData().equipments.push_back({.instance_id = i + 1,
                                               .equip_id = std::stoi(kinds[size_t(i) % kinds.size()]),
                                               .level = uint8_t(1 + i * 7 % 60)});
    }
};

void Measure(benchmark::State& state, void (*work)()) {
    const Collector game;
    FrameCost::Measure(state, work);
}

}

struct StyleList {
    static constexpr MenuScene menu = MenuScene::Style;
    static ItemListBase* Find() {
        const auto* menu = Game::Find<StyleMenuScene>();
        return menu ? menu->_scroll_view.Get() : nullptr;
    }
};
struct EquipmentList {
    static constexpr MenuScene menu = MenuScene::EquipUpgrade;
    static ItemListBase* Find() {
        const auto* menu = Game::Find<EquipUpgradeMenuScene>();
        return menu ? menu->_equipUpgradeList.Get() : nullptr;
    }
};

// From the tap until it can be used.
template <class List> static void OpenAll(benchmark::State& state) {
    Collector game;
    FrameCost::Measure(state, [&] {
        MenuManager::instance()->Open(List::menu);
        game.Until([] { return List::Find() && List::Find()->CellAt(0); });
        MenuManager::instance()->GoBackScene();
        game.Until([] { return !List::Find(); });
    });
}
BENCHMARK(OpenAll<StyleList>)->Iterations(10)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenAll<EquipmentList>)->Iterations(10)->Unit(benchmark::kMillisecond);

// A frame in which it moves by a row.
template <class List> static void ScrollAll(benchmark::State& state) {
    Collector game;
    MenuManager::instance()->Open(List::menu);
    game.Until([] { return List::Find() && List::Find()->CellAt(0); });
    game.Frames(60);
    RecyclingList& list = *List::Find()->_scroller;
    const float step = list.ScrollSize() / 300;
    FrameCost::Measure(state, [&] {
        const float next = list.ScrollPosition() + step;
        list.SetScrollPosition(next < list.ScrollSize() ? next : 0);
        game.engine.Step();
    });
}
BENCHMARK(ScrollAll<StyleList>)->Iterations(600)->Unit(benchmark::kMillisecond);
BENCHMARK(ScrollAll<EquipmentList>)->Iterations(600)->Unit(benchmark::kMillisecond);

static void SortAllStyles(benchmark::State& state) {
    Measure(state, [] { benchmark::DoNotOptimize(StyleSort::InOrder(OwnedStyle::All())); });
}
BENCHMARK(SortAllStyles)->Unit(benchmark::kMillisecond);

static void SortAllEquipment(benchmark::State& state) {
    Measure(state, [] { benchmark::DoNotOptimize(EquipSort::InOrder(EquipCellData::Owned())); });
}
BENCHMARK(SortAllEquipment)->Unit(benchmark::kMillisecond);

static void RecommendMembers(benchmark::State& state) {
    Measure(state, [] {
        std::vector<PartyMemberSelectCellData> cells;
        for (const StyleParameter& style : PlayerData().style)
            cells.emplace_back(style, MasterDataAccessor::instance()->GetStyleMaster(style.style_id));
        benchmark::DoNotOptimize(RecommendedMembers(std::move(cells)));
    });
}
BENCHMARK(RecommendMembers)->Unit(benchmark::kMillisecond);

static void RecommendEquipment(benchmark::State& state) {
    Measure(state, [] {
        std::vector<EquipListCellData> cells;
        for (EquipCellData& owned : EquipCellData::Owned())
            cells.emplace_back(std::move(owned));
        benchmark::DoNotOptimize(SystemUtility::GetEquipRecommend(cells, Collector::first_style));
    });
}
BENCHMARK(RecommendEquipment)->Unit(benchmark::kMillisecond);
