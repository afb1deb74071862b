#include "game/field/scene/WorldSpaceUI.h"

#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

static constexpr glm::vec2 outsideEveryScreen = {-10000, -10000};

void WorldSpaceUI::OnCreate() {
    const auto cameras = Camera::All();
    const auto main = std::ranges::find_if(
        cameras, [](const Camera* camera) { return camera->renderType == Camera::RenderType::Base; });
    if (main != cameras.end()) main_camera = *main;
}

Task<WorldSpaceUI::ObjectDataRef> WorldSpaceUI::Make(std::string key, glm::vec3 offset) {
    Ref<SceneObject> made = co_await SystemUtility::CreateAssetObject(key, &object());
    if (!made) throw Error("{} can't be shown over the world", key);
    auto data = std::make_shared<ObjectData>();
    data->id = ++current_id;
    data->created_object = made;
    data->offset = offset;
    co_return data;
}

void WorldSpaceUI::Place(const ObjectData& data, glm::vec3 point) const {
    data.created_object->Need<Rect>().position =
        SystemUtility::WorldToRectTransformLocalPoint(object().Need<Rect>(), *main_camera, point);
}

void WorldSpaceUI::Add(const ObjectDataRef& data, float seconds) {
    data->auto_delete = seconds > 0;
    data->auto_delete_time = seconds;
    objects.push_back(data);
}

Task<WorldSpaceUI::ObjectDataRef> WorldSpaceUI::CreateUI(std::string in_addressable_name, glm::vec3 in_pos,
                                                         float in_auto_delete_time) {
    ObjectDataRef data = co_await Make(std::move(in_addressable_name), {0, 0, 0});
    Place(*data, in_pos);
    Add(data, in_auto_delete_time);
    co_return data;
}

Task<WorldSpaceUI::ObjectDataRef>
WorldSpaceUI::CreateFollwingUI(std::string in_addressable_name, Ref<SceneObject> in_target,
                               glm::vec3 in_offset, float in_auto_delete_time, bool in_error_delete) {
    if (!in_target) co_return nullptr;
    ObjectDataRef data;
    try {
        data = co_await Make(in_addressable_name, in_offset);
        data->following = true;
        data->following_target = in_target;
        Place(*data, in_target->transform.Position() + in_offset);
        Add(data, in_auto_delete_time);
        co_return data;
    } catch (const Cancelled&) {
        throw;
    } catch (const std::exception& error) {
        log::Warning("{}: {}", in_addressable_name, error.what());
    }
    if (in_error_delete && data) deleteUI(data);
    co_return nullptr;
}

void WorldSpaceUI::Separate(const ObjectData& in_data) const {
    // Of a number, or a short word.
    constexpr glm::vec2 room = {170, 66};
    std::vector<glm::vec2> taken;
    for (const ObjectDataRef& other : objects)
        if (other->id != in_data.id && !other->following && other->created_object)
            taken.push_back(other->created_object->Need<Rect>().position);
    std::ranges::sort(taken, {}, &glm::vec2::y);
    glm::vec2& place = in_data.created_object->Need<Rect>().position;
    for (glm::vec2 other : taken)
        if (std::abs(other.x - place.x) < room.x && std::abs(other.y - place.y) < room.y)
            place.y = other.y + room.y;
}

void WorldSpaceUI::deleteUI(const ObjectDataRef& in_data) {
    if (!in_data) {
        log::Warning("deleteUI in_data == null");
        return;
    }
    std::erase(objects, in_data);
    if (in_data->created_object)
        SceneObject::Remove(in_data->created_object.Get());
    else
        log::Warning("deleteUI in_data.created_object == null");
}

bool WorldSpaceUI::Step(ObjectData& data, float seconds) {
    if (data.following) {
        if (!data.following_target) {
            data.following = false;
            return !data.no_following_target_desroy;
        }
        const glm::vec3 point = data.following_target->transform.Position() + data.offset;
        const Transform& eye = main_camera->transform();
        if (glm::dot(point - eye.Position(), eye.Forward()) > 0) {
            Place(data, point);
            data.created_object->Need<Rect>().position += data.ui_offset;
        } else {
            data.created_object->Need<Rect>().position = outsideEveryScreen;
        }
    }
    if (data.auto_delete) data.auto_delete_time -= seconds;
    return !data.auto_delete || data.auto_delete_time >= 0;
}

// Those that would be covered stand above the others.
void WorldSpaceUI::MakeWay(float seconds) const {
    constexpr float quickness = 8;
    const glm::vec3 eye = main_camera->transform().Position();
    std::vector<std::pair<float, ObjectData*>> pieces;
    for (const ObjectDataRef& data : objects)
        if (data->following && data->room.y > 0 && data->created_object->IsActive())
            pieces.emplace_back(glm::distance(eye, data->following_target->transform.Position()), data.get());
    std::ranges::sort(pieces);
    std::vector<std::pair<glm::vec2, glm::vec2>> taken;
    for (const auto& [distance, data] : pieces) {
        glm::vec2& place = data->created_object->Need<Rect>().position;
        glm::vec2 free = place;
        for (const auto& [other, room] : taken)
            if (std::abs(other.x - free.x) < (room.x + data->room.x) / 2 &&
                std::abs(other.y - free.y) < room.y)
                free.y = other.y + room.y;
        taken.emplace_back(free, data->room);
        std::ranges::sort(taken, {}, [](const auto& one) { return one.first.y; });
        data->lift = glm::mix(data->lift, free.y - place.y, std::min(1.0f, seconds * quickness));
        place.y += data->lift;
    }
}

void WorldSpaceUI::OnLateFrame() {
    if (isForcedHide) {
        object().SetActive(false);
        return;
    }
    const auto now = objects;
    for (auto data = now.rbegin(); data != now.rend(); ++data)
        if (!(*data)->created_object || !Step(**data, float(Time::Delta()))) deleteUI(*data);
    MakeWay(float(Time::Delta()));
}

}
