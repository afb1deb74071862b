/*
 * Builds the object trees for the union decisive battle's windows: three that close with a tap, a
 * stamina popup, the result of a contest, and a popup for copying a team with the cells of its
 * list. A file-level AuthoredTemplate ties each builder to an address. The builder adds the
 * window's component to the root, creates the children, and stores pointers to them in the
 * component's fields. Names, scores and pictures start empty here, to be filled in through those
 * pointers. Animation tracks find their targets by object name, so renaming or moving an object
 * can silently stop its animation.
 */
#include "game/modes/union/UnionDecisiveBattleWindows.h"
#include "content/ui/UnionParts.h"
#include "content/ui/Windows.h"
#include "game/modes/union/UnionDecisiveBattleResultAnnouncement.h"
#include "game/modes/union/UnionDecisiveBattleTeamCopyPopup.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/TitleIcon.h"

using namespace solvane;
using parts::UnionCaption, parts::UnionMark, parts::UnionPicture, parts::UnionText;

namespace {

// Puts the text at the middle of the lower edge, 60 units up. UnionText names the object after its
// key, so it is called "TAP_SCREEN", and it must be a direct child of the object that plays
// WaitSheet, because the track uses that bare name as its path.
Label* TapText(ui::Parent screen) {
    auto& tap = UnionText(screen, "TAP_SCREEN", {.color = theme.text, .horizontal = Align::Middle});
    tap.plate = theme.plate;
    Rect::Of(tap.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 60}).size = {900, 48};
    return &tap;
}

// An animation that loops while a window waits for a tap: the text that asks for a tap fades out and in, and
// the object at the path `growing` grows and shrinks.
SheetPtr WaitSheet(std::string growing = "") {
    // Ping-pong plays the 0.9 seconds forwards and then backwards, so a full cycle takes 1.8
    // seconds and neither track needs a key for the way back.
    AnimationSheet sheet{
        0.9f, Wrap::PingPong, {{"TAP_SCREEN", Animated::Alpha, {{0, 1}, {0.9f, 0.35f}}, false}}};
    if (!growing.empty())
        sheet.tracks.push_back({std::move(growing), Animated::Scale, {{0, 1}, {0.9f, 1.03f}}, false});
    return std::make_shared<AnimationSheet>(std::move(sheet));
}

// Adds the winner's animations: `win` plays once, and a slight pulse follows.
void Cheer(SceneObject& winner, float seconds, std::vector<AnimationKey> win) {
    // The size that `win` ends with must be read here, before `win` is moved into its sheet below.
    // `win` must have at least one key, since back() on an empty vector is undefined.
    const float size = win.back().value;
    // The pulse starts and ends at the final size of `win`, so there is no jump when it takes over
    // or repeats. If `win` ends at 1.08, the pulse goes from 1.08 to 1.10 and back.
    const std::vector<AnimationKey> on = {{0, size}, {0.4f, size + 0.02f}, {0.9f, size}};
    const auto sheet = [](float length, Wrap wrap, std::vector<AnimationKey> keys) {
        // The empty path makes the track scale the winner itself, and its children grow along with
        // it.
        return std::make_shared<AnimationSheet>(
            AnimationSheet{length, wrap, {{"", Animated::Scale, std::move(keys)}}});
    };
    winner.Add<StateAnimation>()
        .AddState("Win", sheet(seconds, Wrap::Once, std::move(win)))
        .AddState("Loop", sheet(0.9f, Wrap::Loop, on));
}

// Extends the image beyond the phone's safe area, up to the edges of the screen.
void BeyondEdges(const Image& image) { Rect::Of(image.object())->Fill(-400, -400, -400, -400); }

