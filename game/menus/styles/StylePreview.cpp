/*
 * Puts a style's model on the ModelStage of the same object and lets it take its pose. OnCreate
 * must run before Show, because it finds the stage and registers Pose in the stage's `shown`
 * callbacks. Show only passes the request on, and the camera and the motion are set later, in
 * Pose.
 */
#include "game/menus/styles/StylePreview.h"

#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

void StylePreview::OnCreate() {
    stage_ = &object().GetRequired<ModelStage>();
    stage_->shown.Add({this, &StylePreview::Pose});
}

void StylePreview::Show(int style_id, ModelGenerator::CostumeDatas costumes) {
    ModelStage::Motions motions;
    if (const auto action = MasterDataAccessor::instance()->GetPartyStyleActionMasterData(style_id))
        motions = {{MotionPlayer::UseType::StLp, action->selectMotionId}};
    stage_->Show(style_id, std::move(costumes), std::move(motions));
}

// Moves the camera to `_fromHead` metres above the model's head. Starts the pose if no motion is playing yet.
void StylePreview::Pose() {
    if (const auto head = HeadHeight(); head && _camera) {
        glm::vec3 place = _camera->transform.LocalPosition();
        place.y = *head + _fromHead;
        _camera->transform.SetLocalPosition(place);
    }
    const auto action = MasterDataAccessor::instance()->GetPartyStyleActionMasterData(stage_->StyleId());
    if (action && !stage_->GetMotionPlayer()->IsPlaying())
        stage_->GetMotionPlayer()->PlayStartLoop(0, action->selectMotionId);
}

// Measures from this object's own height, so the result doesn't depend on where the stage stands:
// a head at 11.6 over an object at 10 gives 1.6.
std::optional<float> StylePreview::HeadHeight() const {
    const SceneObject* head = stage_->Model() ? stage_->Model()->Find("jnt_head") : nullptr;
    if (!head) return {};
    return head->transform.Position().y - transform().Position().y;
}

}
