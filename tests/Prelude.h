// Precompiled and included ahead of every test of the game.
#pragma once

#include "game/Prelude.h"

#include "tests/support/Doctest.h"
#include "tests/support/Game.h"
