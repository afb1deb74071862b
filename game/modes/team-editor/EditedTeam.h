#pragma once

#include "game/modes/team-editor/TeamData.h"
#include "game/ui/KeyGuideType.h"

namespace solvane {

// The team that the player edits, and how its mode saves that. The mode's record is what the server has
// accepted: it takes over a change afterwards, and stays as it is when that was refused or lost, of which the
// player has then been told.
class EditedTeam : public Object {
public:
    struct Look {
        KeyGuideType members, formation, abilities, equips;
        // Slots from the first on; those for memory souls come last.
        int slots;
        // By which pieces of equipment tell where they are worn.
        EquipPatyUseStatusType mark;
        // The player doesn't leave it without anybody.
        bool needsMember;
        // The page of equipment begins with whom he has dressed last.
        bool keepsWearer;
    };

    explicit EditedTeam(const Look& look) : look(look) {}
    const Look look;

    // As its record is now.
    virtual TeamData Get() const = 0;
    virtual std::vector<int> Formations() const = 0;

    // Awaited before each change, and before the player chooses for one, so that a new day is noticed first.
    virtual Task<> CheckDay() { co_return; }

    // These are false when nothing has changed. 0 is nobody, or nothing.
    Task<bool> ChangeMembers(std::vector<int> styles);
    Task<bool> ChangeFormation(int formation);
    Task<bool> ChangeAbilities(int place, std::vector<int> abilities);
    // All slots. What others wear of it is taken from them.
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

// Of a season of team conflicts.
class TeamConflictTeam final : public EditedTeam {
public:
    using Record = std::function<ClientAPI::IoTeamStruggleTeamData&()>;
    // The second asks for the day.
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

// Of a union's event.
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
