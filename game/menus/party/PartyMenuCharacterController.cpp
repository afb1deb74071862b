/*
 * Passes styles, costumes and motions to one stage for each party member, and decides when a
 * character poses and speaks. A pose needs a loaded model, so a request that comes earlier waits
 * in `_greetings` until the stage's `shown` event collects it. CreateModel replaces the greeting
 * of its place, PlayZoomIn can make one due, and PlayZoomOut drops it.
 */
#include "game/menus/party/PartyMenuCharacterController.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

static MasterRow<PartyStyleActionMasterData> ActionOf(const ModelStage& stand) {
    return MasterDataAccessor::instance()->GetPartyStyleActionMasterData(stand.StyleId());
}

void PartyMenuCharacterController::OnStart() {
    for (size_t i = 0; i < _stands.size(); ++i)
        _stands[i]->shown.Add({this, [this, i] {
                                   // Clears the flag while reading it, so that a request gives one
                                   // pose even if the stage reports `shown` again.
                                   if (std::exchange(_greetings.at(i).is_due, false)) StrikePose(i);
                               }});
}

void PartyMenuCharacterController::CreateModels(int party_index) {
    const auto& members =
        GameDataAccessor::instance()->system->party.at(size_t(party_index)).party_style_parameters;
    for (int i = 0; i < int(_stands.size()); ++i)
        CreateModel(i, members.at(size_t(i)).style_id, members.at(size_t(i)).costume_datas);
}

void PartyMenuCharacterController::CreateModel(int member_index, int style_id,
                                               ModelGenerator::CostumeDatas costumes, bool strikes_pose,
                                               bool has_changed_costumes) {
    using Voice = SoundManager::SystemVoiceType;
    // Store the greeting before Show, so that it's in place when the stage reports `shown`. This
    // also discards a request left over from the previous style.
    _greetings.at(size_t(member_index)) = {strikes_pose,
                                           has_changed_costumes ? Voice::CostumeChange : Voice::PartySet};
    ModelStage& stand = *_stands.at(size_t(member_index));
    ModelStage::Motions motions;
    if (const auto action = MasterDataAccessor::instance()->GetPartyStyleActionMasterData(style_id))
        motions = {{MotionPlayer::UseType::All, action->selectMotionId},
                   {MotionPlayer::UseType::Norm, action->decisionMotionId}};
    // Styles that this version of the game doesn't know yet can't be shown.
    const bool is_known = bool(MasterDataAccessor::instance()->GetStyleMaster(style_id));
    stand.Show(is_known ? style_id : 0, std::move(costumes), std::move(motions));
}

void PartyMenuCharacterController::StrikePose(size_t member_index) {
    ModelStage& stand = *_stands.at(member_index);
    if (const auto action = ActionOf(stand))
        stand.GetMotionPlayer()->PlayStartLoop(0, action->selectMotionId);
    stand.Say(_greetings.at(member_index).voice);
}

void PartyMenuCharacterController::PlayZoomIn(int member_index, bool strikes_pose) {
    const size_t chosen = size_t(member_index);
    for (size_t i = 0; i < _stands.size(); ++i)
        _stands[i]->SetVisible(i == chosen);
    // CreateModel may have left the line about costumes here.
    _greetings.at(chosen).voice = SoundManager::SystemVoiceType::PartySet;
    // Without a motion player, the stage has no model that could pose yet. The flag then leaves
    // the pose to the `shown` callback from OnStart; otherwise StrikePose runs at once.
    _greetings.at(chosen).is_due = strikes_pose && !_stands.at(chosen)->GetMotionPlayer();
    if (strikes_pose && _stands.at(chosen)->GetMotionPlayer()) StrikePose(chosen);
}

void PartyMenuCharacterController::PlayZoomOut(int member_index, bool is_changed, bool strikes_pose) {
    ModelStage& chosen = *_stands.at(size_t(member_index));
    // A model that finishes loading after the zoom must not pose among the others.
    _greetings.at(size_t(member_index)).is_due = false;
    chosen.Hush();
    const auto action = ActionOf(chosen);
    MotionPlayer* player = chosen.GetMotionPlayer();
    if (strikes_pose && action && player)
        player->PlayEnd(action->selectMotionId,
                        {&chosen, [stand = Ref(&chosen), action, is_changed] {
                             if (is_changed) stand->GetMotionPlayer()->PlayNormal(action->decisionMotionId);
                         }});
    for (const auto& stand : _stands)
        stand->SetVisible(true);
}

}
