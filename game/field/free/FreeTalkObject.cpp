/*
 * Manages up to three chatting characters, from their master data and models to the icons and the
 * start of a talk with the player. InitializeObject must come before ModelLoad, which needs the
 * character ids and all lines of the talk. ModelLoad enables the trigger volume at its end.
 * OnEnter then shows icons and idle texts and offers the talk, and Reaction starts a
 * FreeTalkEvent, which uses LinesOf, Act, Idle and SetRead. A talker keeps the same place in the
 * array throughout, and that place selects its columns in the message rows.
 */
#include "game/field/free/FreeTalkObject.h"

#include "engine/core/Ranges.h"
#include "engine/physics/Physics.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/NpcRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/field/events/EventManager.h"
#include "game/field/free/FreeTalkEvent.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/field/scene/SeamlessCameraController.h"
#include "game/field/scene/SeamlessFieldMessage.h"
#include "game/ui/SuggestIcon.h"
#include "game/world/FacialDataList.h"
#include "game/world/ModelGenerator.h"

namespace solvane {

// Turns the numbered columns into an array, so that talker 0 gets the columns ending in 1, and so
// on. A motion loops just if its flag is 1.
static std::array<FreeActor::Act, 3> ActsIn(const FreeTalkMessageMasterData& line) {
    using enum MotionPlayer::UseType;
    return {{{{line.loop_flag1 == 1 ? StLp : All, line.motion_id1}, line.face_id1},
             {{line.loop_flag2 == 1 ? StLp : All, line.motion_id2}, line.face_id2},
             {{line.loop_flag3 == 1 ? StLp : All, line.motion_id3}, line.face_id3}}};
}

Task<> FreeTalkObject::InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) {
    field_object_parameter = in_parameter;
    const auto row = MasterDataAccessor::instance()->GetFreeTalkMasters(in_parameter->id);
    if (row)
        SetFreeTalkMaster(*row);
    else
        log::Error("存在しないseamlessFieldMessageIdです。[{}]", in_parameter->id);
    co_return;
}

void FreeTalkObject::SetFreeTalkMaster(const FreeTalkMasterData& in_data) {
    // Unused places are filled in as well, with character 0. They must not be closed up: with
    // characters 12, 0 and 15, the last one stays at index 2 and so keeps using motion_id3.
    const auto set = [](Talker& talker, int character, int costume, const std::string& text,
                        const std::string& motion, int face) {
        talker._charaId = character;
        talker.costume_id = costume;
        talker._idleText = text;
        talker.idle = {{MotionPlayer::UseType::StLp, motion}, face};
    };
    set(talkers[0], in_data.character_id1, in_data.costume_id1, in_data.idle_text_key1,
        in_data.idle_motion_clip_addressable1, in_data.idle_facial_id1);
    set(talkers[1], in_data.character_id2, in_data.costume_id2, in_data.idle_text_key2,
        in_data.idle_motion_clip_addressable2, in_data.idle_facial_id2);
    set(talkers[2], in_data.character_id3, in_data.costume_id3, in_data.idle_text_key3,
        in_data.idle_motion_clip_addressable3, in_data.idle_facial_id3);
    _id = in_data.talk_message_id;
    _startTalkMessageGroupId = in_data.talk_message_group_id;
    const auto master = MasterDataAccessor::instance();
    // Holds the lines of all groups that the talk can reach, not just the first, because ModelLoad
    // needs every motion before the player has chosen an answer.
    _talkMessageMasterDatas =
        master->GetFreeTalkMessageMasterDatas(master->GetFreeTalkMessageGroupMaster(_id));
}

MasterRows<FreeTalkMessageMasterData> FreeTalkObject::LinesOf(const std::string& in_group_id) const {
    // Filters a copy, so the full list stays intact for the next group. An unknown id gives an
    // empty result.
    auto lines = _talkMessageMasterDatas;
    lines.EraseIf([&](const auto& line) { return line.talk_message_group_id != in_group_id; });
    return lines;
}

// The talkers

std::vector<FreeActor::Act> FreeTalkObject::ActsOf(size_t in_talker) const {
    std::vector<FreeActor::Act> acts = {talkers[in_talker].idle};
    // Takes the lines of all groups, so that the actor knows the motions for each possible answer.
    for (const auto& line : _talkMessageMasterDatas)
        acts.push_back(ActsIn(*line)[in_talker]);
    return acts;
}

