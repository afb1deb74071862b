/*
 * Uses the object's id to pick a row from a fixed table, and takes everything else from that row:
 * the tutorial to check, the prompt's icon and text, the balloon's message and the menu to open.
 * `InitializeObject` must have found a row before the player can enter, because the later methods
 * dereference `content`. The prompt and the speech balloon both lead to `Reaction`.
 */
#include "game/field/free/FieldContentObject.h"

#include "game/battle/flow/BattleManager.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/MenuEvent.h"
#include "game/field/scene/FieldMessage.h"
#include "game/field/scene/InteractionPrompt.h"
#include "game/ui/SuggestIcon.h"
#include "game/ui/TipsType.h"

namespace solvane {

static constexpr glm::vec3 over_head = {0, 2.3f, 0};

struct FieldContentObject::Content {
    TipsType introduction;
    const char *icon, *message_key;
    HudButtons::FieldActionType action;
    const char* event_name;
    MenuScene menu;
};

const FieldContentObject::Content* FieldContentObject::Find(int id) {
    using enum HudButtons::FieldActionType;
    // The position in this table is the object's id minus 1, so reordering the rows would make
    // existing objects open other modes.
    static constexpr Content contents[] = {
        {TipsType::TutorialArenaEnd, "UI/Suggest/ArenaIcon", "CONTENT_ARENA", ARENA, "to arena menu",
         MenuScene::Arena},
        {TipsType::TutorialDailyQuestEnd, "UI/Suggest/DailyQuestIcon", "CONTENT_DAILYQUEST", DAILY_QUEST,
         "to daily quest menu", MenuScene::DailyQuest},
        {TipsType::TutorialTeamConflictEnd, "UI/Suggest/TeamConflictIcon", "CONTENT_TEAMCONFLICT",
         TEAM_CONFLICT, "to team conflict menu", MenuScene::EventTeamConflict}};
    // Id 3 gives `contents[2]`, while 0 and 4 give null.
    return id >= 1 && id <= int(std::size(contents)) ? &contents[id - 1] : nullptr;
}

Task<> FieldContentObject::InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) {
    content = Find(in_parameter->id);
    // With an unknown id, the base class isn't initialized either.
    if (!content) co_return;
    if (GameDataAccessor::instance()->IsEndTutorial(content->introduction))
        co_await FieldObjectIcon::InitializeObject(std::move(in_parameter));
    else
        object().SetActive(false);
}

void FieldContentObject::OnPlayerEnter() {
    // The text key comes from the name of the action's enumerator, so renaming an enumerator
    // changes which text is looked up.
    prompt->Offer({.icon_addresable_name = content->icon,
                   .text_table_name = "FieldSystem",
                   .text_key = EnumName(content->action),
                   .offset = over_head,
                   .action = content->action,
                   .stays = true},
                  {this, &FieldContentObject::Reaction});
    // The prompt is usable at once; it doesn't wait for the balloon.
    Invite().Forget();
}

Task<> FieldContentObject::Invite() {
    const auto balloon = co_await ShowBalloon();
    if (!balloon) co_return;
    // Show the speech balloon below the object's icon, which is also at `over_head`.
    const auto& balloon_data = icon_data.Get();
    // Replaces the height of 2 that `ShowBalloon` requested.
    balloon_data->offset = over_head;
    balloon_data->ui_offset = {0, -80};
    balloon->SetMessage(FIELD_MESSAGE_TABLE, content->message_key);
    balloon->object().GetRequired<SuggestIcon>().AddClickEvent({this, &FieldContentObject::Reaction});
}

void FieldContentObject::Reaction() {
    // The player can still press the speech balloon while a battle begins, but no menu may open then.
    if (!EventManager::instance()->CheckEvent() && !BattleManager::IsAnyBattle())
        MenuEvent::Create(content->event_name, content->menu);
}

}
