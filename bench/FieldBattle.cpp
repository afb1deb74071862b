#include "bench/FrameCost.h"
#include "game/field/main/CameraController.h"
#include "tests/support/Arena.h"

#include <benchmark/benchmark.h>

using namespace engine;
using namespace solvane;

namespace {

constexpr glm::vec3 square = {0, 0, 38};

// Four characters against twelve enemies on the town's square, with the player's HUD. All fighters have so
// many HP that none dies during the measurement.
struct TownFight : Arena {
    explicit TownFight(EngineOptions options) : Arena(1, std::move(options)) {
        for (const char* plain : {"Ground", "Sun", "NavMesh", "Wall"})
            while (const Ref<SceneObject> object = Scene::FindOpen("Field")->Find(plain)) {
                SceneObject::Remove(object.Get());
                Play();
            }
        Scene::Open("Town", AuthoredScene::Find("Field/Sakuramachi"));
        Play();
        member_status.hp = 100'000'000;
        static constexpr int styles[] = {1001, 1002, 2001, 3001};
        for (int i = 0; i < 4; ++i)
            AddMember(styles[i], square + glm::vec3(float(i) * 1.5f - 2, 0, -3), true);
        std::vector<int> group;
        for (int i = 0; i < 12; ++i)
            group.push_back(501 + i % 3);
        for (const auto& enemy : AddEnemies(group, square + glm::vec3(0, 0, 3))) {
            enemy->GetBattleParameter()->status.hp = member_status.hp;
            enemy->GetBattleParameter()->Reset();
        }
        PlayerUI::instance()->camera_controller->CameraParamChange(
            battle.battle_data_assessor->GetCameraParameters(1));
        Start();
        Fight(3);
    }
};

}

// Measures a frame of TownFight. The goal is 33 ms with rendering, and 4.2 ms (a quarter of a 60 Hz frame)
// without rendering.
static void FieldBattle(benchmark::State& state) {
    TownFight fight({.pictures = state.range(0) > 0, .size = {1280, 720}});
    FrameCost::LowerQuality(state.range(1));
    FrameCost::Measure(
        state, [&] { fight.Step(); }, state.range(0) ? fmt::format("field-battle-{}", state.range(1)) : "");
}
BENCHMARK(FieldBattle)
    ->ArgNames({"picture", "step"})
    ->Args({0, 0})
    ->Args({1, 0})
    ->Args({1, 1})
    ->Args({1, 2})
    ->Iterations(30)
    ->Unit(benchmark::kMillisecond);

// Measures how long it takes to open the next field, build its navigation mesh and place the party there. The
// goal is two seconds.
static void ChangeField(benchmark::State& state) {
    static constexpr const char* fields[] = {"Field/Sakuramachi", "Field/Harbour", "Field/School"};
    Playground ground;
    std::vector<PawnObject*> party;
    for (int style : {1001, 1002, 2001})
        party.push_back(&ground.AddCharacter(style));
    Scene* open = nullptr;
    for (size_t next = 0; auto _ : state) {
        if (open) {
            Scene::Close(*open);
            // Run a frame, so that the old field is removed before the next one opens, as in the game.
            ground.Play();
        }
        const char* key = fields[next++ % std::size(fields)];
        open = &Scene::Open(key, AuthoredScene::Find(key));
        for (PawnObject* pawn : party)
            pawn->SetPos({0, 0, 0});
        ground.Play();
        ground.Play();
    }
}
BENCHMARK(ChangeField)->Iterations(9)->Unit(benchmark::kMillisecond);
