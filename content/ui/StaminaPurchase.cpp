/*
 * Builds the popup for buying stamina as one column of rows: a warning, a text, a counter, a
 * remaining amount and two gem holdings. The labels start empty, and their pointers go into the
 * popup component so that it can set them at run time.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/modes/union/StaminaPurchasePopup.h"

using namespace solvane;

static const AuthoredTemplate staminaPurchase(StaminaPurchasePopup::address, [](SceneObject& root) {
    auto& popup = root.Add<StaminaPurchasePopup>();
    auto& rows = parts::PopupFrame(popup, {1000, 780});
    rows.spacing = 12;
    popup._warningLabel =
        &ui::Text(rows, "Warning", "",
                  {.color = theme.danger, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    ui::Sized(*popup._warningLabel, {-1, 44});
    popup._bodyLabel = &ui::Text(rows, "Body", "", {.horizontal = Align::Middle});
    ui::Sized(*popup._bodyLabel, {-1, 60}, 1);
    auto& count = ui::Area(rows, "Stamina");
    ui::Sized(count, {-1, 96});
    popup._countChangeButtons = &parts::AddCountChangeButtons(count, "Buttons");
    // The lookup result is dereferenced at once, so AddCountChangeButtons has to supply an object
    // named "Middle".
    auto& value = ui::Row(*popup._countChangeButtons->object().Find("Middle"), "Value",
                          {.spacing = 4, .along = Align::Middle});
    popup._staminaText = &ui::Text(value, "Now", "", {.size = theme.title, .weight = FontWeight::Bold});
    popup._maxStaminaText = &ui::Text(value, "Most", "", {.size = theme.heading, .color = theme.faint});
    popup._remainingText = &parts::Value(rows, "Remaining", "");
    // The row is reached through the parent of its value label, and its title through a search
    // below that row, so both depend on how parts::Value nests its objects.
    popup._remaining = popup._remainingText->object().Parent();
    popup._remainingTitle = popup._remaining->GetInChildren<Label>();
    popup._freeGems = parts::Holding(rows, "Free", "無償ダイヤ");
    popup._paidGems = parts::Holding(rows, "Paid", "有償ダイヤ");
});
