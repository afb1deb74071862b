/*
 * Implements the tasks that load characters, assembled characters and fields, or add up download
 * sizes, and report the results in the scene's log. A load is timed with a Stopwatch and followed
 * by a line with the memory in use; CleanUp removes what Action made, so that the next measurement
 * starts afresh. Actions are coroutines that nobody waits for, so a second click can start one
 * while another is still running.
 */
#include "game/devtools/verification/VerificationTasks.h"

#include "engine/scene/Scene.h"
#include "game/data/master/FieldRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/devtools/verification/Memory.h"
#include "game/world/ModelGenerator.h"

namespace solvane {
namespace {

class Stopwatch {
public:
    int64_t Milliseconds() const {
        return std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now() - begin_).count();
    }

private:
    using Clock = std::chrono::steady_clock;
    // Runs from construction. A copy keeps the start time, so a callback can go on measuring.
    Clock::time_point begin_ = Clock::now();
};

struct Somebody {
    int another_character_id, costume_id;
    const char* name;
};
constexpr Somebody people[] = {{101, 1001, "ハル"}, {201, 2001, "レン"},    {301, 3001, "ソラ"},
                               {401, 4001, "ミオ"}, {501, 501, "チンピラ"}, {508, 508, "女学生"}};

// Wraps around the six entries, so each number from 0 to 99 names somebody: 8 gives entry 2, "ソラ".
const Somebody& Person(int param) { return people[size_t(param) % std::size(people)]; }

}

// The order decides which row of the scene each task gets.
std::vector<Own<VerificationTask>> VerificationTask::All(VerificationScene& owner) {
    std::vector<Own<VerificationTask>> tasks;
    tasks.push_back(Make<VerificationTaskCharacter>(owner));
    tasks.push_back(Make<VerificationTaskMap>(owner));
    tasks.push_back(Make<VerificationTaskParts>(owner));
    tasks.push_back(Make<VerificationBgChara>(owner));
    tasks.push_back(Make<VerificationTaskDLSize>(owner));
    return tasks;
}

void VerificationTask::LogMemory(const std::string& what) const {
    Log(what + "mem:" + Megabytes(Memory::Now().allocated));
}

void VerificationTask::Inspection() {
    // Unused heap memory is returned first, so that the log shows the state after that.
    Memory::Collect();
    LogMemory("GC ⇒");
}

void VerificationTask::Place(SceneObject& object) {
    // Counts from one corner: object 0 stands at (-5, 0, -5), and object 13 at (-2, 0, -4). Past
    // 100 objects the rows simply go on.
    object.transform.SetLocalPosition({count % 10 - 5, 0, count / 10 - 5});
    ++count;
}

// Characters

std::string VerificationTaskCharacter::ActionParamString(int in_param) const {
    return fmt::format("追加する数:{}", in_param);
}

Task<> VerificationTaskCharacter::CleanUp() {
    owner->ReleaseAssetObject(*this);
    // The next object starts again at the first corner.
    count = 0;
    // Gives the removal a frame before the memory is trimmed and measured.
    co_await NextFrame();
    Memory::Collect();
    LogMemory(GetName() + "⇒");
}

// Loads the copies one after another. LoadAssetObject waits a frame for each object, so the logged
// time for 10 copies includes at least ten frames. A copy that fails to load takes no place in the
// grid.
Task<> VerificationTaskCharacter::Action(int in_param) {
    const Stopwatch time;
    for (int i = 0; i < in_param; ++i)
        if (const auto made = co_await owner->LoadAssetObject(*this, Key())) Place(*made);
    Log(fmt::format("{}⇒p:{} t:{}ms", GetName(), in_param, time.Milliseconds()));
    LogMemory("");
}

// The header only declares ModelGenerator, so the functions that may destroy the generators are
// defined here, where the type is complete.
VerificationTaskParts::VerificationTaskParts(VerificationScene& owner) : VerificationTask(owner) {}
VerificationTaskParts::~VerificationTaskParts() = default;

std::string VerificationTaskParts::ActionParamString(int in_param) const {
    const auto& [id, costume, name] = Person(in_param);
    return fmt::format("追加するキャラ{}, {}:{}", id, costume, name);
}

