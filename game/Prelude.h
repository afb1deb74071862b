// Precompiled and included ahead of every file of the game.
#pragma once

#include "engine/Prelude.h"

using namespace engine;
