/*
 * Shows the state of the current main quest and the quest places in the field as text over the
 * game. Switch() flips a flag in the shared debug parameters and creates the view if needed.
 * OnFrame() then follows that flag and rebuilds both texts in every frame while they are visible.
 */
#include "game/devtools/QuestDebugView.h"

#include "engine/scene/Template.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SceneManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/OfferingQuestEventObject.h"
#include "game/field/scene/QuestEventStarters.h"
#include "game/quest/QuestUtility.h"

namespace solvane {

static bool& IsWanted() { return GameDataAccessor::instance()->temp->debug_parameter.quest_debug_view; }

// Shows or hides the view. It is created on first use, in the managers' scene, which stays loaded when other
// scenes change.
void QuestDebugView::Switch() {
    IsWanted() = !IsWanted();
    // Instantiates the view only if none exists, so repeated switching does not stack up copies.
    if (FindAll<QuestDebugView>(true).empty())
        AuthoredTemplate::Find("DevTools/QuestDebugView")
            ->Instantiate(*SceneManager::instance()->object().scene());
}

static std::string CurrentMainQuest() {
    const auto data = GameDataAccessor::instance();
    const auto master = MasterDataAccessor::instance();
    const int id = data->game->quest_id;
    const auto& quests = data->system->current_quest;
    const auto quest = std::ranges::find(quests, id, &CurrentQuestParameter::questId);
    const std::string name = fmt::format("MainQuestID[{}] ", id);
    // Tells apart a known quest that has not been accepted and an id that is missing from the
    // master data.
    if (quest == quests.end())
        return name + (QuestUtility::IsExistQuest(id) ? "⇒ クエストを受注していない."
                                                      : "⇒ QuestMasterに登録されていないID.");
    if (const auto step = master->GetQuestStepMaster(id, quest->step))
        return name + fmt::format("Step[{}] Field[{}] Start[{}] prefub[{}]\ninfo[{}]", quest->step,
                                  step->fieldId, step->startId, step->addressableName,
                                  LocalizeManager::instance()->GetLocalizedString("QuestStepExplanation",
                                                                                  step->explanation));
    const auto story = master->GetMainQuestMaster(id);
    // Reached only when the step has no row. With maxStep 5, step 6 means that the quest is
    // finished, while a missing step 4 is reported as unregistered.
    if (story && story->maxStep < quest->step) return name + "をクリアしました.";
    return name + fmt::format("Step[{}] ⇒ QuestStepMasterに登録されていないStep.", quest->step);
}

// Names the kind of event that continues the quest at this place.
static const char* KindOf(const QuestEventObject& place) {
    if (dynamic_cast<const StartingQuestEventObject*>(&place)) return "StartingType";
    if (dynamic_cast<const ArbitraryOrderQuestEventObject*>(&place)) return "CollectType";
    // Any place that matches none of the three tested types is reported as CollisionType.
    return dynamic_cast<const OfferingQuestEventObject*>(&place) ? "TrrigerType" : "CollisionType";
}

void QuestDebugView::OnFrame() {
    const auto hud = PlayerUI::instance();
    const bool is_shown = IsWanted() && hud;
    // Hides the parents of the texts and not this view's own object, so that OnFrame() goes on
    // running and can show them again.
    for (const auto& text : {current_main_quest_text, map_quest_text})
        text->object().Parent()->SetActive(is_shown);
    // Without the field's PlayerUI there is no field id to print, so nothing below may run.
    if (!is_shown) return;
    current_main_quest_text->text = CurrentMainQuest();
    std::string places = fmt::format("現在のField[{}] MapQuestList↓", hud->GetFieldID());
    for (const auto& place : FindAll<QuestEventObject>())
        places +=
            fmt::format("\n Quest[{}] Step[{}] ⇒{}", place->quest_id, place->quest_step, KindOf(*place));
    map_quest_text->text = places;
}

}
