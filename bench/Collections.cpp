/*
 * Measures the game's long lists for a player with 500 styles and at least 2,000 pieces of
 * equipment. Three templates open, scroll and filter a list; they know it only through a struct
 * with static functions, so one template serves four menus. Each run builds its own player first
 * and then drives the menus by taps and frames, as a person would. The last four benchmarks skip
 * the menus and call the sorting and recommending functions directly. The filters and the player's
 * data are global, so a Collector has to be alive whenever they are used.
 */
#include "bench/FrameCost.h"
#include "engine/core/Text.h"
#include "game/core/MenuScene.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/equipment/CurrentEquipList.h"
#include "game/menus/equipment/EquipMenuScene.h"
#include "game/menus/equipment/upgrade/EquipUpgradeMenuScene.h"
#include "game/menus/party/PartyMemberSelect.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/menus/party/RecommendedMembers.h"
#include "game/menus/styles/StyleMenuScene.h"
#include "game/platform/PlayerCollection.h"
#include "game/ui/BackButton.h"
#include "game/ui/EquipSort.h"
#include "game/ui/SortFilterButtons.h"
#include "game/ui/TipsType.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

// A player who has collected styles and equipment for years.
struct Collector : Game {
    // The made-up styles get the IDs 50000 to 50499.
    static constexpr int styles = 500, pieces = 2000, first_style = 50000;

    // The order matters: the master tables are chosen first, then StyleMaster is extended, and
    // only then does the player receive styles, so that each style ID has a row when it is used.
    Collector() : Game({.pictures = false}) {
        auto& account = NewPlayer(*this);
        CompleteTutorials(account);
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
        // Keeps each row from its first comma on, without its ID: "12,3,4" becomes ",3,4". The
        // header line was read before and stays at the top of the new table.
        while (std::getline(file, row))
            known.push_back(row.substr(row.find(',')));
        // Puts new IDs in front of the known rows and starts over when these run out. With 200
        // known rows, style 50200 is a copy of style 50000.
        for (int i = 0; i < styles; ++i)
            rows += fmt::format("\n{}{}", first_style + i, known[size_t(i) % known.size()]);
        SetMasterRows("StyleMaster", rows);
        PlayerData().style.clear();
        // Levels run from 1 to 100 in a scattered order, so that sorting has work to do: style 20
        // gets 1 + 140 % 100 = 41. As 7 and 100 have no common factor, 100 styles in a row have
        // 100 different levels.
        for (int i = 0; i < styles; ++i)
            PlayerData().style.emplace_back(first_style + i, i).level = 1 + i * 7 % 100;
        // The styles that the account had before are gone, so the first party member needs one of
        // the new ones.
        PlayerData().party.at(0).party_style_parameters.at(0).style_id = first_style;
        const std::vector<std::string> kinds = MasterColumn("EquipMaster.equipId");
        // The list isn't cleared first, so these pieces join those that the account already has.
        // Levels run from 1 to 60, in the same manner as for the styles: piece 10 gets 1 + 70 % 60
        // = 11.
        for (int i = 0; i < pieces; ++i)
            PlayerData().equipments.push_back({.instance_id = i + 1,
                                               .equip_id = std::stoi(kinds[size_t(i) % kinds.size()]),
                                               .level = uint8_t(1 + i * 7 % 60)});
    }
};

// Builds the player once, outside the measured work, and keeps him until the measurement ends. A
// plain function pointer is enough, because the work finds its data through globals.
void Measure(benchmark::State& state, void (*work)()) {
    const Collector game;
    FrameCost::Measure(state, work);
}

}

