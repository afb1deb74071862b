#pragma once

#include "engine/core/DateTime.h"
#include "game/ui/CustomButton.h"
#include "game/ui/CustomRichText.h"

namespace solvane {

class UISimpleAnimationPlayer;

// The small icon above something in the field that the player can use.
class SuggestIcon : public Behaviour {
public:
    enum class SuggestType : int {
        // For a SuggestObject, which contains several icons for the same place.
        SUGGEST_OBJECT = -1,
        QUEST_MARKER,
        MAP_CHANGE,
        TALK,
        CHECK,
        FIELD_MESSAGE,
        BATTLE,
        SHOP,
        ARENA,
        DAILY_QUEST,
        TEAM_CONFLICT,
        COOL_DOWN = 9
    };

    // `button` and `animationPlayer` may be null.
    Ref<CustomButton> button;
    Ref<UISimpleAnimationPlayer> animationPlayer;
    Ref<CustomRichText> label;
    // Switched on and off by the code that shows the icon.
    Ref<SceneObject> mainQuestMarker, subQuestMarker;

    virtual SuggestType GetSuggestType() const = 0;
    virtual void AddClickEvent(Callback<> action);
    virtual void Open();
    virtual void Close();
    void SetText(std::string tableName, std::string key) {
        ShowText(std::move(tableName), std::move(key)).Forget();
    }

private:
    Task<> ShowText(std::string tableName, std::string key);
    LatestRequest textRequest_;
};

// An icon that opens automatically, a moment after it was created.
class DelayedSuggestIcon : public SuggestIcon {
public:
    void Open() override;
    void Close() override;

protected:
    explicit DelayedSuggestIcon(const char* labelKey = "") : labelKey_(labelKey) {}
    void OnCreate() override;

private:
    Task<> OpenSoon();
    Task<> MakeRoom();
    const char* const labelKey_;
    bool waiting_ = false, isOpen_ = false;
};

template <SuggestIcon::SuggestType type, class Base = SuggestIcon> class SuggestIconOf : public Base {
public:
    using Base::Base;
    SuggestIcon::SuggestType GetSuggestType() const final { return type; }
};

class QuestMarkerIcon final : public SuggestIconOf<SuggestIcon::SuggestType::QUEST_MARKER> {};
class TalkIcon final : public SuggestIconOf<SuggestIcon::SuggestType::TALK> {};
class FieldMessageIcon final : public SuggestIconOf<SuggestIcon::SuggestType::FIELD_MESSAGE> {};
class StrayBattleIcon final : public SuggestIconOf<SuggestIcon::SuggestType::BATTLE, DelayedSuggestIcon> {};
class ShopIcon final : public SuggestIconOf<SuggestIcon::SuggestType::SHOP> {};
class ArenaIcon final : public SuggestIconOf<SuggestIcon::SuggestType::ARENA> {};
class DailyQuestIcon final : public SuggestIconOf<SuggestIcon::SuggestType::DAILY_QUEST> {};
class TeamConflictIcon final : public SuggestIconOf<SuggestIcon::SuggestType::TEAM_CONFLICT> {};

class CheckPointIcon final : public SuggestIconOf<SuggestIcon::SuggestType::MAP_CHANGE, DelayedSuggestIcon> {
public:
    CheckPointIcon() : SuggestIconOf("ENTER") {}
};

class CheckIcon final : public SuggestIconOf<SuggestIcon::SuggestType::CHECK, DelayedSuggestIcon> {
public:
    CheckIcon() : SuggestIconOf("CHECK") {}
};

class PickupIcon final : public SuggestIconOf<SuggestIcon::SuggestType::CHECK, DelayedSuggestIcon> {
public:
    PickupIcon() : SuggestIconOf("PICKUP") {}
};

// The icon of an exit from the map. It also shows where the exit leads.
class MapChangeIcon final : public SuggestIconOf<SuggestIcon::SuggestType::MAP_CHANGE, DelayedSuggestIcon> {
public:
    Ref<Label> text;

    std::string GetText() const { return text->text; }
    using SuggestIcon::SetText;
    void SetText(std::string str) { text->text = std::move(str); }
    bool GetTextActive() const { return text->object().ActiveSelf(); }
    void SetTextActive(bool active) { text->object().SetActive(active); }
};

// An icon for conversations, with a mark for those that the player hasn't heard yet.
class FreeTalkReadIcon final : public SuggestIconOf<SuggestIcon::SuggestType::TALK> {
public:
    Ref<SceneObject> not_aready_read_icon;

    void ReadIconSetActive(bool isActive) {
        if (not_aready_read_icon) not_aready_read_icon->SetActive(isActive);
    }
};

// Shows the time until something can be used again.
class CoolDownIcon final : public SuggestIconOf<SuggestIcon::SuggestType::COOL_DOWN, DelayedSuggestIcon> {
public:
    Ref<CustomRichText> _timerText;
    std::string headTextTable = "FieldSystem";
    std::string headTextKey = "COOLTIME";

    // `endDate` is in milliseconds since 1970.
    void SetTimer(int64_t endDate) { endTime = endDate; }
    void Open() override;

protected:
    void OnFrame() override;

private:
    Task<> LoadHeadText();
    int64_t endTime = 0;
    std::string headText;
};

}
