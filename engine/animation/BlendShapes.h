#pragma once

namespace engine {

// A mesh whose form can be changed by named targets, each with a weight from 0 to 100.
struct BlendShapes {
    virtual int BlendShapeCount() const = 0;
    virtual int BlendShapeIndex(std::string_view name) const = 0;
    virtual float BlendShapeWeight(int index) const = 0;
    virtual void SetBlendShapeWeight(int index, float weight) = 0;
};

}
