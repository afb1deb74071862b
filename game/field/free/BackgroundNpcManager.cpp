/*
 * Runs the crowd as a state machine: InitializeState creates people without models, CreateState
 * gives them models, and WaitState keeps sending idle people to a stand point or along a route.
 * SetNpcAddressablesList supplies the limit and the models. If a crowd was requested before, it
 * also sets `is_reload`, which leads the machine through ReloadState back to the beginning.
 * OnFrame steps the machine, then fetches the player's character and updates each person.
 */
#include "game/field/free/BackgroundNpcManager.h"

#include "engine/core/Random.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/NpcRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/free/BackgroundNpcObject.h"
#include "game/field/main/CameraController.h"

namespace solvane {

using CrowdState = StateMachine<BackgroundNpcManager>::State;

static glm::vec3 PlaceOf(const BackgroundNpcObject& npc) { return npc.transform().Position(); }

// Creates one person per frame.
class BackgroundNpcManager::InitializeState final : public CrowdState {
    void Update() override {
        BackgroundNpcManager& crowd = context();
        // Waits for the first SetNpcAddressablesList. A limit of 0 passes, and leads on at once
        // with an empty crowd.
        if (crowd.object_max > 0 && !crowd.is_addressables_name_exist) return;
        if (crowd.is_reload) return void(stateMachine().SendEvent(int(StateEvent::Reload)));
        if (int(crowd.object_list.size()) < crowd.object_max) {
            SceneObject& made = crowd.base_prefabs->Instantiate(crowd.object());
            // Far below the field, a person without a place can't block the start of a route,
            // because TakeRoute measures the distance to everyone in the list.
            made.transform.SetPosition({0, -10000, 0});
            crowd.object_list.push_back(&made.GetRequired<BackgroundNpcObject>());
        }
        if (int(crowd.object_list.size()) >= crowd.object_max)
            stateMachine().SendEvent(int(StateEvent::Next));
    }
};

// Gives each person a model, cycling through the list of models.
class BackgroundNpcManager::CreateState final : public CrowdState {
    void Enter() override { GiveModels().Forget(); }

    Task<> GiveModels() {
        // Both lists are copied, because SetNpcAddressablesList can replace the originals while a
        // model loads.
        const auto people = context().object_list;
        const auto looks = context().addressables_name_list;
        log::Info("NpcManager読み込み数{}", people.size());
        for (size_t i = 0; i < people.size() && !looks.empty() && !context().is_reload; ++i) {
            // With 3 models, 5 people get the models 0, 1, 2, 0, 1.
            co_await GiveModel(people[i], looks[i % looks.size()]);
            // After the wait this state may be gone, and then its context must not be used.
            if (IsDestroyed()) co_return;
        }
        // The flag is read again, so that a request made during the last load isn't lost.
        stateMachine().SendEvent(int(context().is_reload ? StateEvent::Reload : StateEvent::Next));
    }

    Task<> GiveModel(Ref<BackgroundNpcObject> npc, std::string look) {
        auto& shared = context().npc_handles[look];
        if (!shared.IsValid()) shared = LoadAsset<Template>(look);
        // `shared` refers into the map, and SetNpcAddressablesList may erase that entry during the
        // wait. The copy stays valid.
        const auto handle = shared;
        co_await Until([handle] { return handle.IsDone(); });
        Ref<SceneObject> model;
        if (npc && handle.Status() == LoadStatus::Succeeded)
            model = &handle.Result()->Instantiate(npc->object());
        // The model deactivates itself when it starts, so activate it only after that.
        co_await NextFrame();
        // The person may have been removed during either wait. A failed load still goes on with a
        // null model, which SetModelObject logs and rejects.
        if (!npc) co_return;
        npc->SetModelObject(model);
        npc->is_running = false;
        // The master data holds hundredths: 150 becomes a speed of 1.5. Without a row the speed
        // stays as it was.
        if (const auto row = MasterDataAccessor::instance()->GetBackgroundNpcCharacterMaster(look))
            npc->SetMoveSpeed(float(row->walk_speed) / 100);
    }
};

// Gives idle people a place to stand at, or a route to walk along.
class BackgroundNpcManager::WaitState final : public CrowdState {
    void Update() override {
        BackgroundNpcManager& crowd = context();
        if (!crowd.create_enables || !crowd.target || crowd.route_point_list.empty()) return;
        if (crowd.is_reload) return void(stateMachine().SendEvent(int(StateEvent::Reload)));
        // Shared by all idle people of this frame, so that nobody checks again the places that an
        // earlier person found unsuitable. If the first person takes place 1, the next one starts
        // at 1, finds it used and goes on to 2.
        size_t stand_point = 0;
        for (const auto& npc : crowd.object_list)
            if (!npc->CheckUsed() && !TakeStandPoint(npc, stand_point)) TakeRoute(*npc);
    }

