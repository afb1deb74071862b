#include "engine/core/Ranges.h"
#include "engine/input/Input.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/ui/TextInput.h"
#include "game/ui/TipsType.h"
#include "localserver/QuestProgress.h"
#include "tests/support/Errands.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/Player.h"

#include <fstream>
#include <random>

using namespace engine;
using namespace solvane;

namespace {

int Wanted(const char* variable, int otherwise) {
    const char* text = std::getenv(variable);
    return text ? std::atoi(text) : otherwise;
}

// Performs random actions, and logs them to a file (the diary), so that the last actions before a crash are
// known.
struct RandomPlayer : ErrandPlayer {
    RandomPlayer(const KeptFolder& folder, std::mt19937& chance, std::ostream& diary)
        : ErrandPlayer(
              {.pictures = bool(Wanted("RANDOM_PICTURES", 0)), .seed = chance(), .dataFolder = folder.path}),
          chance(chance), diary(diary) {}

    LoggedErrors errors;
    std::mt19937& chance;
    std::ostream& diary;
    // The number of errors that were already written to the diary (the log of actions), so that each is
    // written once.
    size_t told = 0;
    int looks = 0;

    int Below(int count) { return int(chance() % uint32_t(count)); }
    template <size_t count> const char* OneOf(const char* const (&names)[count]) {
        return names[size_t(Below(int(count)))];
    }
    glm::vec2 AnyPoint() {
        const glm::ivec2 size = GraphicsDevice::Size();
        return {Below(size.x), Below(size.y)};
    }
    // Continues with `errand`, the player's current task. If the player gets stuck, also presses the back key
    // and random controls.
    void Act() override;
    // Performs one random action.
    void DoAnything();
    // Goes home, or continues the story if home isn't available yet. Returns whether that has succeeded.
    bool GoesOn();
    // Returns a random errand. On average, every second errand leads into a field or a battle.
    const DailyErrand& AnyErrand();
    // Completes all tutorials and a random number of the story's first four quests, and begins the next of
    // these quests, if any. Also puts presents into the player's present box.
    void FurnishAccount();

private:
    // Runs frames of 0.02 to 0.1 seconds.
    void Pass(int frames) {
        for (int i = 0; i < frames; ++i)
            engine.Step(0.02 * (1 + Below(5)));
    }
    void Hold(const std::string& control);
    // Returns a random control that can be used now, or null.
    Ref<Control> AnyControl();
    void Tap();
    void Swipe(int fingers);
    void DisturbNextRequest();
};

void RandomPlayer::Hold(const std::string& control) {
    diary << control;
    Input::Set(control, 1);
    Pass(Below(8) ? 1 : 10);
    Input::Set(control, 0);
}

Ref<Control> RandomPlayer::AnyControl() {
    auto controls = FindAll<Control>();
    std::ranges::shuffle(controls, chance);
    for (const auto& control : controls) {
        if (!control->IsActive() || !control->IsUsable()) continue;
        const glm::vec2 middle = Fingers::MiddleOf(control->object());
        const auto hits = HitsAt(middle);
        if (Box{{0, 0}, GraphicsDevice::Size()}.Contains(middle) && !hits.empty() &&
            hits.front()->object().GetInParents<Control>() == control)
            return control;
    }
    return nullptr;
}

void RandomPlayer::Act() {
    ++looks;
    // If a message has a button that leads to the title or the store, press this button in half of the cases.
    // Otherwise the code below may press another button, such as the button for a retry.
    const CustomButton* out = WayOut();
    if (out && Below(2)) return fingers.Click(*out);
    // Don't continue with `errand` on the title screen: random actions may have opened pages there that
    // ErrandPlayer can't handle.
    if (errand && looks < 300 && CurrentScene() != SceneManager::Scene::TITLE2) return ErrandPlayer::Act();
    // Except in MAIN, the scene with the fields and battles, decline most questions: accepting them would
    // lead the player further away from home.
    const auto* popup = Popup();
    const bool declines = popup && CurrentScene() != SceneManager::Scene::MAIN && Below(4);
    if (declines && popup->_button1->IsActiveAndInteractable()) return fingers.Click(*popup->_button1);
    const auto control = looks % 60 == 0 ? AnyControl() : nullptr;
    if (control) return fingers.Click(*control);
    looks % 15 == 0 ? TitlePlayer::Press("<Keyboard>/escape") : ErrandPlayer::Act();
}

void RandomPlayer::Tap() {
    glm::vec2 point = AnyPoint();
    // Mostly tap a control that can be used.
    if (const auto control = Below(4) ? AnyControl() : nullptr) {
        point = Fingers::MiddleOf(control->object());
        const SceneObject* parent = control->object().Parent();
        diary << (parent ? parent->DebugName() : "") << "/" << control->object().DebugName() << " ";
    }
    diary << "tap " << point.x << "," << point.y;
    Input::SetPointer({0, point, true});
    Pass(Below(10) ? 1 : 12);
    Input::SetPointer({0, point, false});
}

void RandomPlayer::Swipe(int fingers) {
    std::vector<std::pair<glm::vec2, glm::vec2>> ways;
    for (int i = 0; i < fingers; ++i)
        ways.emplace_back(AnyPoint(), AnyPoint());
    diary << "swipe " << fingers << " " << ways[0].first.x << "," << ways[0].first.y << " "
          << ways[0].second.x << "," << ways[0].second.y;
    const int steps = 2 + Below(4);
    for (int step = 0; step <= steps; ++step) {
        for (int i = 0; i < fingers; ++i) {
            const auto [from, to] = ways[size_t(i)];
            Input::SetPointer({i, glm::mix(from, to, float(step) / float(steps)), true});
        }
        Pass(1);
    }
    for (int i = 0; i < fingers; ++i)
        Input::SetPointer({i, ways[size_t(i)].second, false});
}

void RandomPlayer::DisturbNextRequest() {
    localserver::Fault fault;
    switch (Below(7)) {
    case 0:
        diary << "unheard";
        fault.cut = 0;
        fault.body = "{}";
        break;
    case 1:
        diary << "unanswered";
        fault.cut = 0;
        break;
    case 2:
        diary << "refused";
        fault.status = 500;
        break;
    case 3:
        diary << "maintenance";
        fault.code = "100";
        break;
    case 4:
        diary << "ended session";
        fault.code = "908";
        break;
    case 5:
        diary << "not allowed";
        fault.code = "1002";
        break;
    default:
        diary << "late";
        fault.delay = 0.2;
    }
    server.api.InjectFault(fault);
}

void RandomPlayer::DoAnything() {
    diary << int(CurrentScene()) << " ";
    const int kind = Below(100);
    if (kind < 55)
        Tap();
    else if (kind < 67)
        Swipe(1);
    else if (kind < 69)
        Swipe(2);
    else if (kind < 82)
        Hold(fmt::format(
            "<Keyboard>/{}",
            OneOf({"enter", "backspace", "escape", "upArrow", "downArrow", "leftArrow", "rightArrow",
                   "space", "tab",       "w",      "a",       "s",         "d",         "e",
                   "f",     "i",         "j",      "k",       "m",         "n",         "o",
                   "q",     "r",         "u",      "0",       "1",         "2",         "3"})));
    else if (kind < 95) {
        if (!Input::HasGamepad()) Input::ConnectGamepad(true, Below(2));
        Hold(fmt::format("<Gamepad>/{}",
                         OneOf({"buttonSouth",     "buttonEast",     "buttonWest",     "buttonNorth",
                                "select",          "start",          "leftShoulder",   "rightShoulder",
                                "leftTrigger",     "rightTrigger",   "leftStickPress", "rightStickPress",
                                "dpad/up",         "dpad/down",      "dpad/left",      "dpad/right",
                                "leftStick/up",    "leftStick/down", "leftStick/left", "leftStick/right",
                                "rightStick/left", "rightStick/up"})));
    } else if (kind < 96) {
        diary << "unplugs the gamepad";
        Input::ConnectGamepad(false);
    } else if (kind < 97) {
        const glm::vec2 point = AnyPoint();
        diary << "wheel " << point.x << "," << point.y;
        Input::SetPointer({-1, point, false, float(Below(2) * 2 - 1)});
    } else if (kind < 98) {
        diary << "types";
        Input::TypeText(OneOf({"さくら", "0", "199004", "<b>", "\n", "GREATA", "   "}));
    } else if (kind < 99) {
        diary << "waits";
        Pass(30);
    } else
        DisturbNextRequest();
    diary << std::endl;
    Pass(1 + Below(2));
    for (; told < errors.texts.size(); ++told)
        diary << errors.texts[told] << std::endl;
}

const DailyErrand story{"goes on with the story", "", {}};

bool RandomPlayer::GoesOn() {
    const std::string point = DescribeProgress();
    looks = 0;
    return PlayUntil([&] {
        const auto held = server.api.LockCalls();
        const auto& players = server.accounts.All();
        // Home is available once the last tutorial is completed. Without an account, the player starts from
        // the beginning.
        const bool has_home = !players.empty() && engine::Contains(players.back().info.tutorialFlagList,
                                                                   int(TipsType::TutorialEnd));
        errand = has_home ? nullptr : &story;
        return IsHome() || (!has_home && DescribeProgress() != point);
    });
}

const DailyErrand& RandomPlayer::AnyErrand() {
    const auto& errands = Errands();
    const auto outside =
        std::ranges::find(errands, std::string_view("/quest/fieldmove"), &DailyErrand::request);
    const int inside = int(outside - errands.begin()), all = int(errands.size());
    const int chosen = Below(2) ? Below(inside) : inside + Below(all - inside + 1);
    return chosen < all ? errands[size_t(chosen)] : story;
}

void RandomPlayer::FurnishAccount() {
    localserver::PlayerAccount& account = Account();
    CompleteTutorials(account);
    account.info.currentQuestList.clear();
    const int quests[] = {1001, 1002, 1003, 2001};
    const int next = Below(5);
    for (int i = 0; i < next; ++i)
        localserver::SetQuestStatus(account, quests[i], QuestTypes::Main, QuestStatusType::Clear);
    if (next < 4) localserver::BeginQuest(account, quests[next], QuestTypes::Main);
    SendPresents();
    server.accounts.Save();
}

// Starts the game, mostly with an account that has played before.
void StartProgram(std::optional<RandomPlayer>& player, const KeptFolder& folder, std::mt19937& chance,
                  std::ostream& diary) {
    const bool is_newcomer = chance() % 6 == 0;
    if (is_newcomer) std::filesystem::remove_all(folder.path);
    player.emplace(folder, chance, diary);
    player->linksAccount = true;
    if (is_newcomer || (!player->server.accounts.All().empty() && player->Below(2))) return;
    // Wait until no request is running: FurnishAccount changes the account, which the server uses while it
    // answers.
    const bool has_begun = player->PlayUntil([] {
        const bool is_there =
            RandomPlayer::CurrentScene() == SceneManager::Scene::MAIN || RandomPlayer::IsHome();
        return is_there && !RandomPlayer::IsAsking();
    });
    REQUIRE_MESSAGE(has_begun, "he sees ", ErrandPlayer::DescribeScreen());
    player->FurnishAccount();
    player.reset();
    player.emplace(folder, chance, diary);
}

}

