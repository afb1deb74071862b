#pragma once

#include "game/world/ModelGenerator.h"

namespace solvane {

// The costumes chosen for a style, at most one of each type. If no costume is chosen, the character wears the
// style's standard costume.
class WornCostumes {
public:
    WornCostumes() = default;
    // Costumes that the game doesn't know are left out.
    explicit WornCostumes(const ModelGenerator::CostumeDatas& costumes);

    // Returns 0 if the character wears no costume of this type.
    int Id(CostumeType type) const { return At(type).id; }
    // Puts a costume on, and takes off those that can't be worn together with it.
    void PutOn(CostumeType type, int id);
    void TakeOff(CostumeType type) { At(type).ResetValue(); }
    // Puts on the style's standard costume, and keeps the glasses.
    void Reset(int style_id);
    bool IsSame(const WornCostumes& other) const;
    ModelGenerator::CostumeDatas Datas() const;

private:
    CostumeParameter& At(CostumeType type);
    const CostumeParameter& At(CostumeType type) const { return const_cast<WornCostumes*>(this)->At(type); }

    // In the order in which they are saved.
    std::array<CostumeParameter, 6> costumes_ = {{{CostumeType::Style},
                                                  {CostumeType::TandB},
                                                  {CostumeType::Head},
                                                  {CostumeType::Tops},
                                                  {CostumeType::Bottoms},
                                                  {CostumeType::Glasses}}};
};

}
