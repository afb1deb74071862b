/*
 * Sets up one character from its master row, gives it motions and decides what it says when the
 * player talks to it. InitializeObject must fill the group lists and SetModelObject must supply
 * the model before MotionDataCreate, which builds the acts and ends by enabling the trigger
 * volume. OnEnter then shows the idle text and offers a talk. Reaction picks a group and passes it
 * to a FreeNpcEvent, which calls back into Act and Idle.
 */
#include "game/field/free/FreeNpcObject.h"

#include "engine/physics/Physics.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/NpcRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/free/FreeNpcEvent.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/SeamlessCameraController.h"
#include "game/field/scene/SeamlessFieldMessage.h"
#include "game/world/FacialDataList.h"

namespace solvane {

static std::vector<std::string> GroupsOf(const auto& row) {
    std::vector<std::string> groups = {row.seamless_field_message_group1_id,
                                       row.seamless_field_message_group2_id,
                                       row.seamless_field_message_group3_id};
    // Unused columns hold an empty id. The rest keep their order, so {"a", "", "c"} becomes {"a",
    // "c"}.
    std::erase(groups, "");
    return groups;
}

Task<> FreeNpcObject::InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) {
    field_object_parameter = in_parameter;
    const auto row = MasterDataAccessor::instance()->GetFreeNpcSeamlessGroupMasterData(in_parameter->id);
    if (row)
        FreeSeamlessMaster(*row);
    else
        log::Error("存在しないseamlessFieldMessageIdです。[{}]", in_parameter->id);
    co_return;
}

void FreeNpcObject::FreeSeamlessMaster(const FreeNpcSeamlessGroupMasterData& in_data) {
    _id = in_data.free_npc_message_id;
    _charaId = in_data.character_id;
    _messageType = MessageType(in_data.message_type);
    _idleMotion = in_data.idle_motion_addressable;
    _idleMotionClip = in_data.idle_motion_clip_addressable;
    _idleFacialId = in_data.idle_facial_id;
    _idle_text = in_data.idle_text_key;
    _groupList = GroupsOf(in_data);
    // Special lines are gathered just for the styles in the party at this moment. If two members
    // share a style, the second emplace fails and the groups aren't added twice. The new counter
    // also marks the style as one with its own lines, which Reaction checks.
    for (const auto& member : GameDataAccessor::instance()->game->party) {
        const int style = member->style_id;
        const auto own = MasterDataAccessor::instance()->GetFreeNpcSpecifiedStyleMaster(_id, style);
        if (!own || !_specifiedStyleCount.emplace(style, 0).second) continue;
        for (std::string& group : GroupsOf(*own))
            _specifiedGroupList.push_back({style, std::move(group)});
    }
}

// Motions

std::vector<FreeActor::Act> FreeNpcObject::ActsOf(const std::string& in_group_id) const {
    using enum MotionPlayer::UseType;
    std::vector<FreeActor::Act> acts;
    // Keep one act for each row, in row order: Act looks them up by line number.
    for (const auto& line :
         MasterDataAccessor::instance()->GetFreeNpcSeamlessMessageMasterMaster(in_group_id))
        acts.push_back({{line->loop_flag == 1 ? StLp : All, line->motion_id},
                        line->face_id,
                        line->addressable_motion_name});
    return acts;
}

void FreeNpcObject::MotionDataCreate() {
    for (const std::string& group : _groupList)
        _groups.emplace(group, ActsOf(group));
    // A group that is in both lists keeps its first entry, since emplace doesn't overwrite.
    for (const SpecifiedGroup& group : _specifiedGroupList)
        _groups.emplace(group.group_id, ActsOf(group.group_id));
    std::vector<FreeActor::Act> all = {
        {{MotionPlayer::UseType::StLp, _idleMotionClip}, _idleFacialId, _idleMotion}};
    // The actor gets the acts of all groups at once, because the group for a talk is chosen much
    // later, in Reaction.
    for (const auto& [group, acts] : _groups)
        all.insert(all.end(), acts.begin(), acts.end());
    actor = Make<FreeActor>(*_modelObject, _charaId, *_battleFaceEmotion.Get(), all);
    // A character without any group doesn't get its trigger enabled here.
    if (!_groups.empty()) trigger_volume->SetEnabled(true);
}

void FreeNpcObject::Act(const std::string& in_group_id, size_t in_line) {
    // Before MotionDataCreate there is no actor and the call does nothing. After it, `at` throws
    // if the group or the line is unknown.
    if (actor) actor->Play(_groups.at(in_group_id).at(in_line));
}

void FreeNpcObject::Idle() {
    if (actor) actor->Idle();
}

void FreeNpcObject::OnFrame() {
    if (actor) actor->Update(float(Time::Delta()));
}

// Choosing and starting a talk

std::string FreeNpcObject::GetSpecifiedGroupId(int in_style_id) {
    std::vector<std::string> own;
    for (const auto& [style_id, group_id] : _specifiedGroupList)
        if (style_id == in_style_id) own.push_back(group_id);
    // The style must have a counter, or `at` throws. Reaction makes sure of this with `contains`.
    return ChooseTalk(_messageType, own, _specifiedStyleCount.at(in_style_id));
}

Task<> FreeNpcObject::OnEnter() {
    // If either step returns false, no talk is offered.
    if (!co_await CreateMessage("FreeNPCIcon") ||
        !co_await Mutter(icon_data.Get(), fmt::format("FreeNpc{}", _charaId), _idle_text))
        co_return;
    ShowTips();
    OfferTalk({this, &FreeNpcObject::Reaction}, "free npc point");
}

void FreeNpcObject::Reaction() {
    const BattleParameter* player = PlayerUI::instance()->battle_parameter();
    const bool has_own = player && _specifiedStyleCount.contains(player->style_id);
    const std::string group = has_own ? GetSpecifiedGroupId(player->style_id) : GetGroupId();
    // This has to come before BeginTalk, so that no talk begins when there is nothing to say.
    if (group.empty()) return;
    EventManager::instance()
        ->CreateEvent<FreeNpcEvent>(EventData("free npc"))
        ->SetFreeNPCSeamlessData(group, *this, BeginTalk());
}

}
