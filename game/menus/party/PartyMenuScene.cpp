/*
 * Runs the menu in which the player edits parties and starts a quest with one of them. The methods
 * read the player's data through `_selectParty` and `_selectPartyMember`; ShowParty draws it, and
 * must run again after a change. Work that waits for a page or for the server goes through
 * RunExclusive. Switching parties stays local until SavePartyIndex sends the index, on leaving or
 * before a quest starts. Begin sets up the menu, and OnOpened starts the tutorials, which use
 * UntilIdle to wait for the work that a press has started.
 */
#include "game/menus/party/PartyMenuScene.h"

#include "engine/assets/AssetRef.h"
#include "game/adventure/engine/AdventureDownloadVoice.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/CoveredMenu.h"
#include "game/core/MenuScene.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/EventRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/StatusEffectData.h"
#include "game/input/DetailsShortcut.h"
#include "game/input/PageCursor.h"
#include "game/menus/arena/ArenaPopups.h"
#include "game/menus/daily/DailyQuestStartConfirmationPopup.h"
#include "game/menus/equipment/EquipMenuScene.h"
#include "game/menus/party/AbilitySetTop.h"
#include "game/menus/party/PartyMemberSelect.h"
#include "game/menus/party/PartyMenuCamera.h"
#include "game/menus/party/PartyMenuCharacterController.h"
#include "game/menus/party/RecommendedMembers.h"
#include "game/menus/styles/GrowthMenuParameters.h"
#include "game/net/api/PartyAPI.h"
#include "game/platform/BattlePower.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/platform/IconAddresses.h"
#include "game/quest/PlayStory.h"
#include "game/ui/BackButton.h"
#include "game/ui/CharacterMasteryBounsPopup.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/DotIndicator.h"
#include "game/ui/InputWindow.h"
#include "game/ui/ShowPicture.h"
#include "game/ui/TipsButton.h"
#include "game/ui/Toast.h"
#include "game/ui/TutorialMaskOrganizer.h"

namespace solvane {

using Tutorials = TutorialMaskOrganizer::Utility;

static SystemParameters& System() { return *GameDataAccessor::instance()->system; }
static bool Knows(TipsType tutorial) { return GameDataAccessor::instance()->IsEndTutorial(tutorial); }

static const char* TitleOf(PartyMenuScene::SceneType type) {
    using enum PartyMenuScene::SceneType;
    return type == Party        ? "PARTY_MENU_TITLE"
           : type == DailyQuest ? "PARTY_QUEST_PREPARE_MENU_TITLE"
           : type == Arena      ? "PARTY_ARENA_PREPARE_MENU_TITLE"
                                : "PARTY_BATTLE_PREPARE_MENU_TITLE";
}

Task<> PartyMenuScene::Begin() {
    _sceneInit = MenuManager::instance()->GetSceneInitParameter<PartyMenuSceneInitParameter>();
    // Without a parameter, use a default one, because later methods read `_sceneInit` without a
    // null check.
    if (!_sceneInit) _sceneInit = std::make_shared<PartyMenuSceneInitParameter>();
    const SceneType type = _sceneInit->sceneType;
    co_await Prepare(KeyGuideType::PartyTop, {"Menu", "CharacterName", "StyleName", "StyleName_Sort"},
                     TitleOf(type));
    PlayMusic("sv_bgm_hensei", "Sound/bgm_hensei");
    // For other types the map stays empty, and CellOf then adds no effects.
    if (type == SceneType::Event)
        _eventSpecialEffects = EventSpecialEffectData::Find(EventSpecialEffectData::Target::Style,
                                                            _sceneInit->value2, QuestTypes::Event);
    _tipsButton->Initialize(TipsType::PartyMenu);
    // OnOpened and RunIntroduction take this button's active state as the sign that a quest is
    // waiting to start.
    _dailyQuestStartButton->object().SetActive(type != SceneType::Party);
    for (int i = 0; i < int(_partyMenuMemberInfos.size()); ++i)
        _partyMenuMemberInfos[size_t(i)]->Initialize(
            {this, [this, i](PartyMenuMemberInfo::ButtonType button) {
                 RunExclusive([&] { return Use(i, button); });
             }});
    const std::pair<Ref<CustomButton>, Task<> (PartyMenuScene::*)()> buttons[] = {
        {_partyNameButton, &PartyMenuScene::ChangeName},
        {_recommendedMemberButton, &PartyMenuScene::RecommendMembers},
        {_resetMemberButton, &PartyMenuScene::ResetMembers},
        {_styleBonusButton, &PartyMenuScene::ShowStyleBonus},
        {_dailyQuestStartButton, &PartyMenuScene::StartQuest}};
    for (const auto& [button, work] : buttons)
        button->AddClickEvent({this, [this, work] { RunExclusive([&] { return (this->*work)(); }); }});
    // Changing the party needs neither a page nor the server, so it runs directly instead of
    // through RunExclusive.
    _partyChangePrevButton->AddClickEvent({this, [this] { ChangeParty(-1); }});
    _partyChangeNextButton->AddClickEvent({this, [this] { ChangeParty(1); }});
    _selectParty = System().user.party_index;
    _dotIndicator->Initialize(int(System().party.size()), _selectParty);
    ShowParty();
    co_await ShowPicture({}, "Assets/2D/Texture/PartyMenu/PartyMenu_Bg", _background);
    Open();
}

void PartyMenuScene::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    data.SetUICommonButton(Type::West, _styleBonusButton);
    data.SetUICommonButton(Type::ChangeTabLeft, _partyChangePrevButton);
    data.SetUICommonButton(Type::ChangeTabRight, _partyChangeNextButton);
    data.SetUICommonButton(Type::LeftStickPress, _resetMemberButton);
    data.SetUICommonButton(Type::RightStickPress, _recommendedMemberButton);
    PageCursor& cursor = object().GetOrAdd<PageCursor>();
    // The lambda looks up the focus when it's called. If the focus isn't on a place with a member,
    // the result is empty, because there is no character to show.
    BindDetails(data, cursor, _backButton->GetButton(), [this, &cursor]() -> DetailsPlace {
        for (const auto& member : _partyMenuMemberInfos)
            if (!member->IsEmpty() && cursor.Focused() == &member->GetButton()->object())
                return {member->GetButton(), member->_charaInfoButton};
        return {};
    });
}

