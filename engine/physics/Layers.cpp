/*
 * Keeps one table of 32 layer names and, for each layer, a bit mask of the layers it ignores.
 * Names are turned into numbers by `Number`, which also registers unknown names, so `Mask` and
 * `DisableCollision` can use up numbers as well.
 */
#include "engine/core/Error.h"
#include "engine/core/RunLocal.h"
#include "engine/physics/Physics.h"

namespace engine {
namespace {

struct LayerTable {
    std::array<std::string, 32> names = {"Default"};
    // For each layer, a mask of the layers that it ignores.
    std::array<uint32_t, 32> ignored = {};
};
RunLocal<LayerTable> layerTable;

}

int Layers::Number(const std::string& name) {
    auto& names = layerTable->names;
    auto at = std::ranges::find(names, name);
    if (at == names.end()) at = std::ranges::find(names, "");
    if (at == names.end()) throw Error("the layer {} can't be added: all layer numbers are in use", name);
    *at = name;
    return int(at - names.begin());
}

void Layers::Reserve(int number, const std::string& name) {
    auto& names = layerTable->names;
    auto at = std::ranges::find(names, name);
    // Reserving the same pair twice is fine. If "Water" already got number 1, reserving 8 for it
    // throws.
    if (at != names.end() ? at != names.begin() + number : !names.at(size_t(number)).empty())
        throw Error("layer {} can't be named {}: the number or the name is already in use", number, name);
    names.at(size_t(number)) = name;
}

void Layers::DisableCollision(const std::string& one, const std::string& other) {
    int a = Number(one), b = Number(other);
    // Both masks are set, so `CanCollide` needs to check only one. Layers 1 and 3 give ignored[1]
    // bit 3 and ignored[3] bit 1.
    layerTable->ignored[size_t(a)] |= 1u << b;
    layerTable->ignored[size_t(b)] |= 1u << a;
}

bool Layers::CanCollide(int one, int other) {
    return !(layerTable->ignored[size_t(one & 31)] >> (other & 31) & 1);
}

uint32_t Layers::Mask(std::initializer_list<std::string> names) {
    uint32_t mask = 0;
    for (auto& name : names)
        mask |= 1u << Number(name);
    return mask;
}

}