// Makes a window that the player closes with a tap: a dark band across the screen, with rows for the
// contents. The caller adds a row named "Moving", which WaitSheet animates.
template <class Window>
std::pair<Window&, LayoutGroup&> TapWindow(SceneObject& root, float height, const char* title) {
    root.Add<Rect>().Fill();
    // `Window` can be any component with the fields _animationPlayer, _screenButtonLabel and
    // _screenButton, which are set here. The caller sets the rest.
    auto& window = root.Add<Window>();
    root.Add<CanvasGroup>();
    // The path is relative to the root, so "Moving" must be a direct child of the returned rows.
    // The waiting state is called "Roop" in these windows but "Loop" in the contest's result, so
    // the two names can't be swapped.
    root.Add<StateAnimation>().AddInOut(FadeSheet(0.25f)).AddState("Roop", WaitSheet("Band/Rows/Moving"));
    window._animationPlayer = &root.Add<UISimpleAnimationPlayer>();
    BeyondEdges(ui::Fill(root, "Dim", theme.dim));
    auto& band = ui::Panel(root, "Band", {2600, height});
    band.color = Faded(theme.background, 0.94f);
    band.radius = 0;
    // The side padding leaves 2600 - 2 * 340 = 1920 units for the contents, enough for the rows of
    // 1600 that the windows add.
    auto& rows = ui::Column(band, "Rows", {.spacing = 20, .padding = {340, 28}, .across = Align::Middle});
    ui::Sized(UnionText(rows, title,
                        {.size = theme.title,
                         .color = theme.warning,
                         .weight = FontWeight::Bold,
                         .horizontal = Align::Middle}),
              {1600, 68});
    window._screenButtonLabel = TapText(root);
    window._screenButton = &parts::TapAnywhere(root);
    return {window, rows};
}

}

