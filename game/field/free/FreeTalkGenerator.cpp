/*
 * Fills a spot in the field in free mode, either with a random group of chatting characters or
 * with the objects of a mission step. FreeTalkGenerator narrows its table down in PickGroup,
 * creates the group, and remembers its characters in `chara_ids` so that Delete can release them.
 * The list of placed characters in ObjectManager is shared by all such generators and keeps a
 * character from being in two groups. FreeMissionGenerator loads a fixed mission step instead.
 */
#include "game/field/free/FreeTalkGenerator.h"

#include "engine/core/Ranges.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/NpcRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/free/FreeLottery.h"
#include "game/field/free/FreeTalkObject.h"
#include "game/platform/GameDefine.h"
#include "game/platform/SceneHelpers.h"
#include "game/world/ObjectManager.h"
#include "game/world/StaticObjectGenerator.h"

namespace solvane {

// Returns how far the player has come in the story. This is the id of the cleared story quest that comes last
// in the list `quest_status`, or 0 if no story quest is cleared.
static int Progress() {
    int progress = 0;
    for (const auto& quest : GameDataAccessor::instance()->system->quest_status)
        if (quest.questType == int(QuestTypes::Main) && quest.status == int(QuestStatusType::Clear))
            progress = quest.questId;
    return progress;
}

MasterRow<FreeTalkMasterData> FreeTalkGenerator::PickGroup() const {
    const auto master = MasterDataAccessor::instance();
    auto table = master->GetFreeTalkTableMaster(freeTalkTableId);
    if (table.empty()) {
        log::Error("指定しているIDはTalkGroupMasterに登録されていません:{}", freeTalkTableId);
        return {};
    }
    // With progress 20, a row with open_mission_id 20 stays and one with 21 goes. Ids are compared
    // as numbers, so later story quests need higher ids.
    table.EraseIf([progress = Progress()](const auto& row) { return row.open_mission_id > progress; });
    if (table.empty()) {
        log::Info("テーブル内の会話はMissionIDがまだ足りていません");
        return {};
    }
    // This is a copy. The ids added below must not get into the manager's own list, from which
    // Delete removes just the characters of its own group.
    auto placed = ObjectManager::instance()->GetSpawnTalkCharaIds();
    // Characters that stand in the field on their own, or for a quest, can't be in a group as well.
    for (const auto& person : FindAll<StaticObjectGenerator>())
        if (person->character_id != 0) placed.push_back(person->character_id);
    // Unused places in a group have id 0. The loop above leaves 0 out of the list, or else groups
    // of one or two characters would match it here.
    const auto is_away = [&](int id) { return IsSteered(id) || Contains(placed, id); };
    table.EraseIf([&](const auto& row) {
        return is_away(row.chara_id1) || is_away(row.chara_id2) || is_away(row.chara_id3);
    });
    if (table.empty()) {
        log::Info("テーブル内のNPCは生成済みのNPCと競合しています:{}", freeTalkTableId);
        return {};
    }
    // At least one row is left at this point, so there is something to pick.
    const int talk_id = PickWeighted(table)->talk_id;
    const auto talk = master->GetFreeTalkMasters(talk_id);
    if (!talk) log::Error("{}: there is no free talk {}", DebugName(), talk_id);
    return talk;
}

Task<> FreeTalkGenerator::CreateObject(Callback<> in_end_action) {
    if (!GameDataAccessor::instance()->IsFreeMode()) {
        log::Info("フリーモードではないので生成しない");
        co_return;
    }
    const auto talk = PickGroup();
    if (!talk) co_return;
    chara_ids = {talk->character_id1, talk->character_id2, talk->character_id3};
    // Drops unused places, so {12, 0, 15} becomes {12, 15}.
    std::erase(chara_ids, 0);
    const auto made = co_await ObjectManager::instance()->CreateObjectFreeTalk<FreeTalkObject>(
        std::make_shared<const FieldObjectParameter>(FieldObjectType::FreeTalk, "", talk->talk_message_id),
        chara_ids, ObjectGroup::Neutral);
    // The generator may have been removed during the wait. DeleteObject wouldn't know this group,
    // because `generated_object` isn't set yet, so it is deleted here and its characters are
    // released.
    if (IsDestroyed()) co_return Delete(made);
    generated_object = made;
    SceneObject& group = made->object();
    group.tag = GameDefine::FIELD_OBJECT_TAG;
    PutHere(group);
    // Loading goes on by itself: `in_end_action` runs without waiting for the models.
    made->ModelLoad().Forget();
    in_end_action();
}

void FreeTalkGenerator::DeleteObject() { Delete(generated_object); }

void FreeTalkGenerator::Delete(const Ref<FreeTalkObject>& group) const {
    const auto world = ObjectManager::instance();
    if (!world) return;
    world->DeleteObject(group, ObjectGroup::Neutral);
    // These characters may now appear in other groups.
    std::erase_if(world->GetSpawnTalkCharaIds(), [this](int id) { return Contains(chara_ids, id); });
}

// Missions

Task<> FreeMissionGenerator::CreateObject(Callback<> in_end_action) {
    if (!GameDataAccessor::instance()->IsFreeMode()) co_return;
    constexpr int _missionId = 51004001, step = 1;
    const auto row = MasterDataAccessor::instance()->GetQuestStepMaster(_missionId, step);
    // A missing step throws, whereas a missing talk in PickGroup is logged and places nothing.
    if (!row) throw Error("mission {} has no step {}", _missionId, step);
    const auto made = co_await SystemUtility::CreateAssetObject(row->addressableName, &object());
    if (IsDestroyed() || !made) co_return;
    _generateObject = made;
    in_end_action();
}

void FreeMissionGenerator::DeleteObject() { SceneObject::Remove(_generateObject.Get()); }

}
