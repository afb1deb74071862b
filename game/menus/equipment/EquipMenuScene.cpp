/*
 * Runs the menu that changes the equipment of a party's members. `_partyIndex` and `_memberIndex`
 * say who is shown, and `Wearer` reads that member from the game data at each call. Choosing a
 * slot opens one of two EquipList pages with the menu as their EquipWearer: the page reports
 * selections to `OnSelectEquip`, which previews them, and hands the choice to `ChangeEquip`. The
 * reset and the recommendation go through `ChangeEquip` too, so it is the one place that sends a
 * change and then redraws the slots and the status.
 */
#include "game/menus/equipment/EquipMenuScene.h"

#include "game/battle/pawn/BattleParameter.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/CoveredMenu.h"
#include "game/core/MenuScene.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/main/MainUtility.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/menus/equipment/CurrentEquipList.h"
#include "game/menus/equipment/EquipMenuSelectEquipInfo.h"
#include "game/menus/equipment/EquipStatusList.h"
#include "game/net/api/PartyAPI.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/platform/PlayerCollection.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsType.h"
#include "game/ui/Toast.h"
#include "game/ui/TutorialMask.h"
#include "game/world/ModelStage.h"

namespace solvane {

using Slots = std::vector<ClientAPI::StyleEquipData>;

Task<> EquipMenuScene::Begin() {
    // Without a parameter, the indexes keep their initial values and no event effects are looked
    // up.
    if (const auto opened = MenuManager::instance()->GetSceneInitParameter<EquipMenuSceneInitParameter>()) {
        _partyIndex = opened->_partyIndex;
        _memberIndex = opened->_memberIndex;
        if (opened->_eventQuestId != 0)
            _eventSpecialEffects = EventSpecialEffectData::Find(EventSpecialEffectData::Target::Equip,
                                                                opened->_eventQuestId, opened->_questType);
    }
    // This must come before `Prepare`, because the key guide depends on whether the buttons for
    // changing the character are active.
    InitializeCharacterChangeButton();
    co_await Prepare(_styleChangeLeftButton->IsActive() ? KeyGuideType::EquipChangeTop
                                                        : KeyGuideType::EquipNoChangeTop,
                     {"Menu", "Equip_Name", "EquipNameSort", "Status_Effect"}, "EQUIP_MENU_TITLE");
    _tipsButton->Initialize(TipsType::EquipMenu);
    // The inner lambda refers to this callback's `slot`, so RunExclusive has to call it before the
    // callback returns. `Select` then takes its own copy.
    _currentEquipList->Initialize({this, [this](int slot) { RunExclusive([&] { return Select(slot); }); }});
    _resetButton->AddClickEvent(
        {this, [this] {
             // A vector made from a size alone holds zeros, and 0 stands for an empty slot, so
             // this clears all slots in one request.
             RunExclusive([this] { return SetEquipment(std::vector<int64_t>(GameDefine::EQUIP_MAX)); });
         }});
    _recommendButton->AddClickEvent({this, [this] { RunExclusive([this] { return Recommend(); }); }});
    _upgradeButton->AddClickEvent({this, [this] { RunExclusive([this] { return Upgrade(); }); }});
    _styleChangeLeftButton->AddClickEvent({this, [this] { ChangeStyle(-1); }});
    _styleChangeRightButton->AddClickEvent({this, [this] { ChangeStyle(1); }});
    _tab->SetTextList({SystemUtility::GetMenuName("STATUS"), SystemUtility::GetMenuName("EXTRA_ABILITY")});
    _tab->SetCallback(
        {this, [this](int tab) { _equipStatusList->ChangeStatusView(EquipStatusList::TabState(tab)); }});
    _tab->Select(0);
    // The details of a piece are visible only while `Select` has a list open.
    _selectEquipInfo->object().SetActive(false);
    InitializeStyle();
    Open();
}

void EquipMenuScene::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    data.SetTabs(_tab);
    data.SetUICommonButton(Type::Filter, _styleChangeLeftButton);
    data.SetUICommonButton(Type::Sort, _styleChangeRightButton);
    data.SetUICommonButton(Type::LeftStickPress, _resetButton);
    data.SetUICommonButton(Type::RightStickPress, _recommendButton);
    data.SetUICommonButton(Type::West, _upgradeButton);
    // Both directions of the stick share one action. Each binding captures its own copy of `step`.
    for (const auto& [type, step] : {std::pair(Type::MoveRightStickUp, -1), {Type::MoveRightStickDown, 1}})
        data.SetUICommonAction(type, {this, [this, step] { _equipStatusList->Scroll(step); }});
}

// The party's members, and the member that is shown

