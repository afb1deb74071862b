// Precompiled and included ahead of every source file: the standard library, GLM, fmt and what most files use
// of the engine. A change to any of it compiles everything anew.
#pragma once

// A debugger steps over the standard library's functions: their lines are left out.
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
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/core/Guarded.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Phases.h"
#include "engine/core/StateMachine.h"
#include "engine/device/Phone.h"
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

// What nearly every file makes of these, instantiated once.
template class engine::Callback<>;
template class engine::Callback<bool>;
template class engine::Callback<int>;
template class engine::Event<>;
template class engine::Event<bool>;
template class engine::Event<int>;
template class engine::Global<engine::Ref<engine::Behaviour>>;
template class engine::Latest<engine::Picture>;
template class engine::AssetHandle<engine::Picture>;
template class engine::AssetHandle<engine::Template>;
template class engine::Own<engine::Behaviour>;
template class engine::Own<engine::SceneObject>;
template class engine::Ref<engine::Behaviour>;
template class engine::Ref<engine::Object>;
template class engine::Ref<engine::SceneObject>;
template class engine::Task<>;
template class engine::Task<bool>;
template class engine::TaskPromise<bool>;
template class engine::TaskPromise<void>;
template class engine::WaitFor<bool>;
template class engine::WaitFor<void>;
template void engine::AnimatorController::DescribeFields(engine::RecordInfo&) const;
template void engine::Gradient::DescribeFields(engine::RecordInfo&) const;
template struct std::coroutine_handle<engine::TaskPromise<bool>>;
template struct std::coroutine_handle<engine::TaskPromise<void>>;
template class std::function<bool()>;
template class std::function<void()>;
template class std::map<int, int>;
template class std::map<std::string, std::string>;
template class std::optional<int>;
template class std::optional<std::string>;
template class std::set<int>;
template class std::set<std::string>;
template class std::shared_ptr<const void>;
template class std::shared_ptr<void>;
template class std::unordered_map<std::string, std::string>;
template class std::vector<bool>;
template class std::vector<char>;
template class std::vector<engine::FoundBehaviour>;
template class std::vector<engine::Ref<engine::SceneObject>>;
template class std::vector<float>;
template class std::vector<glm::vec2>;
template class std::vector<glm::vec3>;
template class std::vector<int>;
template class std::vector<int64_t>;
template class std::vector<std::string>;
template class std::vector<uint32_t>;
template class std::vector<uint8_t>;
