/*
 * Plays the animations of the chain display and fills in its contents. The hit number and the
 * boost store their new values first, and CallAction copies them into the images and labels when a
 * clip in the running sequence calls for it. The party buff has no such moment and changes its
 * contents before its animation starts.
 */
#include "game/battle/ui/ChainUI.h"

#include "game/battle/flow/BattleDataAssessor.h"
#include "game/core/SoundManager.h"

namespace solvane::Battle {

static Task<> PlayToEnd(Ref<SequencePlayer> player) {
    player->Play();
    // The sequence may be removed while it plays.
    co_await Until([player] { return !player || !player->IsPlaying(); });
}

static void ShowIcon(Image& icon, Sprite sprite) {
    icon.object().SetActive(bool(sprite));
    icon.sprite = std::move(sprite);
}

void ChainCue::OnBegin(const Ref<Object>&) {
    if (const auto sound = SoundManager::instance())
        sound->PlayCRI(cue_name, BattleDataAssessor::default_se_acb_file, false);
}

Task<> ChainNum::CountUp(int in_count) {
    next_count = in_count;
    // While a count is running, a new call only replaces `next_count`, which the running loop
    // reads.
    if (std::exchange(is_counting, true)) co_return;
    while (current_count != next_count) {
        co_await PlayToEnd(count_up_anim);
        // Takes over the newest number even if the sequence has no clip that does so, which lets
        // the loop end.
        CallAction();
    }
    is_counting = false;
}

void ChainNum::CallAction() {
    current_count = next_count;
    if (title) title->SetActive(true);
    int rest = current_count;
    // Fills the digits from the last to the first and hides leading zeros. With four images, 105
    // sets 5, 0 and 1, and the fourth is hidden because `rest` is 0 by then.
    for (size_t place = 0; place < num_list.size(); ++place, rest /= 10) {
        num_list[place]->sprite = num_sprite_list.at(size_t(rest % 10));
        num_list[place]->object().SetActive(place == 0 || rest > 0);
    }
}

void ChainBuffUI::Show(Sprite in_icon, const std::string& in_text) {
    ShowIcon(*icon, std::move(in_icon));
    text->text = effect_text->text = in_text;
    fade_out_anim->Stop();
    (std::exchange(has_appeared, true) ? anim : first_anim)->Play();
}

void ChainBuffUI::FadeOut() {
    // Already invisible, so there is nothing to fade.
    if (canvas_group->alpha <= 0) return;
    first_anim->Stop();
    anim->Stop();
    fade_out_anim->Play();
}

Task<> ChainBoostUI::Show(int in_count, Sprite in_icon, std::string in_text) {
    next_count = in_count;
    next_icon = std::move(in_icon);
    next_text = std::move(in_text);
    chain_boost_fade_out_anim->Stop();
    return PlayToEnd(chain_boost_anim);
}

void ChainBoostUI::CallAction() {
    count_text->text = std::to_string(next_count);
    ShowIcon(*icon, next_icon);
    buff_text->text = next_text;
}

void ChainBoostUI::FadeOut() { chain_boost_fade_out_anim->Play(); }

}