// Each of the structs below gives the benchmarks access to one of the game's lists: the struct opens and
// closes the list's menu, and returns the list's sorting buttons and filter. `lowestRarityBit` is the bit of
// the filter that hides items of the lowest rarity.
struct StyleList {
    // A position, not a mask: FilterAll shifts 1 by it, which gives 2 here and 64 for equipment.
    static constexpr int lowestRarityBit = 1;
    // Nothing to prepare, because Enter opens this menu directly.
    static void Approach(Game&) {}
    static void Enter() { MenuManager::instance()->Open(MenuScene::Style); }
    static void Leave() { MenuManager::instance()->GoBackScene(); }
    static const StyleMenuScene* Page() { return Game::Find<StyleMenuScene>(); }
    static ItemListBase* ListOf(const StyleMenuScene& menu) { return menu._scroll_view.Get(); }
    static const SortFilterButtons& ButtonsOf(const StyleMenuScene& menu) {
        return *menu._sort_filter_buttons;
    }
    static std::vector<uint8_t>& Filter() { return GameDataAccessor::instance()->temp->style_filter; }
};
struct EquipmentList {
    static constexpr int lowestRarityBit = 6;
    static void Approach(Game&) {}
    static void Enter() { MenuManager::instance()->Open(MenuScene::EquipUpgrade); }
    static void Leave() { MenuManager::instance()->GoBackScene(); }
    static const EquipUpgradeMenuScene* Page() { return Game::Find<EquipUpgradeMenuScene>(); }
    static ItemListBase* ListOf(const EquipUpgradeMenuScene& menu) { return menu._equipUpgradeList.Get(); }
    static const SortFilterButtons& ButtonsOf(const EquipUpgradeMenuScene& menu) {
        return *menu._sortFilterButtons;
    }
    static std::vector<uint8_t>& Filter() { return GameDataAccessor::instance()->temp->equip_filter; }
};
// This list lies inside the party menu, so Approach has to open that menu before Enter can tap a
// member. Leave closes just the list, and so Enter can be repeated without another Approach.
struct MemberList {
    static constexpr int lowestRarityBit = StyleList::lowestRarityBit;
    static void Approach(Game& game) {
        MenuManager::instance()->Open(MenuScene::Party);
        game.Until([] { return Game::Find<PartyMenuScene>(); });
        game.StepFrames(60);
    }
    static void Enter() {
        Game::Find<PartyMenuScene>()->_partyMenuMemberInfos.front()->GetButton()->ClickEventController();
    }
    // Needs an open page, as do the other functions that use Page() without a test.
    static void Leave() { Page()->_backButton->GetButton()->ClickEventController(); }
    static const PartyMemberSelect* Page() { return Game::Find<PartyMemberSelect>(); }
    static ItemListBase* ListOf(const PartyMemberSelect& page) { return page._scrollView.Get(); }
    static const SortFilterButtons& ButtonsOf(const PartyMemberSelect& page) {
        return *page._sortFilterButtons;
    }
    // The member list shows styles and shares the filter of the style menu.
    static std::vector<uint8_t>& Filter() { return StyleList::Filter(); }
};
// Works like MemberList, with the equipment menu around it: Enter taps the first cell of the
// current equipment.
struct WearableList {
    static constexpr int lowestRarityBit = EquipmentList::lowestRarityBit;
    static void Approach(Game& game) {
        MenuManager::instance()->Open(MenuScene::Equip);
        game.Until([] { return Game::Find<EquipMenuScene>(); });
        game.StepFrames(60);
    }
    static void Enter() {
        Game::Find<EquipMenuScene>()->_currentEquipList->_cells.front()->_button->ClickEventController();
    }
    static void Leave() { Page()->_backButton->GetButton()->ClickEventController(); }
    static const EquipList* Page() { return Game::Find<EquipList>(); }
    static ItemListBase* ListOf(const EquipList& page) { return page._list.Get(); }
    static const SortFilterButtons& ButtonsOf(const EquipList& page) { return *page._sortFilterButtons; }
    static std::vector<uint8_t>& Filter() { return EquipmentList::Filter(); }
};

// Returns the list once it can be used, and null before that.
template <class List> static ItemListBase* Shown() {
    const auto* page = List::Page();
    ItemListBase* list = page ? List::ListOf(*page) : nullptr;
    // The tests go from the outside in, and each protects the next from a null pointer. A list
    // without a first cell doesn't count as shown, so the player must own something that passes
    // the filter.
    return list && list->CellAt(0) && InteractivityOf(list->object()) == Interactivity::Usable ? list
                                                                                               : nullptr;
}
template <class List> static ItemListBase& Open(Game& game) {
    List::Approach(game);
    List::Enter();
    game.Until([] { return Shown<List>(); });
    game.StepFrames(60);
    // Looks the list up again, after the extra frames have run.
    return *Shown<List>();
}