// Only starts the model's creation. The time and the memory are logged by the callback when the
// model is complete, which may be after this function has returned.
Task<> VerificationTaskParts::Action(int in_param) {
    const Stopwatch time;
    SceneObject& stand = owner->object_parent->AddChild("Parts");
    created_objects.emplace_back(&stand);
    // The index after wrapping, which is what the log shows: the number 8 is logged as p:2.
    const int entry = int(&Person(in_param) - people);
    model_generators.push_back(Make<ModelGenerator>(
        stand, ModelGenerator::Completed(this, [this, time, entry](ModelGenerator&, SceneObject& model) {
            // Moves the parent rather than the model itself, so the model keeps its own offset
            // within it.
            Place(*model.Parent());
            Log(fmt::format("{}⇒p:{} t:{}ms", GetName(), entry, time.Milliseconds()));
            LogMemory("");
        })));
    model_generators.back()->CreateModelFromAnotherCharacterId(people[entry].another_character_id,
                                                               people[entry].costume_id);
    co_return;
}

Task<> VerificationTaskParts::CleanUp() {
    // An object may have been destroyed already, for example together with its parent.
    for (const auto& made : created_objects)
        if (made) SceneObject::Remove(made.Get());
    for (const auto& generator : model_generators)
        generator->Release();
    created_objects.clear();
    model_generators.clear();
    count = 0;
    co_await NextFrame();
    Memory::Collect();
    LogMemory(GetName() + "⇒");
}

// Fields

static const FieldMasterData* FieldAt(int param) {
    const auto fields = MasterDataAccessor::instance()->GetFieldMaster();
    return fields.empty() ? nullptr : &fields.at(size_t(param) % fields.size());
}

std::string VerificationTaskMap::ActionParamString(int in_param) const {
    const FieldMasterData* field = FieldAt(in_param);
    // Without master data the row shows the bare number.
    return field ? fmt::format("{}:{}", field->id, field->name) : std::to_string(in_param);
}

// Unloads the field. Tries again if another call of Action has loaded a new field meanwhile.
Task<> VerificationTaskMap::Unload() {
    while (field_scene_instance.IsValid())
        co_await field_scene_instance.Unload();
}

Task<> VerificationTaskMap::Action(int in_param) {
    // Unloading comes before the stopwatch starts, so the time covers only the new field, and the
    // old one no longer counts towards the memory logged at the end.
    co_await Unload();
    const FieldMasterData* field = FieldAt(in_param);
    if (!field) {
        log::Error("マスターデータが無い:field id⇒{}", in_param);
        co_return LogMemory("");
    }
    const int id = field->id;
    const std::string key = field->field_addressable_name;
    const Stopwatch time;
    field_scene_instance = LoadScene(key);
    // The status stays None while the scene is loading, and then tells success from failure. After
    // a failure the time and the memory are still logged.
    co_await Until([this] { return field_scene_instance.Status() != LoadStatus::None; });
    if (field_scene_instance.Status() == LoadStatus::Failed)
        log::Error("load error:⇒Key=[{}]", key);
    else
        Scene::SetActive(*field_scene_instance.scene());
    Log(fmt::format("fid:{} t:{}ms", id, time.Milliseconds()));
    Log("name:" + key);
    LogMemory("");
}

Task<> VerificationTaskMap::CleanUp() {
    co_await Unload();
    Memory::Collect();
    LogMemory(GetName() + "⇒");
}

// Downloads

void VerificationTaskDLSize::Inspection() {
    Log(GetName() + "⇒Inspection");
    owner->sample->SetActive(true);
}

Task<> VerificationTaskDLSize::CleanUp() {
    Log(GetName() + "⇒CleanUp");
    owner->sample->SetActive(false);
    co_return;
}

// Logs the size in bytes of the bundles with the label "FirstDL" or "Download" that aren't downloaded yet.
Task<> VerificationTaskDLSize::Action(int in_param) {
    const char* label = in_param % 2 == 0 ? "FirstDL" : "Download";
    Log(fmt::format("Label⇒{}", label));
    // Assets can share a bundle. The set counts it once: two assets that both need a bundle of 500
    // bytes add 500, not 1000.
    std::set<const BundleLocation*> bundles;
    for (const AssetLocation* asset : Catalogue::Locate(label))
        for (const BundleLocation* bundle : Catalogue::BundlesOf(*asset))
            if (!Catalogue::IsCached(bundle->name, bundle->hash)) bundles.insert(bundle);
    int64_t size = 0;
    for (const BundleLocation* bundle : bundles)
        size += bundle->size;
    Log(fmt::format("size⇒{}", size));
    co_return;
}

}
