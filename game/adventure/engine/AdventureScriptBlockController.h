#pragma once

#include "game/adventure/engine/AdventureScriptBlock.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Base of StoryParts that carry out one kind of record. `Execute` is called after the record's delay:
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
    // Returns the last block, and removes all blocks. The last fade of the skipped blocks is applied at once.
    BlockPtr GetLastScriptBlock();
    // Makes this block the next one. It may have been played already.
    void GoTo(const AdventureScriptBlock& block);
    // Returns the block that follows `block`, or null if `block` is the last. The next GetScriptBlock returns
    // the block after the returned one.
    BlockPtr GetTimeLineTargetBlock(const AdventureScriptBlock& block);
    // Removes all blocks and waiting records.
    void Clear();

    // Adds the block's records to the waiting records. Voices are left out if `has_voices` is false.
    void CheckSetup(const BlockPtr& block, bool has_voices = true);
    // Adds only the records with a lasting effect: those of characters, objects, cameras and layers.
    void SetupLasting(const BlockPtr& block);
    // Whether there are waiting records.
    bool IsExecute() const { return !orders.empty(); }
    // Called in every frame of the story. Passes each record whose delay is over to its RecordHandlers on
    // `player` and on the children of `player`. Records that are ready at the same time keep the order in
    // which they were added.
    void PlayableUpdate(const SceneObject& player, float in_delta_time);
    // Passes all waiting records to their RecordHandlers without further delay. Drops voices, as the next
    // block would cut them off.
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
