/*
 * Queues notices about quests and missions and shows them on two banners. Server replies and calls
 * of AddNotice fill the queue, and StartNotice sets it going: ShowNoticeAsync hands the front
 * entry to the banner for its type. The entry stays queued while its banner is up. When the
 * animation ends, the banner's Close calls EndNotice, which removes the entry and moves on to the
 * next. The manager judges by the mark that Show sets whether the screen is free.
 */
#include "game/ui/Notices.h"

#include "engine/async/Async.h"
#include "engine/core/Ranges.h"
#include "engine/scene/Scene.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SceneRootBase.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/MissionRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/quest/QuestTexts.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/TipsType.h"

namespace solvane {

void NoticeBanner::Show(int id, QuestNoticeType type) {
    is_show = true;
    notice_id = id;
    notice_type = type;
}

void NoticeBanner::Open() {
    object().SetActive(true);
    _animationPlayer->Play("In", {this, &NoticeBanner::Close});
}

void NoticeBanner::Close() {
    // Must come before EndNotice, which starts nothing while a banner still counts as shown.
    is_show = false;
    object().SetActive(false);
    NoticeManager::instance()->EndNotice(notice_id, notice_type);
}

Task<> ChallengeNotice::ShowNotice(int challengeId) {
    Show(challengeId, QuestNoticeType::Challenge);
    SetChallenge(challengeId);
    Open();
    co_await Delay(1);
}

void ChallengeNotice::SetChallenge(int challengeId) {
    auto challenge = MasterDataAccessor::instance()->GetChallengeMasterData(challengeId);
    if (!challenge) return;
    auto localize = LocalizeManager::instance();
    _challenge_clear_text->text = localize->GetLocalizedString("MissionNotice", "CHALLENGE_NOTICE_CLEAR");
    _challenge_name_text->text = localize->GetLocalizedString("MissionName", challenge->nameId);
}

void QuestNotice::OnCreate() {
    if (auto manager = NoticeManager::instance()) manager->quest_notice = this;
    object().SetActive(false);
}

// Marks the banner as shown before the delay in OpenSoon, so that Start and EndNotice begin no
// other notice meanwhile.
void QuestNotice::ShowNotice(int questId, QuestNoticeType type) {
    Show(questId, type);
    OpenSoon().Forget();
}

Task<> QuestNotice::OpenSoon() {
    co_await Delay(1);
    // The player may have left the field, or begun a battle there.
    if (IsDestroyed() || !IsShowNotice()) co_return;
    // Update the texts, because the quest may have advanced during the delay.
    SetQuest(notice_id, notice_type);
    Open();
}

// Returns the goal for a start, the rewards for a cleared sub quest, and an empty string for a
// cleared main quest or a failed quest. A sub quest without rewards gives an empty string too, not
// a caption with nothing after it.
static std::string LineOf(int questId, NoticeBanner::QuestNoticeType type) {
    if (type == NoticeBanner::QuestNoticeType::Start) return QuestTexts::Goal(questId);
    const bool paid = type == NoticeBanner::QuestNoticeType::Clear &&
                      QuestUtility::GetQuestType(questId) == QuestTypes::Sub;
    const std::string rewards = paid ? QuestTexts::Rewards(questId, 2) : "";
    return rewards.empty()
               ? ""
               : LocalizeManager::instance()->GetLocalizedString("QuestNotice", "NOTICE_REWARD", {rewards});
}

void QuestNotice::SetGoal(std::string text) {
    constexpr float height = 132, line = 44;
    // Counted before `text` is moved away. Two lines need 2 * 44 = 88, which makes the banner 132
    // + 88 = 220 high. Empty text hides the label and leaves 132.
    const float room = text.empty() ? 0 : line * float(1 + std::ranges::count(text, '\n'));
    _quest_goal_text->text = std::move(text);
    _quest_goal_text->object().SetActive(room > 0);
    _quest_goal_text->object().GetRequired<LayoutElement>().preferred.y = room;
    Rect::Of(object())->size.y = height + room;
}

void QuestNotice::SetQuest(int questId, QuestNoticeType type) {
    SetGoal(LineOf(questId, type));
    bool clear = type == QuestNoticeType::Clear;
    _quest_type_text->object().SetActive(!clear);
    _quest_clear_text->object().SetActive(clear);
    // Cleared first, so that the early returns below don't leave the previous quest's name on the
    // banner.
    _quest_name_text->text.clear();
    const QuestStatusParameter* status = GameDataAccessor::instance()->GetQuestStatusParameter(questId);
    if (!status) return;
    auto master = MasterDataAccessor::instance();
    auto localize = LocalizeManager::instance();
    std::string name, key;
    if (status->questType == int(QuestTypes::Sub)) {
        auto quest = master->GetSubQuestMaster(questId);
        if (!quest) return;
        name = localize->GetLocalizedString("SubQuestName", quest->nameId);
        key = "NOTICE_SUB";
    } else if (status->questType == int(QuestTypes::Main)) {
        auto quest = master->GetMainQuestMaster(questId);
        if (!quest) return;
        name = localize->GetLocalizedString("MainStoryEpisodeName", quest->episodeName);
        key = "NOTICE_MAIN";
    } else {
        return;
    }
    _quest_type_icon->sprite = status->questType == int(QuestTypes::Main) ? _icon_main : _icon_sub;
    // A start uses the bare key. A failed sub quest gives "NOTICE_SUB_FAIL", a cleared main quest
    // "NOTICE_MAIN_CLEAR".
    if (type != QuestNoticeType::Start) key += clear ? "_CLEAR" : "_FAIL";
    (clear ? _quest_clear_text : _quest_type_text)->text = localize->GetLocalizedString("QuestNotice", key);
    _quest_name_text->text = name;
}

void QuestNotice::TutorialOpen(int questId, QuestNoticeType type, Callback<> open) {
    Show(questId, type);
    SetQuest(questId, type);
    Open();
    PauseInView(std::move(open)).Forget();
}

Task<> QuestNotice::PauseInView(Callback<> open) {
    co_await Delay(2);
    if (IsDestroyed()) co_return;
    _animationPlayer->Pause();
    open();
}

Task<> NoticeManager::Begin() {
    co_await SceneRootBase::SystemRootInitializeTask();
    for (const char* table : {"MissionNotice", "MissionName", "QuestNotice", "SubQuestName",
                              "MainStoryEpisodeName", "QuestStepExplanation"})
        LocalizeManager::instance()->LoadStringTable(table);
    // Subscribes last, so a reply that arrives before the system root is ready adds no notice.
    ClientAPI::ClientAPIManager::instance()->apiSuccessAvtion.Add(this, &NoticeManager::AddNoticeForResponse);
}

void NoticeManager::AddNotice(int id, QuestNoticeType type) {
    // Both id and type must match to count as a duplicate: quest 7 can wait with Start and with
    // Clear, but not with Start twice.
    if (const NoticeData notice{id, type}; !Contains(notice_list, notice)) notice_list.push_back(notice);
}

void NoticeManager::AddNoticeForResponse(const ClientAPI::ApiResponseStructBase& reply) {
    for (int challengeId : reply.challengeList)
        AddNotice(challengeId, QuestNoticeType::Challenge);
}

Task<> NoticeManager::Start() {
    if (challenge_notice->IsShowNotice()) co_return;
    co_await Delay(1);
    bool wait = false;
    asks_to_wait.Raise(wait);
    // Start only if no listener asks to wait, and no notice is on the screen. After a notice on the screen,
    // the next notice follows automatically.
    if (!wait && !IsShowing()) co_await ShowNoticeAsync();
}

bool NoticeManager::IsDontNoticeSceneLoaded() {
    static constexpr std::string_view scenes[] = {"Adventure", "GachaPerformanceMenu", "Logo", "Title2",
                                                  "Download"};
    return std::ranges::any_of(engine::Scene::All(), [](auto& scene) {
        std::string_view name = scene->name;
        // Compares the last part of a path, so "a/Title2" counts as "Title2". Without a slash,
        // rfind returns npos, and npos + 1 wraps to 0, which keeps the whole name.
        return std::ranges::find(scenes, name.substr(name.rfind('/') + 1)) != std::end(scenes);
    });
}

Task<> NoticeManager::ShowNoticeAsync() {
    auto data = GameDataAccessor::instance();
    if (notice_list.empty() || IsDontNoticeSceneLoaded()) co_return;
    // Either finished tutorial is enough. Until then the entries stay queued for a later call.
    if (!data->IsEndTutorial(TipsType::TutorialQuestNotice) && !data->IsEndTutorial(TipsType::TutorialEnd))
        co_return;
    Desplay(true);
    // A copy, because the entry may leave the queue while the coroutine waits.
    auto [id, type] = notice_list.front();
    if (type == QuestNoticeType::Challenge)
        co_await challenge_notice->ShowNotice(id);
    else if (quest_notice)
        quest_notice->ShowNotice(id, type);
    else
        DeleteNotice();
}

bool NoticeManager::HasNotice(int id) const { return Contains(notice_list, id, &NoticeData::notice_id); }

bool NoticeManager::IsShowing() const {
    return challenge_notice->IsShowNotice() || (quest_notice && quest_notice->IsShowNotice());
}

// ShowNoticeAsync also comes here when there is no quest banner, so quest notices at the front are
// dropped one by one. With Start 5, Clear 5 and Challenge 9 queued, the first two go and 9 is
// shown.
void NoticeManager::DeleteNotice() {
    if (notice_list.empty()) return;
    notice_list.pop_front();
    ShowNoticeAsync().Forget();
}

void NoticeManager::EndNotice(int id, QuestNoticeType type) {
    // Searches instead of popping the front, because TutorialOpen may show an entry from further
    // back, and TutorialDelete may already have removed it.
    auto shown = std::ranges::find(notice_list, NoticeData{id, type});
    if (shown != notice_list.end()) notice_list.erase(shown);
    if (!IsShowing()) ShowNoticeAsync().Forget();
}

void NoticeManager::TutorialOpen(int questId, Callback<> open) {
    auto notice = std::ranges::find(notice_list, questId, &NoticeData::notice_id);
    // With no queued notice or no banner there is nothing to pause, so the tutorial goes on at
    // once.
    if (notice == notice_list.end() || !quest_notice) return open();
    quest_notice->TutorialOpen(notice->notice_id, notice->quest_notice_type, std::move(open));
}

void NoticeManager::TutorialDelete(int questId) {
    auto notice = std::ranges::find(notice_list, questId, &NoticeData::notice_id);
    if (notice == notice_list.end()) return;
    // Erased before the animation resumes. When the banner closes, EndNotice finds no entry and
    // just moves on.
    notice_list.erase(notice);
    if (quest_notice) quest_notice->TutorialUnPause();
}

}