std::vector<PartyStyleParameter> EquipMenuScene::Members() const {
    // Returns a copy, so callers can alter it without touching the game data, as `OnSelectEquip`
    // does with the member for its preview. `at` throws if the party doesn't exist.
    return GameDataAccessor::instance()->system->party.at(size_t(_partyIndex)).party_style_parameters;
}

PartyStyleParameter EquipMenuScene::Wearer() const { return Members().at(size_t(_memberIndex)); }

void EquipMenuScene::SetStyle(int member_index) {
    // Set the index first, because both calls below find the member through `Wearer`.
    _memberIndex = member_index;
    UpdateEquip();
    CreateModel();
}

void EquipMenuScene::CreateModel() { _model->Show(Wearer().style_id, Wearer().costume_datas); }

void EquipMenuScene::UpdateEquip() {
    // Read the ids once, as each call of `Wearer` copies the whole party. The list needs an entry
    // for each of the EQUIP_MAX slots, with 0 for an empty one; if it is shorter, `at` throws.
    const std::vector<int64_t> worn = Wearer().equip_instance_ids;
    for (int slot = 0; slot < GameDefine::EQUIP_MAX; ++slot)
        _currentEquipList->SetData(CreateCurrentEquioData(worn.at(size_t(slot)), slot));
    UpdateResetButton();
    UpdateStatus();
}

// Adds the event effects, which `PieceInSlot` doesn't know about. An empty slot gets none.
EquipCellData EquipMenuScene::CreateCurrentEquioData(int64_t instance_id, int slot) const {
    EquipCellData piece = PieceInSlot(instance_id, slot);
    if (const EquipParameter* owned = piece.parameter())
        piece.eventSpecialEffectDatas = GetEventSpecialEffectDatas(owned->equip_id);
    return piece;
}

void EquipMenuScene::UpdateStatus() {
    // If no member can be created, the status that was shown before stays.
    if (const auto parameter = MainUtility::CreateMember(Wearer())) _equipStatusList->Initialize(*parameter);
}

void EquipMenuScene::UpdateResetButton() {
    _resetButton->interactable =
        std::ranges::any_of(Wearer().equip_instance_ids, [](int64_t id) { return id != 0; });
}

// Changing to other party members

void EquipMenuScene::InitializeCharacterChangeButton() {
    // The member pointer serves as the test: a `style_id` other than 0 counts as true. With a
    // single member there is nobody to change to, so the buttons are hidden.
    SetEnabledChangeButton(std::ranges::count_if(Members(), &PartyStyleParameter::style_id) > 1);
}

void EquipMenuScene::SetEnabledChangeButton(bool enabled) {
    for (const auto& button : {_styleChangeLeftButton, _styleChangeRightButton})
        button->object().SetActive(enabled);
}

// Goes around the party in a circle, passing over places without a character.
void EquipMenuScene::ChangeStyle(int step) {
    const auto members = Members();
    const int count = int(members.size());
    int next = _memberIndex;
    // With 4 places, index 0 and step -1, the next index is (0 - 1 + 4) % 4 = 3, and if that place
    // is empty, 2. Adding `count` keeps the remainder from being negative. The loop also ends on
    // returning to the shown member, so it stops when all other places are empty.
    do
        next = (next + step + count) % count;
    while (members.at(size_t(next)).style_id == 0 && next != _memberIndex);
    // If the search came back to the start, nothing is redrawn and the model isn't built again.
    if (next != _memberIndex) SetStyle(next);
}

// Equipment, and its special effects in events

std::vector<EventSpecialEffectData> EquipMenuScene::GetEventSpecialEffectDatas(int equip_id) const {
    const auto found = _eventSpecialEffects.find(equip_id);
    // An empty result means that the piece has no special effect here, which is the case for all
    // pieces if the menu wasn't opened for an event quest.
    return found == _eventSpecialEffects.end() ? std::vector<EventSpecialEffectData>() : found->second;
}

std::vector<EquipListCellData> EquipMenuScene::CreateEquipListData() const {
    // Only members of this party count as wearers. A piece that is worn just in another party
    // therefore appears as free, and `Decide` doesn't ask before taking it.
    std::vector<EquipListCellData> pieces = OwnedEquips(Members(), Wearer().style_id);
    for (EquipListCellData& piece : pieces)
        piece.eventSpecialEffectDatas = GetEventSpecialEffectDatas(piece.equipMasterData->equipId);
    return pieces;
}

