/*
 * Loads the key guide's pictures through a platform object, which PlatformManager::Initialize must
 * create first; until then the manager returns null.
 */
#include "game/platform/PlatformManager.h"

namespace solvane {

Task<> PlatformBase::Initialize() { co_await LoadAssetKeyGuideSprite("atlas/KeyGuideSpriteAsset"); }

Task<> PlatformBase::LoadAssetKeyGuideSprite(std::string address) {
    try {
        _icon_key_guide = co_await LoadAsset<SpriteAtlas>(address).WhenLoaded();
    } catch (const Cancelled&) {
        // Cancellation must reach the caller, while other failures only cause a warning.
        throw;
    } catch (const std::exception& error) {
        log::Warning("the pictures of the key guide can't be loaded: {}", error.what());
    }
}

Task<> PlatformManager::Initialize() {
    _platform = Make<PlatformBase>();
    co_await _platform->Initialize();
}

}
