/*
 * Draws an NPC from a weighted group and places it in the field in free mode. `CreateObject` lets
 * `PickNpc` choose under a fixed seed, then creates the field object and after that its model.
 * `generated_object` and `chara_id` carry the result over to `DeleteObject`. The generator or the
 * new object may disappear during a wait, so the code checks for this before it goes on.
 */
#include "game/field/free/FreeNPCGenerator.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/NpcRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/free/FreeLottery.h"
#include "game/field/free/FreeNpcObject.h"
#include "game/platform/GameDefine.h"
#include "game/world/ObjectManager.h"

namespace solvane {

// Draws in three steps that depend on each other: the character, a row with a costume, then a talk
// for that costume. `talk` is empty after every failure, even if `npc` is already set.
FreeNPCGenerator::PickedNpc FreeNPCGenerator::PickNpc() const {
    const auto master = MasterDataAccessor::instance();
    auto group = master->GetFreeNpcGroupMaster(freeNpcGroupId);
    if (group.empty()) {
        log::Error("指定しているIDはNPCグループマスタに登録されていません:{}", freeNpcGroupId);
        return {};
    }
    const auto& placed = ObjectManager::instance()->GetSpawnCharaIds();
    // Removed rows no longer count towards the total weight, so the same seed can give a different
    // character depending on who is already placed. With weights 1 and 3, removing the second row
    // makes the first one certain.
    group.EraseIf([&](const auto& row) {
        return IsSteered(row.character_id) || std::ranges::count(placed, row.character_id) > 0;
    });
    if (group.empty()) {
        log::Info("テーブル内のNPCは別の箇所で生成済みです:{}", freeNpcGroupId);
        return {};
    }
    // Choose rows as at the beginning of the story, however far the player has come.
    constexpr int progress = 0;
    PickedNpc picked;
    // The dereference relies on the check above: without rows, `PickWeighted` returns an empty
    // value.
    const int character = PickWeighted(group)->character_id;
    picked.npc = PickWeighted(master->GetFreeNpcMaster(character, progress));
    if (!picked.npc) {
        log::Error("NPCが見つかりません");
        return {};
    }
    picked.talk =
        PickWeighted(master->GetFreeNpcSeamlessGroupMasterData(character, picked.npc->costume_Id, progress));
    if (!picked.talk) log::Error("該当のメッセージが見つかりません:{}", character);
    return picked;
}

Task<> FreeNPCGenerator::CreateObject(Callback<> in_end_action) {
    const auto data = GameDataAccessor::instance();
    if (!data->IsFreeMode()) {
        log::Info("フリーモードではないので生成しない");
        co_return;
    }
    // Use the fixed seed, so that each draw gives the same character. Afterwards continue with a random seed.
    const uint64_t elsewhere = Random::Bits();
    // `elsewhere` must be drawn before this line, or it would be the same for each run with this
    // seed. Don't wait between the two calls to `Seed`, because other code would then draw from
    // the fixed sequence.
    Random::Seed(uint64_t(data->temp->freemode_npc_random_seed));
    const PickedNpc picked = PickNpc();
    Random::Seed(elsewhere);
    // Checking `talk` is enough, since it is drawn only after `npc` was found.
    if (!picked.talk) co_return;

    chara_id = picked.npc->character_id;
    const auto parameter = std::make_shared<const FieldObjectParameter>(FieldObjectType::FreeNPC, "",
                                                                        picked.talk->free_npc_message_id);
    const auto world = ObjectManager::instance();
    const auto shown =
        co_await world->CreateObjectFreeNpc<FreeNpcObject>(parameter, chara_id, ObjectGroup::Neutral);
    // `generated_object` isn't set yet, so `DeleteObject` couldn't have removed the new object.
    // Delete it here.
    if (IsDestroyed()) {
        world->DeleteObject(shown, chara_id, ObjectGroup::Neutral);
        co_return;
    }
    generated_object = shown;
    SceneObject& made = shown->object();
    made.tag = GameDefine::FIELD_OBJECT_TAG;
    PutHere(made);
    if (chara_id != 0 && picked.npc->costume_Id != 0) {
        const Ref<SceneObject> model = co_await CreateModel(made, chara_id, picked.npc->costume_Id,
                                                            picked.talk->idle_motion_addressable);
        if (!model || !shown) co_return;
        shown->SetModelObject(*model);
        shown->MotionDataCreate();
    }
    // Reached also when an id of 0 means that no model is created. The early returns above skip
    // the callback.
    in_end_action();
}

void FreeNPCGenerator::DeleteObject() {
    ReleaseModel();
    ObjectManager::instance()->DeleteObject(generated_object, chara_id, ObjectGroup::Neutral);
}

}
