/*
 * Keeps one portrait current and moves its mouth while the message is updating. Begin resolves the
 * block's face name to a cached instance, gives it the block's face commands, and then restarts
 * it, fades it in, or fades the old one out first. `Adv2dFaceName` decides whether a face counts
 * as shown, as `advance2dFaceController` still points to the last face after EndScript.
 */
#include "game/adventure/player/AdventureDrawnFace.h"

#include "game/adventure/engine/AdventureMessageTextController.h"
#include "game/adventure/engine/AdventureResourceManager.h"
#include "game/adventure/player/AdvCharaBustUpController.h"

namespace solvane {

Ref<Adv2DFaceController> AdventureDrawnFace::FaceOf(const std::string& key) {
    Ref<Adv2DFaceController>& face = adv2dFacePrefabs[key];
    // A key without a prefab leaves a null entry in the map, so a later call tries again.
    const auto made = AdventureResourceManager::instance()->Adv2dFacePrefabs(key);
    if (!face && made) face = &made->Instantiate(*currentCharaBustUpRoot).GetRequired<Adv2DFaceController>();
    return face;
}

void AdventureDrawnFace::Begin(const AdventureScriptBlock& block) {
    currentCharaBustUpRoot->SetActive(!block.messengerName.empty());
    ADV2DFace(block);
    if (AdventureMessageTextController::instance()->Text().IsWindowHide()) EndScript();
}

void AdventureDrawnFace::ADV2DFace(const AdventureScriptBlock& block) {
    const Ref<Adv2DFaceController> before = advance2dFaceController;
    // An empty name keeps the current face, or keeps showing none after EndScript.
    const std::string name = block.adv2dFacePrefab.empty() ? Adv2dFaceName : block.adv2dFacePrefab;
    if (name == AdventureScriptBlock::NO_FACE) return EndScript();
    const auto face = FaceOf(name);
    if (!face) return;
    if (block.adv2dFacePrefab.empty())
        face->LastScheduledFaceCommandInfo();
    else
        face->_fadeInOption = block.fadeInOption;
    face->FaceCommand(block.faceCommand);
    face->SetScheduledFaceCommandInfo(block.faceCommandList);
    advance2dFaceController = face;
    if (std::exchange(Adv2dFaceName, name) == name) return face->RestartChangeFace();
    // After EndScript the name is NO_FACE, so the same face coming back gets here and fades in
    // instead of restarting.
    if (!before || before == face) return face->FadeInStart();
    before->callBack = {face.Get(), &Adv2DFaceController::FadeInStart};
    before->FadeOutStart();
}

void AdventureDrawnFace::PlayableUpdate(float in_delta_time) {
    if (Adv2dFaceName == AdventureScriptBlock::NO_FACE || !advance2dFaceController) return;
    const auto mouth = advance2dFaceController->object().Get<AdvCharaBustUpController>();
    if (!mouth) return;
    if (!AdventureMessageTextController::instance()->IsUpdateingMassage())
        return mouth->ResetMouseAnimation();
    constexpr float each_picture = 0.08f;
    mouth_time += in_delta_time;
    if (mouth_time < each_picture) return;
    // Time beyond `each_picture` is dropped. At 0.03 s a frame, the mouth moves on the third
    // frame, at 0.09, and the count starts again from 0.
    mouth_time = 0;
    mouth->UpdateMouseAnimation();
}

void AdventureDrawnFace::Finish() {
    if (advance2dFaceController) advance2dFaceController->isSkip = true;
}

void AdventureDrawnFace::EndScript() {
    Adv2dFaceName = AdventureScriptBlock::NO_FACE;
    if (advance2dFaceController) advance2dFaceController->FadeOutStart();
}

}
