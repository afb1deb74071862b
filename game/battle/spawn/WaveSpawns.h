#pragma once

#include "game/battle/spawn/ObjectGenerator.h"

namespace solvane {

// Wave battles: the enemies of one slot come one at a time, each stronger than the one before.
class WaveSpawns final : public Object {
public:
    WaveSpawns(ObjectGenerator& in_generator, EnemyFactory& in_factory);

    Task<> Begin(ObjectGenerator::Slot slot, int in_max_wave, float in_magnification,
                 Callback<> load_end_event, bool is_search);
    // The next wave; after the last one, the slot that was filled last is filled again.
    Task<> Repeat(Callback<> load_end_event);
    // How many times as strong as usual enemies are by now.
    float Strength() const { return 1 + magnification * float(create_count); }

private:
    Task<> CreateWave(ObjectGenerator::Slot slot, Callback<> load_end_event, bool is_search);

    Ref<ObjectGenerator> generator;
    Ref<EnemyFactory> factory;
    ObjectGenerator::Slot wave_slot;
    // Of all wave battles so far, and where the last of them ends.
    int create_count = 0;
    int max_wave = 0;
    float magnification = 0;
    // Of the first wave's enemy.
    MasterRow<EnemyStatusMasterData> base_status;
};

}
