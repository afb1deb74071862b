/*
 * Lets the player enter a serial code, sends it and shows the rewards or the reason for a refusal.
 * Run starts once the menu has opened and controls the whole sequence: input pop-up, request,
 * result pop-up, closing. The input pop-up filters the text while it is typed and hands it back
 * through AskCode.
 */
#include "game/menus/rewards/SerialCodeMenuScene.h"

#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/MissionRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/DisplayNames.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/ItemIcon.h"

namespace solvane {

static const char* RefusalText(int status) {
    // The values count up from the first: ManyFailures is 12002 and ManyFailuresPenalty is 12005.
    // Those two share a text, and an unlisted status gets the general one.
    enum { Incorrect = 12001, ManyFailures, Used, OutsidePeriod, ManyFailuresPenalty };
    switch (status) {
    case Incorrect:
        return "SERIAL_CODE_INPUT_ERROR_TEXT_1";
    case ManyFailures:
    case ManyFailuresPenalty:
        return "SERIAL_CODE_INPUT_ERROR_TEXT_2";
    case Used:
        return "SERIAL_CODE_INPUT_ERROR_TEXT_3";
    case OutsidePeriod:
        return "SERIAL_CODE_INPUT_ERROR_TEXT_4";
    default:
        return "SERIAL_CODE_INPUT_ERROR_TEXT_5";
    }
}

Task<> SerialCodeMenuScene::Begin() {
    co_await Prepare(KeyGuideType::None, {"Menu", "SerialCode"});
    Open(false);
}

void SerialCodeMenuScene::OnOpened() {
    MenuSceneBase::OnOpened();
    RunExclusive([this] { return Run(); });
}

Task<> SerialCodeMenuScene::Run() {
    // Holds the last entry, so that after a failed connection the pop-up opens with the same code.
    // It becomes empty as an optional when the player cancels, which differs from an empty string.
    std::optional<std::string> code = "";
    std::shared_ptr<const ClientAPI::ResponseSerialCodeData> reply;
    // If the connection fails, the player can try again.
    while (!reply && !SceneManager::instance()->IsLeaving()) {
        const auto input =
            co_await CreatePopup<SerialCodeInputPopup>(SerialCodeInputPopup::address, _popups, *code);
        code = co_await input->AskCode();
        if (!code) co_return Close(false);
        reply = co_await Change<ClientAPI::SerialCodeAPI>(*code);
    }
    // Without a reply, the loop ended because the scene is being left, so this method doesn't
    // close the menu itself.
    if (!reply) co_return;
    // Any reply ends the sequence. After a refusal, the menu closes too, and the player has to
    // open it again to enter another code.
    if (reply->statusCode == 0) {
        const auto success = co_await CreatePopup<SerialCodeSuccessPopup>(SerialCodeSuccessPopup::address,
                                                                          _popups, reply->allRewardList);
        co_await success->Ask();
    } else {
        CommonWindowInitData refusal;
        refusal._titleText = Text("SERIAL_CODE_INPUT_ERROR");
        refusal._bodyText = Text(RefusalText(reply->statusCode));
        refusal._button1Parameter._key = "CLOSE";
        refusal._button2Parameter._enable = false;
        co_await UIManager::instance()->Ask(std::move(refusal));
    }
    Close(false);
}

void SerialCodeInputPopup::Initialize(const std::string& code) {
    CommonWindowInitData data;
    data._titleText = SystemUtility::GetMenuName("SERIAL_CODE_INPUT");
    data._bodyText = SystemUtility::GetMenuName("SERIAL_CODE_INPUT_TEXT");
    data._key_guide_type = KeyGuideType::PopupInputField;
    Initialize(data);
    _inputWarning->text = SystemUtility::GetMenuName("SERIAL_CODE_WARING_TEXT_1");
    _warningText->text = SystemUtility::GetMenuName("SERIAL_CODE_WARING_TEXT_2");
    _input_field->changed.Add(this, &SerialCodeInputPopup::Filter);
    _input_field->SetText(code, false);
    // A code kept from a failed attempt can be sent again at once, while an empty one can't be
    // sent.
    _button2->interactable = !code.empty();
}

void SerialCodeInputPopup::Filter(const std::string& typed) {
    // Cuts the text at the first character that codes don't use, dropping the rest as well:
    // "ABC1D" becomes "ABC". Lowercase letters are cut too. If every character is allowed, the
    // search finds nothing and the text stays whole.
    const std::string code = typed.substr(0, typed.find_first_not_of("ABCDEFGHKLMNRTWXY3478"));
    // Writes the text back only if something was cut, so valid typing isn't disturbed.
    if (code != typed) _input_field->SetText(code, false);
    _button2->interactable = !code.empty();
}

// An empty optional means that the player didn't confirm, which Run takes as a wish to close the
// menu.
Task<std::optional<std::string>> SerialCodeInputPopup::AskCode() {
    if (co_await Ask() != Choice::Ok) co_return std::nullopt;
    co_return _input_field->Text();
}

void SerialCodeInputPopup::SetupController(ControllerData& data) {
    data.SetUICommonAction(ControllerData::UICommonType::West, {_input_field.Get(), &TextInput::OnSubmit});
    data.AddInputField(_input_field);
}

void SerialCodeRewardCell::Show(const ItemData& item) {
    _icon->SetData(item.itemId, ItemType(item.itemType), item.itemNum, false);
}

void SerialCodeSuccessPopup::Initialize(const std::vector<ClientAPI::SerialCodeReward>& rewards) {
    CommonWindowInitData data;
    data._titleText = SystemUtility::GetMenuName("SERIAL_CODE_INPUT_SUCESS");
    data._bodyText = SystemUtility::GetMenuName("SERIAL_CODE_INPUT_SUCESS_TEXT");
    data._button1Parameter._key = "CLOSE";
    data._button2Parameter._enable = false;
    Initialize(data);
    std::vector<std::string> lines;
    std::vector<ItemData> items;
    // One code can bring several rewards. Their names are listed line by line and their items go
    // into one common list. A reward missing from the master data has no name line, but its items
    // are still shown: with two rewards, one of them unknown, there is one line and the items of
    // both.
    for (const ClientAPI::SerialCodeReward& reward : rewards) {
        if (const auto row =
                MasterDataAccessor::instance()->GetSerialCodeMasterData(reward.serialCodeRewardId))
            lines.push_back(LocalizeManager::instance()->GetLocalizedString(
                "SerialCode", std::to_string(row->serial_code_id)));
        items.insert(items.end(), reward.rewardList.begin(), reward.rewardList.end());
    }
    // Puts line breaks between the names only, so there is none at the end, and without names the
    // label is empty.
    _rewards_label->text = fmt::format("{}", fmt::join(lines, "\n"));
    _items->Set(std::move(items));
}

}
