#pragma once

#include "engine/async/Task.h"
#include "engine/core/Reflection.h"
#include "engine/ui/Label.h"
#include "game/core/SingletonBehaviour.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

namespace ClientAPI {
struct ApiResponseStructBase;
}

// A banner that slides in at the top, stays for a moment and disappears. The animation "In" does all of that.
class NoticeBanner : public Behaviour {
public:
    MEMBER_ENUM(QuestNoticeType, Start, Clear, Fail, Challenge)

    Ref<UISimpleAnimationPlayer> _animationPlayer;
    bool IsShowNotice() const { return is_show; }
    // Closes the banner at once, to make room for something else.
    void Dismiss() {
        if (is_show) Close();
    }

protected:
    // Chooses the notice that the next call of `Open` shows. When the banner closes, NoticeManager removes
    // this notice from the queue.
    void Show(int id, QuestNoticeType type);
    void Open();
    void OnDisable() override { is_show = false; }

    int notice_id = 0;
    QuestNoticeType notice_type{};

private:
    void Close();

    bool is_show = false;
};

// The banner for a cleared mission. The code also calls missions "challenges".
class ChallengeNotice final : public NoticeBanner {
public:
    Ref<Label> _challenge_clear_text, _challenge_name_text;

    Task<> ShowNotice(int challengeId);
    void SetChallenge(int challengeId);
};

// The banner for a main or sub quest that has begun, was cleared, or has failed.
class QuestNotice final : public NoticeBanner {
public:
    Ref<Image> _quest_type_icon;
    Ref<Label> _quest_type_text, _quest_clear_text, _quest_name_text;
    // The goal of a quest that has begun, or the rewards for a cleared sub quest. The banner's height grows
    // with this text.
    Ref<Label> _quest_goal_text;
    Sprite _icon_main, _icon_sub;

    void ShowNotice(int questId, QuestNoticeType type);
    void SetQuest(int questId, QuestNoticeType type);
    // Opens the banner and pauses it while it is in full view, so that the tutorial can point at it. `open`
    // runs when the banner has paused.
    void TutorialOpen(int questId, QuestNoticeType type, Callback<> open);
    void TutorialUnPause() { _animationPlayer->UnPause(); }

protected:
    void OnCreate() override;

private:
    void SetGoal(std::string text);
    Task<> OpenSoon();
    Task<> PauseInView(Callback<> open);
};

// Shows notices one after the other. They wait during stories, gacha draws, the title screen, downloads and
// events of quests, and until the tutorial has explained notices.
class NoticeManager final : public SingletonBehaviour<NoticeManager> {
public:
    using QuestNoticeType = QuestNotice::QuestNoticeType;

    // The parent object of `challenge_notice`.
    Ref<SceneObject> notice_root;
    Ref<ChallengeNotice> challenge_notice;
    // The banner in the main scene; null while there is no such scene.
    Ref<QuestNotice> quest_notice;
    // StartNotice raises this event before it shows the first notice, but not before the notices that follow.
    // Listeners set the argument to true if the notices must wait.
    Event<bool&> asks_to_wait;

    // Adds a notice to the queue, unless it is there already.
    void AddNotice(int id, QuestNoticeType type);
    // Adds notices for the missions that a reply of the server reports as cleared.
    void AddNoticeForResponse(const ClientAPI::ApiResponseStructBase& reply);
    void StartNotice() { Start().Forget(); }
    void ForgetNotices() { notice_list.clear(); }
    // Drops the first notice in the queue without showing it, and shows the next notice.
    void DeleteNotice();
    // A banner calls this function when it has closed. Removes the banner's notice from the queue, and shows
    // the next notice.
    void EndNotice(int id, QuestNoticeType type);
    Task<> ShowNoticeAsync();
    static bool IsDontNoticeSceneLoaded();
    // Whether a notice with this id is shown or waits in the queue.
    bool HasNotice(int id) const;
    void Desplay(bool shown) { notice_root->SetActive(shown); }

    // Used by the tutorial. TutorialOpen opens a quest's banner, pauses the banner's animation and then calls
    // `open`. TutorialDelete removes the notice from the queue and resumes the animation, which closes the
    // banner at its end.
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
    // The notice on the screen, if there is one, and then those that wait.
    std::deque<NoticeData> notice_list;
};

}
