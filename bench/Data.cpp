#include "engine/async/Async.h"
#include "engine/core/Random.h"
#include "engine/Engine.h"
#include "engine/files/Cipher.h"
#include "engine/files/Compress.h"
#include "engine/files/DataFolder.h"
#include "game/data/MasterDataFiles.h"
#include "game/data/MasterTable.h"
#include "game/data/SaveDataManager.h"

#include <benchmark/benchmark.h>

using namespace solvane;

namespace {

// Replaces the last digit of each number by a random one, so that repeated rows don't compress better than
// real ones.
std::string Varied(std::string rows) {
    for (size_t i = 0; i + 1 < rows.size(); ++i)
        if (isdigit(uint8_t(rows[i])) && (rows[i + 1] == ',' || rows[i + 1] == '\n'))
            rows[i] = char('0' + Random::Below(10));
    return rows;
}

// Returns the game's own tables, compressed and encrypted. Their rows are repeated until all tables together
// have 30 MB.
std::vector<std::pair<ConvertMasterData*, std::string>> LargeMasterSet(const std::string& key) {
    std::vector<std::pair<ConvertMasterData*, std::string>> files;
    std::vector<std::string> names = ConvertMasterData::Names();
    for (const std::string& name : names) {
        std::string path = fmt::format("content/master/{}.csv", name);
        if (!std::filesystem::exists(path)) continue;
        std::string text = ReadFile(path);
        std::string rows = text.substr(std::min(text.find('\n') + 1, text.size()));
        while (!rows.empty() && text.size() < 30'000'000 / names.size())
            text += Varied(rows);
        Bytes vector = RandomBytes(16);
        files.emplace_back(ConvertMasterData::Find(name),
                           vector + Encipher(Deflate(text), FromBase64(key), vector));
    }
    return files;
}

}

static void DecipherAndInflateMaster(benchmark::State& state) {
    Engine engine;
    std::string key = MasterSettings::Get().key;
    auto files = LargeMasterSet(key);
    for (auto _ : state)
        for (auto& [table, file] : files)
            benchmark::DoNotOptimize(ReadMasterTable(file, key, true));
}
BENCHMARK(DecipherAndInflateMaster)->Unit(benchmark::kMillisecond);

// Measures reading the encrypted master data, until all rows are in their tables and can be found by their
// keys.
static void ReadMaster(benchmark::State& state) {
    Engine engine;
    std::string key = MasterSettings::Get().key;
    auto files = LargeMasterSet(key);
    for (auto _ : state) {
        std::vector<Task<std::function<void()>>> tables;
        for (auto& [table, file] : files)
            tables.push_back(RunInBackground(
                [table, &file, key] { return table->Convert(ReadMasterTable(file, key, true)); }));
        for (auto& table : tables) {
            engine.StepUntil([&] { return table.IsDone(); }, 60);
            table.Result()();
        }
    }
}
BENCHMARK(ReadMaster)->Unit(benchmark::kMillisecond)->UseRealTime();

// Measures saving and loading with the save file of a player who has played for years.
static void SaveAndLoad(benchmark::State& state) {
    Engine engine;
    SaveData save;
    for (int i = 0; i < 200; ++i)
        save.master_param_data.push_back({fmt::format("SomeMasterTable{}", i), std::string(32, 'a')});
    for (int i = 0; i < 2000; ++i) {
        save.quest_event_flag_save_data.push_back({i, i, true});
        save.already_read_free_talk.push_back(i);
    }
    for (auto _ : state) {
        SaveDataAccesser::Save("sv_save", save);
        benchmark::DoNotOptimize(SaveDataAccesser::Load<SaveData>("sv_save"));
    }
}
BENCHMARK(SaveAndLoad)->Unit(benchmark::kMillisecond);
