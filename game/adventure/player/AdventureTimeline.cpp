/*
 * Creates a block's sequence, binds its tracks to characters and preset items, and advances it by
 * hand. Begin finishes and removes the old sequence before it makes the new one, unless the old
 * one continues. PlayableUpdate first evaluates the sequence and then lets ShowMotions pose the
 * characters at the sequence's new time, using the list that FindMotions collected.
 */
#include "game/adventure/player/AdventureTimeline.h"

#include "engine/animation/Animator.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventureResourceManager.h"
#include "game/adventure/player/AdventureCharacters.h"
#include "game/adventure/tracks/SoundClips.h"

namespace solvane {

void AdventureTimeline::Begin(const AdventureScriptBlock& block) {
    // The exchange reads the flag that the previous block left and stores this block's flag for
    // the next one. With the flags true, false, false, block 1 creates its sequence, block 2 keeps
    // it and ignores its own key, and block 3 creates a new one.
    if (!std::exchange(continues, block.AddressableKey_Timeline.NextBlockContinue))
        TimeLineAssetCreate(block.AddressableKey_Timeline);
}

void AdventureTimeline::TimeLineAssetCreate(const ScriptTimeline& timeline) {
    // This has to come before Remove, which clears the motions and the player that are needed to
    // bring the characters to their final poses.
    FinishSequence();
    Remove();
    const auto made = AdventureResourceManager::instance()->TimelineRessource(timeline.key);
    if (!made) return;
    timelinePlayer = &made->Instantiate(object()).GetRequired<SequencePlayer>();
    timelinePlayer->manual = true;
    BindTracks(*timelinePlayer, timeline.bindPresetCharacterID);
    // Needs the targets that BindTracks has just set, because it keeps only tracks whose target
    // has an Animator.
    FindMotions(*timelinePlayer);
    timelinePlayer->Play();
}

void AdventureTimeline::FinishSequence() {
    if (!timelinePlayer) return;
    // At infinite time, each remaining clip counts as over. If the sequence is still playing, it
    // is being cut short, so the motions jump to their ends. If it has already played out, motions
    // that were shown resume their playback instead.
    ShowMotions(std::numeric_limits<float>::infinity(), timelinePlayer->IsPlaying());
    timelinePlayer->Finish();
}

void AdventureTimeline::FindMotions(const SequencePlayer& sequence) {
    for (const auto& track : sequence.Tracks()) {
        const auto body = track->target.As<SceneObject>();
        if (!body || !body->GetInChildren<Animator>(true)) continue;
        for (const auto& clip : track->Clips())
            if (auto* motion = dynamic_cast<MotionClip*>(clip.Get())) motions.push_back({body, motion, {}});
    }
}

void AdventureTimeline::ShowMotions(float time, bool is_finished) {
    for (CharacterMotionClip& entry : motions) {
        const MotionClip& clip = *entry.clip;
        if (entry.is_over || !entry.body || time < clip.start) continue;
        // A clip from second 2 to second 5 shows its motion at 1.5 when the time is 3.5. The first
        // call at 5 or later ends it, and `is_over` makes later calls skip it. A short clip can
        // begin and end between two calls without being shown, and then gets its end pose through
        // ShowEnd.
        entry.is_over = time >= clip.EndTime();
        if (!entry.is_over)
            entry.motion.Show(*entry.body, clip.motion, time - clip.start);
        else if (is_finished || !entry.motion.IsShown())
            entry.motion.ShowEnd(*entry.body, clip.motion);
        else
            entry.motion.ResumePlayback();
    }
}

// Hands out the numbers in the order of the tracks. Sound tracks take none, but a track without
// `items` uses one up. With the numbers 4, 7, 2 and the tracks sound, character, no items,
// character, the characters get 4 and 2. Tracks left over when the numbers run out keep their
// targets.
void AdventureTimeline::BindTracks(SequencePlayer& sequence, const std::vector<int>& numbers) const {
    const auto preset = AdventureManager::instance()->CurrentPresetItemGroup();
    auto number = numbers.begin();
    for (const auto& track : sequence.Tracks()) {
        if (dynamic_cast<const AdvSoundTrack*>(track.Get())) continue;
        if (number == numbers.end()) return;
        // Tracks of other classes than AdvTrack come from the engine, and always control characters.
        const auto* own = dynamic_cast<const AdvTrack*>(track.Get());
        const auto items = own ? own->items : &AdventurePresetItemGroup::charaItemGroup;
        const int id = *number++;
        if (!items) continue;
        const bool is_character = items == &AdventurePresetItemGroup::charaItemGroup;
        // For a character track, a body found under this ID takes precedence. Otherwise the same
        // number is an index into the preset's list.
        if (const auto somebody = object().GetRequired<AdventureCharacters>().BindFieldBody(id);
            somebody && is_character) {
            track->target = somebody;
            continue;
        }
        if (!preset)
            log::Error("ADVタイムライン操作に必要なプリセットアイテムが読み込まれていません");
        else if (id < 0 || id >= int(((*preset).*items).size()))
            log::Error("キャラバインド失敗：プリセットのキャラクターリストより大きい数値が指定されています。"
                       "ブロックデータのBind Preset Character IDを確認してください。");
        else
            track->target = ((*preset).*items)[size_t(id)];
    }
}

void AdventureTimeline::PlayableUpdate(float in_delta_time) {
    if (!timelinePlayer) return;
    timelinePlayer->Evaluate(in_delta_time);
    ShowMotions(timelinePlayer->Elapsed(), false);
}

void AdventureTimeline::EndScript() {
    // Otherwise the first block of the next script would take over this flag and not create its
    // own sequence.
    continues = false;
    Remove();
}

void AdventureTimeline::Remove() {
    motions.clear();
    if (!timelinePlayer) return;
    timelinePlayer->Stop();
    SceneObject::Remove(&timelinePlayer->object());
    timelinePlayer = nullptr;
}

}
