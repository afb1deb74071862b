#pragma once

#include "engine/ui/Graphic.h"

namespace solvane {

// A picture of a part, by the name that stories call it.
struct PartsKeyValue {
    std::string key;
    Sprite value;
};

// A part of a drawn face, such as its eyes; it is called like its object.
class Adv2DFaceParts final : public Behaviour {
public:
    // Instead of a picture's name: the part is not there.
    static constexpr const char* INVISIBLE = "非表示";

    // Set by the template.
    Ref<Image> _targetImage;
    std::vector<PartsKeyValue> partsList;

    const std::string& PartsName() const { return object().name; }
    void ChangeParts(const std::string& key) const;
};

}
