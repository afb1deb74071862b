/*
 * Keeps two kinds of progress that the server reports. For the team conflict, a change of points
 * also sets the grade. For missions, `AddData` sorts the server's records into one list per kind,
 * and `Clear` and `Receive` later set flags on the stored entries through `Find`. `IsReceive`
 * reads these flags to tell whether a reward is waiting.
 */
#include "game/data/StruggleParameters.h"

#include "game/data/master/MissionRows.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

void TeamConflictParameter::SetPoint(int value) {
    point = value;
    // `UpdateGradeID` reads `point`, so the new value must be stored first.
    grade_id = UpdateGradeID();
}

int TeamConflictParameter::UpdateGradeID() const {
    auto grade = MasterDataAccessor::instance()->GetTeamStruggleGradeMasterData(point);
    return grade ? grade->gradeId : grade_id;
}

// Adds to the lists or overwrites an entry with the same id, including both flags. Missions that
// `missions` doesn't contain stay as they are.
void ChallengeParameter::AddData(const std::vector<ClientAPI::MissionData>& missions) {
    auto master = MasterDataAccessor::instance();
    for (const ClientAPI::MissionData& mission : missions) {
        auto challenge = master->GetChallengeMasterData(mission.challengeId);
        auto group = challenge ? master->GetChallengeGroupMasterData(challenge->challengeGroupId) : nullptr;
        // Without a master row for the mission and its group, the kind is unknown, so the mission
        // is skipped.
        if (!group) continue;
        List* list = group->challengeType == 1   ? &dailyChallengeList
                     : group->challengeType == 2 ? &mainChallengeList
                     : group->challengeType == 3 ? &eventChallengeList[group->challengeGroupId]
                     : group->challengeType == 4 ? &titleChallengeList
                                                 : nullptr;
        if (list) (*list)[mission.challengeId] = Data(mission);
    }
}

// The first match wins. The result points into a map, so it stays valid until that entry is
// erased. Callers must expect null for an unknown id.
ChallengeParameter::Data* ChallengeParameter::Find(int challengeId, std::initializer_list<List*> lists) {
    for (List* list : lists)
        if (auto found = list->find(challengeId); found != list->end()) return &found->second;
    for (auto& [group, list] : eventChallengeList)
        if (auto found = list.find(challengeId); found != list.end()) return &found->second;
    return nullptr;
}

void ChallengeParameter::Clear(const std::vector<int>& challengeIds) {
    for (int id : challengeIds)
        if (Data* mission = Find(id, {&dailyChallengeList, &mainChallengeList, &titleChallengeList}))
            mission->clearStatus = true;
}

void ChallengeParameter::Receive(const std::vector<int>& challengeIds) {
    for (int id : challengeIds)
        if (Data* mission = Find(id, {&mainChallengeList, &dailyChallengeList, &titleChallengeList}))
            mission->receiveStatus = true;
}

bool ChallengeParameter::IsReceive() const {
    auto waits = [](const List& list) {
        return std::ranges::any_of(
            list, [](auto& entry) { return entry.second.clearStatus && !entry.second.receiveStatus; });
    };
    return waits(dailyChallengeList) || waits(mainChallengeList) || waits(titleChallengeList) ||
           std::ranges::any_of(eventChallengeList, [&](auto& group) { return waits(group.second); });
}

}
