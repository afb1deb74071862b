#include "game/input/TextControllerSetting.h"

#include "engine/ui/SpriteAtlas.h"

namespace solvane {

TextControllerSetting::TextControllerSetting(std::string defaultText, std::string controllerText,
                                             Ref<Label> label, bool setSprite)
    : defaultText(std::move(defaultText)), controllerText(std::move(controllerText)),
      label_(std::move(label)) {
    if (setSprite) SetSpriteAsset(label_).Forget();
}

// The label keeps the pictures for as long as it lives.
Task<> TextControllerSetting::SetSpriteAsset(Ref<Label> label) {
    std::shared_ptr<const SpriteAtlas> atlas =
        co_await LoadAsset<SpriteAtlas>("atlas/KeyGuideSpriteAsset").Loaded();
    if (!label) co_return;
    label->sprites = [atlas](std::string_view name) { return atlas->GetSprite(std::string(name)); };
}

}
