/*
 * Keeps one bit for each solid layer: Add sets the layer's bit, and Contains tests it by number.
 */
#include "engine/physics/SolidLayers.h"

#include "engine/core/RunLocal.h"
#include "engine/physics/Physics.h"

namespace engine {

static RunLocal<uint32_t> solidLayers;

void SolidLayers::Add(const std::string& layer) { *solidLayers |= Layers::Mask({layer}); }
bool SolidLayers::Contains(int layer) { return *solidLayers >> (layer & 31) & 1; }

}
