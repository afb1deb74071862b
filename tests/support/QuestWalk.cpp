/*
 * Replaces the game's fields and quest events with small ones that a test controls. A `Place`
 * waits until its quest is allowed, then starts a `Step`, which notes its name and lasts until the
 * test ends it. The test and the events exchange flags through the shared `walk`: `WaitForStep`
 * and `UpdateEvent` each reset the flag that they read, so one signal counts once. The tables and
 * the server's quest list must be ready before `Enter` asks for the main scene.
 */
#include "tests/support/QuestWalk.h"

#include "content/field/Field.h"
#include "engine/core/RunLocal.h"
#include "engine/scene/Template.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/ISeamlessQuestEventObject.h"
#include "game/field/events/QuestBaseEvent.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/FieldEvent.h"
#include "game/field/scene/QuestEventObject.h"
#include "game/quest/QuestUtility.h"
#include "localserver/QuestProgress.h"
#include "tests/support/Playground.h"

using namespace engine;
using namespace solvane;

namespace {

struct Walk {
    std::vector<std::string> played;
    int allowed_quest = 0;
    // `is_playing` goes from a starting step to the test, and `is_over` and `is_failure` go from
    // the test to the running step.
    bool is_playing = false, is_over = false, is_failure = false, passes_field_objects = true;
};
RunLocal<Walk> walk;

class Step final : public QuestBaseEvent, public ISeamlessQuestEventObject {
    Task<> StartEvent() override {
        // The name must be in the list before `is_playing` is set, because `WaitForStep` then
        // reads the last entry.
        walk->played.push_back(fmt::format("{}-{}", event_data->quest_id, event_data->step));
        walk->is_playing = true;
        co_return;
    }
    bool UpdateEvent() override {
        // Copied before `is_over` is read, so that the update that ends the step already carries
        // its result.
        is_failure = walk->is_failure;
        // Resetting the flag here keeps the next step from ending at once.
        return std::exchange(walk->is_over, false);
    }
    Task<> EndEvent() override { co_return; }
};

class Place final : public QuestEventObject {
    // Starts the quest step of this place if the place's quest may continue. While `allowed_quest` is 0, only
    // the story's quests may continue.
    void OnFrame() override {
        const bool is_sub = bool(MasterDataAccessor::instance()->GetSubQuestMaster(quest_id));
        const int allowed = walk->allowed_quest;
        // A story quest counts as 0 here and a sub quest as its own ID. With 7 allowed, sub quest
        // 7 passes, while sub quest 8 and the story stop. `none` is -1 and equals neither 0 nor a
        // quest's ID.
        if (allowed != QuestWalk::all && allowed != (is_sub ? quest_id : 0)) return;
        // The place turns itself off first, so that it starts one step and not another in each
        // frame.
        SetEnabled(false);
        EventData data("quest", quest_id, int(QuestUtility::GetQuestType(quest_id)), quest_step);
        data.field_id = next_field_id;
        data.start_index = next_start_index;
        const auto step = EventManager::instance()->CreateEvent<Step>(data);
        if (walk->passes_field_objects) step->SetQuestObject(&object());
    }
};

const AuthoredScene meadow("Test/Meadow", [](Scene& field) {
    parts::Surroundings(field, {{-20, -20}, {20, 20}});
    parts::Ground(field, parts::FloorKind::Grass, {{-20, -20}, {20, 20}});
});
const AuthoredTemplate meadowEvent("Test/MeadowEvent", [](SceneObject& root) {
    auto& field = root.Add<FieldEvent>();
    parts::StartPoint(field, {{0, 0}});
    parts::StartPoint(field, {{5, 5}, 90});
});
const AuthoredTemplate questPlace("Test/QuestPlace", [](SceneObject& root) { root.Add<Place>(); });

// Loads the game's quests, but with the small fields and places that are defined in this file.
void UseSmallFields(localserver::GameServer& server) {
    UseFieldContent();
    UseMasterContent({"MainStoryQuestMaster", "SubQuestMaster", "DailyQuestMaster", "QuestEventObjectMaster",
                      "FieldGenerateIdMaster", "ItemMaster", "LargeMap2DMaster", "MapJumpMaster",
                      "MapJumpPointMaster"});
    std::string fields =
        "id,name,fieldAddressableName,fieldEventAddressableName,objectAddressableName,eventFlag";
    std::string maps = "map2dId,fieldId,mapImage,scale,largeMap2dId";
    // Field 1, for example, gets the row "1,FIELD_NAME_1,Test/Meadow,Test/MeadowEvent,,0". The
    // names must match those of the templates above.
    for (int field : {1, 2, 3}) {
        fields += fmt::format("\n{0},FIELD_NAME_{0},Test/Meadow,Test/MeadowEvent,,0", field);
        maps += fmt::format("\n{0},{0},MapIcon_Player,100,1", field);
    }
    SetMasterRows("FieldMaster", fields + "\n");
    SetMasterRows("Map2DMaster", maps + "\n");
    std::string steps = "questId,step,fieldId,addressableName";
    // Keeps the quest, step and field of each row and replaces only the object: step 2 of quest
    // 1001 in field 1 becomes "1001,2,1,Test/QuestPlace".
    for (const QuestStepMasterData& row : server.Rows<QuestStepMasterData>("QuestStepMaster"))
        steps += fmt::format("\n{},{},{},Test/QuestPlace", row.questId, row.step, row.fieldId);
    SetMasterRows("QuestStepMaster", steps + "\n");
    // No passers-by.
    SetMasterRows("BackgroundNpcGroupMaster",
                  "backgroundNpcId,backgroundNpcGroupId,backgroundNpcMax\n0,0,0\n");
}

}

