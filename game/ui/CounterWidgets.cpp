/*
 * Puts numbers into small displays: an item count, money and gem totals, and a recovery countdown.
 * The setters write straight to the labels and keep no number, so a display changes only when its
 * setter is called again.
 */
#include "game/ui/CounterWidgets.h"

#include "engine/core/Text.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/ui/CustomButton.h"

namespace solvane {

void ResultItemIcon::SetItemCount(int inCount) {
    if (inCount < 2) return;
    _count->text = std::to_string(inCount);
    _count->object().Parent()->SetActive(true);
}

void MoneyAndGemInfo::OnCreate() {
    _gemButton->AddClickEvent({this, [this] {
                                   SoundManager::instance()->CommonPlayCRI(
                                       SoundManager::CommonSEType::Choose);
                                   _callback();
                               }});
}

void MoneyAndGemInfo::Show(const Ref<CustomRichText>& label, int count) {
    label->text = LocalizeManager::instance()->ToStringInteger(count);
}

void RecoverTimeUI::OnCreate() {
    if (canvas_group) canvas_group->blocksPointers = false;
}

void RecoverTimeUI::SetTime(int64_t in_time) {
    // A negative time shows as 00:00. Minutes don't roll over into hours: 3725 seconds give
    // "62:05".
    int64_t seconds = std::max<int64_t>(in_time, 0);
    label->text = FormatText(text_format, {fmt::format("{:02}:{:02}", seconds / 60, seconds % 60)});
}

void RecoverTimeUI::SetVisible(bool in_is_visible) {
    // Alpha hides the timer while its object stays active.
    if (canvas_group)
        canvas_group->alpha = in_is_visible ? 1 : 0;
    else
        object().SetActive(in_is_visible);
}

}
