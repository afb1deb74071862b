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
    // Handlers may keep `record` after the call.
    virtual void Execute(std::shared_ptr<const Record> record) = 0;
};

// Holds the script's remaining blocks. Once a block has begun, passes each of its records (commands) to the
// RecordHandlers after the record's delay.
class AdventureScriptBlockController final : public SingletonBehaviour<AdventureScriptBlockController> {
public:
    void ScriptBlockAdd(BlockPtr block);
    const std::deque<BlockPtr>& BlockList() const { return Blocks; }
    bool IsScriptEmpty() const { return Blocks.empty(); }
    // Whether the next block is the script's last block, or no block is left.
    bool IsLastBlockData() const { return Blocks.size() < 2; }
    // Removes and returns the next block.
    BlockPtr GetScriptBlock();
    // Skips to the last block: removes all blocks, and returns the last block. Applies the last fade of the
    // skipped blocks at once.
    BlockPtr GetLastScriptBlock();
    // Makes `block` the next block of the script, even if `block` has been played already.
    void GoTo(const AdventureScriptBlock& block);
    // Returns the block that follows `block` in the script, and continues the script from there. Returns null
    // if `block` is the script's last block.
    BlockPtr GetTimeLineTargetBlock(const AdventureScriptBlock& block);
    // Removes all blocks and all queued records.
    void Clear();

    // Queues the block's records (commands). PlayableUpdate carries out each record when the record's delay
    // is over. Voices are left out if `has_voices` is false.
    void CheckSetup(const BlockPtr& block, bool has_voices = true);
    // Queues only the block's records (commands) with a lasting effect: those for characters, objects,
    // cameras and layers.
    void SetupLasting(const BlockPtr& block);
    // Whether any queued records (commands) still wait for the end of their delay.
    bool IsExecute() const { return !orders.empty(); }
    // Call this in every frame of the story. When the delay of a record (command) is over, PlayableUpdate
    // passes the record to the RecordHandlers on `player` and on the children of `player`.
    void PlayableUpdate(const SceneObject& player, float in_delta_time);
    // Passes all queued records to their RecordHandlers without further delay. Drops voices, because
    // `StoryPart::Finish`, which is called next, would stop the voices at once.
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
    // Sorted by delay. Records with the same delay keep the order in which they were added.
    std::vector<Order> orders;
};

}