// Showing the party

int PartyMenuScene::StyleAt(int index) const {
    // The result is 0 for an empty place. An index outside the parties or the members throws.
    return System().party.at(size_t(_selectParty)).party_style_parameters.at(size_t(index)).style_id;
}

// The style needs a master row, since the cell's constructor reads it, and the callers check this
// first. `_memberIndex` refers to the selected party, so cells are outdated once that party
// changes.
PartyMemberSelectCellData PartyMenuScene::CellOf(const StyleParameter& style) const {
    PartyMemberSelectCellData cell(style, MasterDataAccessor::instance()->GetStyleMaster(style.style_id));
    const auto effects = _eventSpecialEffects.find(style.style_id);
    if (effects != _eventSpecialEffects.end()) cell.eventSpecialEffectDatas = effects->second;
    for (int i = 0; i < GameDefine::PARTY_MEMBER_MAX; ++i)
        if (StyleAt(i) == style.style_id) cell._memberIndex = i;
    return cell;
}

std::vector<PartyMemberSelectCellData> PartyMenuScene::SetupPrtyMemberSelectCellData() const {
    std::vector<PartyMemberSelectCellData> cells;
    for (const StyleParameter& style : System().style)
        if (MasterDataAccessor::instance()->GetStyleMaster(style.style_id)) cells.push_back(CellOf(style));
    return cells;
}

PartyMenuMemberInfoData PartyMenuScene::MemberAt(int index) const {
    const int id = StyleAt(index);
    const StyleParameter* style = GameDataAccessor::instance()->GetStyleParameter(id);
    // A style that the player doesn't own, or that has no master row, is shown as an empty place.
    // Its power stays 0, so it adds nothing to the total in ShowParty.
    if (!style || !MasterDataAccessor::instance()->GetStyleMaster(id)) return {.index = index};
    return {index, CellOf(*style), SystemUtility::CalcPartyBattlePower(id, _selectParty, index)};
}

