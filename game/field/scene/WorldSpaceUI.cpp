#include "game/field/scene/WorldSpaceUI.h"

#include "engine/assets/Assets.h"
#include "engine/core/Ranges.h"
#include "engine/core/Time.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "game/field/free/SuggestObject.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/SeamlessFieldMessage.h"
#include "game/platform/GameDefine.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

static constexpr glm::vec2 outsideEveryScreen = {-10000, -10000};
// In metres. Characters closer together than this share one group of icons (SuggestObject).
static constexpr float spotReach = 1;

void WorldSpaceUI::FindCamera() {
    // Prefer the field's camera, because the first base camera in the list may be the camera of the UI.
    const auto hud = PlayerUI::instance();
    if (hud && hud->camera_controller && hud->camera_controller->main_camera) {
        main_camera = hud->camera_controller->main_camera;
        return;
    }
    const auto cameras = Camera::All();
    const auto main = std::ranges::find_if(
        cameras, [](const Camera* camera) { return camera->renderType == Camera::RenderType::Base; });
    if (main != cameras.end()) main_camera = *main;
}

Task<WorldSpaceUI::ObjectDataPtr> WorldSpaceUI::Make(std::string key, glm::vec3 offset) {
    Ref<SceneObject> made = co_await SystemUtility::CreateAssetObject(key, &object());
    FindCamera();
    if (!made) throw Error("the world space UI {} can't be created", key);
    auto data = std::make_shared<ObjectData>();
    data->id = ++current_id;
    data->created_object = made;
    // Ignore presses on the UI element, so that a swipe that begins there turns the camera.
    // SuggestIcon::AddClickEvent switches presses on again for icons that need them.
    made->GetOrAdd<CanvasGroup>().blocksPointers = false;
    data->offset = offset;
    co_return data;
}

void WorldSpaceUI::Place(const ObjectData& data, glm::vec3 point) const {
    data.created_object->GetRequired<Rect>().position =
        SystemUtility::WorldToRectTransformLocalPoint(object().GetRequired<Rect>(), *main_camera, point);
}

void WorldSpaceUI::Add(const ObjectDataPtr& data, float seconds) {
    data->auto_delete = seconds > 0;
    data->auto_delete_time = seconds;
    objects.push_back(data);
}

Task<WorldSpaceUI::ObjectDataPtr> WorldSpaceUI::CreateUI(std::string in_addressable_name, glm::vec3 in_pos,
                                                         float in_auto_delete_time) {
    ObjectDataPtr data = co_await Make(std::move(in_addressable_name), {0, 0, 0});
    Place(*data, in_pos);
    Add(data, in_auto_delete_time);
    co_return data;
}

