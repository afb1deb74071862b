#include "game/field/scene/MapJumpObjects.h"

#include "engine/core/Ranges.h"
#include "engine/physics/Physics.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/data/master/FieldRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/MapjumpEvent.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/InteractionPrompt.h"
#include "game/platform/GameDefine.h"
#include "game/ui/SuggestIcon.h"

namespace solvane {

static EventData JumpTo(int field_id, int start_index) {
    EventData jump("map jump");
    jump.field_id = field_id;
    jump.start_index = start_index;
    return jump;
}

// Exits at the edge of a field

// Whether the player can go to this field. For 0, whether there is any field to choose on the map.
static bool IsOpen(int field_id) {
    // EventManager no longer exists if the game returns to the title screen while the field loads.
    if (!EventManager::instance()) return false;
    const auto& open = EventManager::instance()->map_2d_master_data_list;
    const auto field = [](const auto& map) { return map->fieldId; };
    if (field_id == 0 ? !open.empty() : Contains(open, field_id, field)) return true;
    log::Info("FieldID[{}]にはまだ移動出来ないのでマップジャンプポイントを消す.", field_id);
    return false;
}

void MapJumpEventObject::OnCreate() {
    const auto events = EventManager::instance();
    if (!IsOpen(next_field_id)) return object().SetActive(false);
    events->mapjump_marker_position_list.push_back(transform().Position());
    ShowIcon().Forget();
}

Task<> MapJumpEventObject::ShowIcon() {
    const auto made = co_await icon_data.Await(PlayerUI::instance()->world_space_ui->CreateFollwingSuggestUI(
        MAP_CHANGE_ICON_ADDRESSABLE, &object(), {0, 2, 0}));
    const auto icon = made ? made->created_object->Get<MapChangeIcon>() : nullptr;
    if (!icon) co_return;
    const auto field = MasterDataAccessor::instance()->GetFieldMaster(next_field_id);
    const std::string text =
        field ? co_await LocalizeManager::instance()->AsyncWaitGetLocalizedString("FieldName", field->name)
              : "2Dマップへ";
    icon->SetText(text);
    map_change_icon = icon;
}

void MapJumpEventObject::OnFrame() {
    // Don't leave the field during a battle, a menu or a story. If the player still stands at this exit
    // afterwards, leave the field then.
    const bool is_busy = BattleManager::IsAnyBattle() || EventManager::instance()->CheckEvent();
    if (is_player_here && !is_current_move && !is_busy) return Leave();
    const SceneObject* player = PlayerUI::instance()->GetPlayerTransform();
    if (!player || !map_change_icon) return;
    const glm::vec3 way = player->transform.Position() - transform().Position();
    const glm::vec3 half = object().GetRequired<BoxCollider>().size / 2.0f;
    const bool is_near = glm::dot(way, way) - glm::dot(half, half) <= ICON_ACTIVE_RANGE;
    if (std::exchange(is_shown, is_near) == is_near) return;
    is_near ? map_change_icon->Open() : map_change_icon->Close();
}

void MapJumpEventObject::OnTriggerEnter(Collider& other) {
    log::Info("in_collider:{} this:{}", other.object().name, object().name);
    if (other.object().tag == GameDefine::PLAYER_TAG) is_player_here = true;
}

void MapJumpEventObject::OnTriggerExit(Collider& other) {
    if (other.object().tag != GameDefine::PLAYER_TAG) return;
    is_player_here = false;
    // An exit without a next field opens the map. The player may have closed the map without choosing a
    // field, so the exit must work again.
    if (next_field_id == 0) is_current_move = false;
}

void MapJumpEventObject::Leave() {
    is_current_move = true;
    SoundManager::instance()->PlayCRI("se_sys_menu_jump", "Sound/map", false);
    const auto events = EventManager::instance();
    if (next_field_id == 0) return void(events->CreateEvent<Mapjump2DEvent>(EventData("2d map jump")));
    EventData jump = JumpTo(next_field_id, next_start_index);
    jump.map_in_parameter = map_in_parameter;
    events->CreateEvent<MapjumpEvent>(std::move(jump));
    if (const auto player = PlayerUI::instance()->GetPlayerController())
        player->MapChangeMove(map_out_goal_pos);
}

// Exits that the player takes by pressing a button

void MapJumpPointObject::OnCreate() {
    prompt = &object().GetOrAdd<InteractionPrompt>();
    if (!IsOpen(next_field_id)) object().SetActive(false);
}

void MapJumpPointObject::OnTriggerEnter(Collider& other) {
    if (other.object().tag == GameDefine::PLAYER_TAG)
        prompt->Offer(
            {.icon_addresable_name = icon_addresable_name, .offset = {0, 2, 0}, .prefers_move = true},
            {this, &MapJumpPointObject::Reaction});
}

void MapJumpPointObject::OnTriggerExit(Collider& other) {
    if (other.object().tag == GameDefine::PLAYER_TAG) prompt->Withdraw();
}

void MapJumpPointObject::Reaction() {
    EventManager::instance()->CreateEvent<MapjumpEvent>(JumpTo(next_field_id, next_start_index));
}

void NPCMapJumpPointObject::OnTriggerEnter(Collider& other) {
    if (other.object().tag == GameDefine::QUESTNPC_TAG)
        EventManager::instance()->CreateEvent<MapjumpEvent>(JumpTo(next_field_id, next_start_index));
}

}
