#include "game/field/scene/OfferingQuestEventObject.h"

#include "engine/core/Ranges.h"
#include "engine/physics/Physics.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/QuestRows.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/field/scene/FieldNavigation.h"
#include "game/field/scene/QuestNPCObject.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/StoryQuestAPI.h"
#include "game/platform/GameDefine.h"
#include "game/quest/QuestUtility.h"
#include "game/world/ObjectManager.h"
#include "game/world/StaticObjectGenerator.h"

namespace solvane {

void OfferingQuestEventObject::SetData(int in_quest_id, int in_step) {
    QuestEventObject::SetData(in_quest_id, in_step);
    if (!param()) return;
    icon_addresable_name = param()->iconAddresableName;
    model_addresable_name = param()->modelAddresableName;
    text_table_name = param()->textTableName;
    text_key = param()->textKey;
}

void OfferingQuestEventObject::SetReach(bool in_enabled) {
    object().GetRequired<Collider>().SetEnabled(in_enabled);
}

void OfferingQuestEventObject::OnCreate() {
    SetReach(false);
    prompt = &object().Add<InteractionPrompt>();
}

Task<> OfferingQuestEventObject::Prepare() {
    if (!model_addresable_name.empty()) {
        const Task<> model = MakeModel();
        co_await Until([model] { return model.IsDone(); });
    }
    // Enable the trigger volume even if the model couldn't be loaded: the quest can continue without the
    // model.
    if (!IsDestroyed()) SetReach(true);
}

Task<> OfferingQuestEventObject::MakeModel() {
    const auto world = ObjectManager::instance();
    const auto made = co_await world->CreateObject<FieldObject>(model_addresable_name, ObjectGroup::Neutral);
    if (IsDestroyed() && world) world->DeleteObject(made, ObjectGroup::Neutral);
    if (IsDestroyed() || !made) co_return;
    model_object = made;
    made->object().SetParent(&object(), false);
    made->transform().SetLocalPosition({0, 0, 0});
    made->transform().SetLocalRotation({1, 0, 0, 0});
}

void OfferingQuestEventObject::OnTriggerEnter(Collider& other) {
    if (other.object().tag != GameDefine::PLAYER_TAG || prompt->IsOffered()) return;
    if (auto look = FindOffer()) prompt->Offer(std::move(*look), {this, &OfferingQuestEventObject::Reaction});
}

void OfferingQuestEventObject::OnTriggerExit(Collider& other) {
    if (other.object().tag == GameDefine::PLAYER_TAG) prompt->Withdraw();
}

InteractionPrompt::Look OfferingQuestEventObject::PlainLook() const {
    InteractionPrompt::Look look;
    look.icon_addresable_name = icon_addresable_name;
    look.text_table_name = text_table_name;
    look.text_key = text_key;
    // Show the icon at the place of the marker that led the player here.
    if (const auto marker = object().Get<AddFieldNavigationMarker>())
        look.offset = marker->navigation_info.offset;
    return look;
}

void OfferingQuestEventObject::Reaction() {
    if (object_generator) {
        fieldObject = object_generator->Generated_Object();
        IgnoreTurnObject = IgnoreTurnMessenger;
    }
    Begin();
}

void OfferingQuestEventObject::Begin() {
    SetReach(false);
    StartQuestEvent({this, [this] { SetReach(true); }});
}

void OfferingQuestEventObject::OnRemove() {
    const auto world = ObjectManager::instance();
    // After a seamless event the field stays loaded, so remove this object's characters here. After events of
    // other types the whole field is removed.
    if (type != EventType::Seamless || !world) return;
    world->DeleteObject(model_object, ObjectGroup::Neutral);
    if (object_generator) world->DeleteObject(object_generator->Generated_Object(), ObjectGroup::Neutral);
}

// Derived classes

std::optional<InteractionPrompt::Look> TriggerQuestEventObject::FindOffer() {
    const Progress progress = FindProgress();
    if (progress != Progress::Here && progress != Progress::NotAccepted) return {};
    InteractionPrompt::Look look = PlainLook();
    look.prefers_move = progress == Progress::NotAccepted;
    return look;
}

void NPCTriggerQuestEventObject::OnTriggerEnter(Collider& other) {
    if (is_npc_enter) return OfferingQuestEventObject::OnTriggerEnter(other);
    if (other.object().tag != GameDefine::QUESTNPC_TAG) return;
    is_npc_enter = true;
    auto& leader = other.object().GetRequired<QuestNPCObject>();
    leader.SetActiveCaution(false);
    leader.SetEventEnd();
    fieldObject = &leader;
}

std::optional<InteractionPrompt::Look> NPCTriggerQuestEventObject::FindOffer() {
    const Progress progress = FindProgress();
    if (progress != Progress::Here && progress != Progress::NotAccepted) return {};
    InteractionPrompt::Look look = PlainLook();
    look.action = HudButtons::FieldActionType::TALK;
    return look;
}

// ArbitraryOrderQuestEventObject: places that the player visits in any order

static std::vector<CurrentQuestParameter>& PlayedQuests() {
    return GameDataAccessor::instance()->system->current_quest;
}

void ArbitraryOrderQuestEventObject::OnStart() {
    if (IsVisited())
        object().SetActive(false);
    else
        OfferingQuestEventObject::OnStart();
}

bool ArbitraryOrderQuestEventObject::IsVisited() const {
    const auto quest = std::ranges::find(PlayedQuests(), quest_id, &CurrentQuestParameter::questId);
    if (quest == PlayedQuests().end() || (quest->questParam & Flag()) == 0) return false;
    // One step for each place that the player must visit, so `steps.size()` is the number of places.
    std::set<int> steps(arbitrary_order_step_list.begin(), arbitrary_order_step_list.end());
    steps.insert(quest_step);
    // If all places are marked as visited but the quest hasn't continued, the game was closed during the
    // event at the last place. Return false for the first place (index 1) then, so that the player can start
    // the event again there and continue the quest.
    return param_flag_index > 1 || size_t(std::popcount(uint64_t(quest->questParam))) < steps.size();
}

std::optional<InteractionPrompt::Look> ArbitraryOrderQuestEventObject::FindOffer() {
    const int step = QuestUtility::GetStep(quest_id);
    if (step != quest_step && !Contains(arbitrary_order_step_list, step)) return {};
    if (FindProgress() == Progress::NotPlayed) return {};
    return PlainLook();
}

void ArbitraryOrderQuestEventObject::Reaction() {
    UpdateQuestParam();
    // The event must belong to the quest's current step, which may differ from the `quest_step` that was set
    // for this object.
    quest_step = QuestUtility::GetStep(quest_id);
    // The player picks the object up, so hide its model. The speaker in the event is the player's character.
    if (model_object) model_object->object().SetActive(false);
    fieldObject = PlayerCharacter()->Get<FieldObject>();
    Begin();
}

void ArbitraryOrderQuestEventObject::UpdateQuestParam() const {
    if (Flag() == 0) return;
    const auto quest = std::ranges::find(PlayedQuests(), quest_id, &CurrentQuestParameter::questId);
    if (quest == PlayedQuests().end())
        return log::Warning("CurrentQuestにQuestID[{}]が存在しません", quest_id);
    auto api = std::make_shared<ClientAPI::SetQuestParamAPI>();
    api->SetRequestParam(quest->questType, int(quest->questParam | Flag()));
    // A late reply must not take the quest back to this step.
    const auto take = [id = quest->questId,
                       step = quest->step](const ClientAPI::ResponceSetQuestParam& reply) {
        const auto known = std::ranges::find(PlayedQuests(), id, &CurrentQuestParameter::questId);
        if (known != PlayedQuests().end() && known->step == step)
            QuestUtility::UpdateCurrentQuests(reply.currentQuestDatas);
    };
    ClientAPI::ClientAPIManager::instance()->Request(api, take);
}

}
