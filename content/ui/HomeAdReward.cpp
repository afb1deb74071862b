#include "game/menus/home/HomeAdReward.h"
#include "content/ui/Widgets.h"
#include "game/menus/home/ADMovieReward.h"

using namespace solvane;

static const AuthoredTemplate homeAdReward("Home/AdReward", [](SceneObject& root) {
    ui::AddButtonGraphics(root, "", ui::ButtonKind::Main, {360, 80});
    auto& reward = root.Add<HomeAdReward>();
    // How many ads the server rewards each day.
    reward.max_ad_reward = 3;
    root.Add<ADMovieReward>();
    reward.count_text = root.GetInChildren<Label>(true);
    // HomeAdReward shows `count_text_base_obj`, a pulsing light, while the player can watch an ad.
    auto& light = ui::Fill(root, "Light", Faded(Color(1), 0.3f));
    light.radius = theme.radius;
    light.hittable = false;
    reward.count_text_base_obj = &light.object();
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = 2;
    sheet->wrap = Wrap::Loop;
    sheet->tracks = {{"Light", Animated::Alpha, {{0, 0}, {0.5f, 1}, {1, 0}, {2, 0}}}};
    reward.animation_player = &parts::AnimationPlayer(root, "Loop", sheet);
    parts::ButtonCursor(root.Add<CustomButton>(), theme.radius + 8);
});
