#pragma once

#include "game/adventure/engine/AdventureScriptBlock.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Base of StoryParts that carry out one kind of record (a command of the story's script). `Execute` is called
// after the record's delay:
//
//     class AdventureFades final : public StoryPart, public RecordHandler<ScriptFadeInfo> {
//         void Execute(std::shared_ptr<const ScriptFadeInfo> fade) override;
template <class Record> struct RecordHandler {
    // The record stays valid as long as the pointer is kept.
    virtual void Execute(std::shared_ptr<const Record> record) = 0;
};

// Holds the script's remaining blocks. Once a block has begun, passes each of its records (commands) to the
// RecordHandlers after the record's delay.
class AdventureScriptBlockController final : public SingletonBehaviour<AdventureScriptBlockController> {
public:
    void ScriptBlockAdd(BlockPtr block);
    const std::deque<BlockPtr>& BlockList() const { return Blocks; }
    bool IsScriptEmpty() const { return Blocks.empty(); }
    bool IsLastBlockData() const { return Blocks.size() < 2; }
    // Removes and returns the next block.
    BlockPtr GetScriptBlock();
    // Skips to the last block: removes all blocks, and returns the last block. Applies the last fade of the
    // skipped blocks at once.
    BlockPtr GetLastScriptBlock();
    // Continues the script with `block`, which may have been played already.
    void GoTo(const AdventureScriptBlock& block);
    // Jumps to the block that follows `block`. Removes and returns that block, like GetScriptBlock. Returns
    // null if `block` is the script's last block.
    BlockPtr GetTimeLineTargetBlock(const AdventureScriptBlock& block);
    // Removes all blocks and all queued records.
    void Clear();

    // Queues the block's records. PlayableUpdate then carries out each record when its delay is over. Voices
    // are left out if `has_voices` is false.
    void CheckSetup(const BlockPtr& block, bool has_voices = true);
    // Queues only the records with a lasting effect: those of characters, objects, cameras and layers.
    void SetupLasting(const BlockPtr& block);
    // Whether any records (commands of the script) still wait for the end of their delay.
    bool IsExecute() const { return !orders.empty(); }
    // Called in every frame of the story. Passes each record whose delay is over to its RecordHandlers on
    // `player` and on the children of `player`. Records that are ready at the same time keep the order in
    // which they were added.
    void PlayableUpdate(const SceneObject& player, float in_delta_time);
    // Passes all queued records to their RecordHandlers without further delay. Drops voices, because the next
    // block would cut the voices off.
    void ExecuteAll(const SceneObject& player);

private:
    using Giver = void (*)(const SceneObject& player, const std::shared_ptr<const BlockInfo>& record);
    struct Order {
        std::shared_ptr<const BlockInfo> record;
        Giver give;
        // Seconds until the record is passed to its RecordHandlers.
        float delay;
    };
    template <class Record>
    static void Give(const SceneObject& player, const std::shared_ptr<const BlockInfo>& record) {
        for (const auto& part : player.GetAllInChildren<RecordHandler<Record>>(true))
            part->Execute(std::static_pointer_cast<const Record>(record));
    }
    template <class Record> void Add(const BlockPtr& block, const std::vector<Record>& records);
    void SortOrders() { std::ranges::stable_sort(orders, {}, &Order::delay); }

    std::deque<BlockPtr> Blocks;
    // All blocks of the script, including those already played.
    std::vector<BlockPtr> all_blocks;
    // Sorted by their delay.
    std::vector<Order> orders;
};

}