Task<WorldSpaceUI::ObjectDataPtr>
WorldSpaceUI::CreateFollwingUI(std::string in_addressable_name, Ref<SceneObject> in_target,
                               glm::vec3 in_offset, float in_auto_delete_time, bool in_error_delete) {
    if (!in_target) co_return nullptr;
    ObjectDataPtr data;
    try {
        data = co_await Make(in_addressable_name, in_offset);
        if (!in_target) {
            SceneObject::Remove(data->created_object.Get());
            co_return nullptr;
        }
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

// Icons over places and characters (SuggestIcon)

Task<WorldSpaceUI::ObjectDataPtr>
WorldSpaceUI::CreateFollwingSuggestUI(std::string in_addressable_name, Ref<SceneObject> in_target,
                                      glm::vec3 in_offset, float in_auto_delete_time, bool in_error_delete,
                                      std::string in_text_table_name, std::string in_text_key) {
    // Load the template for groups of icons before creating the icon. Otherwise the icon would be shown
    // outside its group until the template has loaded.
    const auto group = co_await LoadAsset<Template>(SUGGEST_OBJECT_ADDRESSABLE).WhenLoaded();
    const ObjectDataPtr made = co_await CreateFollwingUI(in_addressable_name, in_target, in_offset,
                                                         in_auto_delete_time, in_error_delete);
    if (!made || !made->created_object) co_return nullptr;
    SuggestIcon& icon = made->created_object->GetRequired<SuggestIcon>();
    if (!in_text_table_name.empty() && !in_text_key.empty()) icon.SetText(in_text_table_name, in_text_key);
    const bool is_marker = icon.GetSuggestType() == SuggestIcon::SuggestType::QUEST_MARKER;
    // Raise a quest's marker, so that it stands above the icon for an action at the same place.
    if (is_marker) made->ui_offset += glm::vec2(0, 20);
    // Speech balloons are drawn over quest markers, and quest markers over all other icons.
    const bool is_said = icon.GetSuggestType() == SuggestIcon::SuggestType::FIELD_MESSAGE;
    made->created_object->SetSiblingIndex(is_marker ? FirstBalloon()
                                          : is_said ? int(object().Children().size()) - 1
                                                    : 0);
    JoinSpot(made, *group);
    co_return made;
}

int WorldSpaceUI::FirstBalloon() const {
    const auto& pieces = object().Children();
    const auto balloon = std::ranges::find(pieces, std::string_view("FieldMessage"), &SceneObject::tag);
    // The new marker goes before the first speech balloon. If there is no balloon, the marker stays the last
    // of the `pieces`.
    return std::min(int(balloon - pieces.begin()), int(pieces.size()) - 1);
}

Ref<SuggestIcon> WorldSpaceUI::IconOf(const ObjectData& data) {
    return data.created_object ? data.created_object->Get<SuggestIcon>() : nullptr;
}

std::vector<WorldSpaceUI::ObjectDataPtr> WorldSpaceUI::SpotOf(const ObjectDataPtr& made) const {
    using enum SuggestIcon::SuggestType;
    const bool is_talk = IconOf(*made)->GetSuggestType() == TALK;
    const glm::vec3 place = made->following_target->transform.Position();
    const auto stands_near = [&](const ObjectData& other) {
        if (!is_talk || glm::distance(other.following_target->transform.Position(), place) > spotReach)
            return false;
        const Ref<SuggestIcon> icon = IconOf(other);
        const auto group = icon.As<SuggestObject>();
        if (!group) return icon->GetSuggestType() == TALK || icon->GetSuggestType() == FIELD_MESSAGE;
        const auto types = group->GetSuggestTypes();
        return Contains(types, TALK) || Contains(types, QUEST_MARKER);
    };
    std::vector<ObjectDataPtr> spot;
    for (const ObjectDataPtr& other : objects)
        if (other != made && other->following_target && IconOf(*other) &&
            (other->following_target == made->following_target || stands_near(*other)))
            spot.push_back(other);
    return spot;
}

// Puts the icon `made` into a group with the other icons at the same place. An icon for a talk gets a group
// even if no other icon is there, so that a quest's marker can join the group later. Speech balloons don't
// join groups.
void WorldSpaceUI::JoinSpot(const ObjectDataPtr& made, const Template& group) {
    using enum SuggestIcon::SuggestType;
    const auto kind = IconOf(*made)->GetSuggestType();
    if (kind == FIELD_MESSAGE) return;
    auto spot = SpotOf(made);
    if (spot.empty() && kind != TALK) return;
    spot.push_back(made);
    const auto found = std::ranges::find(
        spot, SUGGEST_OBJECT, [](const ObjectDataPtr& data) { return IconOf(*data)->GetSuggestType(); });
    SuggestObject& shared =
        found == spot.end() ? AddGroup(*made, group) : dynamic_cast<SuggestObject&>(*IconOf(**found));
    for (const ObjectDataPtr& data : spot) {
        const Ref<SuggestIcon> icon = IconOf(*data);
        if (icon->GetSuggestType() == SUGGEST_OBJECT || icon->GetSuggestType() == FIELD_MESSAGE) continue;
        icon->object().SetParent(&shared.object());
        shared.AddChildrenObject(icon);
        std::erase(objects, data);
    }
}

SuggestObject& WorldSpaceUI::AddGroup(const ObjectData& first, const Template& group) {
    auto data = std::make_shared<ObjectData>();
    data->id = ++current_id;
    data->created_object = &group.Instantiate(object());
    data->offset = first.offset;
    data->following = true;
    data->following_target = first.following_target;
    Place(*data, first.following_target->transform.Position() + first.offset);
    objects.push_back(data);
    auto& made = data->created_object->GetRequired<SuggestObject>();
    made.SetObjectData(data);
    return made;
}

void WorldSpaceUI::Separate(const ObjectData& in_data) const {
    // The space that a damage number or a short word needs on the screen.
    constexpr glm::vec2 room = {170, 66};
    std::vector<glm::vec2> taken;
    for (const ObjectDataPtr& other : objects)
        if (other->id != in_data.id && !other->following && other->created_object)
            taken.push_back(other->created_object->GetRequired<Rect>().position);
    std::ranges::sort(taken, {}, &glm::vec2::y);
    glm::vec2& place = in_data.created_object->GetRequired<Rect>().position;
    for (glm::vec2 other : taken)
        if (std::abs(other.x - place.x) < room.x && std::abs(other.y - place.y) < room.y)
            place.y = other.y + room.y;
}

void WorldSpaceUI::deleteUI(const ObjectDataPtr& in_data) {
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

bool WorldSpaceUI::IsSeen(const ObjectData& data, glm::vec3 point) const {
    static const uint32_t walls = Layers::Mask({GameDefine::BG_LAYER, GameDefine::WAll_01_LAYER});
    const Transform& eye = main_camera->transform();
    const glm::vec3 way = eye.Position() - point;
    if (glm::dot(way, eye.Forward()) >= 0 || (data.reach > 0 && glm::length(way) > data.reach)) return false;
    const auto is_free = [&](glm::vec3 from) {
        const glm::vec3 ray = eye.Position() - from;
        return !Physics::RayCast(from, ray, {.length = glm::length(ray), .layers = walls});
    };
    // A roof may hide the point above a character's head, but not the character. So try a lower point as
    // well.
    return !data.is_behind_walls || is_free(point) || is_free(point - data.offset / 2.0f);
}

bool WorldSpaceUI::IsMarker(const ObjectData& data) {
    using enum SuggestIcon::SuggestType;
    const Ref<SuggestIcon> icon = IconOf(data);
    if (const auto group = icon.As<SuggestObject>())
        return std::ranges::all_of(group->GetSuggestTypes(), [](auto type) { return type == QUEST_MARKER; });
    return icon && icon->GetSuggestType() == QUEST_MARKER;
}

bool WorldSpaceUI::HasBalloonAt(glm::vec3 place) const {
    return std::ranges::any_of(objects, [&](const ObjectDataPtr& data) {
        const Ref<SuggestIcon> icon = IconOf(*data);
        if (!icon || icon->GetSuggestType() != SuggestIcon::SuggestType::FIELD_MESSAGE ||
            !data->following_target ||
            glm::distance(data->following_target->transform.Position(), place) > spotReach)
            return false;
        const auto balloon = icon->object().Get<SeamlessFieldMessage>();
        return !balloon || balloon->balloon->ActiveSelf();
    });
}

bool WorldSpaceUI::Step(ObjectData& data, float seconds) {
    if (data.following) {
        if (!data.following_target) {
            data.following = false;
            return !data.no_following_target_desroy;
        }
        const glm::vec3 place = data.following_target->transform.Position(), point = place + data.offset;
        if (IsSeen(data, point) && !(IsMarker(data) && HasBalloonAt(place))) {
            Place(data, point);
            data.created_object->GetRequired<Rect>().position += data.ui_offset;
        } else {
            data.created_object->GetRequired<Rect>().position = outsideEveryScreen;
        }
    }
    if (data.auto_delete) data.auto_delete_time -= seconds;
    return !data.auto_delete || data.auto_delete_time >= 0;
}

std::vector<WorldSpaceUI::Cover> WorldSpaceUI::Covers() const {
    const Rect& layer = object().GetRequired<Rect>();
    const glm::vec2 middle = layer.ActualSize() / 2.0f;
    std::vector<Cover> seen;
    for (const Ref<Rect>& cover : covers) {
        if (!cover || !cover->object().IsActive()) continue;
        const auto group = cover->object().GetInParents<CanvasGroup>();
        if (group && group->alpha == 0) continue;
        const glm::mat3x2 place = cover->ToScreen();
        const glm::vec2 area = cover->ActualSize();
        const glm::vec2 left = layer.FromScreen(place * glm::vec3(0, area.y, 1)) - middle;
        const glm::vec2 right = layer.FromScreen(place * glm::vec3(area, 1)) - middle;
        seen.push_back({left.x, right.x, -left.y});
    }
    return seen;
}

float WorldSpaceUI::Ceiling(float x, float width) const {
    // The height of the row in which battles show the number of enemies and the time.
    constexpr float counters = 104;
    // The height of an enemy's HP gauge, including the icons of status effects.
    constexpr float height = 84;
    float lowest = object().GetRequired<Rect>().ActualSize().y / 2 - counters;
    // Gauges appear only in battles, which hide the parts of the HUD in the right half of the screen, such as
    // the map. So ignore those parts.
    for (const Cover& cover : Covers())
        if (cover.left < 0 && x + width / 2 > cover.left && x - width / 2 < cover.right)
            lowest = std::min(lowest, cover.low);
    return lowest - height;
}

glm::vec2 WorldSpaceUI::FreePlace(const Rect& icon) const {
    const glm::vec2 place = icon.position, area = icon.ActualSize();
    const float half = area.x / 2, above = (1 - icon.pivot.y) * area.y;
    glm::vec2 beside = place, below = place;
    for (const Cover& cover : Covers()) {
        if (place.x + half <= cover.left || place.x - half >= cover.right || place.y + above <= cover.low)
            continue;
        const float free = cover.left + cover.right > 0 ? cover.left - half : cover.right + half;
        if (std::abs(free - place.x) > std::abs(beside.x - place.x)) beside.x = free;
        below.y = std::min(below.y, cover.low - above);
    }
    return std::abs(beside.x - place.x) > place.y - below.y ? below : beside;
}

// Moves icons away from parts of the HUD that would cover them. Gauges and speech balloons are stacked
// upwards, or downwards if there is no room above. Speech balloons also avoid icons.
void WorldSpaceUI::MakeWay(float seconds) const {
    constexpr float quickness = 16;
    const auto move = [&](ObjectData& data, glm::vec2 wanted) {
        glm::vec2& now = data.created_object->GetRequired<Rect>().position;
        data.evasion = glm::mix(data.evasion, wanted - now, std::min(1.0f, seconds * quickness));
        now += data.evasion;
    };
    const auto distance_to = [this](const SceneObject& target) {
        return glm::distance(main_camera->transform().Position(), target.transform.Position());
    };
    using Places = std::vector<std::pair<glm::vec2, glm::vec2>>;
    Places icons;
    std::vector<std::pair<float, ObjectData*>> pieces;
    for (const ObjectDataPtr& data : objects) {
        if (!data->following || !data->created_object->IsActive()) continue;
        const Rect& piece = data->created_object->GetRequired<Rect>();
        if (piece.position == outsideEveryScreen) continue;
        if (data->needed_size.y > 0) {
            pieces.emplace_back(distance_to(*data->following_target), data.get());
        } else if (IconOf(*data)) {
            move(*data, FreePlace(piece));
            const glm::vec2 area = piece.ActualSize();
            icons.emplace_back(piece.position - glm::vec2(0, piece.pivot.y * area.y), area);
        }
    }
    // Place speech balloons first (only they have an icon), then gauges from narrow to wide. Elements that
    // are placed later move up to make room, so a boss's wide gauge is above the gauges of the other enemies.
    std::ranges::sort(pieces, {}, [](const auto& piece) {
        const auto& [distance, data] = piece;
        return std::pair(IconOf(*data) ? 0 : data->needed_size.x, distance);
    });
    const auto sort = [](Places& places) {
        std::ranges::sort(places, {}, [](const auto& one) { return one.first.y; });
    };
    Places taken;
    for (const auto& [distance, data] : pieces) {
        Places others = taken;
        if (IconOf(*data)) std::ranges::copy(icons, std::back_inserter(others));
        sort(others);
        const glm::vec2 place = data->created_object->GetRequired<Rect>().position;
        const float ceiling = Ceiling(place.x, data->needed_size.x);
        const glm::vec2 wanted = {place.x, std::min(place.y, ceiling)};
        glm::vec2 free = wanted;
        const auto pass = [&](float way) {
            for (const auto& [other, size] : others)
                if (std::abs(other.x - free.x) < (size.x + data->needed_size.x) / 2 &&
                    std::abs(other.y - free.y) < size.y)
                    free.y = other.y + way * size.y;
        };
        pass(1);
        if (free.y > ceiling) {
            free = wanted;
            std::ranges::reverse(others);
            pass(-1);
        }
        taken.emplace_back(free, data->needed_size);
        move(*data, free);
    }
}

void WorldSpaceUI::OnLateFrame() {
    if (isForcedHide) {
        object().SetActive(false);
        return;
    }
    std::erase_if(objects, [](const ObjectDataPtr& data) { return !data->created_object; });
    if (!objects.empty()) FindCamera();
    const auto now = objects;
    for (auto data = now.rbegin(); data != now.rend(); ++data)
        if (!Step(**data, float(Time::Delta()))) deleteUI(*data);
    MakeWay(float(Time::Delta()));
}

}
