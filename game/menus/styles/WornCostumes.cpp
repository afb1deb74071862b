/*
 * Keeps the costumes that a character wears, with one entry for each type, and converts them from
 * and to the form that the model generator uses. Changes find their entry through At, which throws
 * for a type without one.
 */
#include "game/menus/styles/WornCostumes.h"

namespace solvane {

WornCostumes::WornCostumes(const ModelGenerator::CostumeDatas& costumes) {
    // Types that aren't in `costumes` keep their initial entry. NotEquip has to be skipped, or At
    // could throw.
    for (const CostumeParameter& costume : ModelGenerator::CostumeDataToCostumeParameter(costumes))
        if (costume.costume_type != CostumeType::NotEquip) At(costume.costume_type) = costume;
}

CostumeParameter& WornCostumes::At(CostumeType type) {
    const auto found = std::ranges::find(costumes_, type, &CostumeParameter::costume_type);
    if (found == costumes_.end()) throw Error("{} is no type of costume that can be worn", int(type));
    return *found;
}

void WornCostumes::PutOn(CostumeType type, int id) {
    At(type).id = id;
    // Some types can't be worn together, so the new piece removes those it replaces.
    for (const CostumeType other : ModelGenerator::ReplacedBy(type))
        TakeOff(other);
    for (CostumeParameter& costume : costumes_)
        costume.dress = false;
}

void WornCostumes::Reset(int style_id) {
    // Glasses stay on through a reset.
    for (CostumeParameter& costume : costumes_)
        if (costume.costume_type != CostumeType::Glasses) costume.ResetValue();
    At(CostumeType::Style).id = style_id;
}

// Compares only the ids, so a different `dress` flag doesn't count.
bool WornCostumes::IsSame(const WornCostumes& other) const {
    return std::ranges::equal(costumes_, other.costumes_, {}, &CostumeParameter::id, &CostumeParameter::id);
}

ModelGenerator::CostumeDatas WornCostumes::Datas() const {
    return ModelGenerator::CostumeParameterToCostumeData({costumes_.begin(), costumes_.end()});
}

}
