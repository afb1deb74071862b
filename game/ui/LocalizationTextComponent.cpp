/*
 * Fills a label from a string table, either once at the start through Fill, which waits for the
 * table, or on demand through SetText, which needs LocalizeManager to exist already.
 */
#include "game/ui/LocalizationTextComponent.h"

#include "engine/async/Async.h"
#include "game/core/LocalizeManager.h"

namespace solvane {

void LocalizationTextComponent::SetText(const std::string& in_table_name, const std::string& in_key,
                                        TextArguments arguments) {
    if (text_label)
        text_label->text =
            LocalizeManager::instance()->GetLocalizedString(in_table_name, in_key, std::move(arguments));
}

void LocalizationTextComponent::OnStart() {
    if (play_on_start && text_label) Fill().Forget();
}

// Sets the label's text as soon as the string table has loaded.
Task<> LocalizationTextComponent::Fill() {
    co_await Until([] { return bool(LocalizeManager::instance()); });
    std::string text = co_await LocalizeManager::instance()->AsyncWaitGetLocalizedString(table_name, key);
    // The label is checked again because it may have gone while the table was loading.
    if (text_label) text_label->text = text;
}

}
