#include "game/field/free/FreeNpcObject.h"

#include "engine/physics/Physics.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/rules/FacialDataList.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/NpcRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/FieldOffer.h"
#include "game/field/scene/FieldTips.h"
#include "game/field/scene/SeamlessFieldMessage.h"
#include "game/ui/TipsType.h"
#include "game/world/FacialBlender.h"

namespace solvane {

static std::vector<std::string> GroupsOf(const auto& row) {
    std::vector<std::string> groups = {row.seamless_field_message_group1_id,
                                       row.seamless_field_message_group2_id,
                                       row.seamless_field_message_group3_id};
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
    _idle_text = in_data.idle_text_key;
    _groupList = GroupsOf(in_data);
    for (const auto& member : GameDataAccessor::instance()->game->party) {
        const int style = member->style_id;
        const auto own = MasterDataAccessor::instance()->GetFreeNpcSpecifiedStyleMaster(_id, style);
        if (!own || !_specifiedStyleCount.emplace(style, 0).second) continue;
        for (std::string& group : GroupsOf(*own))
            _specifiedGroupList.push_back({style, std::move(group)});
    }
}

// How he acts

void FreeNpcObject::AddGroup(const std::string& in_group_id) {
    using enum MotionPlayer::UseType;
    if (_groups.contains(in_group_id)) return;
    Acting& acting = _groups[in_group_id];
    acting.motions.push_back({StLp, _idleMotionClip});
    acting.faces.push_back(_idleFacialId);
    for (const auto& line :
         MasterDataAccessor::instance()->GetFreeNpcSeamlessMessageMasterMaster(in_group_id)) {
        acting.motions.push_back({line->loop_flag == 1 ? StLp : All, line->motion_id});
        acting.faces.push_back(line->face_id);
    }
}

void FreeNpcObject::MotionDataCreate() {
    for (const std::string& group : _groupList)
        AddGroup(group);
    for (const SpecifiedGroup& group : _specifiedGroupList)
        AddGroup(group.group_id);
    std::vector<MotionPlayer::MotionInfo> motions = {{MotionPlayer::UseType::StLp, _idleMotionClip}};
    std::vector<int> faces;
    for (const auto& [group, acting] : _groups) {
        motions.insert(motions.end(), acting.motions.begin(), acting.motions.end());
        faces.insert(faces.end(), acting.faces.begin(), acting.faces.end());
    }
    std::erase_if(motions, [](const auto& motion) { return motion.motion_id.empty(); });
    if (!motions.empty()) {
        _npcAnimator = _modelObject->Get<Animator>();
        constexpr float blend_out_normalized_time = 0.1f;
        _motionPlayer = Make<MotionPlayer>(_npcAnimator, blend_out_normalized_time);
        _motionPlayer->Load(motions, {this, &FreeNpcObject::Idle});
    }
    if (!faces.empty()) {
        const auto& characters = _battleFaceEmotion->dic;
        const auto own = characters.find(_charaId);
        _facialBlender = Make<FacialBlender>(
            *_modelObject, own == characters.end() ? nullptr : own->second.Get().get(), faces);
    }
    Idle();
    if (!_groups.empty()) reach->SetEnabled(true);
}

void FreeNpcObject::OnFrame() {
    const float seconds = float(Time::Delta());
    if (_npcAnimator) _npcAnimator->Evaluate(seconds);
    if (_motionPlayer) _motionPlayer->Update(seconds);
    if (_facialBlender) _facialBlender->Update(seconds);
}

// What he says

std::string FreeNpcObject::Choose(const std::vector<std::string>& groups, int& count) const {
    if (_messageType != MessageType::First && _messageType != MessageType::Loop) {
        log::Error("存在しないタイプです。SeamlessFieldMessageGroupMaster MessageType:[{}]",
                   int(_messageType));
        return "";
    }
    if (groups.empty()) return "";
    const int size = int(groups.size());
    if (_messageType == MessageType::Loop) return groups[size_t(count++ % size)];
    return groups[size_t(count < size ? count++ : size - 1)];
}

std::string FreeNpcObject::GetGroupId() { return Choose(_groupList, _eventCount); }

std::string FreeNpcObject::GetSpecifiedGroupId(int in_style_id) {
    std::vector<std::string> own;
    for (const auto& [style_id, group_id] : _specifiedGroupList)
        if (style_id == in_style_id) own.push_back(group_id);
    return Choose(own, _specifiedStyleCount.at(in_style_id));
}

Ref<SeamlessFieldMessage> FreeNpcObject::GetSeamlessFieldMessage() const {
    const auto& icon = icon_data.Get();
    return icon && icon->created_object ? icon->created_object->Get<SeamlessFieldMessage>() : nullptr;
}

// The player

void FreeNpcObject::PlayerLeaves() {
    text_.Clear();
    FieldObjectIcon::PlayerLeaves();
}

// Whoever leaves withdraws what is still being waited for.
Task<> FreeNpcObject::Welcome() {
    constexpr glm::vec3 over_his_head = {0, 2, 0};
    if (!icon_data.Get() &&
        !co_await icon_data.Await(PlayerUI::instance()->world_space_ui->CreateFollwingSuggestUI(
            "FreeNPCIcon", &object(), over_his_head)))
        co_return;
    if (!_idle_text.empty()) {
        const auto text = co_await text_.Await(LocalizeManager::instance()->AsyncWaitGetLocalizedString(
            fmt::format("FreeNpc{}", _charaId), _idle_text));
        if (!text) co_return;
        GetSeamlessFieldMessage()->IdleMessage();
        GetSeamlessFieldMessage()->SetMessage(*text);
    }
    ShowFieldTips(TipsType::FreeNpc);
    offer->Offer({.action = HudButtons::FieldActionType::TALK}, {this, &FreeNpcObject::Reaction},
                 "free npc point");
}

void FreeNpcObject::Reaction() {
    const BattleParameter* player = PlayerUI::instance()->battle_parameter();
    const bool has_own = player && _specifiedStyleCount.contains(player->style_id);
    const std::string group = has_own ? GetSpecifiedGroupId(player->style_id) : GetGroupId();
    if (!group.empty()) Talk(group).Forget();
}

// Until the player leaves, in the middle of the field.
Task<> FreeNpcObject::Talk(std::string in_group_id) {
    const auto lines = MasterDataAccessor::instance()->GetFreeNpcSeamlessMessageMasterMaster(in_group_id);
    const Acting acting = GetActing(in_group_id);
    for (size_t i = 0; i < lines.size(); ++i) {
        const auto text = co_await text_.Await(LocalizeManager::instance()->AsyncWaitGetLocalizedString(
            fmt::format("FreeNpc{}", _charaId),
            fmt::format("free_talk_{}_{:02}", in_group_id, lines[i]->seamless_field_massage_index)));
        if (!text) co_return;
        GetSeamlessFieldMessage()->SetMessage(*text);
        _facialBlender->Play(acting.faces.at(i + 1));
        const auto& [use_type, motion_id] = acting.motions.at(i + 1);
        if (!motion_id.empty() && use_type == MotionPlayer::UseType::StLp)
            _motionPlayer->PlayStartLoopWithBlend(motion_id);
        else if (!motion_id.empty())
            _motionPlayer->PlayStartWithBlend(motion_id, {this, &FreeNpcObject::Idle});
        constexpr double reading_time = 3;
        if (!co_await text_.Await(Delay(reading_time))) co_return;
    }
    Idle();
    Welcome().Forget();
}

void FreeNpcObject::Idle() {
    constexpr float blend_in_normalized_time = 0.1f;
    if (_motionPlayer && !_idleMotionClip.empty())
        _motionPlayer->PlayStartLoop(blend_in_normalized_time, _idleMotionClip);
    if (_facialBlender) _facialBlender->Play(_idleFacialId);
}

}