void PartyMenuScene::ShowParty() {
    // Callers have waited for a page or for the server, and the menu may have closed meanwhile.
    if (IsDestroyed()) throw Cancelled();
    int power = 0;
    for (int i = 0; i < int(_partyMenuMemberInfos.size()); ++i) {
        const PartyMenuMemberInfoData member = MemberAt(i);
        _partyMenuMemberInfos[size_t(i)]->SetData(member);
        power += member.power;
    }
    _totalPowerNumberLabel->text = LocalizeManager::instance()->ToStringInteger(power);
    const std::string& name = System().party.at(size_t(_selectParty)).name;
    // ChangeName offers this text for editing and EditMembers sends it, so the label must belong
    // to the selected party whenever they run.
    _partyNameLabel->text = name.empty() ? SystemUtility::GetDefaultPartyName(_selectParty) : name;
    _dotIndicator->SetIndex(_selectParty);
    _partyMenuCharacterController->CreateModels(_selectParty);
}

void PartyMenuScene::ChangeParty(int step) {
    const int count = int(System().party.size());
    // Adding `count` keeps the left side of % from being negative, as the result would then be
    // negative too. With 5 parties, a step of -1 from 0 gives (0 - 1 + 5) % 5 = 4, and a step of 1
    // from 4 gives 10 % 5 = 0.
    _selectParty = (_selectParty + step + count) % count;
    ShowParty();
}

// Changing one member

Task<> PartyMenuScene::Use(int member, PartyMenuMemberInfo::ButtonType button) {
    using enum PartyMenuMemberInfo::ButtonType;
    // The page and menu methods called from here take no index; they read this field, so set it
    // first.
    _selectPartyMember = member;
    switch (button) {
    case Change:
        return ShowMember(&PartyMenuScene::ChangeMember, true);
    case CharaInfo:
        return StrengthenCharacter();
    case StyleInfo: {
        const auto style = std::make_shared<StyleUpgradeMenuSceneInitParameter>();
        style->_styleId = StyleAt(member);
        return OpenMenu(MenuScene::StyleUpgrade, style);
    }
    case SkillSet:
        return ShowMember(&PartyMenuScene::SetAbilities, false);
    case Equip:
        return ChangeEquip();
    }
}

// Hides the top view, runs `page` with the camera on the selected member, and brings the view
// back. The page's result tells PlayZoomOut whether to play the motion for a confirmed choice, so
// SetAbilities returns false.
Task<> PartyMenuScene::ShowMember(Task<bool> (PartyMenuScene::*page)(), bool strikes_pose) {
    const int member = _selectPartyMember;
    co_await _partySelectTop->PlayToEnd("Out");
    _partySelectTop->object().SetActive(false);
    _partyMenuCamera->ZoomInCamera(member);
    _partyMenuCharacterController->PlayZoomIn(member, strikes_pose);
    const bool is_chosen = co_await (this->*page)();
    // Load the models from the player's data before the zoom out, since the page may have changed
    // the party. If the menu has closed, this throws and the steps below don't run.
    ShowParty();
    _partyMenuCamera->ZoomOutCamera();
    _partyMenuCharacterController->PlayZoomOut(member, is_chosen, strikes_pose);
    _partySelectTop->object().SetActive(true);
    co_await _partySelectTop->PlayToEnd("In");
}

Task<bool> PartyMenuScene::ChangeMember() {
    // The page gets a function instead of a list, so that it can read the styles again after an
    // upgrade. `_tutorialCtrl` is set only during RunPartyTutorial; otherwise the page opens
    // without guidance.
    co_await _partyMemberSelect->Initialize(
        _selectParty, _selectPartyMember,
        [menu = Ref(this)] { return menu->SetupPrtyMemberSelectCellData(); },
        {this, &PartyMenuScene::SetShown}, _tutorialCtrl);
    co_await _partyMemberSelect->ShowModal();
    co_return _partyMemberSelect->IsDecided();
}

Task<bool> PartyMenuScene::SetAbilities() {
    co_await _skillSetTop->Initialize(StyleAt(_selectPartyMember), _selectParty, _selectPartyMember);
    co_await _skillSetTop->ShowModal();
    co_return false;
}

// Opens the character menu at the selected member. The menu lists the other members too, so that the player
// can upgrade them next.
Task<> PartyMenuScene::StrengthenCharacter() {
    const auto characters = std::make_shared<CharacterUpgradeMenuSceneInitParameter>();
    characters->_isNoStyleTab = true;
    for (int i = 0; i < GameDefine::PARTY_MEMBER_MAX; ++i) {
        const auto style = MasterDataAccessor::instance()->GetStyleMaster(StyleAt(i));
        if (!style) continue;
        characters->_narrowDownCharacterList.push_back(style->another_character_id());
        if (i == _selectPartyMember) characters->_anotherCharacterId = style->another_character_id();
    }
    return OpenMenu(MenuScene::CharacterUpgrade, characters);
}

