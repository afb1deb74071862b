// Precompiled and included ahead of every test.
#pragma once

#if __has_include("game/Prelude.h")
#include "game/Prelude.h"
#else
#include "engine/Prelude.h"
#endif

#include <doctest/doctest.h>
