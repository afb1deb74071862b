// Precompiled and included ahead of every test.
#pragma once

#include "game/Prelude.h"

#include <doctest/doctest.h>
