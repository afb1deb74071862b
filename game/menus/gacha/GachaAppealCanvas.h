#pragma once

#include "engine/async/LatestRequest.h"
#include "engine/scene/Behaviour.h"

namespace engine {
class Image;
class Label;
}

namespace solvane {

struct GachaAppealMasterData;

// A text or a picture that advertises a gacha.
class GachaAppealItem final : public Behaviour {
public:
    Ref<Image> _appealImage;
    // The text's background, which is also the parent of `_appealText`.
    Ref<SceneObject> _appealRibbon;
    Ref<Label> _appealText;
    // The part that is moved by the master data's offset.
    Ref<Rect> _moved;

    void SetData(const GachaAppealMasterData& appeal);

private:
    Task<> ShowSprite(std::string address);

    LatestRequest pictureRequest_;
};

// The texts and pictures that advertise a gacha in front of its background. The master data says which ones
// are shown now.
class GachaAppealCanvas final : public Behaviour {
public:
    using Items = std::vector<Ref<GachaAppealItem>>;
    // The places for pictures and for texts. `index` in GachaAppealMasterData selects a place, counting from
    // 1.
    Items _gachaAppealImage, _gachaAppealText;

    void SetGachaAppeal(int gacha_top_id) const;
};

}