Task<> PartyMenuScene::ChangeEquip() {
    const auto member = std::make_shared<EquipMenuSceneInitParameter>();
    member->_partyIndex = _selectParty;
    member->_memberIndex = _selectPartyMember;
    // In an event, the equipment menu gets the same `value2` with which Begin looked up the
    // special effects.
    if (_sceneInit->sceneType == SceneType::Event) {
        member->_eventQuestId = _sceneInit->value2;
        member->_questType = QuestTypes::Event;
    }
    return OpenMenu(MenuScene::Equip, member);
}

void PartyMenuScene::SetShown(bool is_shown) { SetMenuShown(*this, is_shown); }

// ShowParty goes along as a callback, because the other menu can change styles or equipment, and
// the power on this screen depends on them.
Task<> PartyMenuScene::OpenMenu(MenuScene menu, MenuSceneInitParameterPtr parameter) {
    return ShowMenuOver(this, menu, std::move(parameter), {this, &PartyMenuScene::ShowParty});
}

Task<> PartyMenuScene::ShowStyleBonus() {
    const auto popup = co_await CreatePopup<CharacterMasteryBounsPopup>(CharacterMasteryBounsPopup::address,
                                                                        _popups, WindowInitDataBase());
    co_await popup->Ask();
}

// Changing the whole party

static Task<bool> Ask(std::string title, std::string body) {
    CommonWindowInitData question("Menu", std::move(title), std::move(body));
    co_return co_await UIManager::instance()->Ask(std::move(question), CommonWindow::WindowType::Small) ==
        Choice::Ok;
}

Task<> PartyMenuScene::ChangeName() {
    const InputWindowInitData change = {"PARTY_NAME_CHANGE", "PARTY_NAME_CHANGE_DESC",
                                        "PARTY_NAME_CHANGE_WARNING", _partyNameLabel->text};
    const auto popup = co_await CreatePopup<InputWindow>(InputWindow::address, _popups, change);
    const std::string name = co_await popup->AskText();
    if (name.empty()) co_return;
    co_await Change<ClientAPI::PartyChangeNameAPI>(_selectParty, name);
    ShowParty();
}

Task<> PartyMenuScene::RecommendMembers() {
    if (!co_await Ask("PARTY_RECOMMEND", "PARTY_RECOMMEND_CHECK")) co_return;
    std::vector<PartyMemberSelectCellData> cells = SetupPrtyMemberSelectCellData();
    // The power that each style would have in this party: members with their equipment, others without.
    for (PartyMemberSelectCellData& cell : cells)
        cell.sortPower =
            cell._memberIndex < 0
                ? SystemUtility::CalcMultiCoopBattlePower(cell.sortStyleId, {}, {})
                : SystemUtility::CalcPartyBattlePower(cell.sortStyleId, _selectParty, cell._memberIndex);
    const std::vector<int> styles = solvane::RecommendedMembers(std::move(cells));
    std::set<int> now;
    for (int i = 0; i < GameDefine::PARTY_MEMBER_MAX; ++i)
        now.insert(StyleAt(i));
    // StyleAt gives 0 for an empty place, which is no member. For example, the places 5, 0, 7
    // become the set {5, 7}, which equals the set made from the recommendation 7, 5.
    now.erase(0);
    // If the party already has the recommended members, perhaps at other places, don't change the party.
    if (now == std::set(styles.begin(), styles.end()))
        ToastManager::instance()->Show(ToastType::Normal,
                                       std::make_shared<ToastData>(Text("RECOMMEND_IS_ON"), "Recommended"));
    else
        co_await EditMembers(styles, true);
}

Task<> PartyMenuScene::ResetMembers() {
    if (!co_await Ask("PARTY_RESET", "PARTY_RESET_CHECK")) co_return;
    // The party keeps just the style that the player got first. If two have the same date, the
    // earlier one in the list wins. If there are no styles, nothing changes.
    const auto first = std::ranges::min_element(System().style, {}, &StyleParameter::acquisition_date);
    if (first != System().style.end()) co_await EditMembers({first->style_id}, false);
}

