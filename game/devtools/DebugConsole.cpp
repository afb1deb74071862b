/*
 * Builds the command page, with an input field, a run button, a result line and a list of the
 * known commands, and runs what was typed. `ComandFunc` splits the line into a name and arguments
 * and finds the command. Success or failure comes back through the completion, which updates the
 * result line and the log.
 */
#include "engine/core/Text.h"
#include "game/devtools/console/DebugCommand.h"
#include "game/devtools/debug_menu/Page.h"
#include "game/devtools/DebugMenu.h"

// The page of the developers' menu on which commands are typed.
namespace solvane {

using debug_menu::MessageText;

static DebugMenu::Page AllCommands() {
    auto page = std::make_shared<debug_menu::Group>("コマンド一覧");
    for (const auto* command : debug_menu::command::DebugCommand::All()) {
        const std::string_view short_name = command->short_name;
        const std::string name =
            short_name == "None" ? command->name : fmt::format("{} ({})", command->name, short_name);
        page->AddItem(std::make_shared<MessageText>(fmt::format("{} {}", name, command->usage)));
    }
    return page;
}

DebugMenu::Page DebugMenu::AddConsoleCommandMenu(Menu& menu) {
    auto page = std::make_shared<debug_menu::Group>("コマンド");
    // The lambdas outlive this function, so they share ownership of the string. The input field
    // and the run button thus work on the same text.
    const auto typed = std::make_shared<std::string>();
    const auto result = std::make_shared<MessageText>("");
    const Completion complete = [result](bool is_done) {
        const char* word = is_done ? "コマンド成功" : "コマンド失敗";
        result->SetMessage(word);
        log::Info("コマンド実行{}", word);
    };
    const debug_menu::InputAccessor accessor([typed] { return *typed; },
                                             [typed](std::string text) { *typed = std::move(text); });
    debug_menu::PageBuilder(menu, *page)
        .Add(std::make_shared<debug_menu::InputText>("入力", accessor))
        .Add("実行", {this, [this, accessor, complete] { ComandFunc(accessor.value(), complete); }}, false)
        .Add(result)
        .Add(AllCommands());
    page->AddCancelEventListener([] { log::Info("キャンセル"); });
    return page;
}

void DebugMenu::ComandFunc(std::string line, Completion completion) {
    if (line.empty()) {
        log::Info("Command未入力");
        return completion(false);
    }
    // Japanese input can produce full-width spaces, but the split below looks for the ASCII space.
    line = Replace(std::move(line), "　", " ");
    std::vector<std::string> words = Split(line, ' ');
    // The name is copied before its word is erased, which leaves the arguments: "abc 1 2" becomes
    // the name "abc" with the words "1" and "2".
    const std::string name = words.front();
    words.erase(words.begin());
    const auto command = debug_menu::command::DebugCommand::Find(name);
    if (!command) {
        log::Info("{}という名前のコマンドはありません", name);
        return completion(false);
    }
    // From here on, reporting the result is up to the command, which receives the completion.
    command->enter(debug_menu::command::Arguments(std::move(words)), completion);
    log::Info("{}", line);
}

}
