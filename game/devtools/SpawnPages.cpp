/*
 * Builds debug pages that spawn free NPCs and talk groups at the player's position, and one that
 * logs the models in the open scenes. The spawn pages read master data and give each entry a
 * callback that holds its row. Choosing an entry starts SpawnNpc or SpawnTalk, which create the
 * field object, place it with PutHere and then load its model. These pages stay empty unless
 * IsInField finds the player UI and the object manager that spawning needs.
 */
#include "engine/scene/Scene.h"
#include "game/core/LocalizeManager.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/NpcRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/devtools/debug_menu/Page.h"
#include "game/devtools/DebugMenu.h"
#include "game/field/free/FreeNpcObject.h"
#include "game/field/free/FreeTalkObject.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/GameDefine.h"
#include "game/world/AvaterSetter.h"
#include "game/world/ModelGenerator.h"
#include "game/world/ObjectManager.h"

// The pages that spawn characters in the field, and log their models.
namespace solvane {
namespace {

using debug_menu::Group;
using debug_menu::PageBuilder;

// The id becomes part of the text key, so 12 looks up CHARACTERNAME_12.
std::string CharacterName(int id) {
    return LocalizeManager::instance()->GetLocalizedString("CharacterName",
                                                           fmt::format("CHARACTERNAME_{}", id));
}

// Returns the name of the character to whom the appearance `another_character_id` belongs. If the appearance
// belongs to no character, returns the appearance's id.
std::string LookName(int another_character_id) {
    const auto look = MasterDataAccessor::instance()->GetAnotherCharacterMaster(another_character_id);
    return look && look->character_id != 0 ? CharacterName(look->character_id)
                                           : std::to_string(another_character_id);
}

// Returns the ids of the appearances that the character's styles use.
std::set<int> LooksOf(int character_id) {
    // Goes from each style to its appearance and keeps those that belong to the character. The set
    // drops appearances shared by several styles, which would otherwise list the same NPC rows
    // more than once.
    const auto master = MasterDataAccessor::instance();
    std::set<int> looks;
    for (const auto& style : master->GetStyleMasterDataList()) {
        const auto look = master->GetAnotherCharacterMaster(style->another_character_id());
        if (look && look->character_id == character_id) looks.insert(look->another_character_id);
    }
    return looks;
}

std::string CostumeName(int id) {
    // Id 0 stands for the general costume, which has a fixed label instead of a localized name.
    if (id == 0) return "【汎用】";
    return LocalizeManager::instance()->GetLocalizedString("StyleName", fmt::format("STYLE_NAME_{}", id));
}

// Moves an object to the player's position.
void PutHere(FieldObject& object) {
    const Transform& player = PlayerUI::instance()->GetPlayerTransform()->transform;
    object.object().tag = GameDefine::FIELD_OBJECT_TAG;
    object.transform().SetPosition(player.Position());
    object.transform().SetRotation(player.Rotation());
}

Task<> SpawnNpc(MasterRow<FreeNpcSeamlessGroupMasterData> row) {
    const auto parameter =
        std::make_shared<const FieldObjectParameter>(FieldObjectType::FreeNPC, "", row->free_npc_message_id);
    const auto npc = co_await ObjectManager::instance()->CreateObjectFreeNpc<FreeNpcObject>(
        parameter, row->character_id, ObjectGroup::Neutral);
    // Placed before the model loads, so the NPC stands where the player was at its creation, even
    // if the player walks on during loading.
    PutHere(*npc);
    // The generator is only needed here, as the model isn't changed later.
    const auto generator = Make<ModelGenerator>(npc->object());
    const Ref<SceneObject> model = co_await generator->CreateStandingCharacter(
        row->character_id, row->dedicated_costume_id, row->idle_motion_addressable);
    // The load may yield no model, and the NPC may be removed while it runs, so both are checked
    // before the model is attached.
    if (!model || !npc) co_return;
    npc->SetModelObject(*model);
    npc->MotionDataCreate();
}

Task<> SpawnTalk(MasterRow<FreeTalkMasterData> row) {
    std::vector<int> ids = {row->character_id1, row->character_id2, row->character_id3};
    // Unused slots hold 0 and must not be spawned: 12, 0, 7 becomes 12, 7.
    std::erase(ids, 0);
    const auto group = co_await ObjectManager::instance()->CreateObjectFreeTalk<FreeTalkObject>(
        std::make_shared<const FieldObjectParameter>(FieldObjectType::FreeTalk, "", row->talk_message_id),
        ids, ObjectGroup::Neutral);
    PutHere(*group);
    co_await group->ModelLoad();
}

std::string Join(std::vector<std::string> names) {
    // Sorts its own copy, so the caller's order is untouched. An empty list gives an empty text.
    std::ranges::sort(names);
    std::string text;
    for (const std::string& name : names)
        text += (text.empty() ? "" : "\n") + name;
    return text;
}

void LogModel(const AvaterSetter& model) {
    log::Info("MotionBoneCheck.Model:{}========", model.object().name);
    if (const auto animator = model.object().Get<Animator>()) {
        const SceneObject* hips = animator->GetBone(HumanBone::Hips);
        log::Info("MotionBoneCheck.Bone:{}", hips ? hips->name : "");
        const auto& controller = animator->Controller();
        log::Info("MotionBoneCheck.Animator:{}", controller ? controller->name : "");
        std::vector<std::string> overrides;
        // An entry whose clip is null is logged under its key instead.
        for (const auto& [name, clip] : animator->Overrides())
            overrides.push_back(clip ? clip->name : name);
        // With no overrides, the animator's own clip names are logged instead.
        if (overrides.empty()) {
            log::Info("MotionBoneCheck.Clips\n{}", Join(animator->ClipNames()));
        } else {
            log::Info("MotionBoneCheck.Overrides.Count:{}", overrides.size());
            log::Info("MotionBoneCheck.Overrides.Clips\n{}", Join(overrides));
        }
    }
    log::Info("MotionBoneCheck.Model End=============");
}

void LogModels() {
    for (const auto& scene : engine::Scene::All()) {
        log::Info("MotionBoneCheck.SceneName:{}================", scene->name);
        for (const auto& root : scene->Roots())
            for (const auto& model : root->GetAllInChildren<AvaterSetter>(true))
                LogModel(*model);
        log::Info("MotionBoneCheck.Scene End===========================");
    }
}

}

bool DebugMenu::IsInField() { return PlayerUI::instance() && ObjectManager::instance(); }

DebugMenu::Page DebugMenu::AddFreeNpcSpawnDebugMenu(Menu& menu) {
    const Page page = std::make_shared<Group>("フリーNPC出現");
    if (!IsInField()) return page;
    const auto master = MasterDataAccessor::instance();
    for (const CharacterMasterData& character : master->GetCharacterMaster()) {
        const std::string name = CharacterName(character.character_id);
        const Page variants = std::make_shared<Group>(name);
        // Numbers the labels per costume across all appearances of the character: two rows with
        // costume 0 and one with costume 5 end in 1, 2 and 1. A costume's count starts at 0, hence
        // the increment before use.
        std::map<int, int> count;
        for (const int id : LooksOf(character.character_id))
            for (const auto& row : master->GetFreeNpcSeamlessGroupMasterDataWithCharaIdSortCostume(id)) {
                const int costume = row->dedicated_costume_id;
                const auto label = fmt::format("{}{} {}", CostumeName(costume), name, ++count[costume]);
                // The callback runs after these loops have ended, so it captures the row by value.
                PageBuilder(menu, *variants).Add(label, [row] { SpawnNpc(row).Forget(); }, false);
            }
        page->AddItem(variants);
    }
    return page;
}

DebugMenu::Page DebugMenu::AddFreeTalkSpawnDebugMenu(Menu& menu) {
    const Page page = std::make_shared<Group>("選択肢会話出現");
    if (!IsInField()) return page;
    for (const auto& row : MasterDataAccessor::instance()->GetFreeTalkMasters()) {
        // The row's ids are looked up as appearances, not as characters. The first slot is named
        // without a test for 0, the other two only if they are filled.
        std::string names = LookName(row->character_id1);
        for (const int id : {row->character_id2, row->character_id3})
            if (id != 0) names += " " + LookName(id);
        PageBuilder(menu, *page).Add(names, [row] { SpawnTalk(row).Forget(); }, false);
    }
    return page;
}

// Needs no field, since LogModels walks the open scenes, so the entry is added without asking
// IsInField.
DebugMenu::Page DebugMenu::AddMotionBoneCheck(Menu& menu) {
    const Page page = std::make_shared<Group>("モーション&ボーンチェック");
    PageBuilder(menu, *page).Add("ログを出す", &LogModels);
    return page;
}

}
