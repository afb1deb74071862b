#pragma once

#include "engine/scene/Template.h"
#include "game/core/SingletonBehaviour.h"
#include "game/world/FieldObject.h"

namespace solvane {

class ObjectController;
class ObjectGenerator;

// The side of a world object; None stands for all sides where a whole group is deleted.
NAMED_ENUM(ObjectGroup, None, Player, Enemy, Neutral)

// The world objects of a scene. It creates them, steps them once a frame when the scene says so, and freezes,
// hides and deletes them, alone or a side at a time.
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

    // From the template of the record's kind, initialised. Without a position it stands where the manager
    // does. Empty when it is no T; it exists all the same. Deleting it before it is ready calls off whoever
    // waits for it.
    template <class T> Task<Ref<T>> CreateObject(Parameter in_parameter, ObjectGroup in_group,
                                                 std::optional<glm::vec3> in_position = {},
                                                 bool is_set_local_pos = false) {
        const Ref<FieldObject> made = co_await Create(in_parameter, in_group, in_position, is_set_local_pos);
        co_return made.As<T>();
    }
    // From a template of its own. Whoever asked places and initialises it.
    template <class T> Task<Ref<T>> CreateObject(std::string in_addressable_name, ObjectGroup in_group) {
        const Ref<FieldObject> made = co_await Create(in_addressable_name, in_group);
        co_return made.As<T>();
    }
    // These remember whom they show, so that nobody walks the same streets twice.
    template <class T> Task<Ref<T>> CreateObjectFreeNpc(Parameter in_parameter, int chara_id,
                                                        ObjectGroup in_group,
                                                        std::optional<glm::vec3> in_position = {},
                                                        bool is_set_local_pos = false) {
        WarnOfSecond(chara_id_list, {chara_id});
        // From now on nobody else shows him.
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
    // One that was made elsewhere.
    void AddObject(FieldObject& in_object, ObjectGroup in_group) {
        GetObjectGroup(in_group).push_back(&in_object);
    }

    void DeleteObject(const Ref<FieldObject>& in_object, ObjectGroup in_group);
    void DeleteObject(const Ref<FieldObject>& in_object, int chara_id, ObjectGroup in_group);
    void DeleteObject(ObjectGroup in_group);

    // As it stands, with what was destroyed by others.
    Group& GetObjectGroup(ObjectGroup in_group) { return objects.at(size_t(in_group)); }
    ObjectGroup GetObjectGroup(const Ref<FieldObject>& in_obj) const;
    template <class T> std::vector<Ref<T>> GetObjectGroup(ObjectGroup in_group) {
        std::vector<Ref<T>> found;
        for (auto& object : GetObjectGroup(in_group))
            if (auto match = object.template As<T>()) found.push_back(match);
        return found;
    }
    // The fighters of a side, and of the one against it.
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

    // The frozen stand still and fall silent. Who was frozen twice must be released twice.
    void AddUpdateLimitLit(ObjectGroup in_group, const Ref<FieldObject>& in_nolimit_obj = nullptr);
    void AddUpdateLimitLit(const Ref<FieldObject>& in_obj);
    void RemoveUpdateLimitLit(ObjectGroup in_group);
    void RemoveUpdateLimitList(const Ref<FieldObject>& in_obj);
    // All, or those with a tag. Who was hidden otherwise stays so.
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
    // By `SetObjectsActive`.
    std::vector<Ref<SceneObject>> hidden;
    // Whoever was frozen, as often as that happened.
    Group update_limit_list;
    std::vector<int> chara_id_list, talk_chara_id_list;
};

}
