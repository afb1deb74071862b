/*
 * Turns numbers into rows of digit pictures, and reveals texts over time. EventPointUI keeps the
 * total and passes it to EnemyEventPointUI, which splits it into digits. TextAppearFade works
 * separately: SetText starts the reveal, and OnFrame advances it by the clock until the whole text
 * is visible.
 */
#include "game/ui/Digits.h"

#include "engine/core/Time.h"

namespace solvane {

void EnemyEventPointUI::OnCreate() {
    for (auto& digit : num_ui_list)
        digit->object().SetActive(false);
}

void EnemyEventPointUI::OnStart() {
    if (start_animation) animation_player->Play("In");
}

void EnemyEventPointUI::SetEventPoint(int event_point) {
    // Negative points count as 0. The string is read from its end: 120 puts 0, 2 and 1 into the
    // first three entries and hides the rest.
    std::string digits = std::to_string(std::max(event_point, 0));
    for (size_t i = 0; i < num_ui_list.size(); ++i) {
        num_ui_list[i]->object().SetActive(i < digits.size());
        if (i < digits.size()) num_ui_list[i]->SetNum(digits[digits.size() - 1 - i] - '0');
    }
}

void EventPointUI::SetEventPoint(int event_point) {
    this->event_point = event_point;
    enemy_event_point_ui->SetEventPoint(event_point);
}

void RecoveryTimerUI::SetAdditionalTimerCount(float seconds) {
    additional_timer_count = seconds;
    // Drops the fraction and the sign: -75.5 becomes 75, then "0115", and the label reads
    // "-01:15". Minutes start again at 0 after 59.
    int whole = std::abs(int(seconds));
    std::string time = fmt::format("{:02}{:02}", whole / 60 % 60, whole % 60);
    additional_timer_text->text =
        fmt::format("{}{}:{}", seconds < 0 ? "-" : "", time.substr(0, 2), time.substr(2));
    symbol_image->sprite = symbol_sprite_list.at(seconds < 0 ? 1 : 0);
    for (size_t i = 0; i < num_ui_list.size() && i < time.size(); ++i)
        num_ui_list[i]->SetNum(time[i] - '0');
}

void RecoveryTimerUI::PlayEndDisable() {
    object().SetActive(true);
    animation_player->Play("In", {this, [this] { object().SetActive(false); }});
}

void TextAppearFade::OnCreate() {
    if (!_label) _label = &object().GetRequired<Label>();
}

void TextAppearFade::OnEnable() {
    if (_is_on_enabled) SetText(_duration);
}

void TextAppearFade::SetText(float in_duration) {
    // The lower limit keeps OnFrame from dividing by zero.
    _duration = std::max(in_duration, 0.05f);
    begin_ = Time::Now();
    fading_ = true;
    _label->visibleCharacters = 0;
}

void TextAppearFade::OnFrame() {
    if (!fading_) return;
    float done = float(Time::Now() - begin_) / _duration;
    fading_ = done < 1;
    _label->visibleCharacters =
        fading_ ? done * float(_label->CharacterCount()) : std::numeric_limits<float>::max();
}

void TextAppearFade::OnDisable() { fading_ = false; }

}
