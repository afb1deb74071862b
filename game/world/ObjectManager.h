#pragma once

#include "engine/scene/Template.h"
#include "game/core/SingletonBehaviour.h"
#include "game/world/FieldObject.h"

namespace solvane {

class ObjectController;
class ObjectGenerator;

// The side that a world object belongs to. Passed to DeleteObject, `None` means all sides.
NAMED_ENUM(ObjectGroup, None, Player, Enemy, Neutral)

// Creates, updates, freezes, hides and deletes the world objects of a scene, one at a time or by group. The
// scene calls PlayableUpdate once per frame.
class ObjectManager final : public SingletonBehaviour<ObjectManager> {
public:
    using Group = std::vector<Ref<FieldObject>>;
    using Parameter = std::shared_ptr<const FieldObjectParameter>;
    struct FieldObjectTemplate {
        FieldObjectType type{};
        std::shared_ptr<const Template> object;
    };
    // Set by the scene.
    std::vector<FieldObjectTemplate> base_templates;
    Ref<ObjectGenerator> object_generator;

    // Creates an object from the template for its type, and initialises it. Without a position, the object is
    // placed at the manager. If the object is not a T, returns null, although the object exists. If the
    // object is deleted before it is ready, the caller's task is cancelled.
    template <class T> Task<Ref<T>> CreateObject(Parameter in_parameter, ObjectGroup in_group,
                                                 std::optional<glm::vec3> in_position = {},
                                                 bool is_set_local_pos = false) {
        const Ref<FieldObject> made = co_await Create(in_parameter, in_group, in_position, is_set_local_pos);
        co_return made.As<T>();
    }
    // Creates an object from the template with this key. The caller has to place and initialise it.
    template <class T> Task<Ref<T>> CreateObject(std::string in_addressable_name, ObjectGroup in_group) {
        const Ref<FieldObject> made = co_await Create(in_addressable_name, in_group);
        co_return made.As<T>();
    }
    // These functions also store the ids of the characters, so that no character appears twice in the same
    // field.
    template <class T> Task<Ref<T>> CreateObjectFreeNpc(Parameter in_parameter, int chara_id,
                                                        ObjectGroup in_group,
                                                        std::optional<glm::vec3> in_position = {},
                                                        bool is_set_local_pos = false) {
        WarnOfSecond(chara_id_list, {chara_id});
        // Store the id before the object loads, so that nothing else creates the same character meanwhile.
        chara_id_list.push_back(chara_id);
        const Ref<FieldObject> made = co_await Create(in_parameter, in_group, in_position, is_set_local_pos);
        co_return made.As<T>();
    }
    template <class T> Task<Ref<T>> CreateObjectFreeTalk(Parameter in_parameter, std::vector<int> chara_ids,
                                                         ObjectGroup in_group,
                                                         std::optional<glm::vec3> in_position = {},
                                                         bool is_set_local_pos = false) {
        WarnOfSecond(talk_chara_id_list, chara_ids);
        talk_chara_id_list.insert(talk_chara_id_list.end(), chara_ids.begin(), chara_ids.end());
        const Ref<FieldObject> made = co_await Create(in_parameter, in_group, in_position, is_set_local_pos);
        co_return made.As<T>();
    }
    // Adds an object that was created elsewhere.
    void AddObject(FieldObject& in_object, ObjectGroup in_group) {
        GetObjectGroup(in_group).push_back(&in_object);
    }

    void DeleteObject(const Ref<FieldObject>& in_object, ObjectGroup in_group);
    void DeleteObject(const Ref<FieldObject>& in_object, int chara_id, ObjectGroup in_group);
    void DeleteObject(ObjectGroup in_group);

    // Returns the list itself, which may still contain objects that other code has destroyed.
    Group& GetObjectGroup(ObjectGroup in_group) { return objects.at(size_t(in_group)); }
    ObjectGroup GetObjectGroup(const Ref<FieldObject>& in_obj) const;
    template <class T> std::vector<Ref<T>> GetObjectGroup(ObjectGroup in_group) {
        std::vector<Ref<T>> found;
        for (auto& object : GetObjectGroup(in_group))
            if (auto match = object.template As<T>()) found.push_back(match);
        return found;
    }
    // Return the objects of class T on the given side, or on the opposite side. For Neutral, both return
    // none.
    template <class T> std::vector<Ref<T>> GetOwnGroup(ObjectGroup in_group) {
        return IsSide(in_group) ? GetObjectGroup<T>(in_group) : std::vector<Ref<T>>();
    }
    template <class T> std::vector<Ref<T>> GetEnemyGroup(ObjectGroup in_owner_group) {
        if (!IsSide(in_owner_group)) return {};
        return GetObjectGroup<T>(in_owner_group == ObjectGroup::Player ? ObjectGroup::Enemy
                                                                       : ObjectGroup::Player);
    }
    template <class T> std::vector<Ref<T>> GetObjectControllerGroup(ObjectGroup in_group) {
        std::vector<Ref<T>> found;
        for (auto& controller : Controllers(in_group))
            if (auto match = controller.template As<T>()) found.push_back(match);
        return found;
    }

    // Freeze and release objects. Frozen objects are not updated, and their sounds pause, except voices. An
    // object that was frozen twice must be released twice.
    void AddUpdateLimitLit(ObjectGroup in_group, const Ref<FieldObject>& in_nolimit_obj = nullptr);
    void AddUpdateLimitLit(const Ref<FieldObject>& in_obj);
    void RemoveUpdateLimitLit(ObjectGroup in_group);
    void RemoveUpdateLimitList(const Ref<FieldObject>& in_obj);
    // Hides or shows all objects, or those with this tag. Shows only objects that this function has hidden.
    void SetObjectsActive(bool in_active, std::optional<std::string_view> in_tag = {});

    void PlayableUpdate(float in_delta_time);

    std::vector<int>& GetSpawnCharaIds() { return chara_id_list; }
    std::vector<int>& GetSpawnTalkCharaIds() { return talk_chara_id_list; }
    void ResetSpawnCharaIds() { chara_id_list.clear(); }
    void ResetSpawnTalkCharaIds() { talk_chara_id_list.clear(); }

private:
    static bool IsSide(ObjectGroup group) {
        return group == ObjectGroup::Player || group == ObjectGroup::Enemy;
    }
    static void WarnOfSecond(const std::vector<int>& known, const std::vector<int>& ids);
    Task<Ref<FieldObject>> Create(Parameter in_parameter, ObjectGroup in_group,
                                  std::optional<glm::vec3> in_position, bool is_set_local_pos);
    Task<Ref<FieldObject>> Create(std::string in_addressable_name, ObjectGroup in_group);
    std::vector<Ref<ObjectController>> Controllers(ObjectGroup in_group);
    void Forget(const Ref<FieldObject>& object);

    std::array<Group, 4> objects;
    // The objects that SetObjectsActive has hidden.
    std::vector<Ref<SceneObject>> hidden_objects;
    // The frozen objects, which aren't updated. An object that was frozen twice is listed twice, and must
    // also be released twice.
    Group update_limit_list;
    std::vector<int> chara_id_list, talk_chara_id_list;
};

}
