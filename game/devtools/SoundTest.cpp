/*
 * Lets a tester pick a cue sheet and play its cues or streamed music. The entry chosen in sheets
 * yields the address that loading, unloading and playing use, and a change of sheet refills cues
 * and streams from the sheet's asset. Actions that change the selection, the loaded sheets or a
 * volume end in UpdateSoundText, which derives the labels and buttons from that state.
 */
#include "game/devtools/SoundTest.h"

#include "engine/core/Numbers.h"

namespace solvane {

using VolumeCategory = SoundManager::VolumeCategory;

// Adding count before the remainder keeps the result from going negative: with 5 names, index 0
// and by -1 give (0 - 1 + 5) % 5 = 4, the last entry. An empty list is left alone, which also
// avoids a division by zero.
void SoundTest::Choice::Move(int by) {
    const int count = int(names.size());
    if (count > 0) index = (index + by + count) % count;
}

std::string SoundTest::Choice::Shown() const {
    return names.empty() ? "None" : fmt::format("{} {}/{}", Name(), index + 1, names.size());
}

Task<> SoundTest::Begin() {
    co_await SystemRootInitializeTask();
    Connect(sheets, {this, [this] { ShowSheet().Forget(); }});
    Connect(cues, {});
    Connect(streams, {});
    load_button->AddClickEvent({this, &SoundTest::OnLoadClick});
    unload_button->AddClickEvent({this, &SoundTest::OnUnloadClick});
    cue_player.play->AddClickEvent({this, &SoundTest::PlayCue});
    stream_player.play->AddClickEvent({this, &SoundTest::PlayStream});
    for (const auto& stop : {cue_player.stop, stream_player.stop})
        stop->AddClickEvent([] { SoundManager::instance()->StopCRI(true, fade_time); });
    system_voice_button->AddClickEvent({this, &SoundTest::OnSystemVoicePlayClick});
    for (size_t i = 0; i < slider_volume_list.size(); ++i)
        slider_volume_list[i]->changed.Add(this, [this, category = VolumeCategory(i)](float volume) {
            SoundManager::instance()->SetCategoryVolume(category, volume);
            UpdateSoundText();
        });
    co_await ShowSheet();
    object_loading->SetActive(false);
}

void SoundTest::OnRemove() {
    const auto sound = SoundManager::instance();
    // Nothing can be released if SoundManager is already gone. Otherwise the position that PlayCue
    // set is cleared, as this object is going away, and each address that is still loaded gets its
    // one unload.
    if (!sound) return;
    sound->SetPosition(nullptr);
    sound->StopCRI();
    for (const std::string& address : loaded_sheets)
        sound->UnloadCRI(address);
}

void SoundTest::Connect(Choice& choice, Callback<> moved) {
    for (const auto& [button, by] : {std::pair(choice.up, -1), {choice.down, 1}})
        button->AddClickEvent({this, [this, &choice, moved, by] {
                                   choice.Move(by);
                                   moved();
                                   UpdateSoundText();
                               }});
}

Task<> SoundTest::ShowSheet() {
    // Assigning only the widgets empties names and resets index to 0, so a position from the
    // previous sheet can't point past the end of the new list.
    cues = {cues.text, cues.up, cues.down};
    streams = {streams.text, streams.up, streams.down};
    const auto found = co_await sheet_request.Await(LoadAsset<CueSheet>(Address()).WhenLoaded());
    if (!found) co_return;
    sheet = *found;
    for (const CueData& cue : sheet->cues)
        (cue.category == "Volume_BGM" ? streams : cues).names.push_back(cue.name);
    UpdateSoundText();
}

// Sounds

void SoundTest::OnLoadClick() {
    // The insertion succeeds only for a new address, so repeated clicks load a sheet once, which
    // matches the single unload.
    if (loaded_sheets.insert(Address()).second) SoundManager::instance()->LoadCRI(Address());
    UpdateSoundText();
}

void SoundTest::OnUnloadClick() {
    if (loaded_sheets.erase(Address())) SoundManager::instance()->UnloadCRI(Address());
    UpdateSoundText();
}

void SoundTest::PlayCue() {
    if (cues.names.empty()) return;
    const auto sound = SoundManager::instance();
    sound->SetPosition(&object());
    sound->PlayCRI(cues.Name(), Address(), cue_player.loop->IsOn(), false, fade_time);
    log::Info("Sound Play acb={}.acb cue={} addressables={}", sheets.Name(), cues.Name(), Address());
}

void SoundTest::PlayStream() {
    if (streams.names.empty()) return;
    SoundManager::instance()->PlayStreamCRI(streams.Name(), Address(), stream_player.loop->IsOn(), true,
                                            fade_time);
    log::Info("Sound Play awb={}.awb", sheets.Name());
}

void SoundTest::OnSystemVoicePlayClick() {
    std::vector<int> numbers;
    for (const auto& field : system_voice_list)
        if (int number = 0; ReadNumber(field->Text(), number)) numbers.push_back(number);
    // One unreadable field leaves fewer numbers than fields. Nothing is played then, since the
    // later numbers would have moved to wrong positions. The call reads four numbers, so the list
    // needs at least four fields.
    if (numbers.size() < system_voice_list.size()) return;
    SoundManager::instance()->PlaySystemVoice(numbers[0], SoundManager::SystemVoiceType(numbers[1]),
                                              {numbers[2], numbers[3]});
}

// Labels

void SoundTest::UpdateSoundText() {
    for (const Choice* choice : {&sheets, &cues, &streams})
        choice->text->text = choice->Shown();
    const Choice& last = streams.names.empty() ? cues : streams;
    // The sheet may not have arrived yet, and Name throws on an empty list, so both are checked
    // before the lookup.
    const CueData* cue = sheet && !last.names.empty() ? sheet->Find(last.Name()) : nullptr;
    category_text->text = cue ? "category=" + cue->category : "";
    load_button->object().SetActive(!loaded_sheets.contains(Address()));
    unload_button->object().SetActive(loaded_sheets.contains(Address()));
    for (size_t i = 0; i < slider_volume_list.size(); ++i) {
        const auto category = VolumeCategory(i);
        const float volume = SoundManager::instance()->GetCategoryVolume(category);
        text_volume_list.at(i)->text = fmt::format("{}  {}", EnumName(category), volume);
        slider_volume_list[i]->SetValue(volume, false);
    }
}

}
