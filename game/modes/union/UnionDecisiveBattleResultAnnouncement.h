#pragma once

#include "engine/audio/SoundPlayer.h"
#include "game/modes/union/UnionThemes.h"
#include "game/ui/UISimpleAnimationPlayer.h"
#include "game/ui/WindowBase.h"

namespace solvane {

struct UnionDecisiveBattleResultAnnouncementThemeData {
    int _themeId = 0;
    int64_t _score = 0;
};

struct UnionDecisiveBattleResultAnnouncementData {
    // The player's union. Each union has a theme, whose id stands for the union.
    int _allyThemeId = 0;
    int _winThemeId = 0;
    std::vector<UnionDecisiveBattleResultAnnouncementThemeData> _themeList;
};

// The parts that show one union. `force` appears first, with the union's share of the points, and `card`
// appears after it.
struct UnionTeamResultAnnouncementData {
    Ref<SceneObject> force, card;
    UnionLook sd, image;
    Ref<Image> _gaugeImage;
    Ref<Label> _forceScore, _scoreLabel;
    // Only visible if the shown union is the player's own.
    Ref<SceneObject> _belongLabel, _allyObject;
    // Only used for the winner.
    Ref<UISimpleAnimationPlayer> _teamSd, _teamImage;
    Ref<SceneObject> _winImage;
};

// Announces the result of a contest. Gauges grow to the unions' shares of the points, the winner's character
// cheers, and after a tap the unions' cards appear.
class UnionDecisiveBattleResultAnnouncement final : public PopupTransition {
public:
    static constexpr const char* address = "Event/UnionDecisiveBattle/UnionDecisiveBattleResultAnnouncement2";

    // Left, middle and right. With two unions, the middle stays empty.
    std::vector<UnionTeamResultAnnouncementData> _fieldUnionTeamDataList;
    Ref<SceneObject> _firstVSImage, _secondVSImage, _forces, _cards;
    Ref<UISimpleAnimationPlayer> _confetti;
    Ref<CustomButton> _screenButton;
    Ref<Label> _screenButtonLabel;
    // Duration of the animation that counts up each union's share of the points, in seconds.
    float _forceTime = 2;

    // False if there are fewer than two unions, or the winner isn't among them.
    static bool CanShow(const UnionDecisiveBattleResultAnnouncementData& data);
    void Initialize(const UnionDecisiveBattleResultAnnouncementData& data);

protected:
    void OnCreate() override;
    void FinishOpen() override;
    void OnFrame() override;
    void OnController() override;
    void OnBackKey() override { Tap(); }

private:
    struct Slot {
        const UnionTeamResultAnnouncementData* team;
        UnionDecisiveBattleResultAnnouncementThemeData data;
        double percent = 0;
    };
    Task<> Play();
    // Plays a jingle, and then the event's music again.
    Task<> PlayJingle();
    Task<> AwaitTap();
    void Tap();
    void ShowForces(double done);

    UnionDecisiveBattleResultAnnouncementData data_;
    std::vector<Slot> slots_;
    SoundPlayer jingle_;
    bool is_tapped_ = false;
    // Seconds since the start of the animation in which the gauges grow and show random numbers. Empty while
    // this animation isn't running.
    std::optional<float> growing_seconds_;
};

}
