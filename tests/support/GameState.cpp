/*
 * Builds a single scene by hand whose root object carries the accessors, then starts the
 * localisation, and only after that loads the named string tables.
 */
#include "tests/support/GameState.h"

GameState::GameState(std::initializer_list<const char*> texts, engine::EngineOptions options)
    : engine(std::move(options)) {
    engine::Scene::Open("State", [](engine::Scene& scene) {
        auto& root = scene.Add("Accessors");
        root.Add<solvane::MasterDataAccessor>();
        root.Add<solvane::GameDataAccessor>();
        root.Add<solvane::LocalizeManager>();
    });
    engine::Localisation::Initialize().Forget();
    for (const char* table : texts)
        engine::Localisation::GetTableNow(table);
}
