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

// Waits for the texts to load, as objects with this component may be created earlier than that.
Task<> LocalizationTextComponent::Fill() {
    co_await Until([] { return bool(LocalizeManager::instance()); });
    std::string text = co_await LocalizeManager::instance()->AsyncWaitGetLocalizedString(table_name, key);
    if (text_label) text_label->text = text;
}

}
