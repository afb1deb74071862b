/*
 * Adds up damage and time, and turns them into text lines for a debug panel. DPSCheckEvent just
 * sums, while DPSOneEnemyEvent follows one target: Start picks it, AddDamage and Proc update the
 * lines, and End files the result in the history. After that, hits and time are ignored until
 * Reset clears the target and Start picks another.
 */
#include "game/battle/rules/DPSEvent.h"

#include "engine/core/Time.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/master/CharacterRows.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/DisplayNames.h"

namespace solvane::Battle {

// Indices into `log`, so their order must match its four lines.
enum Line { Status, PerSecond, TotalDamage, MeasuredTime };

void DPSEventBase::Exit() {
    EventBase::Exit();
    panel.Hide();
}

void DPSEventBase::UpdateDPS() {
    dps = float(damage) / total_time;
    log[PerSecond] = fmt::format("DPS:{}", dps);
}

void DPSEventBase::Reset() {
    total_time = dps = 0;
    damage = 0;
}

void DPSCheckEvent::Init(std::shared_ptr<const EventData> in_event_data) {
    DPSEventBase::Init(std::move(in_event_data));
    panel.Show({});
}

MainStateEvent DPSCheckEvent::Proc() {
    total_time += Time::Delta();
    return MainStateEvent::None;
}

void DPSOneEnemyEvent::Begin(std::string status) {
    // Keeps all four entries, because the other methods write to them by index.
    log = {std::move(status), "", "", ""};
    total_time = 0;
}

void DPSOneEnemyEvent::Start(const Damaged& in_tartget) {
    if (target || !in_tartget) return;
    target = in_tartget;
    check_end = false;
    Begin("計測開始");
}

void DPSOneEnemyEvent::Reset() {
    DPSEventBase::Reset();
    target = nullptr;
    Begin("リセット");
}

MainStateEvent DPSOneEnemyEvent::Proc() {
    if (!target || check_end) return MainStateEvent::None;
    if (target->IsDead()) End();
    // Refreshes the value about once a second even when no hits arrive, since it falls as time
    // passes.
    if (auto_dps_update <= 0) {
        UpdateDPS();
        auto_dps_update = 1;
    } else {
        auto_dps_update -= Time::Delta();
    }
    total_time += Time::Delta();
    LogTotals();
    if (is_ui) panel.Show(log);
    return MainStateEvent::None;
}

void DPSOneEnemyEvent::AddDamage(const Damaged& in_battle_parameter, int in_damage) {
    if (check_end || in_battle_parameter != target) return;
    DPSEventBase::AddDamage(in_battle_parameter, in_damage);
    UpdateDPS();
}

void DPSOneEnemyEvent::LogTotals() {
    const int seconds = int(total_time);
    log[TotalDamage] = fmt::format("合計ダメージ:{}", damage);
    // Fractions and whole hours are dropped: 125.9 seconds and 3725 seconds both give 02:05.
    log[MeasuredTime] = fmt::format("計測時間:{:02}:{:02}", seconds / 60 % 60, seconds % 60);
}

void DPSOneEnemyEvent::End() {
    log[Status] = "計測終了";
    UpdateDPS();
    LogTotals();
    // Works on a copy, so the style name replaces the status line in the history but not in the
    // live log.
    std::vector<std::string> entry = log;
    const auto hud = PlayerUI::instance();
    const BattleParameter* player = hud ? hud->battle_parameter() : nullptr;
    entry[Status] = (history.empty() ? "" : "\n\r") + std::string("操作スタイル名:") +
                    (player ? SystemUtility::GetStyleCharacterName(player->style_master_data) : "");
    history.push_back(DebugPanel::Join(entry));
    check_end = true;
}

std::string DPSOneEnemyEvent::GetHistoryText() const {
    return "単体DPS計測\n\r" + DPSEventBase::GetHistoryText() + "\n\r";
}

}
