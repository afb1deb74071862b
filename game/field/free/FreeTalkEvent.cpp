/*
 * Runs a talk in the talk window, line by line, and follows the player's answers from one group of
 * lines to the next. SetFreeTalkData must supply the talkers and the window first. The outer Talk
 * loops over groups, and the inner one plays a single group and returns the id of the next. Each
 * wait can outlast the event, so the code checks IsOver after waiting and before it touches the
 * window or the talkers again. Exit cleans up the window and the icons wherever the talk stopped.
 */
#include "game/field/free/FreeTalkEvent.h"

#include "engine/core/Text.h"
#include "game/core/LocalizeManager.h"
#include "game/data/master/NpcRows.h"
#include "game/field/free/FreeTalkObject.h"
#include "game/field/main/FreeTalkWindow.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/SeamlessCameraController.h"
#include "game/field/scene/SeamlessFieldMessageTouchPanel.h"

namespace solvane {

void FreeTalkEvent::SetFreeTalkData(FreeTalkObject& in_talkers, Callback<> in_on_exit) {
    SetTalk(in_talkers._cameraController, std::move(in_on_exit));
    talkers = &in_talkers;
    window = PlayerUI::instance()->talk_window;
    // This lookup serves just to log a wrong id. The talk still starts, and ends at once because
    // the group has no lines.
    const auto lines = talkers->LinesOf(talkers->StartGroupId());
    if (lines.empty()) log::Error("存在しないseamlessFieldMessageGroupIdです。[{}]", talkers->StartGroupId());
}

Task<> FreeTalkEvent::Talk() {
    talkers->SetIconsActive(false);
    std::string group = talkers->StartGroupId();
    // If the player picks an answer that leads to group "b", the first pass returns "b" and the
    // second plays it. An empty id ends the loop.
    while (!group.empty())
        group = co_await Talk(group);
    // A talk counts as read even if the player has skipped the rest.
    if (!IsDestroyed() && talkers) talkers->SetRead();
}

// The choices that a line offers: for each the key of its text, and the group of lines that follows.
static std::vector<std::pair<std::string, std::string>> ChoicesOf(const FreeTalkMessageMasterData& line) {
    std::vector<std::pair<std::string, std::string>> choices = {
        {line.choices_text1, line.choices_message_group_id1},
        {line.choices_text2, line.choices_message_group_id2},
        {line.choices_text3, line.choices_message_group_id3}};
    // An answer needs both a text and a group to lead to. If none is left, the line counts as a
    // plain one and the talk goes on to the next line.
    std::erase_if(choices, [](const auto& choice) { return choice.first.empty() || choice.second.empty(); });
    return choices;
}

Task<std::string> FreeTalkEvent::Talk(std::string in_group_id) {
    const auto texts = LocalizeManager::instance();
    const auto lines = talkers->LinesOf(in_group_id);
    for (const auto& line : lines)
        LoadVoice(line->addressable_name1);
    for (const auto& line : lines) {
        const std::string name = co_await texts->AsyncWaitGetLocalizedString("FreeTalker", line->talker_text);
        const std::string text = co_await texts->AsyncWaitGetLocalizedString(
            "FreeTalk", fmt::format("{}_{:02}", in_group_id, line->talk_message_index));
        // Both texts are fetched before this check, so the motion, the voice and the name change
        // together once the line is ready.
        if (IsOver()) co_return "";
        talkers->Act(*line);
        PlayVoice(line->addressable_name1, line->cue_name1);
        window->SetFreeTalkName(name);
        co_await Typewriter(text);
        if (IsOver()) co_return "";
        // Choices end the group: lines after this one are not played.
        if (!ChoicesOf(*line).empty()) co_return co_await Choose(line);
        window->SetFreeTalkArrow(true);
        if (!co_await WaitForPlayer()) co_return "";
    }
    co_return "";
}

Task<> FreeTalkEvent::Typewriter(std::string in_text) {
    constexpr double letter = 0.05;
    window->SetFreeTalkArrow(false);
    window->SetFreeTalkUIActive(true);
    // Clears an earlier touch, which would otherwise skip the new text.
    goes_on = false;
    // Starts with an empty text and ends with the full one, so 20 letters take 21 steps of 0.05
    // seconds, about a second. The clock is unscaled, so the speed doesn't depend on the game's
    // time scale.
    for (int shown = 0; shown <= Length(in_text) && !goes_on; ++shown) {
        window->SetFreeTalkMessage(Cut(in_text, shown));
        co_await Until([this, end = Time::UnscaledNow() + letter] {
            return goes_on || IsOver() || Time::UnscaledNow() >= end;
        });
        if (IsOver()) co_return;
    }
    // Needed after a touch, which leaves the loop with just part of the text shown.
    window->SetFreeTalkMessage(in_text);
}

Task<std::string> FreeTalkEvent::Choose(MasterRow<FreeTalkMessageMasterData> line) {
    // Shared with the callbacks, because the window may hold them longer than this coroutine
    // lives. The optional stays empty until the player chooses.
    const auto chosen = std::make_shared<std::optional<std::string>>();
    ChoicesManager::Choices choices;
    for (const auto& [text, group] : ChoicesOf(*line))
        choices.emplace_back(
            co_await LocalizeManager::instance()->AsyncWaitGetLocalizedString("FreeChoices", text),
            Callback<>(this, [chosen, group] { *chosen = group; }));
    if (IsOver()) co_return "";
    // Only the choices react now, not the panel with which the player continues the talk.
    _touchPanel->object().SetActive(false);
    window->SetFreeTalkChoices(std::move(choices));
    window->SetFreeChoicesUIActive(true);
    co_await Until([this, chosen] { return *chosen || IsOver(); });
    if (IsOver()) co_return "";
    HideChoices();
    _touchPanel->object().SetActive(true);
    co_return **chosen;
}

void FreeTalkEvent::HideChoices() {
    window->choices_manager->ClickEventRemove();
    window->SetFreeChoicesUIActive(false);
}

void FreeTalkEvent::Exit() {
    if (window) {
        HideChoices();
        window->SetFreeTalkUIActive(false);
    }
    if (talkers) {
        talkers->Idle();
        talkers->SetIconsActive(true);
    }
    FieldTalkEvent::Exit();
}

}
