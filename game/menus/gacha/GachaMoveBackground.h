#pragma once

#include "game/ui/UISimpleAnimationPlayer.h"

namespace engine {
class Image;
}

namespace solvane {

// Shows coloured lines above and below a character whose style the player has drawn in the gacha. The colour
// stands for the style's rarity.
class GachaMoveBackground final : public Behaviour {
public:
    Ref<Image> _rarityBackgroundTopImage, _rarityBackgroundBottomImage;
    Ref<UISimpleAnimationPlayer> _rarityBackgroundAnimationPlayer;
    Ref<CanvasGroup> _canvasGroup;

    // Loads the sprites, which stay loaded until this object is removed.
    Task<> Load();
    void SetRarityBackgroundSprite(int rarity);
    void Play();

protected:
    void OnRemove() override;

private:
    bool is_loaded_ = false;
};

}
