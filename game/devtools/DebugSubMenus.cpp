/*
 * Adds the entries that belong to single scenes directly to the menu's root page. The story
 * entries write to the shared AdvSwitches and the gacha entries to gacha_load_check(), so a choice
 * stays in force after the menu closes. The jump to a story block has a page of its own, where
 * typed text passes through ComandFunc() into those switches.
 */
#include "game/devtools/DebugSubMenus.h"

#include "engine/core/Text.h"
#include "game/data/DebugSwitches.h"
#include "game/data/SaveDataManager.h"
#include "game/devtools/debug_menu/Page.h"

namespace solvane::debug_sub_menu {

using debug_menu::PageBuilder;

// A pointer to a member lets one helper serve every switch, and Get() is called only when the
// entry is chosen.
static Callback<> Set(bool AdvSwitches::* flag, bool value) {
    return [flag, value] { AdvSwitches::Get().*flag = value; };
}

static Callback<> Flip(bool AdvSwitches::* flag) {
    return [flag] { AdvSwitches::Get().*flag = !(AdvSwitches::Get().*flag); };
}

// The title

void MenuTitle::SkipFirstEvent() { log::Error("動作しません."); }

void MenuTitle::SaveDelete() {
    // Without a save manager there is nothing to delete through, so the entry does nothing.
    if (const auto save = SaveDataManager::instance()) save->DeleteSaveData();
}

std::string MenuTitle::GetServerName() { return "接続サーバ：RELEASE"; }

void MenuTitle::AddItem(debug_menu::Menu& menu) {
    PageBuilder(menu, menu.root())
        .Add("駅前へ", &SkipFirstEvent)
        .Add("セーブ削除", &SaveDelete)
        .Add(GetServerName(), {}, false)
        .Add("閉じる", {});
}

// Home

void MenuHome::AddItem(debug_menu::Menu& menu) {
    PageBuilder root(menu, menu.root());
    // One entry for each named value of the enum, so new values appear by themselves. GC_CHECK
    // alone gets its own label.
    for (const auto& [name, value] : NamesOfEnum(GachaCheck()).names) {
        const auto check = [value] { gacha_load_check() = GachaCheck(value); };
        root.Add(fmt::format("ガチャチェック({})",
                             GachaCheck(value) == GachaCheck::GC_CHECK ? "GCチェック" : name),
                 check);
    }
    root.Add("閉じる", {});
}

// Stories ("Adv", for adventure)

void MenuAdv::AddItem(debug_menu::Menu& menu) {
    PageBuilder(menu, menu.root())
        .Add("ADVポストエフェクト：OFF", Set(&AdvSwitches::post_effect_off, true))
        .Add("ADVポストエフェクト：ON", Set(&AdvSwitches::post_effect_off, false))
        .Add("ADVUI AdvrntuerCanvas : ON/OFF", Flip(&AdvSwitches::AdvrntuerCanvasActive))
        .Add("ADVUI UICanvas : ON/OFF", Flip(&AdvSwitches::AdvrntuerUICanvasActive))
        .Add("ADVUI UICanvas(FadeFront) : ON/OFF", Flip(&AdvSwitches::AdvrntuerUIFrontCanvasActive))
        .Add(AddConsoleCommandMenu(menu))
        .Add("閉じる", {});
}

std::shared_ptr<debug_menu::Group> MenuAdv::AddConsoleCommandMenu(debug_menu::Menu& menu) {
    auto page = std::make_shared<debug_menu::Group>("ADVブロック指定");
    // Shared by the accessor's two callbacks, which keep the text alive after this function
    // returns.
    const auto typed = std::make_shared<std::string>();
    const debug_menu::InputAccessor accessor([typed] { return *typed; },
                                             [typed](std::string text) { *typed = std::move(text); });
    PageBuilder(menu, *page)
        .Add("※１番から入力してください", {}, false)
        .Add(std::make_shared<debug_menu::InputText>("入力", accessor))
        .Add("実行", [accessor] { ComandFunc(accessor.value(), {}); });
    page->AddCancelEventListener([] { log::Info("キャンセル"); });
    return page;
}

void MenuAdv::ComandFunc(std::string_view text, const Callback<bool>& completion) {
    if (text.empty()) {
        log::Info("Command未入力");
        return completion(false);
    }
    // Only the first word counts: "12 34" jumps to block 12. The copy outlives the temporary list
    // that Split() returns.
    const std::string word = Split(text, ' ').at(0);
    int number = 0;
    // Text that is not a number leaves both switches as they were, so an earlier jump stays set.
    if (!ReadNumber(word, number))
        return log::Warning("[{}]という数字はありません　数字を入力してください", word);
    AdvSwitches& switches = AdvSwitches::Get();
    switches.AdvrntuerJumpBlockNumber = number;
    switches.AdvrntuerJumpBlock = true;
}

}
