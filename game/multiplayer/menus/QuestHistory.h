#pragma once

#include "game/core/MenuPage.h"
#include "game/net/api/CoopAPI.h"
#include "game/ui/ItemList.h"

namespace solvane {

class MultiplayUserIcon;
class TitleIcon;

// Somebody who was there.
class MultiplayMemberHistoryItem final : public Behaviour {
public:
    using Member = ClientAPI::ResponseCoopMemberHistoryData::CoopMemberHistoryData;

    Ref<Label> name_text, member_combat_power_text, button_label;
    Ref<TitleIcon> title_icon;
    Ref<MultiplayUserIcon> user_icon;
    // For the next step towards friendship, and for all about him.
    Ref<CustomButton> follow_button, _button;

    void Open(const Member& member, bool is_leader);

private:
    void SetFollowButtonInfo(const Member& member);
};

// Those who fought together in a play, and how strong they were. The player can befriend them.
class MultiPlayUIMemberHistoryPopUp final : public MenuPage {
public:
    // The host, then the others.
    std::vector<Ref<MultiplayMemberHistoryItem>> member_history_items;
    Ref<Label> total_combat_power_text;

    // False when the server doesn't tell who they were.
    Task<bool> Open(std::string coop_key);

protected:
    void OnCreate() override;

private:
    // As the server has them now; false when it doesn't answer.
    Task<bool> Load();
    void ShowMembers();
    Task<> Follow(size_t place);
    Task<> ShowProfile(size_t place);

    std::string select_coop_key;
    std::vector<MultiplayMemberHistoryItem::Member> member_history_list;
};

using CoopQuestHistory = ClientAPI::ResponseCoopQuestHistoryData::QuestHistoryData;

class MultiplayQuestHistoryItem final : public ItemCell<CoopQuestHistory> {
public:
    Ref<Image> result_logo, evaluation_icon;
    Ref<Label> clear_time_text, before_time_text, difficulty_text;

    void Show(const CoopQuestHistory& play) override;
    static std::string GetClearTimeText(bool clear, int seconds);
    // Of a time in milliseconds since 1970.
    static std::string GetBeforeTimeText(int64_t date);

private:
    Latest result_, rank_;
};

// The player's latest co-op plays of an event. From each he comes to those who were there.
class MultiPlayUIQuestHistoryPopUp final : public MenuPage {
public:
    static constexpr const char* address = "Multiplay/QuestHistory";

    Ref<ItemList<CoopQuestHistory>> _scrollView;
    Ref<MultiPlayUIMemberHistoryPopUp> _members;

    // Until he leaves.
    Task<> Open(int quest_group_id);

protected:
    void OnCreate() override;

private:
    // As the server has them now; false when it doesn't answer.
    Task<bool> Load();
    Task<> ShowMembers(std::string coop_key);

    int quest_group_id_ = 0;
};

}
