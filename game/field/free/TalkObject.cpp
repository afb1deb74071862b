#include "game/field/free/TalkObject.h"

#include "engine/physics/Physics.h"
#include "game/field/scene/FieldOffer.h"
#include "game/platform/GameDefine.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

void TalkObject::OnCreate() { offer = &object().Add<FieldOffer>(); }

Task<> TalkObject::InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) {
    const std::string model = in_parameter->addressable_name;
    const bool is_seen = model.empty() || co_await SystemUtility::CreateAssetObject(model, &object());
    if (!is_seen) throw Error("{} has no model {}", DebugName(), model);
    field_object_parameter = in_parameter;
}

void TalkObject::OnTriggerEnter(Collider& other) {
    if (other.object().tag == GameDefine::PLAYER_TAG && field_object_parameter && !offer->IsOffered())
        offer->OfferStory(field_object_parameter->id, this);
}

void TalkObject::OnTriggerLeave(Collider& other) {
    if (other.object().tag == GameDefine::PLAYER_TAG) offer->Withdraw();
}

}
