/*
 * Shows a character who waits, starts a battle and reacts to its result, with motion, face and
 * voice together. Show gives the model and its motions to the stage, and Stand runs when the stage
 * reports the model as shown. Stand creates `face_`, which also marks the figure as ready. Start
 * and Conclude do nothing before that, so a caller that needs them must wait for IsReady.
 */
#include "game/menus/styles/VersusFigure.h"

#include "game/data/master/CharacterRows.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/world/FacialBlender.h"
#include "game/world/FacialDataList.h"
#include "game/world/VoicePlayer.h"

namespace solvane {

// Returns 0 for an unknown style, which is also what Clear leads to.
static int CharacterOf(int style_id) {
    const auto style = MasterDataAccessor::instance()->GetStyleMaster(style_id);
    return style ? style->another_character_id() : 0;
}

void VersusFigure::OnCreate() {
    stage_ = &object().GetRequired<ModelStage>();
    stage_->shown.Add({this, &VersusFigure::Stand});
}

void VersusFigure::Show(int style_id, ModelGenerator::CostumeDatas costumes) {
    // Makes the figure not ready until Stand runs for the new model. Until then OnFrame has no
    // face to update.
    face_ = nullptr;
    voice_ = nullptr;
    ModelStage::Motions motions;
    const auto action =
        MasterDataAccessor::instance()->GetTeamStruggleCharaMotionMasterData(CharacterOf(style_id));
    // Names all five motions now, because Stand, Start and Conclude play them later on the same
    // model. Without a row for the character, the model is shown with no motions.
    if (action)
        motions = {{MotionPlayer::UseType::Norm, action->motion_name},
                   {MotionPlayer::UseType::Norm, action->startMotionName},
                   {MotionPlayer::UseType::Norm, action->win_motion_name},
                   {MotionPlayer::UseType::Norm, action->lose_motion_name},
                   {MotionPlayer::UseType::Norm, action->draw_motion_name}};
    // Clear the stage first, so that the character is loaded again even if the style is the same.
    stage_->Clear();
    stage_->Show(style_id, std::move(costumes), std::move(motions));
}

void VersusFigure::Stand() {
    const int character = CharacterOf(stage_->StyleId());
    const auto action = MasterDataAccessor::instance()->GetTeamStruggleCharaMotionMasterData(character);
    const auto faces = _battleFaceEmotion ? _battleFaceEmotion->Find(character) : nullptr;
    // These are the faces for the same five moments as the motions in Show. A face that Start or
    // Conclude plays must be in this list too.
    const auto ids = action ? std::vector{action->facialId, action->startFacialId, action->winFacialId,
                                          action->loseFacialId, action->drawFacialId}
                            : std::vector<int>();
    face_ = Make<FacialBlender>(*stage_->Model(), faces.get(), ids);
    // Load the voice line now, so that it plays without delay.
    voice_ = Make<VoicePlayer>(character);
    voice_->Load(SoundManager::SystemVoiceType::TeamConflictPrepare);
    // The figure is ready even without a row. It then has no motion or face to play, but Start and
    // Conclude can still make it speak.
    if (!action) return;
    face_->Loop(action->facialId);
    stage_->GetMotionPlayer()->PlayLoop(action->motion_name);
}

void VersusFigure::OnFrame() {
    if (face_) face_->Update(Time::Delta());
}

Task<> VersusFigure::Start(bool is_speaking) {
    if (!IsReady()) co_return;
    const auto action =
        MasterDataAccessor::instance()->GetTeamStruggleCharaMotionMasterData(CharacterOf(stage_->StyleId()));
    if (action) {
        face_->Play(action->startFacialId);
        // When the start motion ends, the figure goes back to its waiting loop. The name is copied
        // into the callback, which runs after `action` is gone.
        stage_->GetMotionPlayer()->PlayNormal(action->startMotionName,
                                              {this, [this, ready = action->motion_name] {
                                                   // The player may be gone by now if the stage was
                                                   // cleared during the motion.
                                                   if (stage_->GetMotionPlayer())
                                                       stage_->GetMotionPlayer()->PlayLoop(ready);
                                               }});
    }
    if (!is_speaking) co_return;
    stage_->Say(SoundManager::SystemVoiceType::TeamConflictPrepare);
    // Checks the Ref first, so the wait also ends if the figure is destroyed while it speaks.
    co_await Until([figure = Ref(this)] { return !figure || !figure->stage_->IsTalking(); });
}

void VersusFigure::Conclude(int result) {
    using Voice = SoundManager::SystemVoiceType;
    // Keeps the motion, face and voice of one result together, as pointers to the fields of the
    // character's row.
    struct Ending {
        std::string TeamStruggleCharaMotionMasterData::* motion;
        int TeamStruggleCharaMotionMasterData::* face;
        Voice voice;
    };
    using Row = TeamStruggleCharaMotionMasterData;
    static constexpr Ending endings[] = {
        {&Row::win_motion_name, &Row::winFacialId, Voice::TeamConflictWin},
        {&Row::lose_motion_name, &Row::loseFacialId, Voice::TeamConflictLose},
        {&Row::draw_motion_name, &Row::drawFacialId, Voice::TeamConflictDraw}};
    if (!IsReady()) return;
    // The results start at 1 and the array at 0, so 2 picks the second entry, the defeat. Values
    // outside 1 to 3 are limited first, so that the index stays inside the array: 7 counts as 3, a
    // draw.
    const Ending& ending = endings[size_t(std::clamp(result, 1, 3) - 1)];
    const auto action =
        MasterDataAccessor::instance()->GetTeamStruggleCharaMotionMasterData(CharacterOf(stage_->StyleId()));
    if (action) {
        face_->Play((*action).*ending.face);
        Repeat((*action).*ending.motion);
    }
    stage_->Say(ending.voice);
}

// Plays the motion once and starts it again from the callback at its end. The chain stops when the
// motion player is gone. The name is taken by value, because the callback that holds the string
// may be replaced while the next round starts.
void VersusFigure::Repeat(std::string motion) {
    if (stage_->GetMotionPlayer())
        stage_->GetMotionPlayer()->PlayNormal(motion, {this, [this, motion] { Repeat(motion); }});
}

}