// A short run. `make random SEED=7 ACTIONS=20000` starts a longer one.
TEST_CASE("random actions never leave the player stuck and cause no errors") {
    const int seed = Wanted("RANDOM_SEED", 1), actions = Wanted("RANDOM_ACTIONS", 300);
    CAPTURE(seed);
    std::filesystem::create_directories("build/random");
    std::ofstream diary(fmt::format("build/random/{}.txt", seed));
    std::mt19937 chance{uint32_t(seed)};
    const time_t begin = time(nullptr);
    KeptFolder folder;
    std::optional<RandomPlayer> player;
    for (int done = 0; done < actions;) {
        // Sometimes end the program and start it again, wherever the player is.
        if (player && player->Below(8) == 0) player.reset();
        if (!player) {
            diary << "starts the program" << std::endl;
            StartProgram(player, folder, chance, diary);
        }
        const DailyErrand& errand = player->AnyErrand();
        diary << errand.name << std::endl;
        player->errand = &errand;
        player->is_at_end = false;
        player->looks = 0;
        player->PlayUntil([&] { return player->is_at_end; }, player->Below(120));
        for (int i = 0; i < std::min(150, actions / 6) && done < actions; ++i, ++done) {
            diary << done << " ";
            player->DoAnything();
        }
        player->server.api.ClearFaults();
        diary << "goes on, " << time(nullptr) - begin << " s" << std::endl;
        const bool goes_on = player->GoesOn();
        for (const auto& label : goes_on ? std::vector<Ref<Label>>() : FindAll<Label>())
            if (label->IsActive() && !label->text.empty()) diary << "reads " << label->text << std::endl;
        if (!goes_on && Wanted("RANDOM_PICTURES", 0))
            GraphicsDevice::SavePng(fmt::format("build/random/{}-{}.png", seed, done));
        CHECK_MESSAGE(goes_on, "after ", done, " actions he sees ", ErrandPlayer::DescribeScreen());
        const std::vector<std::string> errors = std::exchange(player->errors.texts, {});
        player->told = 0;
        CHECK_MESSAGE(errors.empty(), "after ", done,
                      " actions: ", fmt::format("{}", fmt::join(errors, "\n")));
        if (!goes_on) player.reset();
    }
}
