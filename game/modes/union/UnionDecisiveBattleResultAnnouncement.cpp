/*
 * Plays the result of a union contest as a sequence that the player taps through. Initialize fills
 * `slots_` with one entry per shown union, and FinishOpen starts Play once the window is open.
 * Play then waits on two kinds of state that other methods change: `growing_seconds_`, which
 * OnFrame advances and finally clears, and `is_tapped_`, which Tap sets. Each wait also ends if
 * the window is gone. Initialize has to run before the window finishes opening, because Play looks
 * up the winner in `slots_`.
 */
#include "game/modes/union/UnionDecisiveBattleResultAnnouncement.h"

#include "engine/core/Random.h"
#include "game/core/SoundManager.h"
#include "game/data/master/StruggleRows.h"
#include "game/input/ControllerData.h"
#include "game/input/TextControllerSetting.h"
#include "game/platform/DisplayNames.h"
#include "game/ui/ShowPicture.h"

#include <cmath>

namespace solvane {

static void Sound(const char* cue) { SoundManager::instance()->PlayCRI(cue, "Sound/result", false); }

// Play looks up the winning id and uses the result without a check, so the data passed to
// Initialize has to meet this condition.
bool UnionDecisiveBattleResultAnnouncement::CanShow(const UnionDecisiveBattleResultAnnouncementData& data) {
    return data._themeList.size() >= 2 &&
           std::ranges::count(data._themeList, data._winThemeId,
                              &UnionDecisiveBattleResultAnnouncementThemeData::_themeId) > 0;
}

void UnionDecisiveBattleResultAnnouncement::OnCreate() {
    _screenButton->AddClickEvent({this, &UnionDecisiveBattleResultAnnouncement::Tap});
}

void UnionDecisiveBattleResultAnnouncement::Initialize(
    const UnionDecisiveBattleResultAnnouncementData& data) {
    data_ = data;
    const auto& all = _fieldUnionTeamDataList;
    const bool has_two = data._themeList.size() == 2;
    // Two unions need one "VS", so the second is hidden and the first moves to x = 0, between the
    // outer places.
    _secondVSImage->SetActive(!has_two);
    if (has_two) Rect::Of(*_firstVSImage)->position.x = 0;
    all.at(1).force->SetActive(!has_two);
    all.at(1).card->SetActive(!has_two);
    // The total covers the whole theme list, so the shares stay correct even if there are more
    // unions than places.
    int64_t total = 0;
    for (const auto& theme : data._themeList)
        total += theme._score;
    for (size_t i = 0; i < std::min(data._themeList.size(), all.size()); ++i) {
        // With two unions, index 0 goes to place 0 and index 1 to place 2. The list therefore
        // needs three places even then, or `at` throws.
        const UnionTeamResultAnnouncementData& team = all.at(has_two ? 2 * i : i);
        const auto& theme = data._themeList[i];
        // If there are only two unions, show them closer together.
        if (has_two)
            for (const auto& part : {team.force, team.card})
                Rect::Of(*part)->position.x *= 0.6f;
        const bool is_ally = theme._themeId == data._allyThemeId;
        // The slot keeps a pointer into `_fieldUnionTeamDataList`, so that vector must not be
        // resized while the window is in use.
        slots_.push_back({&team, theme, UnionShare(theme._score, total, data._themeList.size())});
        team.sd.Show(theme._themeId);
        team.image.Show(theme._themeId);
        team._belongLabel->SetActive(is_ally);
        team._allyObject->SetActive(is_ally);
        team._winImage->SetActive(false);
        team._scoreLabel->text = UnionShareText(theme._score, total, data._themeList.size());
        const auto color = SystemUtility::GetUnionColorData(theme._themeId);
        ShowPicture({}, color ? color->unionBarGaugeAddressableName : "", team._gaugeImage).Forget();
    }
    _confetti->object().SetActive(false);
    _cards->SetActive(false);
    _screenButtonLabel->object().SetActive(false);
    // Starts with empty gauges and random numbers, so that no result is visible before the
    // animation.
    ShowForces(0);
}

void UnionDecisiveBattleResultAnnouncement::FinishOpen() {
    PopupTransition::FinishOpen();
    Play().Forget();
}

Task<> UnionDecisiveBattleResultAnnouncement::Play() {
    Sound("se_btl_banner_start");
    // Zero counts as running here, because the tests ask whether the optional holds a value and
    // not what the value is. OnFrame empties it after the last step, which ends the wait below.
    growing_seconds_ = 0.0f;
    co_await Until([window = Ref(this)] { return !window || !window->growing_seconds_; });
    const auto winner =
        std::ranges::find(slots_, data_._winThemeId, [](const Slot& slot) { return slot.data._themeId; });
    Sound("se_btl_banner_clear");
    _confetti->object().SetActive(true);
    _confetti->Play("Rain");
    const UnionTeamResultAnnouncementData& team = *winner->team;
    co_await team._teamSd->PlayToEnd("Win");
    team._teamSd->Play("Loop");
    co_await AwaitTap();
    _forces->SetActive(false);
    _cards->SetActive(true);
    team._winImage->SetActive(true);
    PlayJingle().Forget();
    co_await team._teamImage->PlayToEnd("Win");
    team._teamImage->Play("Loop");
    co_await AwaitTap();
    Close();
}

// Runs beside Play, which doesn't wait for it. The reference is taken before the first wait, so
// the code after loading can tell whether the window still exists.
Task<> UnionDecisiveBattleResultAnnouncement::PlayJingle() {
    const Ref<UnionDecisiveBattleResultAnnouncement> window = this;
    const auto sheet = co_await LoadAsset<CueSheet>("Sound/jingle_kousou").WhenLoaded();
    co_await sheet->Load();
    if (!window) co_return;
    SoundManager::instance()->StopBGM();
    jingle_.SetCue(sheet, "jingle_kousou");
    jingle_.Start();
    // A closing window counts as an ended jingle, so the event's music returns without waiting for
    // the rest of it. If the window is already destroyed, the music isn't started here.
    co_await Until([window] {
        using Status = SoundPlayer::Status;
        const Status now = !window || window->IsClosing() ? Status::Ended : window->jingle_.GetStatus();
        return now != Status::Preparing && now != Status::Playing;
    });
    if (window) SoundManager::instance()->PlayStreamCRI("sv_bgm_kousou", "Sound/bgm_kousou", true, true, 1);
}

Task<> UnionDecisiveBattleResultAnnouncement::AwaitTap() {
    // Forgets earlier taps. A tap while the gauges grow or a character cheers therefore doesn't
    // skip the next wait.
    is_tapped_ = false;
    _screenButtonLabel->object().SetActive(true);
    _animationPlayer->Play("Loop");
    co_await Until([window = Ref(this)] { return !window || window->is_tapped_; });
    // The wait also ends when the window is destroyed. Throwing here stops Play before it touches
    // the window's parts again.
    if (IsDestroyed()) throw Cancelled();
    _screenButtonLabel->object().SetActive(false);
}

void UnionDecisiveBattleResultAnnouncement::Tap() { is_tapped_ = true; }

// Shows the unions' shares of the points. While `done` goes from 0 to 1, the gauges grow and the numbers are
// random. At 1 the numbers are right.
void UnionDecisiveBattleResultAnnouncement::ShowForces(double done) {
    for (const Slot& slot : slots_) {
        slot.team->_gaugeImage->fillAmount = float(slot.percent * done / 100);
        // Halves round to the even number in the default rounding mode: 62.5 becomes 62 and 37.5
        // becomes 38. The gauge keeps the exact share.
        const int shown = done < 1 ? Random::Below(100) : int(std::nearbyint(slot.percent));
        slot.team->_forceScore->text = fmt::format("{}%", shown);
    }
}

void UnionDecisiveBattleResultAnnouncement::OnFrame() {
    if (growing_seconds_) {
        *growing_seconds_ += Time::Delta();
        // With a duration of 2 seconds, 0.5 seconds give 0.25. The cap at 1 guarantees a last call
        // with exactly 1, which shows the real numbers before the timer is cleared.
        const double done = std::min(*growing_seconds_ / _forceTime, 1.0f);
        ShowForces(done);
        if (done >= 1) growing_seconds_ = {};
    }
    PopupTransition::OnFrame();
}

void UnionDecisiveBattleResultAnnouncement::OnController() {
    _controllerData =
        ControllerData::New(KeyGuideType::UnionDecisiveBattleResultAnnouncement, "UnionResultAnnouncement");
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Decide, _screenButton);
    _controllerData->SetTextController(std::make_shared<TextControllerSetting>(
        SystemUtility::GetUnionSystemText("TAP_SCREEN"), "PRESS (<sprite=1>) BUTTON", _screenButtonLabel));
    _controllerData->SetFinished();
}

}