static const AuthoredTemplate determine(UnionDecisiveBattleDetermine::address, [](SceneObject& root) {
    // `auto` copies only the pair. Its members are references, so `window` and `rows` are the real
    // objects in the tree, and writing to them changes the template's instance.
    auto [window, rows] = TapWindow<UnionDecisiveBattleDetermine>(root, 760, "UNION_PARTICIPATION_TITLE");
    // The row is named "Moving" so that both pictures grow and shrink together while the window
    // waits. The name below it stays still.
    auto& pictures = ui::Row(rows, "Moving", {.spacing = 24, .along = Align::Middle});
    ui::Sized(pictures, {1600, 440});
    window._look.character = UnionPicture(pictures, "Person", {440, 440}, PictureFit::Cover);
    window._look.picture = UnionPicture(pictures, "Picture", {360, 360});
    window._look.name = &ui::Text(
        rows, "Name", "", {.size = theme.title, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    ui::Sized(*window._look.name, {1600, 68});
});

static const AuthoredTemplate receiveReward(UnionDecisiveBattleReceiveReward::address, [](SceneObject& root) {
    auto [window, rows] = TapWindow<UnionDecisiveBattleReceiveReward>(root, 820, "DAY_BEFORE_REWARD_TITLE");
    auto& team = ui::Row(rows, "Union", {.spacing = 40, .along = Align::Middle});
    ui::Sized(team, {1600, 330});
    window._look.character = UnionPicture(team, "Person", {330, 330}, PictureFit::Cover);
    auto& words = ui::Column(team, "Words", {.spacing = 8, .along = Align::Middle, .stretch = true});
    ui::Sized(words, {760, 330});
    ui::Sized(UnionCaption(words, "AFFILLIATION_NAME"), {-1, 34});
    window._look.name = &parts::Line(words, "Name", 56, {.size = theme.heading, .weight = FontWeight::Bold});
    ui::Sized(UnionCaption(words, "TEAM_FAME"), {-1, 34});
    auto& score = ui::Row(words, "Score", {.spacing = 20});
    ui::Sized(score, {-1, 84});
    window._score =
        &ui::Text(score, "Number", "", {.size = 68, .color = theme.warning, .weight = FontWeight::Bold});
    window._scoreIncrease = &ui::Text(
        score, "More", "", {.size = theme.heading, .color = theme.good, .weight = FontWeight::Bold});
    ui::Sized(UnionText(rows, "THIS_TIME_REWARD_TEXT", {.color = theme.faint, .horizontal = Align::Middle}),
              {1600, 40});
    // Here the row of icons is the part that moves. The union's row above has another name and so
    // keeps its size.
    auto& items = ui::Row(rows, "Moving", {.spacing = 24, .along = Align::Middle});
    ui::Sized(items, {1600, 170});
    // Five icons take 5 * 160 + 4 * 24 = 896 of the row's 1600 units. The list keeps them in the
    // order in which they were added.
    for (int i = 0; i < 5; ++i) {
        auto& icon = parts::Icon(items, "Icon", 160);
        ui::Sized(icon, {160, 160});
        window._itemList.push_back(&icon);
    }
});

static const AuthoredTemplate resultReward(UnionDecisiveBattleResultReward::address, [](SceneObject& root) {
    auto [window, rows] = TapWindow<UnionDecisiveBattleResultReward>(root, 420, "THIS_TIME_REWARD_TEXT");
    ui::Spacer(rows);
    auto& title = ui::Row(rows, "Moving", {.along = Align::Middle});
    // The height is that of the scaled icon, rounded up: 112 * 1.4 = 156.8.
    ui::Sized(title, {1600, 157});
    window._titleIcon = &parts::ScaledCopy<TitleIcon>(title, "UI/Common/TitleIcon", {560, 112}, 1.4f);
    // The icon is only shown here, so its own button is turned off and doesn't compete with the
    // tap that closes the window.
    window._titleIcon->_button->SetEnabled(false);
    ui::Sized(UnionText(rows, "TITLE_REWARD", {.color = theme.faint, .horizontal = Align::Middle}),
              {1600, 40});
    ui::Spacer(rows);
});

static const AuthoredTemplate staminaResult(UnionStaminaResultPopup::address, [](SceneObject& root) {
    auto& popup = root.Add<UnionStaminaResultPopup>();
    auto& rows = parts::PopupFrame(popup, {900, 500});
    popup._bodyLabel = &ui::Text(rows, "Body", "", {.horizontal = Align::Middle});
    ui::Sized(*popup._bodyLabel, {-1, 60}, 1);
    // These two captions are written out here, unlike the texts made with UnionText, which come
    // from the event's table by key.
    popup._stamina = parts::Holding(rows, "Stamina", "スタミナ");
    popup._remainingStaminaText = &parts::Value(rows, "Remaining", "今日の残り回復数");
});

// The result of a contest

static UnionTeamResultAnnouncementData Union(ui::Parent forces, ui::Parent cards, int number) {
    // Makes two views of the same union, one under `forces` and one under `cards`, and collects
    // the pointers to both in one record. The scene objects stay in the tree; the record only
    // points to them.
    UnionTeamResultAnnouncementData team;
    // Numbers 0, 1 and 2 give x = -600, 0 and 600, so the middle union is centred. Both views use
    // the same x, so a union keeps its place from one to the other.
    const float x = 600 * float(number - 1);
    SceneObject& force = ui::Area(forces, "Union").object();
    Rect::Of(force)->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {x, 0}).size = {520, 760};
    team.force = &force;
    // The picture and the flag are children of this plain area, so that scaling the area for a win
    // scales both together.
    SceneObject& person = ui::Area(force, "Person").object();
    Rect::Of(person)->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, 0}).size = {440, 440};
    team.sd.character = &ui::Fill(person, "Picture", Color(1));
    team.sd.character->fit = PictureFit::Cover;
    team.sd.character->radius = theme.radius;
    team.sd.flag = UnionPicture(person, "Flag", {112, 140});
    Rect::Of(team.sd.flag->object())->AnchorAt({0, 0}, {0, 0}, {14, 14});
    team.sd.picture = UnionPicture(*team.sd.flag, "Thing", {96, 96});
    // The win ends at 1.08, so the pulse that follows peaks at 1.10. That makes the 440-unit
    // picture 484 units tall, just within the 488 units kept free above the texts.
    Cheer(person, 1.2f, {{0, 1}, {0.15f, 1.12f}, {0.4f, 1.06f}, {0.6f, 1.12f}, {1.2f, 1.08f}});
    team._teamSd = &person.Add<UISimpleAnimationPlayer>();
    team._belongLabel = &UnionMark(force, "AFFILLIATION_LABEL", theme.accent, {220, 44});
    // The badge's centre lies on the middle of the upper edge, so half of it sticks out above the
    // union's area.
    Rect::Of(*team._belongLabel)->AnchorAt({0.5f, 1}, {0.5f, 0.5f}, {0, 0});
    auto& rows = ui::Column(force, "Rows", {.spacing = 14, .across = Align::Middle});
    // Leave room above the texts for the character's picture, which grows if the union wins.
    Rect::Of(rows.object())->Fill(0, 488, 0, 0);
    team.sd.name =
        &ui::Text(rows, "Name", "",
                  {.size = theme.subheading, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    ui::Sized(*team.sd.name, {520, 48});
    team._forceScore = &ui::Text(
        rows, "Share", "",
        {.size = 96, .color = theme.warning, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    ui::Sized(*team._forceScore, {520, 112});
    auto& gauge = ui::Panel(rows, "Gauge", {480, 36});
    gauge.color = theme.raised;
    gauge.radius = 18;
    team._gaugeImage = &ui::Fill(gauge, "Fill", Color(1));
    // With this fill kind only a part of the bar is drawn, starting at the left. How much is left
    // to the window, which gets the image.
    team._gaugeImage->fill = FillKind::FromLeft;

    SceneObject& card = ui::Panel(cards, "Union", {540, 700}).object();
    card.GetRequired<Image>().color = theme.surface;
    Rect::Of(card)->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {x, 0}).size = {540, 700};
    team.card = &card;
    // Even at the peak of 1.08 the card is about 583 units wide, less than the 600 units between
    // the centres of two cards, so it doesn't run into its neighbours.
    Cheer(card, 1, {{0, 1}, {0.2f, 1.08f}, {0.5f, 1.03f}, {1, 1.05f}});
    team._teamImage = &card.Add<UISimpleAnimationPlayer>();
    SceneObject& picture = ui::Area(card, "Picture").object();
    // Keeps the lower 230 of the card's 700 units free for the words, which start 486 units from
    // the top, 16 below the picture.
    Rect::Of(picture)->Fill(0, 0, 0, 230);
    picture.Add<Mask>();
    team.image.back = &ui::Fill(picture, "Colour", Color(1));
    team.image.back->fit = PictureFit::Cover;
    team.image.back->radius = theme.radius;
    // Extend the background below the mask's area, so that the mask cuts off the lower round corners.
    Rect::Of(team.image.back->object())->Fill(0, 0, 0, -2 * theme.radius);
    team.image.picture = UnionPicture(picture, "Thing", {380, 380});
    auto& words = ui::Column(card, "Words", {.spacing = 8, .across = Align::Middle});
    Rect::Of(words.object())->Fill(0, 486, 0, 10);
    team.image.name =
        &ui::Text(words, "Name", "",
                  {.size = theme.subheading, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    ui::Sized(*team.image.name, {520, 48});
    team._scoreLabel = &ui::Text(
        words, "Share", "",
        {.size = 72, .color = theme.warning, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    ui::Sized(*team._scoreLabel, {520, 86});
    team._allyObject = &UnionMark(words, "AFFILLIATION_LABEL", theme.accent, {220, 44});
    team._winImage = &UnionMark(card, "WINNER", theme.alert, {240, 72});
    // UnionMark always makes its text tiny, which suits the small badges. This one is 72 units
    // high, so its label is found and enlarged afterwards.
    team._winImage->GetInChildren<Label>()->fontSize = theme.heading;
    Rect::Of(*team._winImage)->AnchorAt({0.5f, 1}, {0.5f, 0.5f}, {0, 0});
    return team;
}

static const AuthoredTemplate
    announcement(UnionDecisiveBattleResultAnnouncement::address, [](SceneObject& root) {
        root.Add<Rect>().Fill();
        auto& window = root.Add<UnionDecisiveBattleResultAnnouncement>();
        root.Add<CanvasGroup>();
        // Without a path WaitSheet animates only the text that asks for a tap. The unions have
        // their own animations from Cheer.
        root.Add<StateAnimation>().AddInOut(FadeSheet(0.3f)).AddState("Loop", WaitSheet());
        window._animationPlayer = &root.Add<UISimpleAnimationPlayer>();
        parts::Backdrop(root);
        // Paper falls from above to celebrate the winner.
        SceneObject& confetti = ui::Area(root, "Confetti").object();
        const char* colors[] = {"#F0B429", "#E5566D", "#4C8DFF", "#4CC38A", "#D96BFF"};
        AnimationSheet rain{.seconds = 2.4f, .wrap = Wrap::Loop, .tracks = {}};
        for (int i = 0; i < 40; ++i) {
            // Each paper needs a name of its own because the tracks below find it by that name.
            const std::string name = fmt::format("Paper{}", i);
            auto& paper = ui::Panel(confetti, name, {14 + float(i % 3) * 5, 22});
            paper.color = ParseColor(colors[i % 5]);
            paper.radius = 2;
            paper.shadow.a = 0;
            // The papers lie over a window that is closed with a tap, so they must not catch taps
            // themselves.
            paper.hittable = false;
            // The remainders scatter the papers in a fixed pattern, the same each time. Paper 20
            // gets x = 1940 % 1900 - 950 = -910 and starts 1060 % 700 = 360 units above the upper
            // edge. As the pivot is the paper's lower edge, all papers start out of sight.
            Rect::Of(paper.object())
                ->AnchorAt({0.5f, 1}, {0.5f, 0}, {float(i * 97 % 1900) - 950, float(i * 53 % 700)});
            rain.tracks.push_back({name, Animated::MoveY, {{0, 0}, {2.4f, -2000}}, false});
            // Each paper starts at a different angle and makes exactly two turns, 720 degrees, so
            // its angle is the same when the loop starts again.
            rain.tracks.push_back(
                {name, Animated::Rotation, {{0, float(i * 40)}, {2.4f, float(i * 40 + 720)}}, false});
        }
        // The player sits on the confetti's own object, so the tracks' paths are just the papers'
        // names. `rain` is moved from here and must not be used afterwards.
        window._confetti =
            &parts::AnimationPlayer(confetti, "Rain", std::make_shared<AnimationSheet>(std::move(rain)));
        auto& title =
            UnionText(root, "RESULT_TITLE",
                      {.size = theme.title, .weight = FontWeight::Bold, .horizontal = Align::Middle});
        Rect::Of(title.object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -36}).size = {1600, 72};
        SceneObject &forces = ui::Area(root, "Forces").object(), &cards = ui::Area(root, "Cards").object();
        window._forces = &forces;
        window._cards = &cards;
        for (int i = 0; i < 3; ++i)
            window._fieldUnionTeamDataList.push_back(Union(forces, cards, i));
        auto& versus = ui::Text(
            forces, "Versus", "VS",
            {.size = 72, .color = theme.faint, .weight = FontWeight::Bold, .horizontal = Align::Middle});
        // The two signs stand at x = -300 and 300, halfway between the unions at -600, 0 and 600.
        // They are children of `forces`, so they are shown and hidden with it and not with the
        // cards.
        Rect::Of(versus.object())->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {-300, 150}).size = {120, 90};
        window._firstVSImage = &versus.object();
        auto& second = ui::Text(
            forces, "Versus", "VS",
            {.size = 72, .color = theme.faint, .weight = FontWeight::Bold, .horizontal = Align::Middle});
        Rect::Of(second.object())->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {300, 150}).size = {120, 90};
        window._secondVSImage = &second.object();
        window._screenButtonLabel = TapText(root);
        window._screenButton = &parts::TapAnywhere(root);
    });

// Copying a team

static const AuthoredTemplate copyCell("UnionDecisiveBattle/CopiedTeam", [](SceneObject& root) {
    parts::SizedRoot(root, {1080, 150});
    auto& cell = root.Add<UnionDecisiveBattleCopyCell>();
    auto& back = root.Add<Image>();
    back.color = theme.raised;
    back.radius = theme.radius;
    cell._button = &root.Add<CustomButton>();
    cell._chosenMark = &parts::CursorFrame(root, theme.radius, 2);
    auto& row = ui::Row(root, "Row", {.spacing = 12, .padding = {20, 0}});
    auto& words = ui::Column(row, "Words", {.spacing = 6, .along = Align::Middle, .stretch = true});
    ui::Sized(words, {-1, 130}, 1);
    cell._teamName = &parts::Line(words, "Name", 44, {.weight = FontWeight::Bold});
    auto& power = ui::Row(words, "Power", {.spacing = 10});
    ui::Sized(power, {-1, 40});
    UnionCaption(power, "COMBAT_POWER");
    cell._totalPowerNum = &ui::Text(power, "Number", "", {.weight = FontWeight::Bold});
    for (int i = 0; i < 5; ++i) {
        // The scale is 0.625. The `f` matters: 120 / 192 in whole numbers would be 0, and the
        // icons would vanish. Five icons of 120 units leave about 380 of the cell's 1080 units for
        // the words.
        auto& icon = parts::ScaledCopy<StyleIcon>(row, "UI/Common/StyleIcon", {192, 192}, 120.0f / 192);
        // The whole cell is one button, so the icons' own buttons are turned off and a press on an
        // icon doesn't go to the icon instead.
        icon.SetButtonEnabled(false);
        cell._styleIcons.push_back(&icon);
    }
});

static const AuthoredTemplate copyPopup(UnionDecisiveBattleTeamCopyPopup::address, [](SceneObject& root) {
    auto& popup = root.Add<UnionDecisiveBattleTeamCopyPopup>();
    auto& rows = parts::PopupFrame(popup, {1240, 880});
    popup._scroller =
        &parts::Items<UnionDecisiveBattleCopyCellData>(rows, "Teams", "UnionDecisiveBattle/CopiedTeam");
    popup._scroller->_choosesOnFocus = true;
    ui::Sized(*popup._scroller->_scroller, {-1, 100}, 1);
});