// Replaces all members of the selected party in one request. The position in `styles` is the new
// place, and resize fills missing places with 0, so with three places {12} becomes {12, 0, 0}.
Task<> PartyMenuScene::EditMembers(std::vector<int> styles, bool keeps_equipment) {
    styles.resize(GameDefine::PARTY_MEMBER_MAX);
    const auto& members = System().party.at(size_t(_selectParty)).party_style_parameters;
    ClientAPI::UserInfo::PartyData party = {.partyNum = _selectParty, .name = _partyNameLabel->text};
    for (int i = 0; i < int(styles.size()); ++i) {
        const int style = styles[size_t(i)];
        // With `keeps_equipment`, a style that's already in the party takes its details along to
        // its new place. If the places 5, 8, 7 become 7, 5, 9, then 7 moves from index 2 to 0 and
        // 5 from 0 to 1, while 9 starts with just its id. Style 0 is excluded below because it
        // would match an empty place.
        const auto stays = std::ranges::find(members, style, &PartyStyleParameter::style_id);
        party.detailList.push_back(
            keeps_equipment && style != 0 && stays != members.end()
                ? stays->ToData(i)
                : ClientAPI::UserInfo::PartyDetailData{.partyIndex = i, .styleId = style});
    }
    co_await Change<ClientAPI::PartyEditAPI>(std::vector{party});
    ShowParty();
}

// Leaving the menu, and starting a quest

bool PartyMenuScene::IsEmpty() const {
    // This checks the stored ids, not the screen: a style without a master row counts as a member
    // here, although MemberAt shows its place as empty.
    for (int i = 0; i < GameDefine::PARTY_MEMBER_MAX; ++i)
        if (StyleAt(i) != 0) return false;
    return true;
}

// Returns whether the player's data names the selected party. It compares again after the request,
// so an index that wasn't accepted gives false, and the callers then stay in the menu.
Task<bool> PartyMenuScene::SavePartyIndex() {
    if (System().user.party_index != _selectParty) co_await Change<ClientAPI::PartySelectAPI>(_selectParty);
    co_return System().user.party_index == _selectParty;
}

void PartyMenuScene::GoBack() {
    RunExclusive([this] { return Leave(); });
}

Task<> PartyMenuScene::Leave() {
    // The index of an empty party isn't sent. The player can still leave, and the saved index
    // stays as it was.
    if (IsEmpty() || co_await SavePartyIndex()) MenuSceneBase::GoBack();
}

Task<bool> PartyMenuScene::ConfirmStart() {
    switch (_sceneInit->sceneType) {
    case SceneType::DailyQuest: {
        const auto question = co_await CreatePopup<DailyQuestStartConfirmationPopup>(
            DailyQuestStartConfirmationPopup::address, _popups, _sceneInit->value1);
        co_return co_await question->Ask() == Choice::Ok;
    }
    case SceneType::Arena: {
        const auto question = co_await CreatePopup<ArenaStartCheckPopup>(ArenaStartCheckPopup::address,
                                                                         _popups, _sceneInit->strValue1);
        co_return co_await question->Ask() == Choice::Ok;
    }
    default:
        co_return true;
    }
}

// Starts the quest with the visible party. If the quest can't start, the player is told why, and the menu
// stays open.
Task<> PartyMenuScene::StartQuest() {
    if (IsEmpty()) co_return co_await ShowMessage("PARTY_EMPTY");
    // The calls below that start the quest don't name a party, so the selected one must be saved
    // first. The question comes before the request, so that nothing has changed if the player says
    // no.
    if (!co_await ConfirmStart() || !co_await SavePartyIndex()) co_return;
    const PartyMenuSceneInitParameter& quest = *_sceneInit;
    switch (quest.sceneType) {
    case SceneType::MainStory:
        AdventureVoiceDLInfoSetting::SettingDL();
        co_await PlayStory(quest.value1);
        break;
    case SceneType::DailyQuest:
        co_await BeginDailyQuest(quest.value1);
        break;
    case SceneType::Event:
        co_await BeginEventBattle(quest.value1, quest.value2);
        break;
    case SceneType::Arena:
        co_await BeginArenaBattle(quest.strValue1, quest.boolValue);
        break;
    case SceneType::Party:
        break;
    }
}