Task<> FreeTalkObject::ModelLoad() {
    for (size_t i = 0; i < talkers.size(); ++i) {
        Talker& talker = talkers[i];
        if (talker._charaId == 0) continue;
        talker.model_generator = Make<ModelGenerator>(*talker._spawnPoint);
        const Ref<SceneObject> model =
            co_await talker.model_generator->CreateStandingCharacter(talker._charaId, talker.costume_id, "");
        // The object may have been removed while the model loaded, so no member may be used before
        // this check.
        if (IsDestroyed()) co_return;
        // If a model fails to load, that talker has no actor and the others still work, since Act,
        // Idle and OnFrame skip a null actor.
        if (model)
            talker.actor = Make<FreeActor>(*model, talker._charaId, *_battleFaceEmotion.Get(), ActsOf(i));
    }
    // Comes last, so that the player can't start a talk while models are still loading. The id is
    // still 0 if InitializeObject found no row.
    if (_id != 0) trigger_volume->SetEnabled(true);
}

// A mission's group starts its own setup from OnStart, whereas FreeTalkGenerator calls ModelLoad
// itself for the groups it places.
Task<> FreeMissionObject::Come() {
    co_await InitializeObject(
        std::make_shared<const FieldObjectParameter>(FieldObjectType::FreeTalk, "", talk_id));
    co_await ModelLoad();
}

void FreeTalkObject::Act(const FreeTalkMessageMasterData& in_line) {
    const auto acts = ActsIn(in_line);
    for (size_t i = 0; i < talkers.size(); ++i)
        if (talkers[i].actor) talkers[i].actor->Play(acts[i]);
}

void FreeTalkObject::Idle() {
    for (Talker& talker : talkers)
        if (talker.actor) talker.actor->Idle();
}

void FreeTalkObject::OnFrame() {
    for (Talker& talker : talkers)
        if (talker.actor) talker.actor->Update(float(Time::Delta()));
}

void FreeTalkObject::OnRemove() {
    SeamlessObjectBase::OnRemove();
    // Unused places never got a model generator.
    for (Talker& talker : talkers)
        if (talker.model_generator) talker.model_generator->Release();
}

// The talk with the player

bool FreeTalkObject::IsRead() const {
    return Contains(GameDataAccessor::instance()->system->already_read_free_talk, _id);
}

void FreeTalkObject::SetRead() {
    // Keeps the id from being listed twice, and avoids saving again when the player repeats a
    // talk.
    if (IsRead()) return;
    GameDataAccessor::instance()->system->already_read_free_talk.push_back(_id);
    SaveDataManager::instance()->Save();
}

Task<bool> FreeTalkObject::ShowIcons() {
    const auto world = WorldLabels();
    for (Talker& talker : talkers) {
        if (talker._charaId == 0) continue;
        const auto icon = co_await talker.icon.Await(
            world->CreateFollwingSuggestUI("FreeTalkIcon", talker._spawnPoint, over_head));
        if (!icon) co_return false;
    }
    // Unlike the icons above, this mark belongs to the whole group and hangs 2.3 units over its
    // origin.
    const auto mark = co_await talk_icon_data.Await(
        world->CreateFollwingUI("UI/Suggest/FreeTalkReadIcon", &object(), {0, 2.3f, 0}));
    if (!mark) co_return false;
    // Passes true as long as the talk isn't in the saved list. This is worked out again whenever
    // the icons are shown.
    mark->created_object->GetRequired<FreeTalkReadIcon>().ReadIconSetActive(!IsRead());
    co_return true;
}

Task<> FreeTalkObject::OnEnter() {
    if (!co_await ShowIcons()) co_return;
    // The idle texts come one after another, and the talk is offered after the last. If one
    // returns false, the rest is dropped.
    for (Talker& talker : talkers)
        if (!co_await Mutter(talker.icon.Get(), "FreeIdle", talker._idleText)) co_return;
    if (HasTips()) ShowTips();
    OfferTalk({this, &FreeTalkObject::Reaction}, "free npc point");
}

void FreeTalkObject::OnPlayerExit() {
    SeamlessObjectBase::OnPlayerExit();
    // The slots are emptied here, and ShowIcons fills them again on the next visit.
    for (Talker& talker : talkers)
        talker.icon.Clear();
    talk_icon_data.Clear();
}

void FreeTalkObject::SetIconsActive(bool in_active) {
    const auto set = [in_active](const WorldIconSlot& icon) {
        // A slot can be empty, for instance for an unused talker, or its object may not exist yet.
        if (icon.Get() && icon.Get()->created_object) icon.Get()->created_object->SetActive(in_active);
    };
    for (Talker& talker : talkers)
        set(talker.icon);
    set(talk_icon_data);
}

void FreeTalkObject::Reaction() {
    EventManager::instance()
        ->CreateEvent<FreeTalkEvent>(EventData("free talk"))
        ->SetFreeTalkData(*this, BeginTalk());
}

}
