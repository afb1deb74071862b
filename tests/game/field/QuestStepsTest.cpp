/*
 * Checks the quest tables against each other and against the authored templates. One test follows
 * each quest's steps and looks in the step's template for an event object near the marker position
 * in the table; the other collects the marker places of the sub quests in a map and reports a
 * place that two quests claim. Both read quest ids as text and count steps up from 1 until the
 * table has no row, so steps behind a gap in the numbers aren't reached.
 */
#include "engine/physics/Physics.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/scene/AddQuestOffTalkEventObject.h"
#include "game/field/scene/QuestEventObject.h"
#include "tests/support/FieldGame.h"
#include "tests/support/GameState.h"

using namespace solvane;

TEST_CASE("every quest step has an event object at the place marked on the map") {
    GameState game;
    UseMasterContent({"QuestStepMaster", "QuestEventObjectMaster", "MultiCoopQuestMaster"});
    for (const std::string& quest : MasterColumn("QuestStepMaster.questId")) {
        // Skip co-op quests without a group. Only the developers' tools contain their templates.
        const auto coop = MasterDataAccessor::instance()->GetMultiCoopQuestMasterData(std::stoi(quest));
        if (coop && coop->multiCoopQuestGroupId == 0) continue;
        for (int step = 1;; ++step) {
            const auto row = MasterDataAccessor::instance()->GetQuestStepMaster(std::stoi(quest), step);
            if (!row) break;
            CAPTURE(row->addressableName);
            const auto made = AuthoredTemplate::Find(row->addressableName);
            REQUIRE(made);
            // Height is ignored. A marker at (10, 20) accepts an object at (10.9, 5, 19.1), but
            // not one at x = 11.
            const auto is_marked = [&](const auto& place) {
                const glm::vec3 at = place->transform().Position();
                return std::abs(at.x - float(row->MarkerPosX)) < 1 &&
                       std::abs(at.z - float(row->MarkerPosZ)) < 1;
            };
            const SceneObject& root = made->Prototype();
            CHECK((std::ranges::any_of(root.GetAllInChildren<QuestEventObject>(true), is_marked) ||
                   std::ranges::any_of(root.GetAllInChildren<AddQuestOffTalkEventObject>(true), is_marked)));
        }
    }
}

// If two quests shared a place, the player would get the offer of one quest where the other one continues.
TEST_CASE("no two sub quests use the same place") {
    GameState game;
    UseMasterContent({"QuestStepMaster"});
    std::map<std::tuple<int, int, int>, int> quests;
    for (const std::string& quest : MasterColumn("SubQuestMaster.subQuestId"))
        for (int step = 1;; ++step) {
            const auto row = MasterDataAccessor::instance()->GetQuestStepMaster(std::stoi(quest), step);
            if (!row) break;
            // try_emplace keeps the first quest that claimed the place, so several steps of one
            // quest may share it. The field is part of the key, so equal coordinates in different
            // fields don't collide.
            const auto [first, is_new] =
                quests.try_emplace({row->fieldId, row->MarkerPosX, row->MarkerPosZ}, std::stoi(quest));
            CHECK_MESSAGE(first->second == std::stoi(quest), quest, " and ", first->second, " meet at ",
                          row->MarkerPosX, ", ", row->MarkerPosZ, " of field ", row->fieldId);
        }
}
