#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/net/api/FieldRecords.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/HoldingLabels.h"
#include "game/ui/ItemList.h"

namespace solvane {

class EnemyIcon;

// An enemy of a field, and when he is back there.
struct MainEnemyListMenuScrollCellData {
    int generateId = 0, fieldId = 0;
    // 0 for one who is there.
    int64_t nextAt = 0;
    bool isNamed = false;

    bool IsWaiting() const;
};

class MainEnemyListMenuScrollCellView final : public ItemCell<MainEnemyListMenuScrollCellData> {
public:
    Ref<EnemyIcon> _enemyIcon;
    Ref<Image> _namedMark;
    Ref<Label> _fieldNameLabel, _repopCountdownLabel, _button_label;
    // On the button of one who is there.
    Ref<SceneObject> _moveFieldButtonBadge;

    void Show(const MainEnemyListMenuScrollCellData& enemy) override;

protected:
    void OnFrame() override;

private:
    void ShowState();

    MainEnemyListMenuScrollCellData enemy_;
    bool is_waiting_ = false;
    int64_t shown_seconds_ = -1;
};

// The enemies of all fields that are open. The player goes to those who are there, and brings the others back
// before their time, for gems.
class MainEnemyListMenuScene final : public MenuSceneBase {
public:
    Ref<ItemList<MainEnemyListMenuScrollCellData>> _list;
    Ref<CustomButton> _resetAllButton, _gemButton;
    Ref<Label> _freeDiaLabel, _paidDiaLabel;

protected:
    Task<> Begin() override;
    void OnOpened() override;
    void SetupController(ControllerData& data) override;

private:
    // False when there is no answer.
    Task<bool> Load();
    void ShowGems();
    Task<> VisitGemShop();
    void MoveMap(int fieldId);
    // One, or all who are away.
    Task<> Repop(std::vector<ClientAPI::IoRepopEnemyData> enemies, bool isAll);

    std::vector<ClientAPI::IoRepopEnemyData> waiting_;
    bool is_loaded_ = false;
};

// Asks whether to pay for it.
class EnemyRepopPopup final : public CommonWindow {
public:
    static constexpr const char* address = "EnemyList/EnemyRepopPopup";
    struct InitData {
        int cost = 0;
        bool isAll = false;
    };

    HoldingLabels _freeDia, _paidDia;

    using CommonWindow::Initialize;
    void Initialize(const InitData& data);
};

// What it has cost. From there one enemy can be followed.
class EnemyRepopResultPopup final : public CommonWindow {
public:
    static constexpr const char* address = "EnemyList/EnemyRepopResultPopup";
    struct InitData {
        int freeSpent = 0, paidSpent = 0;
        bool isAll = false;
    };

    HoldingLabels _freeDia, _paidDia;

    using CommonWindow::Initialize;
    void Initialize(const InitData& data);
};

}
