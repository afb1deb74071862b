#include "game/battle/flow/BattleAnimation.h"
#include "game/battle/ui/OpeningMessageUI.h"
#include "tests/support/Gallery.h"

using namespace solvane;

static const Exhibit battleBanners("battle-banners", [](Gallery& gallery) {
    for (auto [key, name] : {std::pair("Battle/Move/MoveStart", "start"),
                             {"Battle/Move/MoveStartInOut", "free"},
                             {"Battle/Move/MoveLose", "lose"},
                             {"Battle/Move/MoveTimeUp", "time-up"},
                             {"Main/Result/BattleResultClear", "clear"}}) {
        auto& banner = gallery.AddWindow<BattleAnimation>(key);
        banner.Enter({});
        gallery.Take(name);
        SceneObject::Remove(&banner.object());
    }
    gallery.AddWindow<OpeningMessageUI>("Main/Battle/OpeningMessage")
        .Play("桜井 春香　攻撃力が15%アップ\n\r防御力が15%アップ\n\r必殺技ゲージの増加量が20%アップ")
        .Forget();
    gallery.Take("opening");
});
