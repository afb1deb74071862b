/*
 * Controls when a character notices the player, speaks and falls silent. InitializeObject reads
 * the character's data and then enables the trigger volume, whose events start OnEnter in the
 * derived class or end the encounter through OnExit. OnExit also runs on removal and at the end of
 * a talk. A talk lies between BeginTalk and the callback it returns, and NextTalk chooses its
 * place in the list.
 */
#include "game/field/scene/SeamlessObjectBase.h"

#include "engine/core/Text.h"
#include "engine/physics/Physics.h"
#include "game/core/LocalizeManager.h"
#include "game/data/master/FieldRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/field/scene/FieldTips.h"
#include "game/field/scene/InteractionPrompt.h"
#include "game/field/scene/SeamlessCameraController.h"
#include "game/field/scene/SeamlessFieldMessage.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/TipsType.h"

namespace solvane {

Task<> SeamlessObjectBase::InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) {
    field_object_parameter = in_parameter;
    if (!in_parameter->addressable_name.empty())
        co_await SystemUtility::CreateAssetObject(in_parameter->addressable_name, &object());
    // The object may have been removed while its asset loaded.
    if (IsDestroyed()) co_return;
    const auto row = MasterDataAccessor::instance()->GetSeamlessFieldMessageGroupMaster(in_parameter->id);
    if (!row) {
        log::Error("存在しないseamlessFieldMessageIdです。[{}]", in_parameter->id);
        co_return;
    }
    SeamlessMaster(*row);
    // Enable the volume last, so that OnEnter can't run before SeamlessMaster has stored the row's
    // data.
    trigger_volume->SetEnabled(true);
}

// Arrival and departure of the player

void SeamlessObjectBase::OnTriggerEnter(Collider& other) {
    // Despite its name, IsPlayerTriggerEnter returns false if `other` belongs to the player.
    if (!IsPlayerTriggerEnter(other) && !prompt->IsOffered()) OnEnter().Forget();
}

void SeamlessObjectBase::OnTriggerExit(Collider& other) {
    if (IsPlayerTriggerExit(other)) return;
    OnExit();
    // Reset the blend time only here and not in OnExit, because the end of a talk also calls
    // OnExit and the camera still has to blend back then.
    if (_cameraController) _cameraController->ResetBlendTime();
}

void SeamlessObjectBase::OnExit() {
    // Drop a text that is still loading, so that a waiting Mutter returns false instead of filling
    // a balloon.
    textRequest_.Clear();
    OnPlayerExit();
}

Task<bool> SeamlessObjectBase::CreateMessage(std::string in_addressable_name) {
    co_return bool(co_await icon_data.Await(
        WorldLabels()->CreateFollwingSuggestUI(in_addressable_name, &object(), over_head)));
}

Task<bool> SeamlessObjectBase::Mutter(WorldSpaceUI::ObjectDataPtr in_balloon, std::string in_table,
                                      std::string in_key) {
    if (in_key.empty()) co_return true;
    const auto text = co_await textRequest_.Await(
        LocalizeManager::instance()->AsyncWaitGetLocalizedString(in_table, in_key));
    const auto balloon = BalloonOf(in_balloon);
    if (!text || !balloon) co_return false;
    // IdleMessage clears the text, so it must come before SetMessage.
    balloon->IdleMessage();
    balloon->SetMessage(*text);
    constexpr float letter = 26, edges = 60, height = 72;
    // Ten letters need 60 + 26 * 10 = 320 by 72. A height above 0 also makes WorldSpaceUI::MakeWay
    // stack the balloon with others instead of treating it as an icon.
    in_balloon->needed_size = {edges + letter * float(Length(*text)), height};
    co_return true;
}

Ref<SeamlessFieldMessage> SeamlessObjectBase::BalloonOf(const WorldSpaceUI::ObjectDataPtr& piece) {
    return piece && piece->created_object ? piece->created_object->Get<SeamlessFieldMessage>() : nullptr;
}

// Talks

void SeamlessObjectBase::OfferTalk(Callback<> in_taken, std::string in_event_name) {
    prompt->Offer({.action = HudButtons::FieldActionType::TALK}, std::move(in_taken),
                  std::move(in_event_name));
}

void SeamlessObjectBase::ShowTips() { ShowFieldTips(TipsType::FreeNpc); }

Callback<> SeamlessObjectBase::BeginTalk() {
    trigger_volume->SetEnabled(false);
    return {this, [this] {
                // Treat the player as gone. If the player is still near, the trigger volume calls
                // OnTriggerEnter again when it is enabled.
                OnExit();
                trigger_volume->SetEnabled(true);
            }};
}

// Returns an index, or -1 for an empty list or an unknown type. With three talks, `First` gives 0,
// 1, 2, 2 and its counter stops at 3, while `Loop` gives 0, 1, 2, 0 and its counter keeps growing.
int SeamlessObjectBase::NextTalk(MessageType type, int count, int& in_event_count) {
    if (type != MessageType::First && type != MessageType::Loop)
        log::Error("存在しないタイプです。SeamlessFieldMessageGroupMaster MessageType:[{}]", int(type));
    else if (count > 0 && type == MessageType::Loop)
        return in_event_count++ % count;
    else if (count > 0)
        return in_event_count < count ? in_event_count++ : count - 1;
    return -1;
}

}
