// Precompiled and included ahead of every file of the game: what nearly all of them use.
#pragma once

#include "engine/Prelude.h"

#include "engine/async/Async.h"
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/StateMachine.h"
#include "engine/scene/SceneObject.h"

using namespace engine;
