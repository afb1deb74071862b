/*
 * Puts the sprite for a rarity on the lines around a drawn character and starts their animation,
 * using an atlas that `Load` must have fetched first.
 */
#include "game/menus/gacha/GachaMoveBackground.h"

#include "engine/ui/Canvas.h"
#include "game/core/UIManager.h"

namespace solvane {

static constexpr auto sprites = SpriteAtlasNameEnum::GachaAtlas;

Task<> GachaMoveBackground::Load() {
    // Set before the wait, so that `OnRemove` also releases the atlas if this object is removed
    // during loading.
    is_loaded_ = true;
    co_await UIManager::instance()->LoadSpriteAtlas(sprites);
}

void GachaMoveBackground::OnRemove() {
    if (const auto ui = UIManager::instance(); ui && is_loaded_) ui->UnLoadSpriteAtlas(sprites);
}

void GachaMoveBackground::SetRarityBackgroundSprite(int rarity) {
    constexpr const char* names[] = {"None", "R", "SR", "UR"};
    // Rarity 3 gives "Gacha_Move_Line_UR"; values outside 1 to 3 give "Gacha_Move_Line_None".
    const std::string name =
        fmt::format("Gacha_Move_Line_{}", names[rarity > 0 && rarity < 4 ? size_t(rarity) : 0]);
    const Sprite sprite = UIManager::instance()->GetSprite(sprites, name);
    if (!sprite) return log::Error("Spriteの取得に失敗しました。[{}]", name);
    _rarityBackgroundTopImage->sprite = _rarityBackgroundBottomImage->sprite = sprite;
}

void GachaMoveBackground::Play() {
    _canvasGroup->alpha = 0;
    _rarityBackgroundAnimationPlayer->Play("In");
}

}