    bool IsNear(glm::vec3 place, float radius) const {
        return glm::distance(place, context().target->transform.Position()) < radius;
    }

    // Takes the first free place near the player. The search begins at `index`.
    bool TakeStandPoint(const Ref<BackgroundNpcObject>& npc, size_t& index) const {
        BackgroundNpcManager& crowd = context();
        for (; index < crowd.stand_point_list.size(); ++index) {
            const auto& [place, rotate_y] = crowd.stand_point_list[index];
            const auto is_here = [index](const UsedStandPoint& used) { return used.index == index; };
            if (!IsNear(place, crowd.create_stand_npc_radius) ||
                std::ranges::any_of(crowd.used_stand_point, is_here))
                continue;
            npc->StartStand(place, rotate_y, crowd.stand_motion_list[index]);
            // Keeps others away from this place until the player is far enough from it, or until
            // the crowd or the places are reset.
            crowd.used_stand_point.push_back({npc, index});
            return true;
        }
        return false;
    }

    // Gives the character a route near the player that hasn't been used for a while. If another character is
    // near the route's first point, the character gets no route yet.
    void TakeRoute(BackgroundNpcObject& npc) const {
        BackgroundNpcManager& crowd = context();
        const size_t count = crowd.route_point_list.size();
        // Update has made sure that there is at least one route. The random start spreads people
        // over the routes, and the loop then visits each route at most once.
        size_t index = size_t(Random::Below(int(count)));
        for (size_t tries = 0; tries < count; ++tries, index = (index + 1) % count) {
            const glm::vec3 start = crowd.route_point_list[index].GetPosition(0);
            int& time = crowd.route_time_count[index];
            // The counter rises before the distance is tested, so distant routes open too. With a
            // limit of 600, the 601st attempt is the first that can succeed. If 20 idle people try
            // a new route in each frame, that is in frame 31. After a success the counter restarts
            // between -599 and 0, which takes 601 to 1200 attempts.
            if (++time <= crowd.route_restart_frame || !IsNear(start, crowd.create_npc_radius)) continue;
            constexpr float room = 1;
            // Returning leaves the counter above its limit, so the route stays open for the next
            // attempt.
            if (std::ranges::any_of(crowd.object_list, [&](const auto& other) {
                    return glm::distance(PlaceOf(*other), start) < room;
                }))
                return;
            // Restart the counter at a random value, so that the distances between people vary.
            time = -Random::Below(crowd.route_restart_frame);
            return npc.StartRoute(crowd.route_point_list[index]);
        }
    }
};

// Removes the old crowd and clears the request, since InitializeState would otherwise come
// straight back here. The loaded templates are kept, so models that the new group shares needn't
// load again.
class BackgroundNpcManager::ReloadState final : public CrowdState {
    void Enter() override {
        context().is_reload = false;
        context().DeleteObject();
    }
    void Update() override { stateMachine().SendEvent(int(StateEvent::Next)); }
};

void BackgroundNpcManager::OnStart() {
    using enum StateEvent;
    state_machine = Make<StateMachine<BackgroundNpcManager>>(*this);
    state_machine->AddTransition<InitializeState, CreateState>(int(Next));
    state_machine->AddTransition<CreateState, WaitState>(int(Next));
    state_machine->AddTransition<ReloadState, InitializeState>(int(Next));
    state_machine->AddTransition<InitializeState, ReloadState>(int(Reload));
    state_machine->AddTransition<CreateState, ReloadState>(int(Reload));
    state_machine->AddTransition<WaitState, ReloadState>(int(Reload));
    state_machine->SetStartState<InitializeState>();
}

void BackgroundNpcManager::OnFrame() {
    state_machine->Update();
    // WaitState has already run with the target of the previous frame, and places nobody until
    // there is one.
    if (camera_controller) target = camera_controller->GetTarget();
    for (const auto& npc : object_list)
        npc->UpdateBackgroundNpc(target, length_alpha_radius);
    if (target) LeaveFarStandPoints();
}

// Frees the places that the player has left behind and fades out their people. The radius is the
// same as in TakeStandPoint, so a person who has just been placed isn't sent away unless the
// distance grows.
void BackgroundNpcManager::LeaveFarStandPoints() {
    const glm::vec3 player = target->transform.Position();
    std::erase_if(used_stand_point, [&](const UsedStandPoint& used) {
        const bool is_far = glm::distance(PlaceOf(*used.obj), player) >= create_stand_npc_radius;
        if (is_far) used.obj->FadeOut();
        return is_far;
    });
}

void BackgroundNpcManager::SetNpcAddressablesList(int in_background_npc_id) {
    // Read before the flag is set below: the first call only releases InitializeState, while later
    // calls ask for a reload.
    is_reload = is_addressables_name_exist;
    is_addressables_name_exist = true;
    addressables_name_list.clear();
    const auto master = MasterDataAccessor::instance();
    const auto group = master->GetBackgroundNpcGroupMaster(std::max(in_background_npc_id, 0));
    if (!group) {
        log::Error("存在しないBackgroundNpcGroupIdです。[{}]\n"
                   "マスターデータを最新に更新するかセーブデータを削除すると修正される可能性があります。",
                   in_background_npc_id);
        // The reload request stays set, so an existing crowd is still removed, and a limit of 0
        // creates no new one.
        object_max = 0;
        return;
    }
    constexpr int most_at_lowest_quality = 20;
    object_max = group->background_npc_max;
    // At the lowest quality, a limit of 50 becomes 20, while 12 stays 12.
    if (GameDataAccessor::instance()->system->graphics_data.quality <= 0)
        object_max = std::clamp(object_max, 0, most_at_lowest_quality);
    for (const auto& row : master->GetBackgroundNpcMaster(group->background_npc_group_id))
        addressables_name_list.push_back(row->npc_addressable);
    // Drops the templates that the new group doesn't use.
    std::erase_if(npc_handles, [&](const auto& handle) {
        return std::ranges::find(addressables_name_list, handle.first) == addressables_name_list.end();
    });
}

void BackgroundNpcManager::SetRoutePoint(std::vector<RoutePoint> in_routes,
                                         const std::vector<FieldEvent::MobStand>& in_mob_stands) {
    std::vector<glm::vec3> positions;
    std::vector<float> rotates_y;
    std::vector<std::string> motions;
    for (const auto& [stand_point, stand_rotate_y, stand_motion] : in_mob_stands) {
        positions.push_back(stand_point);
        rotates_y.push_back(stand_rotate_y);
        motions.push_back(stand_motion);
    }
    SetRoutePoint(std::move(in_routes), positions, rotates_y, motions);
}

void BackgroundNpcManager::SetRoutePoint(std::vector<RoutePoint> in_routes,
                                         const std::vector<glm::vec3>& in_positions,
                                         const std::vector<float>& in_rotates_y,
                                         const std::vector<std::string>& in_motions) {
    route_point_list = std::move(in_routes);
    // TakeRoute reads the first point of a route, so a route needs at least one. This has to
    // happen before the counters are sized, because both lists share their indexes.
    std::erase_if(route_point_list, [](const RoutePoint& route) { return route.route_point_list.empty(); });
    route_time_count.assign(route_point_list.size(), 0);
    stand_point_list.clear();
    stand_motion_list.clear();
    for (size_t i = 0; i < in_positions.size(); ++i) {
        // Missing rotations and motions are filled in, so that both lists keep the same length and
        // an index fits both. With 3 positions and 1 rotation, the last two places get 0 degrees.
        stand_point_list.push_back({in_positions[i], i < in_rotates_y.size() ? in_rotates_y[i] : 0});
        stand_motion_list.push_back(i < in_motions.size() ? in_motions[i] : "");
    }
    // The entries hold indexes into the old list, and would block the wrong places in the new one.
    used_stand_point.clear();
}

void BackgroundNpcManager::SetActiveObject(bool in_active) {
    for (const auto& npc : object_list)
        npc->object().SetActive(in_active);
}

void BackgroundNpcManager::DissembleObject() {
    for (const auto& npc : object_list)
        npc->DissembleObject();
    used_stand_point.clear();
}

void BackgroundNpcManager::DeleteObject() {
    for (const auto& npc : object_list)
        SceneObject::Remove(&npc->object());
    object_list.clear();
    // LeaveFarStandPoints reads the position of each person listed here, so no removed person may
    // remain.
    used_stand_point.clear();
}

}
