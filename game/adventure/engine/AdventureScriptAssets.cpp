#include "game/adventure/engine/AdventureScriptAssets.h"

#include "game/adventure/engine/AdventureBlocks.h"
#include "game/data/master/StoryRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

static MasterRow<AdventureScriptMasterData> Script(int script_id) {
    const auto row = MasterDataAccessor::instance()->GetAdventureScriptMaster(script_id);
    if (!row) throw Error("指定されたIDに紐づいたデータがありません[{}]", script_id);
    return row;
}

Task<std::vector<BlockRef>> AdventureScriptAssets::LoadBlocks(int script_id) {
    const auto list = co_await LoadAsset<AdventureBlockDataList>(Script(script_id)->addressableName).Loaded();
    std::vector<AssetHandle<AdventureBlockData>> loading;
    for (const std::string& key : list->datas.at(0).blockData_AddlessablePath)
        loading.emplace_back(key);
    std::vector<BlockRef> blocks;
    // A copy of each, as a script may name a block twice.
    for (const auto& handle : loading) {
        auto block = std::make_shared<AdventureScriptBlock>((co_await handle.Loaded())->data);
        block->key = handle.Key();
        blocks.push_back(std::move(block));
    }
    co_return blocks;
}

Task<Ref<SceneObject>> AdventureScriptAssets::LoadPreset(int script_id, Ref<SceneObject> parent) {
    const std::string& key = Script(script_id)->addressablePrefabName;
    if (key.empty()) co_return nullptr;
    const auto preset = co_await LoadAsset<Template>(key).Loaded();
    if (!parent) throw Cancelled();
    co_return &preset->Instantiate(*parent);
}

}
