/*
 * Loads the sound sheet and the opening text of a scene when they are asked for. An empty asset or
 * table name means that there is nothing to load or unload.
 */
#include "game/battle/flow/SceneContexts.h"

#include "game/core/LocalizeManager.h"

namespace solvane {

Task<std::shared_ptr<const CueSheet>> EnvironmentSoundContext::GetAcbAsset() {
    if (acb_addressable_name.empty()) co_return nullptr;
    // The asset is looked up once and kept in `sheet`, which Is3DSound reads as well.
    if (!sheet) sheet = co_await LoadAsset<CueSheet>(acb_addressable_name).WhenLoaded();
    co_await sheet->Load();
    co_return sheet;
}

bool EnvironmentSoundContext::Is3DSound() const {
    // Until GetAcbAsset has set `sheet`, the answer is false for every cue.
    const CueData* cue = sheet ? sheet->Find(cue_name) : nullptr;
    return cue && cue->positioned;
}

Task<std::string> OpeningMessageContext::GetOpeningMessageText() {
    if (localize_table_name.empty()) co_return "";
    co_await LocalizeManager::instance()->LoadStringTableAsync(localize_table_name);
    co_return LocalizeManager::instance()->GetLocalizedString(localize_table_name, localize_key_name);
}

void OpeningMessageContext::OnRemove() {
    // The manager may already be gone when the scene is taken down.
    if (auto texts = LocalizeManager::instance(); texts && !localize_table_name.empty())
        texts->UnloadStringTable(localize_table_name);
}

}