Task<> EquipMenuScene::Select(int slot) {
    const bool is_memory = SystemUtility::GetSlotSoulType(slot) == SoulType::Memory;
    _tab->Select(0);
    // The details of the selected piece replace the character's name until the list closes; both
    // are switched back below.
    _equipStatusList->_charaNameObject->SetActive(false);
    _selectEquipInfo->object().SetActive(true);
    // Waits until the player has left the page. The page gets this menu as its wearer, so
    // `OnSelectEquip` and `ChangeEquip` are called during the wait.
    co_await (is_memory ? _equipMemorySoulListView : _equipListView)
        ->Open(Ref<EquipWearer>(this, this), slot);
    _selectEquipInfo->object().SetActive(false);
    _equipStatusList->_charaNameObject->SetActive(true);
    // If the player leaves without a change, the status still shows the last preview. This brings
    // back the values of the equipment that is really worn.
    UpdateStatus();
}

void EquipMenuScene::OnSelectEquip(const EquipListCellData* piece, int slot) {
    _selectEquipInfo->SetData(piece);
    // The preview is built in a copy of the member. For null, or for a piece that the character
    // already wears, the copy stays as it is, and the preview equals the present status.
    PartyStyleParameter changed = Wearer();
    if (piece && !piece->selfEquip) changed.equip_instance_ids.at(size_t(slot)) = piece->instance_id;
    if (const auto parameter = MainUtility::CreateMember(changed))
        _equipStatusList->SetChangeData(*parameter);
}

Task<bool> EquipMenuScene::ChangeEquip(Slots slots) {
    // The request names the member by party and style, not by the index in the party.
    const auto reply = co_await Change<ClientAPI::PartyChangeEquipAPI>(_partyIndex, Wearer().style_id, slots);
    // This runs after a failure too, so that the slots and the status match the game data in
    // either case. The caller learns the outcome from the result.
    UpdateEquip();
    co_return bool(reply);
}

Task<> EquipMenuScene::SetEquipment(std::vector<int64_t> instance_ids) {
    Slots slots;
    // The number comes from the size before the entry is added: the first id gets slot 1, the
    // seventh slot 7. The order of the ids therefore decides the slots.
    for (int64_t id : instance_ids)
        slots.push_back({int(slots.size()) + 1, id});
    co_await ChangeEquip(std::move(slots));
}

Task<> EquipMenuScene::Recommend() {
    const std::vector<int64_t> best = Recommended();
    // `Recommended` returns the present equipment if it finds nothing better. Then no request is
    // sent, and a message tells the player why nothing changes.
    if (best == Wearer().equip_instance_ids)
        co_return ToastManager::instance()->Show(
            ToastType::Normal, std::make_shared<ToastData>(Text("RECOMMEND_IS_ON"), "Recommended"));
    co_await SetEquipment(best);
}

Task<> EquipMenuScene::Upgrade() {
    // The other menu may change the pieces, so it gets a callback that redraws the slots and the
    // status.
    return ShowMenuOver(this, MenuScene::EquipUpgrade, nullptr, {this, [this] { UpdateEquip(); }});
}

// Opening the menu, with a tutorial on the first visit

void EquipMenuScene::OnOpened() {
    MenuSceneBase::OnOpened();
    object().GetRequired<PageCursor>().MoveTo(_currentEquipList->_cells.front()->_button);
    // The introduction waits for the player's presses, so it runs on its own and doesn't hold up
    // the opening.
    RunIntroduction().Forget();
}

Task<> EquipMenuScene::RunIntroduction() {
    // Read this before the tips window opens, so that nothing that happens there can change the
    // answer.
    const bool is_first = !GameDataAccessor::instance()->IsEndTutorial(int(TipsType::EquipMenu));
    // Turns the window's callback into a task. The steps below begin only after the window has
    // called back.
    TaskSource<> read;
    UIManager::instance()->OpenTipsWindow(TipsType::EquipMenu, true, [read] { read.SetResult(); });
    co_await read.task();
    if (!is_first) co_return;
    const auto mask = co_await OpenTutorialMask();
    // The back key must not close the menu during the tutorial.
    const auto keys = AndroidBackKeyManager::instance();
    // The key is enabled again only at the end of this method. An early return has to stay above
    // this line, or the back key would remain off.
    keys->SetEnabled(false, *this);
    co_await mask->Explain(Rect::Of(_recommendButton->object()), "EQUIP_RECOMMEND");
    co_await mask->WaitForPress(_recommendButton);
    // The mask is only hidden, as the last step may need it again. It is released at the end.
    mask->Hide();
    // The press has also started `Recommend`, which may wait for the server. The next step must
    // not begin before that is done.
    co_await UntilIdle();
    // In the game's first tutorial, the player must now go back to the party menu.
    if (!GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialEnd))
        co_await mask->WaitForPress(_backButton->GetButton(), "EQUIP_END",
                                    Rect::Of(_upgradeButton->object()));
    UIManager::instance()->ReleaseTutorialMask(mask);
    keys->SetEnabled(true, *this);
}

}
