#pragma once

#include "game/world/ModelGenerator.h"

namespace solvane {

// What a style has on, one of each kind. Without any he wears his own.
class WornCostumes {
public:
    WornCostumes() = default;
    // Those that the game doesn't know are left out.
    explicit WornCostumes(const ModelGenerator::CostumeDatas& costumes);

    // 0 for none.
    int Id(CostumeType type) const { return At(type).id; }
    // What can't be worn with it comes off.
    void PutOn(CostumeType type, int id);
    void TakeOff(CostumeType type) { At(type).ResetValue(); }
    // His own clothes, with the glasses that he has on.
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
