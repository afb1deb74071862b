/*
 * Creates, poses, scales and removes the character in the AR view. CreateChara places the object
 * and hands style, costumes and motions to the stage. OnModel then finishes the work when the
 * stage reports the model, and raises the event that tells the menu. Until then the character
 * doesn't count as created, can't be touched and takes no poses.
 */
#include "game/modes/ar/ARObjectController.h"

#include "engine/render/Renderer.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/modes/ar/ARCharacterData.h"
#include "game/world/SolvaneSpringManager.h"

namespace solvane {

void ARObjectController::OnCreate() {
    stage_ = &object().GetRequired<ModelStage>();
    stage_->shown.Add({this, &ARObjectController::OnModel});
    _body->SetEnabled(false);
}

void ARObjectController::CreateChara(const ARCharacterData& character, glm::vec3 middle, float heading) {
    if (character.style_id <= 0) return log::Warning("ARCameraState:l_style_id <= 0");
    // The stage already has a character, perhaps one whose model hasn't appeared yet.
    if (stage_->StyleId() > 0) return;
    // A character without a row in the table keeps this empty list, so ChangePose treats every
    // index as no pose.
    poses_.clear();
    ModelStage::Motions motions;
    if (const auto row =
            MasterDataAccessor::instance()->GetARCharacterMasterData(character.another_character_id))
        poses_ = {{row->normalMotion, row->normalFacial},
                  {row->joyMotion, row->joyFacial},
                  {row->angerMotion, row->angerFacial},
                  {row->sorrowMotion, row->sorrowFacial}};
    for (const Pose& pose : poses_)
        motions.push_back({MotionPlayer::UseType::StLp, pose.motion});
    transform().SetLocalScale(glm::vec3(size));
    // The given point is to be the character's middle, so the object's origin goes below it, by
    // the same number as the scale.
    MoveObject(middle - glm::vec3(0, size, 0));
    Rotate(heading);
    stage_->Show(character.style_id, character.costume_data, std::move(motions));
}

void ARObjectController::OnModel() {
    is_created_ = true;
    _body->SetEnabled(true);
    // Blinking would change the facial expressions of the poses.
    if (const auto blink = stage_->Model()->GetInChildren<AutoBlink>()) blink->SetAutoBlinkEnabled(false);
    HangSprings();
    // Raised last, because listeners ask IsCreated and must find the character ready.
    created.Raise();
}

void ARObjectController::DeleteCharacter() {
    is_created_ = false;
    _body->SetEnabled(false);
    stage_->Clear();
}

void ARObjectController::ChangePose(int pose) {
    if (!is_created_) return;
    // An index of -1 or one past the list stops the motion and brings back the normal face.
    const bool is_pose = pose >= 0 && size_t(pose) < poses_.size();
    if (is_pose)
        stage_->GetMotionPlayer()->PlayStartLoop(0, poses_[size_t(pose)].motion);
    else
        stage_->GetMotionPlayer()->Stop();
    SetFace(is_pose ? poses_[size_t(pose)].face : "");
}

// Shows a facial expression, or the normal face if `face` is empty. The eyes and the mouth of an expression
// are separate blend shapes.
void ARObjectController::SetFace(const std::string& face) const {
    const auto mesh = ModelGenerator::FindFaceMesh(*stage_->Model());
    if (!mesh) return;
    // Weights persist, so the previous expression would mix with the new one if it weren't
    // cleared.
    for (int i = 0; i < mesh->BlendShapeCount(); ++i)
        mesh->SetBlendShapeWeight(i, 0);
    if (face.empty()) return;
    for (const char* part : {"_eye", "_mouth"})
        if (const int shape = mesh->BlendShapeIndex(face + part); shape >= 0)
            mesh->SetBlendShapeWeight(shape, 100);
}

// A difference of 350 pixels changes the scale by 1: scale 2 with now = 450 and base = 100 gives
// 3, before the limits apply. Negative distances leave the scale as it is.
void ARObjectController::Scaling(float scale, float now, float base) {
    if (now >= 0 && base >= 0)
        transform().SetLocalScale(glm::vec3(std::clamp((now - base) / 350 + scale, _MIN_SIZE, _MAX_SIZE)));
    HangSprings();
}

void ARObjectController::HangSprings() const {
    if (!stage_->Model()) return;
    for (const auto& springs : stage_->Model()->GetAllInChildren<SpringBones>())
        springs->Initialize();
}

}
