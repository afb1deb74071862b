#pragma once

#include "engine/async/Task.h"
#include "engine/core/Fields.h"
#include "engine/ui/Label.h"
#include "game/core/SingletonBehaviour.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

namespace ClientAPI {
struct ApiResponseStructBase;
}

// A banner that slides in at the top, stays a moment and goes: its animation "In" does all of that.
class NoticeBanner : public Behaviour {
public:
    MEMBER_ENUM(QuestNoticeType, Start, Clear, Fail, Challenge)

    Ref<UISimpleAnimationPlayer> _animationPlayer;
    bool IsShowNotice() const { return is_show; }
    // At once, for something else that begins there.
    void MakeWay() {
        if (is_show) Close();
    }

protected:
    // Begins with a notice of the queue, which goes when the banner has ended.
    void Show(int id, QuestNoticeType type);
    void Open();
    void OnDisable() override { is_show = false; }

    int notice_id = 0;
    QuestNoticeType notice_type{};

private:
    void Close();

    bool is_show = false;
};

// Tells that a mission was cleared.
class ChallengeNotice final : public NoticeBanner {
public:
    Ref<Label> _challenge_clear_text, _challenge_name_text;

    Task<> ShowNotice(int challengeId);
    void SetChallenge(int challengeId);
};

// Tells how a story or sub quest stands.
class QuestNotice final : public NoticeBanner {
public:
    Ref<Image> _quest_type_icon;
    Ref<Label> _quest_type_text, _quest_clear_text, _quest_name_text;
    // What to do next, or what a sub quest has brought. The banner grows for it.
    Ref<Label> _quest_goal_text;
    Sprite _icon_main, _icon_sub;

    void ShowNotice(int questId, QuestNoticeType type);
    void SetQuest(int questId, QuestNoticeType type);
    // Stops while it is in full view, for the tutorial to point at it.
    void TutorialOpen(int questId, QuestNoticeType type, Callback<> open);
    void TutorialUnPause() { _animationPlayer->UnPause(); }

protected:
    void OnCreate() override;

private:
    void SetGoal(std::string text);
    Task<> OpenSoon();
    Task<> PauseInView(Callback<> open);
};

// Shows notices one after the other, when the moment suits: not over a story, the title or a download, not
// before the tutorial has explained them, and not while a quest's event runs.
class NoticeManager final : public SingletonBehaviour<NoticeManager> {
public:
    using QuestNoticeType = QuestNotice::QuestNoticeType;

    // Holds the banner of the missions.
    Ref<SceneObject> notice_root;
    Ref<ChallengeNotice> challenge_notice;
    // The main scene's, while there is one.
    Ref<QuestNotice> quest_notice;
    // Whoever wants the notices to wait sets the answer.
    Event<bool&> asks_to_wait;

    // Each only once, until it has been shown.
    void AddNotice(int id, QuestNoticeType type);
    // The missions that a reply of the server reports as cleared.
    void AddNoticeForResponse(const ClientAPI::ApiResponseStructBase& reply);
    void StartNotice() { Start().Forget(); }
    void ForgetNotices() { notice_list.clear(); }
    // Drops the first, and shows the next.
    void DeleteNotice();
    // The banner that showed this notice has ended.
    void EndNotice(int id, QuestNoticeType type);
    Task<> ShowNoticeAsync();
    static bool IsDontNoticeSceneLoaded();
    // It is in view, or yet to come.
    bool IsExpected(int id) const;
    void Desplay(bool shown) { notice_root->SetActive(shown); }

    // The tutorial opens the banner of a quest itself, and lets it go on when the player has seen it.
    void TutorialOpen(int questId, Callback<> open);
    void TutorialDelete(int questId);

protected:
    void OnStart() override { Begin().Forget(); }

private:
    Task<> Begin();
    struct NoticeData {
        int notice_id;
        QuestNoticeType quest_notice_type;
        bool operator==(const NoticeData&) const = default;
    };
    Task<> Start();
    bool IsShowing() const;
    // The first is in view, or comes next.
    std::deque<NoticeData> notice_list;
};

}
