#include "bench/FrameCost.h"
#include "game/multiplayer/core/NetworkPawn.h"
#include "tests/support/Coop.h"

using namespace engine;
using namespace solvane;

// Measures a frame of the co-op session: three players fight a boss and his helpers. In every frame all
// fighters move, and one of them is hit. Nothing else happens in the game. The goal is 1 ms for each client.
static void CoopSession(benchmark::State& state) {
    constexpr int fighters = 12;
    constexpr size_t players = 3;
    Coop coop(players);
    for (int i = 0; i < fighters; ++i)
        coop[0].Room().CreateNetworkPawn(fmt::format("fighter{}", i)).Forget();
    coop.Play(1);
    int frame = 0;
    const auto step = [&] {
        const auto& pawns = *(coop[0], coop[0].Room().Pawns);
        for (int i = 0; i < fighters; ++i)
            pawns[size_t(i)]->battle_parameter_ref = {.position = {frame, i, frame * 0.5f},
                                                      .rotation = {0, frame % 360, 0},
                                                      .current_hp = 1000 + frame,
                                                      .locomotion_state_id = NetworkPawn::Run};
        pawns[size_t(frame++ % fighters)]->RpcSendDamage(100, 0);
        coop.Step();
    };
    FrameCost::Measure(state, step);
    state.counters["ms a game"] = state.counters["CPU ms"] / players;
}
BENCHMARK(CoopSession)->Iterations(1200)->Unit(benchmark::kMillisecond);
