#pragma once

#include "game/modes/team-editor/TeamData.h"
#include "game/ui/KeyGuideType.h"

namespace solvane {

// The team that the player edits. There is a subclass for each game mode that has teams. Each change is sent
// to the server, and the team changes only after the server has accepted the change.
class EditedTeam : public Object {
public:
    struct ModeRules {
        KeyGuideType membersGuide, formationGuide, abilitiesGuide, equipsGuide;
        // The number of equipment slots. In some modes, the last slots are for memory souls.
        int slots;
        // Marks a piece of equipment as worn in this mode.
        EquipPatyUseStatusType mark;
        // Whether the player must choose a member before leaving the page.
        bool needsMember;
        // Whether the equipment page begins with the member who was selected there last.
        bool keepsWearer;
    };

    explicit EditedTeam(const ModeRules& modeRules) : rules(modeRules) {}
    const ModeRules rules;

    // Returns the team as the server has last accepted it.
    virtual TeamData Get() const = 0;
    virtual std::vector<int> Formations() const = 0;

    // Override this to close the menu and cancel the caller if a new day has begun. Awaited before each
    // change, and before the player chooses an ability or a piece of equipment.
    virtual Task<> CheckDay() { co_return; }

    // The functions for changes return false if the server refused the change or couldn't be reached. The
    // player has then seen a message. In the arguments, the id 0 stands for an empty place or slot.
    Task<bool> ChangeMembers(std::vector<int> styles);
    Task<bool> ChangeFormation(int formation);
    Task<bool> ChangeAbilities(int place, std::vector<int> abilities);
    // `pieces` has an entry for each slot. Pieces that other members wear are taken from them.
    Task<bool> ChangeEquips(int place, std::vector<int64_t> pieces);

protected:
    virtual void Set(const TeamData& team) = 0;
    virtual Task<bool> SendMembers(std::vector<ClientAPI::TeamIndexData> members) = 0;
    virtual Task<bool> SendFormation(int formation) = 0;
    virtual Task<bool> SendAbilities(int style, std::vector<int> abilities) = 0;
    virtual Task<bool> SendEquips(int style, std::vector<ClientAPI::StyleEquipData> slots) = 0;

private:
    Task<bool> IsAccepted(Task<bool> sent);
    void MarkWorn(const std::vector<int64_t>& pieces) const;
};

// A team for a season of team conflicts.
class TeamConflictTeam final : public EditedTeam {
public:
    using Record = std::function<ClientAPI::IoTeamStruggleTeamData&()>;
    // `checkLoginTime` closes the menu and cancels the caller if a new day has begun.
    TeamConflictTeam(Record record, std::function<Task<>()> checkLoginTime);

    TeamData Get() const override { return record_(); }
    std::vector<int> Formations() const override;
    Task<> CheckDay() override { return checkLoginTime_(); }

private:
    void Set(const TeamData& team) override;
    Task<bool> SendMembers(std::vector<ClientAPI::TeamIndexData> members) override;
    Task<bool> SendFormation(int formation) override;
    Task<bool> SendAbilities(int style, std::vector<int> abilities) override;
    Task<bool> SendEquips(int style, std::vector<ClientAPI::StyleEquipData> slots) override;

    Record record_;
    std::function<Task<>()> checkLoginTime_;
};

// A team for an event in which unions compete.
class UnionTeam final : public EditedTeam {
public:
    using Record = std::function<ClientAPI::PartyFormationData&()>;
    explicit UnionTeam(Record record);

    TeamData Get() const override { return record_(); }
    std::vector<int> Formations() const override;

private:
    void Set(const TeamData& team) override;
    Task<bool> SendMembers(std::vector<ClientAPI::TeamIndexData> members) override;
    Task<bool> SendFormation(int formation) override;
    Task<bool> SendAbilities(int style, std::vector<int> abilities) override;
    Task<bool> SendEquips(int style, std::vector<ClientAPI::StyleEquipData> slots) override;

    Record record_;
};

}
