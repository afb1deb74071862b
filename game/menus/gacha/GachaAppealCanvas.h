#pragma once

#include "engine/async/Latest.h"
#include "engine/scene/Behaviour.h"

namespace engine {
class Image;
class Label;
}

namespace solvane {

struct GachaAppealMasterData;

// A place for something that speaks for a gacha: a text or a picture.
class GachaAppealItem final : public Behaviour {
public:
    Ref<Image> _appealImage;
    // With its background.
    Ref<SceneObject> _appealRibbon;
    Ref<Label> _appealText;
    // What a row moves inside its place.
    Ref<Rect> _moved;

    void SetData(const GachaAppealMasterData& appeal);

private:
    Task<> ShowSprite(std::string address);

    Latest picture_;
};

// What speaks for a gacha over its picture, as the master data has it for today.
class GachaAppealCanvas final : public Behaviour {
public:
    using Items = std::vector<Ref<GachaAppealItem>>;
    // Each kind has places of its own.
    Items _gachaAppealImage, _gachaAppealText;

    void SetGachaAppeal(int gacha_top_id) const;
};

}
