#include "game/adventure/engine/AdventureScriptBlockController.h"

#include "engine/core/CatchAndLog.h"
#include "game/core/UIManager.h"

namespace solvane {

void AdventureScriptBlockController::ScriptBlockAdd(BlockPtr block) {
    all_blocks.push_back(block);
    Blocks.push_back(std::move(block));
}

BlockPtr AdventureScriptBlockController::GetScriptBlock() {
    if (Blocks.empty()) throw Error("the story has no block left");
    BlockPtr first = std::move(Blocks.front());
    Blocks.pop_front();
    return first;
}

static const ScriptFadeInfo* LastFade(const std::deque<BlockPtr>& blocks) {
    const ScriptFadeInfo* last = nullptr;
    for (const BlockPtr& block : blocks)
        for (const ScriptFadeInfo& fade : block->fadeInfos)
            if (fade.executeType != ScriptFadeInfo::FADE_TYPE::NONE) last = &fade;
    return last;
}

BlockPtr AdventureScriptBlockController::GetLastScriptBlock() {
    if (Blocks.empty()) throw Error("the story has no block left");
    BlockPtr last = std::move(Blocks.back());
    Blocks.pop_back();
    if (const ScriptFadeInfo* fade = LastFade(Blocks)) {
        const auto ui = UIManager::instance();
        if (fade->executeType == ScriptFadeInfo::FADE_TYPE::OUT)
            ui->FadeOut(fade->color, 0);
        else
            ui->FadeIn(fade->color, 0);
    }
    Blocks.clear();
    return last;
}

void AdventureScriptBlockController::GoTo(const AdventureScriptBlock& block) {
    const auto is_same = [&](const BlockPtr& other) {
        return other->AddressableKey_Timeline.key == block.AddressableKey_Timeline.key &&
               other->messegeText == block.messegeText && other->messengerName == block.messengerName;
    };
    Blocks.assign(std::ranges::find_if(all_blocks, is_same), all_blocks.end());
}

BlockPtr AdventureScriptBlockController::GetTimeLineTargetBlock(const AdventureScriptBlock& block) {
    GoTo(block);
    if (!Blocks.empty()) Blocks.pop_front();
    return Blocks.empty() ? nullptr : GetScriptBlock();
}

void AdventureScriptBlockController::Clear() {
    Blocks.clear();
    all_blocks.clear();
    orders.clear();
}

// Records

template <class Record>
void AdventureScriptBlockController::Add(const BlockPtr& block, const std::vector<Record>& records) {
    for (const Record& record : records)
        orders.push_back({{block, &record}, &Give<Record>, std::max(record.delayTime, 0.0f)});
}

void AdventureScriptBlockController::CheckSetup(const BlockPtr& block, bool has_voices) {
    Add(block, block->soundEffectInfos);
    Add(block, block->backGroundMusicInfos);
    Add(block, block->characterModelInfos);
    Add(block, block->fadeInfos);
    Add(block, block->stillInfos);
    Add(block, block->movieInfos);
    Add(block, block->bgImageInfos);
    Add(block, block->autoNextDataList);
    Add(block, block->cameraInfos);
    Add(block, block->objectModelInfos);
    Add(block, block->renderInfos);
    if (has_voices) Add(block, block->voiceInfos);
    SortOrders();
}

void AdventureScriptBlockController::SetupLasting(const BlockPtr& block) {
    Add(block, block->characterModelInfos);
    Add(block, block->cameraInfos);
    Add(block, block->objectModelInfos);
    Add(block, block->renderInfos);
    SortOrders();
}

void AdventureScriptBlockController::PlayableUpdate(const SceneObject& player, float in_delta_time) {
    for (Order& order : orders)
        order.delay -= in_delta_time;
    // Take one record at a time, as each may end the script and clear this list.
    while (!orders.empty() && orders.front().delay <= 0) {
        const Order order = orders.front();
        orders.erase(orders.begin());
        CatchAndLog(*this, [&] { order.give(player, order.record); });
    }
}

void AdventureScriptBlockController::ExecuteAll(const SceneObject& player) {
    std::erase_if(orders, [](const Order& order) { return order.give == &Give<ScriptVoiceInfo>; });
    PlayableUpdate(player, std::numeric_limits<float>::infinity());
}

}
