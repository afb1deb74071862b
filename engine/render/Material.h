#pragma once

#include "engine/core/Color.h"
#include "engine/core/Text.h"

namespace engine {

class Picture;

// A property's name, or its NameHash, which saves time where a property is set in every frame.
struct PropertyName {
    uint32_t hash;
    PropertyName(uint32_t hash) : hash(hash) {}
    PropertyName(const char* name) : hash(NameHash(name)) {}
    PropertyName(const std::string& name) : hash(NameHash(name)) {}
};

// Named values that define how a surface looks. 3D objects use _Color, _MainTex, _Alpha, _EmissionColor and,
// for the light along their outline, _LimColor, _LimPower, _LimGradation and _LimChroma.
class Properties {
public:
    bool Has(PropertyName name) const { return Find(name); }
    float GetFloat(PropertyName name, float otherwise = 0) const;
    void SetFloat(PropertyName name, float value) { SetColor(name, {value, 0, 0, 0}); }
    Color GetColor(PropertyName name, Color otherwise = {1, 1, 1, 1}) const;
    void SetColor(PropertyName name, Color value);
    std::shared_ptr<const Picture> GetPicture(PropertyName name) const;
    void SetPicture(PropertyName name, std::shared_ptr<const Picture> picture);
    void Clear();

    // Only _LitAppend_Night has an effect: it scales the light that 3D objects emit.
    static Properties& Global();

private:
    const Color* Find(PropertyName name) const;
    std::vector<std::pair<uint32_t, Color>> values_;
    std::vector<std::pair<uint32_t, std::shared_ptr<const Picture>>> pictures_;
};

// The look of a surface. Several renderers may share a material.
class Material final : public Properties {
public:
    enum class Blend : uint8_t { Solid, Transparent, Additive };
    Material() = default;
    explicit Material(Color color, Blend blend = Blend::Solid) : blend(blend) { SetColor("_Color", color); }

    std::string name;
    Blend blend = Blend::Solid;
    // The drawing order: surfaces with higher values are drawn later. Transparent surfaces count as at least
    // 3000. From 3000 on, surfaces with the same value are drawn from the farthest to the nearest.
    int queue = 2000;
    bool lit = true;
    bool doubleSided = false;
};

}
