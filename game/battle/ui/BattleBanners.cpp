#include "game/battle/ui/BattleBanners.h"

#include "engine/core/Time.h"

namespace solvane {

void BattleBanner::Play(std::string_view in_state_name, Callback<> in_end_action) {
    BattleAnimation::Enter(std::move(in_end_action));
    // The battle goes on also when the display is hidden meanwhile.
    simple_anim->Play(in_state_name, {this, &BattleBanner::Exit}, true);
}

void BattleBanner::Enter(Callback<> in_end_action) {
    PlaySE();
    Play("In", std::move(in_end_action));
}

void BattleResultClear::OnFrame() {
    const float scale = Time::Scale();
    simple_anim->SetSpeedCurrentState(scale != 0 ? 1 / scale : 0);
}

}
