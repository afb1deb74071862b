#pragma once

#include "engine/ui/Graphic.h"

namespace solvane {

// One picture for a part of a face, and the name by which stories select the picture.
struct PartsKeyValue {
    std::string key;
    Sprite value;
};

// A part of a 2D portrait, such as the eyes. Stories refer to the part by the name of its object.
class Adv2DFaceParts final : public Behaviour {
public:
    // Used in place of a picture's name to hide the part.
    static constexpr const char* INVISIBLE = "非表示";

    // Set by the object's template in content/.
    Ref<Image> _targetImage;
    std::vector<PartsKeyValue> partsList;

    const std::string& PartsName() const { return object().name; }
    void ChangeParts(const std::string& key) const;
};

}
