/*
 * Builds the looks of the daily quests' pop-ups: buying more tries, skipping, starting a quest and
 * the results of buying and skipping. A builder adds the pop-up's component to the root, gets a
 * framed column from PopupWithRows, and fills that column from top to bottom. It stores pointers
 * to the labels, counts and buttons in the component's fields, so the component can set their
 * contents later without searching the scene. Texts that stay the same are written here, while
 * labels created with an empty string wait for the component.
 */
#include "content/ui/DailyQuestParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/daily/DailyQuestBuyPopup.h"
#include "game/menus/daily/DailyQuestRewardList.h"
#include "game/menus/daily/DailyQuestSkipPopup.h"
#include "game/menus/daily/DailyQuestStartConfirmationPopup.h"
#include "game/menus/daily/SkipResultPopup.h"

using namespace solvane;

// The standard pop-up, with a column to which more rows can be added below the text.
template <class Popup> static std::pair<Popup&, LayoutGroup&> PopupWithRows(SceneObject& root, glm::vec2 size,
                                                                            bool has_text = true) {
    auto& popup = root.Add<Popup>();
    auto& rows = parts::PopupFrame(popup, size);
    rows.spacing = 12;
    // A pop-up that passes false gets no body label from here. It either has no `_bodyLabel` to
    // fill or, like the start pop-up, makes one itself further down.
    if (has_text) {
        popup._bodyLabel = &ui::Text(rows, "Body", "", {.horizontal = Align::Middle});
        ui::Sized(*popup._bodyLabel, {-1, 80}, 1);
    }
    // The pair holds references, so the names that callers bind to it stand for the objects in the
    // scene and not for copies.
    return {popup, rows};
}

static const AuthoredTemplate buyPopup(DailyQuestBuyPopup::address, [](SceneObject& root) {
    auto [popup, rows] = PopupWithRows<DailyQuestBuyPopup>(root, {1000, 720}, false);
    popup._maxBuyCountLabel = &parts::Value(rows, "Most", "今日購入できる回数");
    auto& count = ui::Area(rows, "Count");
    ui::Sized(count, {-1, 96}, 1);
    popup._countButtons = &parts::AddCountChangeButtons(count, "Buttons");
    popup._buyCountLabel = &ui::Text(
        count, "Number", "", {.size = theme.title, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    ui::Sized(ui::Fill(rows, "Line", theme.line), {-1, 2});
    popup._gemCountLabel = &parts::Value(rows, "Gems", "所持ダイヤ");
    popup._freeGemCount = parts::Holding(rows, "Free", "無償ダイヤ");
    popup._paidGemCount = parts::Holding(rows, "Paid", "有償ダイヤ");
});

static const AuthoredTemplate buyResultPopup(DailyQuestBuyResultPopup::address, [](SceneObject& root) {
    auto [popup, rows] = PopupWithRows<DailyQuestBuyResultPopup>(root, {960, 520});
    popup._challengeCount = parts::Holding(rows, "Tries", "今日の残り回数");
    popup._remainingCountLabel = &parts::Value(rows, "Left", "今日の残り購入回数");
});

static const AuthoredTemplate skipPopup(DailyQuestSkipPopup::address, [](SceneObject& root) {
    auto [popup, rows] = PopupWithRows<DailyQuestSkipPopup>(root, {960, 520});
    popup._tryCount = parts::Holding(rows, "Tries", "スキップできる回数");
    popup._skipTicketCount = parts::Holding(rows, "Tickets", "スキップチケット");
});

static const AuthoredTemplate skipResultPopup(SkipResultPopup::address, [](SceneObject& root) {
    auto [popup, rows] = PopupWithRows<SkipResultPopup>(root, {1240, 880}, false);
    auto& list = ui::List(rows, "Rewards", 0);
    ui::Sized(list, {-1, 100}, 1);
    // The component goes on the list's own object, not on the root, because RewardRows looks for
    // the RecyclingList beside it.
    popup._resultList = &list.object().Add<DailyQuestRewardList>();
    parts::RewardRows(*popup._resultList);
});

static const AuthoredTemplate startPopup(DailyQuestStartConfirmationPopup::address, [](SceneObject& root) {
    // The shared body text would come first in the column. Here the name and the stars must stand
    // above it, so the body is added by hand after them.
    auto [popup, rows] = PopupWithRows<DailyQuestStartConfirmationPopup>(root, {960, 600}, false);
    popup._questNameLabel = &ui::Text(
        rows, "Name", "", {.size = theme.heading, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    popup._difficultyStars = &parts::DifficultyStars(rows, 52);
    popup._difficultyStars->horizontal = Align::Middle;
    ui::Sized(*popup._difficultyStars, {-1, 64});
    popup._bodyLabel = &ui::Text(rows, "Body", "", {.horizontal = Align::Middle});
    ui::Sized(*popup._bodyLabel, {-1, 60}, 1);
    popup._challengeNum = parts::Holding(rows, "Tries", "今日の残り回数");
});