QuestWalk::QuestWalk(std::vector<localserver::CurrentQuestData> quests, EngineOptions options,
                     int known_story)
    : Game(std::move(options)), account(NewPlayer(*this)) {
    PlayerData().version.SetDownloadedVersion(server.api.resourceVersion);
    UseSmallFields(server);
    // This loop has to run before `quests` is moved into the account below.
    for (const localserver::CurrentQuestData& quest : quests)
        localserver::SetQuestStatus(account, quest.questId, QuestTypes(quest.questType),
                                    QuestStatusType::InProgress);
    if (known_story)
        localserver::SetQuestStatus(account, known_story, QuestTypes::Main, QuestStatusType::Clear);
    account.info.currentQuestList = std::move(quests);
    Enter();
}

void QuestWalk::Enter() {
    Refresh(*this);
    GameParameters& play = *GameDataAccessor::instance()->game;
    const auto& quests = account.info.currentQuestList;
    // The first quest in the list is the one that is played. An empty list gives 0, and the player
    // then starts in field 1.
    play.quest_id = quests.empty() ? 0 : quests.front().questId;
    if (quests.empty()) GameDataAccessor::instance()->temp->map_start_parameter.field_id = 1;
    // Drops the state of an earlier visit, since a test may call `Enter` again.
    play.valid = play.continued.valid = false;
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
}

std::string QuestWalk::WaitForStep() {
    // Taking the flag means that a second call waits for another step, even if the first step is
    // still running.
    if (!Until([] { return std::exchange(walk->is_playing, false); }))
        throw Error("the quest has no next step after {}", fmt::join(walk->played, " "));
    return walk->played.back();
}

const std::vector<std::string>& QuestWalk::Played() { return walk->played; }
void QuestWalk::SetAllowedQuest(int quest_id) { walk->allowed_quest = quest_id; }
void QuestWalk::EndStep(bool fails) {
    // Call this while a step is running. Otherwise the flag stays set and ends the next step at
    // its first update.
    walk->is_over = true;
    walk->is_failure = fails;
}
void QuestWalk::PassFieldObjects(bool passes) { walk->passes_field_objects = passes; }

void QuestWalk::WaitForScene(SceneManager::Scene scene) {
    const auto is_there = [scene] {
        return SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_ == scene;
    };
    if (!Until(is_there)) throw Error("the player did not reach the target");
}
