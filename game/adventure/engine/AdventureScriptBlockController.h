#pragma once

#include "game/adventure/engine/AdventureScriptBlock.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Carries out the records of a kind. What does so stands below the story's player and hears of each when its
// time has come:
//
//     class AdventureFades final : public StoryPart, public Carries<ScriptFadeInfo> {
//         void Execute(std::shared_ptr<const ScriptFadeInfo> fade) override;
template <class Record> struct Carries {
    // The record stays as long as somebody keeps it.
    virtual void Execute(std::shared_ptr<const Record> record) = 0;
};

// The blocks that a script has still to play, and the records of those that have begun, each of which waits
// for its time.
class AdventureScriptBlockController final : public SingletonBehaviour<AdventureScriptBlockController> {
public:
    void ScriptBlockAdd(BlockRef block);
    const std::deque<BlockRef>& BlockList() const { return Blocks; }
    bool IsScriptEmpty() const { return Blocks.empty(); }
    bool IsLastBlockData() const { return Blocks.size() < 2; }
    // The next one.
    BlockRef GetScriptBlock();
    // The last one. The screen is then as the blocks between would have left it: dark or not.
    BlockRef GetLastScriptBlock();
    // It comes next, wherever the story is now.
    void GoTo(const AdventureScriptBlock& block);
    // The one behind it; none behind the last.
    BlockRef GetTimeLineTargetBlock(const AdventureScriptBlock& block);
    // Another script follows: nothing is left of this one.
    void Clear();

    // Its records wait from now on. Without voices these are left out.
    void CheckSetup(const BlockRef& block, bool has_voices = true);
    // Only those of what lasts: who and what stands where, and from where it is seen.
    void SetupLasting(const BlockRef& block);
    // Whether records still wait.
    bool IsExecute() const { return !orders.empty(); }
    // A frame of the story. Whoever below the player carries out a kind gets those whose time has come; what
    // nobody carries out is dropped. Those of the same time come in the order of `CheckSetup`.
    void PlayableUpdate(const SceneObject& player, float in_delta_time);
    // All at once, but for voices, which nobody would hear.
    void ExecuteAll(const SceneObject& player);

private:
    using Giver = void (*)(const SceneObject& player, const std::shared_ptr<const BlockInfo>& record);
    struct Order {
        std::shared_ptr<const BlockInfo> record;
        Giver give;
        // In seconds from now.
        float delay;
    };
    template <class Record>
    static void Give(const SceneObject& player, const std::shared_ptr<const BlockInfo>& record) {
        for (const auto& part : player.GetAllInChildren<Carries<Record>>(true))
            part->Execute(std::static_pointer_cast<const Record>(record));
    }
    template <class Record> void Add(const BlockRef& block, const std::vector<Record>& records);
    void SortOrders() { std::ranges::stable_sort(orders, {}, &Order::delay); }

    std::deque<BlockRef> Blocks;
    // Of the script, also those that were played.
    std::vector<BlockRef> all_blocks;
    // By their time.
    std::vector<Order> orders;
};

}
