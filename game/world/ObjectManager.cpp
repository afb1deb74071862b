/*
 * Creates field objects from templates, keeps them in one list per group and updates them from
 * there until they are deleted. Both Create overloads list a new object before they return it, and
 * the DeleteObject overloads unlist an object before they finalise it. The Refs in the lists can
 * become null when other code destroys an object, so they are tested before use. Freezing and
 * hiding are independent: update_limit_list makes PlayableUpdate skip an object, while
 * hidden_objects records what SetObjectsActive has to show again.
 */
#include "game/world/ObjectManager.h"

#include "engine/assets/Assets.h"
#include "engine/core/CatchAndLog.h"
#include "game/world/PawnObject.h"

namespace solvane {

// Only logs. The callers store the ids anyway, so the same id can be listed twice.
void ObjectManager::WarnOfSecond(const std::vector<int>& known, const std::vector<int>& ids) {
    for (int id : ids)
        if (std::ranges::count(known, id)) log::Error("すでに生成しているキャラID:{}", id);
}

Task<Ref<FieldObject>> ObjectManager::Create(Parameter in_parameter, ObjectGroup in_group,
                                             std::optional<glm::vec3> in_position, bool is_set_local_pos) {
    const auto found = std::ranges::find(base_templates, in_parameter->type, &FieldObjectTemplate::type);
    if (found == base_templates.end()) {
        log::Error("オブジェクトの生成に失敗:{}", EnumName(in_parameter->type));
        co_return nullptr;
    }
    SceneObject& made = found->object->Instantiate(object());
    // With the manager at (10, 0, 0), unrotated and unscaled, the position (1, 0, 0) puts the
    // object at x = 1 in the world, or at x = 11 if is_set_local_pos is true.
    if (in_position && !is_set_local_pos)
        made.transform.SetPosition(*in_position);
    else
        made.transform.SetLocalPosition(in_position.value_or(glm::vec3(0)));
    Ref<FieldObject> field_object = made.Get<FieldObject>();
    if (!field_object) {
        log::Error("生成したオブジェクトにField Objectが存在しない:{}", EnumName(in_parameter->type));
        co_return nullptr;
    }
    // List the object before the wait, so that a group deletion also reaches objects that are
    // still initialising.
    AddObject(*field_object, in_group);
    co_await field_object->InitializeObject(in_parameter);
    // The object may have been deleted during the wait. Null would look like a failed creation, so
    // the task is cancelled instead.
    if (!field_object) throw Cancelled();
    co_return field_object;
}

Task<Ref<FieldObject>> ObjectManager::Create(std::string in_addressable_name, ObjectGroup in_group) {
    auto made_from = co_await LoadAsset<Template>(in_addressable_name).WhenLoaded();
    if (IsDestroyed()) throw Cancelled();
    SceneObject& made = made_from->Instantiate(object());
    // "effects/Slash" becomes "Slash". Without a slash, rfind returns npos, and npos + 1 wraps to
    // 0, which keeps the whole name.
    made.name = in_addressable_name.substr(in_addressable_name.rfind('/') + 1);
    Ref<FieldObject> field_object = made.Get<FieldObject>();
    if (!field_object) {
        log::Error("生成したオブジェクトにField Objectが存在しない:{}", in_addressable_name);
        co_return nullptr;
    }
    AddObject(*field_object, in_group);
    co_return field_object;
}

void ObjectManager::Forget(const Ref<FieldObject>& object) {
    // Removes every entry of an object that was frozen several times, and entries whose object is
    // gone.
    std::erase_if(update_limit_list, [&](auto& frozen) { return !frozen || frozen == object; });
}

void ObjectManager::DeleteObject(const Ref<FieldObject>& in_object, ObjectGroup in_group) {
    Group& group = GetObjectGroup(in_group);
    const auto found = std::ranges::find(group, in_object);
    if (found == group.end()) return;
    // Copy the Ref first, as erase invalidates `found`, and in_object may itself refer to an
    // element of this list.
    const Ref<FieldObject> deleted = *found;
    group.erase(found);
    if (!deleted) return;
    Forget(deleted);
    deleted->FinalizeObject();
}

void ObjectManager::DeleteObject(const Ref<FieldObject>& in_object, int chara_id, ObjectGroup in_group) {
    DeleteObject(in_object, in_group);
    // Removes one entry, even if the object wasn't in the group: {7, 7} becomes {7}. The ids for
    // talks stay as they are.
    const auto found = std::ranges::find(chara_id_list, chara_id);
    if (found != chara_id_list.end()) chara_id_list.erase(found);
}

void ObjectManager::DeleteObject(ObjectGroup in_group) {
    for (size_t side = 0; side < objects.size(); ++side) {
        if (in_group != ObjectGroup::None && in_group != ObjectGroup(side)) continue;
        // Empty the list before finalising, so that code called from FinalizeObject can change
        // this group without disturbing the loop.
        for (auto& object : std::exchange(objects[side], {})) {
            if (!object) continue;
            Forget(object);
            object->FinalizeObject();
        }
    }
}

ObjectGroup ObjectManager::GetObjectGroup(const Ref<FieldObject>& in_obj) const {
    for (size_t side = 0; in_obj && side < objects.size(); ++side)
        if (std::ranges::count(objects[side], in_obj)) return ObjectGroup(side);
    // Also the result for an object that is listed under None, so callers can't tell it from an
    // unlisted one.
    return ObjectGroup::None;
}

std::vector<Ref<ObjectController>> ObjectManager::Controllers(ObjectGroup in_group) {
    std::vector<Ref<ObjectController>> found;
    for (auto& pawn : GetObjectGroup<PawnObject>(in_group))
        if (pawn->GetController()) found.push_back(pawn->GetController());
    return found;
}

void ObjectManager::AddUpdateLimitLit(const Ref<FieldObject>& in_obj) {
    if (!in_obj) return;
    if (auto pawn = in_obj.As<PawnObject>()) pawn->Pause();
    update_limit_list.push_back(in_obj);
}

void ObjectManager::AddUpdateLimitLit(ObjectGroup in_group, const Ref<FieldObject>& in_nolimit_obj) {
    for (auto& object : GetObjectGroup(in_group))
        if (object != in_nolimit_obj) AddUpdateLimitLit(object);
}

void ObjectManager::RemoveUpdateLimitList(const Ref<FieldObject>& in_obj) {
    if (!in_obj) return;
    if (auto pawn = in_obj.As<PawnObject>()) pawn->UnPause();
    const auto found = std::ranges::find(update_limit_list, in_obj);
    if (found != update_limit_list.end()) update_limit_list.erase(found);
}

void ObjectManager::RemoveUpdateLimitLit(ObjectGroup in_group) {
    for (auto& object : GetObjectGroup(in_group))
        RemoveUpdateLimitList(object);
}

void ObjectManager::SetObjectsActive(bool in_active, std::optional<std::string_view> in_tag) {
    const auto is_meant = [&](const Ref<SceneObject>& object) {
        return object && (!in_tag || object->tag == *in_tag);
    };
    if (in_active) {
        // Take the objects out of hidden_objects before waking them, as SetActive may run code
        // that hides or destroys some of them.
        std::vector<Ref<SceneObject>> woken;
        std::ranges::copy_if(hidden_objects, std::back_inserter(woken), is_meant);
        std::erase_if(hidden_objects, [&](const auto& object) { return !object || is_meant(object); });
        for (const auto& object : woken)
            if (object) object->SetActive(true);
        return;
    }
    // Objects that are already inactive aren't recorded, so showing doesn't wake what other code
    // has switched off. After hiding everything, showing one tag leaves the rest recorded for a
    // later call.
    for (const auto& group : objects)
        for (const auto& object : Group(group))
            if (object && object->object().ActiveSelf() && is_meant(&object->object())) {
                hidden_objects.emplace_back(&object->object());
                object->object().SetActive(false);
            }
}

void ObjectManager::PlayableUpdate(float in_delta_time) {
    for (auto& group : objects) {
        // Use a copy, as an update may delete objects and add others. Objects that are added to this group
        // meanwhile are updated from the next frame on.
        const Group now = group;
        // Going backwards, an object that deletes itself doesn't shift those still to come. If C
        // in {A, B, C} deletes A, the group becomes {B, C}: B is no longer at index 1 but is found
        // by the search, while A isn't found and is skipped.
        for (size_t i = now.size(); i-- > 0;) {
            const Ref<FieldObject>& object = now[i];
            // Usually the object is still at its index, which saves the search.
            const bool isInPlace = i < group.size() && group[i] == object;
            if (!object || (!isInPlace && !std::ranges::count(group, object))) continue;
            if (std::ranges::count(update_limit_list, object)) continue;
            CatchAndLog(*object, [&] { object->PlayableUpdate(in_delta_time); });
        }
    }
}

}
