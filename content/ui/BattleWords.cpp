/*
 * Builds seven battle sound words as templates, differing only in their text and size. Each is a
 * root that lets pointers through, a "Word" child that the animations drive, and a tilted label
 * inside it. The Start, Vibration and End sheets go to the root's animation components, and
 * OnomatopeUI is given the label and the Start player.
 */
#include "content/ui/Widgets.h"
#include "game/battle/ui/OnomatopeUI.h"

using namespace solvane;

static SheetPtr WordSheet(float seconds, std::vector<AnimationTrack> tracks) {
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = seconds;
    // Callers can leave the path empty, because it is set here to the name of the child made in
    // Word(). The two names must stay the same.
    for (AnimationTrack& track : tracks)
        track.path = "Word";
    sheet->tracks = std::move(tracks);
    return sheet;
}

// A sound effect word as in comics, in the colour of the attacker.
template <const char* text, int size> static void Word(SceneObject& root) {
    constexpr float height = float(size);
    parts::SizedRoot(root, {0, 0});
    root.Add<CanvasGroup>().blocksPointers = false;
    auto& word = root.Add<OnomatopeUI>();
    Rect& shown = parts::SizedRoot(root.AddChild("Word"), {height * 7, height * 1.6f});
    Rect& tilted = ui::Area(shown, "Tilted");
    // The tilt has a level of its own, so that the shake on "Word" still runs level and not along
    // the slanted text.
    tilted.transform().SetLocalRotation(glm::angleAxis(glm::radians(8.0f), glm::vec3(0, 0, 1)));
    Label& label = ui::Text(tilted, "Text", text,
                            {.size = height, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    label.outline = 6;
    label.wrap = false;
    word.image = &label;
    word.ui_anim_player =
        &parts::AnimationPlayer(root, "Start",
                                WordSheet(0.12f, {{"", Animated::Scale, {{0, 0.3f}, {0.12f, 1.1f}}},
                                                  {"", Animated::Alpha, {{0, 0.2f}, {0.06f, 1}}}}));
    // GetRequired needs the StateAnimation to be there already, so this stays after
    // parts::AnimationPlayer. Vibration starts at scale 1.1, where Start ends, to avoid a jump.
    root.GetRequired<StateAnimation>()
        .AddState("Vibration",
                  WordSheet(0.4f, {{"",
                                    Animated::MoveX,
                                    {{0, 0}, {0.05f, 8}, {0.1f, -7}, {0.15f, 5}, {0.2f, -3}, {0.25f, 0}}},
                                   {"", Animated::Scale, {{0, 1.1f}, {0.1f, 1}}}}))
        .AddState("End", WordSheet(0.2f, {{"", Animated::Alpha, {{0, 1}, {0.2f, 0}}},
                                          {"", Animated::MoveY, {{0, 0}, {0.2f, 24}}}}));
}

// These are named arrays because a string literal can't be a template argument.
static constexpr char bashi[] = "バシッ", doka[] = "ドカッ", dogo[] = "ドゴッ", bako[] = "バコッ",
                      dokan[] = "ドカーン！", gakin[] = "ガキンッ", bakin[] = "バキィン！";
static const AuthoredTemplate words[] = {
    {"Battle/Word/Bashi", &Word<bashi, 50>}, {"Battle/Word/Doka", &Word<doka, 50>},
    {"Battle/Word/Dogo", &Word<dogo, 57>},   {"Battle/Word/Bako", &Word<bako, 57>},
    {"Battle/Word/Dokan", &Word<dokan, 70>}, {"Battle/Word/Gakin", &Word<gakin, 57>},
    {"Battle/Word/Bakin", &Word<bakin, 70>},
};