// Tutorials

bool PartyMenuScene::SetuupTutorialFlag() const {
    return Tutorials::IsOpenTutorial(TipsType::TutorialGachaEnd, TipsType::TutorialParty);
}

void PartyMenuScene::OnOpened() {
    MenuSceneBase::OnOpened();
    const bool is_ready = _dailyQuestStartButton->IsActive();
    // SetupController adds the cursor if it's missing, so it must have run before this. Without a
    // quest to start, the cursor goes to the first place.
    object().GetRequired<PageCursor>().MoveTo(is_ready ? _dailyQuestStartButton
                                                       : _partyMenuMemberInfos.front()->GetButton());
    RunIntroduction().Forget();
}

Task<> PartyMenuScene::RunIntroduction() {
    TaskSource<> read;
    UIManager::instance()->OpenTipsWindow(TipsType::PartyMenu, true, [read] { read.SetResult(); });
    co_await read.task();
    // The player may have opened a page or a pop-up meanwhile. Wait until it has closed.
    co_await UntilIdle();
    // Disable the back key during the tutorial, which tells the player when to leave.
    const auto keys = AndroidBackKeyManager::instance();
    keys->SetEnabled(false, *this);
    // The game's tutorial needs a party of two. Repeat this part if the player hasn't chosen a second member.
    while (Tutorials::IsOpenTutorial(TipsType::TutorialGachaEnd, TipsType::TutorialEnd) && StyleAt(1) == 0)
        co_await RunPartyTutorial();
    if (SetuupTutorialFlag()) {
        // Unlike the loop above, this runs at most once, and the step is then marked as complete
        // even if the second place is still empty.
        if (StyleAt(1) == 0) co_await RunPartyTutorial();
        co_await Tutorials::TutorialComplete(TipsType::TutorialParty);
        // The player may have left the menu meanwhile.
        if (!_popups) throw Cancelled();
    }
    if (!Knows(TipsType::TutorialEnd) &&
        Tutorials::IsOpenTutorial(TipsType::TutorialGachaEnd, TipsType::EquipMenu)) {
        // The player may have switched to a party whose first place is empty.
        const auto member =
            std::ranges::find_if(_partyMenuMemberInfos, [](const auto& place) { return !place->IsEmpty(); });
        // If all places are empty, there is no equipment button to point at, and this part is
        // skipped.
        if (member != _partyMenuMemberInfos.end())
            co_await WaitForPress((*member)->_equipButton, "PARTY_EQUIPMENT");
    }
    // The last step points at the way out: the start button if a quest is waiting, otherwise the
    // back button.
    if (!Knows(TipsType::TutorialEnd))
        co_await (_dailyQuestStartButton->IsActive()
                      ? WaitForPress(_dailyQuestStartButton, "PARTY_BATTLE_START")
                      : WaitForPress(_backButton->GetButton(), "PARTY_END"));
    keys->SetEnabled(true, *this);
}

Task<> PartyMenuScene::RunPartyTutorial() {
    // GetButton returns another button once the place has a member, so keep the one that's visible
    // now.
    const Ref<CustomButton> place = _partyMenuMemberInfos.at(1)->GetButton();
    // Set the mask before the press, because ChangeMember passes it to the page that the press
    // opens.
    _tutorialCtrl = co_await OpenTutorialMask();
    co_await _tutorialCtrl->Explain(Rect::Of(place->object()), "PARTY_START");
    co_await _tutorialCtrl->WaitForPress(place);
    _tutorialCtrl->Hide();
    // The button `place` has opened the page PartyMemberSelect, which uses the same mask for its part of the
    // tutorial. So release the mask only after that page has closed.
    co_await UntilIdle();
    // Clearing the field makes later openings of the page run without guidance.
    UIManager::instance()->ReleaseTutorialMask(std::exchange(_tutorialCtrl, nullptr));
}

Task<> PartyMenuScene::WaitForPress(Ref<CustomButton> button, std::string text) {
    const auto mask = co_await OpenTutorialMask();
    co_await mask->WaitForPress(button, text);
    // Here the mask can go before UntilIdle, unlike in RunPartyTutorial, since it isn't passed to
    // what the press opens.
    UIManager::instance()->ReleaseTutorialMask(mask);
    co_await UntilIdle();
}

}
