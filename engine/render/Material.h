#pragma once

#include "engine/core/Color.h"
#include "engine/core/Text.h"

namespace engine {

class Picture;

// A property's name, or its NameHash for those who set it every frame.
struct PropertyName {
    uint32_t hash;
    PropertyName(uint32_t hash) : hash(hash) {}
    PropertyName(const char* name) : hash(NameHash(name)) {}
    PropertyName(const std::string& name) : hash(NameHash(name)) {}
};

// Named values that change how something looks. Solids know _Color, _MainTex, _Alpha, _EmissionColor and, for
// the light along their outline, _LimColor, _LimPower, _LimGradation and _LimChroma.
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

    // Count for everything that has no value of its own.
    static Properties& Everywhere();

private:
    const Color* Find(PropertyName name) const;
    std::vector<std::pair<uint32_t, Color>> values_;
    std::vector<std::pair<uint32_t, std::shared_ptr<const Picture>>> pictures_;
};

// What a surface is made of; many renderers may share one.
class Material final : public Properties {
public:
    enum class Blend : uint8_t { Solid, Transparent, Additive };
    Material() = default;
    explicit Material(Color color, Blend blend = Blend::Solid) : blend(blend) { SetColor("_Color", color); }

    std::string name;
    Blend blend = Blend::Solid;
    // Higher ones are drawn later; from 3000 on only after all solids.
    int queue = 2000;
    bool lit = true;
    bool doubleSided = false;
};

}