// Measures the time from the tap until the list can be used.
template <class List> static void OpenAll(benchmark::State& state) {
    Collector game;
    List::Approach(game);
    const auto enter = [&] {
        List::Enter();
        game.Until([] { return Shown<List>(); });
    };
    // The last function closes the list after each opening. It waits until the page is gone;
    // otherwise the next wait for Shown could find the old page and end at once.
    FrameCost::Measure(state, enter, "", [&] {
        game.StepFrames(60);
        List::Leave();
        game.Until([] { return !List::Page(); });
        game.StepFrames(60);
    });
}
BENCHMARK(OpenAll<StyleList>)->Iterations(10)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenAll<EquipmentList>)->Iterations(10)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenAll<MemberList>)->Iterations(10)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenAll<WearableList>)->Iterations(10)->Unit(benchmark::kMillisecond);

// Scrolls through the whole list in small steps, and measures each frame.
template <class List> static void ScrollAll(benchmark::State& state) {
    Collector game;
    RecyclingList& list = *Open<List>(game)._scroller;
    // One pass takes about 300 frames, so the 600 iterations go through the list about twice. If
    // the scroll size is 30,000, a step is 100.
    const float step = list.ScrollSize() / 300;
    FrameCost::Measure(state, [&] {
        const float next = list.ScrollPosition() + step;
        // Jumps back to the top instead of stopping at the end, where further frames would have no
        // new cells to show.
        list.SetScrollPosition(next < list.ScrollSize() ? next : 0);
        game.engine.Step();
    });
}
BENCHMARK(ScrollAll<StyleList>)->Iterations(600)->Unit(benchmark::kMillisecond);
BENCHMARK(ScrollAll<EquipmentList>)->Iterations(600)->Unit(benchmark::kMillisecond);
BENCHMARK(ScrollAll<MemberList>)->Iterations(600)->Unit(benchmark::kMillisecond);
BENCHMARK(ScrollAll<WearableList>)->Iterations(600)->Unit(benchmark::kMillisecond);

// Measures a change of the filter and of the sorting direction.
template <class List> static void FilterAll(benchmark::State& state) {
    Collector game;
    Open<List>(game);
    FrameCost::Measure(state, [&] {
        // Toggle the filter for items of the lowest rarity, and reverse the order of the list.
        List::Filter().at(0) ^= 1 << List::lowestRarityBit;
        // The filter was changed directly in the data, without a tap; this tap comes second, so
        // the new filter is in place when the button reacts. The filter bit is back at its old
        // value after every second iteration.
        List::ButtonsOf(*List::Page()).GetSortAscAndDesButton()->ClickEventController();
        game.engine.Step();
    });
}
BENCHMARK(FilterAll<StyleList>)->Iterations(50)->Unit(benchmark::kMillisecond);
BENCHMARK(FilterAll<EquipmentList>)->Iterations(50)->Unit(benchmark::kMillisecond);
BENCHMARK(FilterAll<MemberList>)->Iterations(50)->Unit(benchmark::kMillisecond);
BENCHMARK(FilterAll<WearableList>)->Iterations(50)->Unit(benchmark::kMillisecond);

static void SortAllStyles(benchmark::State& state) {
    // Fetching the styles is part of the measured work. DoNotOptimize keeps the compiler from
    // dropping a result that nobody reads.
    Measure(state, [] { benchmark::DoNotOptimize(StyleSort::InOrder(OwnedStyle::All())); });
}
BENCHMARK(SortAllStyles)->Unit(benchmark::kMillisecond);

static void SortAllEquipment(benchmark::State& state) {
    Measure(state, [] { benchmark::DoNotOptimize(EquipSort::InOrder(EquipCellData::Owned())); });
}
BENCHMARK(SortAllEquipment)->Unit(benchmark::kMillisecond);

static void RecommendMembers(benchmark::State& state) {
    Measure(state, [] {
        // The cells are built anew in each iteration, because RecommendedMembers takes them over.
        // The time therefore includes 500 lookups in the master data.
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
        // Asks for the style that the Collector gave to the first party member.
        benchmark::DoNotOptimize(SystemUtility::GetEquipRecommend(cells, Collector::first_style));
    });
}
BENCHMARK(RecommendEquipment)->Unit(benchmark::kMillisecond);
