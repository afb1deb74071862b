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
    // The player's own.
    int _allyThemeId = 0;
    int _winThemeId = 0;
    std::vector<UnionDecisiveBattleResultAnnouncementThemeData> _themeList;
};

// One of the unions that met: first how strong it was, then its card.
struct UnionTeamResultAnnouncementData {
    Ref<SceneObject> force, card;
    UnionLook sd, image;
    Ref<Image> _gaugeImage;
    Ref<Label> _forceScore, _scoreLabel;
    // On the player's own.
    Ref<SceneObject> _belongLabel, _allyObject;
    // Of who won.
    Ref<UISimpleAnimationPlayer> _teamSd, _teamImage;
    Ref<SceneObject> _winImage;
};

// Tells how a contest has ended: the unions' shares are counted, the winner is glad, and after a tap there
// are their cards.
class UnionDecisiveBattleResultAnnouncement final : public PopupTransition {
public:
    static constexpr const char* address = "Event/UnionDecisiveBattle/UnionDecisiveBattleResultAnnouncement2";

    // Left, in the middle and right. Of two unions, none stands in the middle.
    std::vector<UnionTeamResultAnnouncementData> _fieldUnionTeamDataList;
    Ref<SceneObject> _firstVSImage, _secondVSImage, _forces, _cards;
    Ref<UISimpleAnimationPlayer> _confetti;
    Ref<CustomButton> _screenButton;
    Ref<Label> _screenButtonLabel;
    // Seconds of the counting.
    float _forceTime = 2;

    // Two or three unions, the winner among them.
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
    // The event's music makes room for it.
    Task<> PlayJingle();
    Task<> AwaitTap();
    void Tap();
    void ShowForces(double done);

    UnionDecisiveBattleResultAnnouncementData data_;
    std::vector<Slot> slots_;
    SoundPlayer jingle_;
    bool is_tapped_ = false;
    // Of the counting; none before it and afterwards.
    std::optional<float> shuffling_;
};

}
