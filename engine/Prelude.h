// Precompiled and included ahead of every source file: the standard library, GLM, fmt and the engine's most
// used headers. A change to any of them recompiles everything.
#pragma once

// Omits the debug information of the functions in these libraries, so that debuggers step over them.
#pragma clang attribute push(__attribute__((nodebug)), apply_to = hasType(functionType))

#include <algorithm>
#include <array>
#include <atomic>
#include <chrono>
#include <concepts>
#include <coroutine>
#include <cstdint>
#include <cstring>
#include <deque>
#include <exception>
#include <filesystem>
#include <functional>
#include <initializer_list>
#include <limits>
#include <list>
#include <map>
#include <memory>
#include <mutex>
#include <numeric>
#include <optional>
#include <set>
#include <span>
#include <stdexcept>
#include <stop_token>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <typeindex>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <variant>
#include <vector>

#include <fmt/format.h>

#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#pragma clang attribute pop

#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/async/Async.h"
#include "engine/async/LatestRequest.h"
#include "engine/core/CatchAndLog.h"
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Phases.h"
#include "engine/core/Reflection.h"
#include "engine/core/StateMachine.h"
#include "engine/device/LocalDevice.h"
#include "engine/files/Json.h"
#include "engine/localisation/Format.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Effects.h"
#include "engine/render/Particles.h"
#include "engine/render/Picture.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/SpriteAtlas.h"
#include "engine/ui/StateAnimation.h"
