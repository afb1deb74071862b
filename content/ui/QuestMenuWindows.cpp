/*
 * Three quest menu windows are described here as builders that fill an empty root object. Each
 * builder takes a frame from parts::Window, adds the game's window component to the root and
 * stores the addresses of the new widgets in that component. The widgets go into a column, so the
 * order of the calls is the order on the screen. The texts created here start empty, and nested
 * templates are looked up by name when a builder runs.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/quest/MainQuestSelectWindow.h"
#include "game/menus/quest/QuestMenuBattleInfoPopup.h"
#include "game/menus/quest/QuestMenuChapterInfo.h"
#include "game/menus/quest/QuestMenuClearRewardPopup.h"

using namespace solvane;

// The question, and its answers: cancel on the left, OK on the right.
struct QuestMenuQuestion {
    // These are references to widgets that belong to the row, so the struct can be dropped once a
    // caller has stored their addresses.
    Label& text;
    CustomButton &cancel, &ok;
};
static QuestMenuQuestion Question(LayoutGroup& rows) {
    auto& row = parts::Buttons(rows);
    // A long question stays on one line and gets a smaller font, because wrapping is off and
    // theme.body is the upper limit.
    auto& text = ui::Text(row, "Text", "");
    text.wrap = false;
    text.autoSize = true;
    text.maxSize = theme.body;
    ui::Sized(text, {-1, theme.buttonHeight}, 1);
    auto& cancel = ui::PushButton<CustomButton>(row, "Cancel", "", ui::ButtonKind::Plain, {316, 80});
    auto& ok = ui::PushButton<CustomButton>(row, "Ok", "", ui::ButtonKind::Main, {316, 80});
    for (auto* button : {&cancel, &ok})
        parts::ButtonGlyph(*button);
    return {text, cancel, ok};
}

static const AuthoredTemplate sceneQuestion("QuestMenu/MainQuestSelectWindow", [](SceneObject& root) {
    auto [background, rows, animation] = parts::Window(root, {1280, 540});
    auto& window = root.Add<MainQuestSelectWindow>();
    window._animationPlayer = &animation;
    window._back_ground_button = &background;
    window._title_text = &parts::Title(rows);
    auto& panel = AuthoredTemplate::Find("QuestMenu/QuestMenuChapterInfo")->Instantiate(rows.object());
    window._chapterInfo = &panel.GetRequired<QuestMenuChapterInfo>();
    ui::Sized(*window._chapterInfo, {1184, 196});
    ui::Spacer(rows);
    // The members are references, so `&text` is the address of the widget itself and outlives this
    // local struct. The const doesn't make the widgets const.
    const auto [text, cancel, ok] = Question(rows);
    window._main_text = &text;
    window._cancel_button = &cancel;
    window._ok_button = &ok;
});

static const AuthoredTemplate battleInfo("QuestMenu/QuestMenuBattleInfoPopup", [](SceneObject& root) {
    auto [background, rows, animation] = parts::Window(root, {1280, 1000});
    // This pop-up has so many rows that it needs all the room above the key guide.
    Rect::Of(*rows.object().Parent())->position.y = 28;
    rows.padding = {48, 24};
    rows.spacing = 16;
    auto& popup = root.Add<QuestMenuBattleInfoPopup>();
    popup._animationPlayer = &animation;
    popup._backgroundButton = &background;
    popup._titleLabel = &parts::Title(rows);
    auto& scroller = ui::List(rows, "List", 0);
    // The width is the window's 1280 less the padding of 48 on both sides. The cells that this
    // list shows are built with the same 1184.
    ui::Sized(scroller, {1184, 100}, 1);
    auto& list = scroller.object().Add<QuestMenuBattleInfoScrollView>();
    list._scroller = &scroller;
    // Only the templates are stored. This builder instantiates no cell, in contrast to the chapter
    // panel of the window above.
    list._rewardListCell = AuthoredTemplate::Find("UI/Common/QuestRewardListCell");
    list._titleCell = AuthoredTemplate::Find("UI/Common/QuestRewardTitleCell");
    list._spaceCell = AuthoredTemplate::Find("UI/Common/QuestRewardSpaceCell");
    list._battleChallengeCell = AuthoredTemplate::Find("UI/Common/QuestBattleChallengeCell");
    list._chapterInfoCell = AuthoredTemplate::Find("QuestMenu/QuestChapterInfoCell");
    popup._scroll = &list;
    const auto [text, cancel, ok] = Question(rows);
    popup._bodyLabel = &text;
    popup._cancelButton = &cancel;
    popup._okButton = &ok;
});

static const AuthoredTemplate clearReward("QuestMenu/QuestMenuClearRewardPopup", [](SceneObject& root) {
    auto [background, rows, animation] = parts::Window(root, {1160, 560});
    auto& popup = root.Add<QuestMenuClearRewardPopup>();
    popup._animationPlayer = &animation;
    popup._backgroundButton = &background;
    popup._titleLabel = &parts::Title(rows);
    popup._bodyLabel = &ui::Text(rows, "Text", "", {.horizontal = Align::Middle});
    auto& items = ui::Row(rows, "Items", {.spacing = 24, .along = Align::Middle});
    ui::Sized(items, {-1, 160}, 1);
    // The icons are added in order, so `_itemIcons[i]` is the object Item{i}. Five is the number
    // of slots that exist, however many rewards there are.
    for (int i = 0; i < 5; ++i)
        popup._itemIcons.push_back(&parts::Icon(items, fmt::format("Item{}", i)));
    popup._button = &ui::PushButton<CustomButton>(parts::Buttons(rows), "Ok", "", ui::ButtonKind::Main);
    parts::ButtonGlyph(*popup._button);
});
