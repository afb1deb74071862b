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

    void SetData(const GachaAppealMasterData& appeal);

protected:
    void OnCreate() override;

private:
    Task<> ShowSprite(std::string address);

    // Where it stands unless a row moves it.
    glm::vec2 _anchoredPosition = {0, 0};
    Latest picture_;
};

// What speaks for a gacha over its picture, as the master data has it for today.
class GachaAppealCanvas final : public Behaviour {
public:
    std::vector<Ref<GachaAppealItem>> _gachaAppealItemList;

    void SetGachaAppeal(int gacha_top_id) const;
};

}
