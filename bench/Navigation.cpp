/*
 * Times two uses of a navigation mesh on the same generated ground: making it, and finding a path
 * from near one corner to near the opposite one. OpenHills computes heights and block sizes from
 * the coordinates, without random numbers, so runs can be compared.
 */
#include "engine/Engine.h"
#include "engine/navigation/NavMesh.h"
#include "engine/scene/Scene.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

// Opens a hilly scene of 100 × 100 metres with 400 blocks.
void OpenHills() {
    Scene::Open("Hills", [](Scene& scene) {
        constexpr int rows = 101;
        auto height = [](int x, int z) { return std::sin(float(x) * 0.15f) * std::cos(float(z) * 0.1f) * 2; };
        auto& ground = scene.Add("Ground").Add<MeshCollider>();
        for (int z = 0; z < rows; ++z)
            for (int x = 0; x < rows; ++x) {
                ground.vertices.push_back({x, height(x, z), z});
                const int i = z * rows + x;
                // Two triangles fill the square between a vertex and its neighbours: at i = 0 they
                // are 0, 101, 1 and 1, 101, 102. The last row and column start no square, since
                // their neighbours would lie outside the grid.
                if (x + 1 < rows && z + 1 < rows)
                    ground.triangles.insert(ground.triangles.end(),
                                            {i, i + rows, i + 1, i + 1, i + rows, i + rows + 1});
            }
        // Steps of 5 from 2 to 97 give 20 places each way, hence the 400 blocks.
        for (int z = 2; z < rows; z += 5)
            for (int x = 2; x < rows; x += 5) {
                SceneObject& block = scene.Add("Block");
                block.transform.SetPosition({x, height(x, z), z});
                block.Add<BoxCollider>().size = {float(1 + x % 3), 3, float(1 + z % 4)};
            }
        scene.Add("NavMesh").Add<NavMesh>();
    });
}

}

static void MakeNavMesh(benchmark::State& state) {
    Engine engine;
    OpenHills();
    auto mesh = FindAll<NavMesh>().at(0);
    for (auto _ : state) {
        // Each iteration switches the mesh off and on and then queries it, so any work left until
        // the first query is timed too.
        mesh->SetEnabled(false);
        mesh->SetEnabled(true);
        benchmark::DoNotOptimize(NavMesh::Nearest({50, 0, 50}));
    }
}
BENCHMARK(MakeNavMesh)->Unit(benchmark::kMillisecond);

static void FindPathAcrossField(benchmark::State& state) {
    Engine engine;
    OpenHills();
    size_t corners = 0;
    for (auto _ : state)
        corners = NavMesh::FindPath({4.5f, 0, 4.5f}, {94.5f, 0, 94.5f}).corners.size();
    state.counters["corners"] = double(corners);
}
BENCHMARK(FindPathAcrossField)->Unit(benchmark::kMicrosecond);
