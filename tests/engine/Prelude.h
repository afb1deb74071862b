// Precompiled and included ahead of every test of the engine.
#pragma once

#include "engine/Prelude.h"

#include "engine/Engine.h"
#include "engine/ui/Build.h"
#include "tests/support/Doctest.h"
#include "tests/support/LoggedErrors.h"
