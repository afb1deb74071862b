/*
 * Turns a script's id into the data and objects to play it. The id leads to a master row, whose
 * asset name leads to a list of block keys and then to the blocks, while its prefab name is the
 * preset's key. If someone other than the first hero leads the party in the field, copies of the
 * blocks are adapted to that leader before they are returned.
 */
#include "game/adventure/engine/AdventureScriptAssets.h"

#include "game/adventure/engine/AdventureBlocks.h"
#include "game/adventure/player/AdventureCharacters.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/StoryRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/platform/DisplayNames.h"

namespace solvane {

// The result is never an empty row, so callers can dereference it at once.
static MasterRow<AdventureScriptMasterData> Script(int script_id) {
    const auto row = MasterDataAccessor::instance()->GetAdventureScriptMaster(script_id);
    if (!row) throw Error("指定されたIDに紐づいたデータがありません[{}]", script_id);
    return row;
}

// The party's leader; empty outside the field.
static MasterRow<CharacterMasterData> Leader() {
    const auto data = GameDataAccessor::instance();
    const auto& party = data->game->party;
    // A negative index would become a huge size_t here, so the comparison with the party's size
    // rejects it too.
    const size_t leader = size_t(data->temp->player_controller_index);
    if (!PlayerCharacter() || leader >= party.size() || !party[leader]) return {};
    return party[leader]->character_master_data;
}

// Stories are written for the first hero. In the field, the party's leader speaks the first hero's lines,
// with the leader's own name and 2D portrait, but without a voice.
static constexpr int first_hero = 1;
static void SpeakAs(const CharacterMasterData& leader, AdventureScriptBlock& block) {
    if (block.messengerName.empty() ||
        block.voiceLipSyncInfos.lipSyncOliginalPresetCharacterID != AdventureCharacters::PLAYER_ID)
        return;
    block.messengerName = SystemUtility::GetCharacterName(leader.name);
    block.voiceInfos.clear();
    // Blocks without a portrait stay without one. A leader with the id 3 gets
    // "adventure/Leader_3".
    if (block.HasDrawnFace()) block.adv2dFacePrefab = fmt::format("adventure/Leader_{}", leader.character_id);
}

Task<std::vector<BlockPtr>> AdventureScriptAssets::LoadBlocks(int script_id) {
    const auto list =
        co_await LoadAsset<AdventureBlockDataList>(Script(script_id)->addressableName).WhenLoaded();
    std::vector<AssetHandle<AdventureBlockData>> loading;
    // Only the first entry of `datas` is read; if there is none, at() throws.
    for (const std::string& key : list->datas.at(0).blockData_AddlessablePath)
        loading.emplace_back(key);
    const auto leader = Leader();
    const bool is_other = leader && leader->character_id != first_hero;
    // Has to be loaded before the loop, where SpeakAs asks for the leader's name.
    if (is_other) co_await LocalizeManager::instance()->LoadStringTableAsync("CharacterName");
    std::vector<BlockPtr> blocks;
    // Copy each block before changing it, because a script may contain the same loaded block twice.
    for (const auto& handle : loading) {
        auto block = std::make_shared<AdventureScriptBlock>((co_await handle.WhenLoaded())->data);
        // `key` isn't among the block's FIELDS, so it is filled in from the handle.
        block->key = handle.Key();
        if (is_other) SpeakAs(*leader, *block);
        blocks.push_back(std::move(block));
    }
    co_return blocks;
}

std::string AdventureScriptAssets::PresetKey(int script_id) {
    return Script(script_id)->addressablePrefabName;
}

Task<Ref<SceneObject>> AdventureScriptAssets::LoadPreset(std::string key, Ref<SceneObject> parent) {
    const auto preset = co_await LoadAsset<Template>(key).WhenLoaded();
    // The parent may have been removed while the template was loading; nothing is created then.
    if (!parent) throw Cancelled();
    co_return &preset->Instantiate(*parent);
}

}
