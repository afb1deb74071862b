#pragma once

#include "game/battle/spawn/ObjectGenerator.h"

namespace solvane {

// Wave battles: enemies appear one at a time, each stronger than the enemy before.
class WaveSpawns final : public Object {
public:
    WaveSpawns(ObjectGenerator& in_generator, EnemyFactory& in_factory);

    Task<> Begin(ObjectGenerator::Slot slot, int in_max_wave, float in_magnification,
                 Callback<> load_end_event, bool is_search);
    // Creates the next wave, which is a single enemy.
    Task<> Repeat(Callback<> load_end_event);
    // The current factor for the stats of enemies.
    float Strength() const { return 1 + magnification * float(create_count); }

private:
    Task<> CreateWave(ObjectGenerator::Slot slot, Callback<> load_end_event, bool is_search);

    Ref<ObjectGenerator> generator;
    Ref<EnemyFactory> factory;
    ObjectGenerator::Slot wave_slot;
    // The number of waves created so far, in all wave battles.
    int create_count = 0;
    // The current wave battle has no more waves when `create_count` reaches this number.
    int max_wave = 0;
    float magnification = 0;
    // Stats of the first wave's enemy, on which the stats of all waves are based.
    MasterRow<EnemyStatusMasterData> base_status;
};

}
