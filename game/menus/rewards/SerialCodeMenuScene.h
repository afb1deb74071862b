#pragma once

#include "engine/ui/TextInput.h"
#include "game/core/MenuSceneBase.h"
#include "game/net/api/DailyLoginAPI.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/ItemList.h"

namespace solvane {

class ItemIcon;

// Asks for a gift code, and shows its rewards. The menu closes after one code.
class SerialCodeMenuScene final : public MenuSceneBase {
protected:
    Task<> Begin() override;
    void OnOpened() override;

private:
    Task<> Run();
};

class SerialCodeInputPopup final : public CommonWindow {
public:
    static constexpr const char* address = "SerialCode/InputSerialCodePopup";

    Ref<TextInput> _input_field;
    Ref<Label> _inputWarning, _warningText;

    using CommonWindow::Initialize;
    void Initialize(const std::string& code);
    // Returns nullopt if the player cancels.
    Task<std::optional<std::string>> AskCode();

protected:
    void SetupController(ControllerData& data) override;

private:
    // Cuts the text off at the first character that can't occur in a code.
    void Filter(const std::string& typed);
};

class SerialCodeRewardCell final : public ItemCell<ItemData> {
public:
    Ref<ItemIcon> _icon;

    void Show(const ItemData& item) override;
};

class SerialCodeSuccessPopup final : public CommonWindow {
public:
    static constexpr const char* address = "SerialCode/InputSuccessPopup";

    // Names the campaigns or products that the serial code belongs to. `_items` shows the rewards.
    Ref<Label> _rewards_label;
    Ref<ItemList<ItemData>> _items;

    using CommonWindow::Initialize;
    void Initialize(const std::vector<ClientAPI::SerialCodeReward>& rewards);
};

}
