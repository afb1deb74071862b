#pragma once

#include "game/modes/team-editor/TeamData.h"
#include "game/ui/KeyGuideType.h"

namespace solvane {

class MenuSceneBase;

// The team that the player edits, and how its mode saves that. The mode's record is what the server has
// accepted: it takes over a change afterwards, and stays as it is when that was refused, of which the player
// has then been told.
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
    };

    explicit EditedTeam(const Look& look) : look(look) {}
    const Look look;

    // As its record is now.
    virtual TeamData Get() const = 0;
    virtual std::vector<int> Formations() const = 0;

    // These are false when nothing has changed. 0 is nobody, or nothing.
    Task<bool> ChangeMembers(std::vector<int> styles);
    Task<bool> ChangeFormation(int formation);
    Task<bool> ChangeAbilities(int place, std::vector<int> abilities);
    // All slots. What others wear of it is taken from them.
    Task<bool> ChangeEquips(int place, std::vector<int64_t> pieces);

protected:
    virtual void Set(const TeamData& team) = 0;
    // Before each change.
    virtual Task<> CheckDay() { co_return; }
    virtual Task<bool> SendMembers(std::vector<ClientAPI::TeamIndexData> members) = 0;
    virtual Task<bool> SendFormation(int formation) = 0;
    virtual Task<bool> SendAbilities(int style, std::vector<int> abilities) = 0;
    virtual Task<bool> SendEquips(int style, std::vector<ClientAPI::StyleEquipData> slots) = 0;

private:
    void MarkWorn(const std::vector<int64_t>& pieces) const;
};

// Of the season of team conflicts, in the game's data.
class TeamConflictTeam final : public EditedTeam {
public:
    // A new day closes the menu before anything is changed there.
    TeamConflictTeam(int teamNum, Ref<MenuSceneBase> menu);

    TeamData Get() const override { return Record(); }
    std::vector<int> Formations() const override;

private:
    void Set(const TeamData& team) override;
    Task<> CheckDay() override;
    Task<bool> SendMembers(std::vector<ClientAPI::TeamIndexData> members) override;
    Task<bool> SendFormation(int formation) override;
    Task<bool> SendAbilities(int style, std::vector<int> abilities) override;
    Task<bool> SendEquips(int style, std::vector<ClientAPI::StyleEquipData> slots) override;
    ClientAPI::IoTeamStruggleTeamData& Record() const;

    int teamNum_;
    Ref<MenuSceneBase> menu_;
};

// Of the unions' event, whose menu has the records.
class UnionTeam final : public EditedTeam {
public:
    explicit UnionTeam(ClientAPI::PartyFormationData team);

    TeamData Get() const override { return record; }
    std::vector<int> Formations() const override;

    ClientAPI::PartyFormationData record;

private:
    void Set(const TeamData& team) override;
    Task<bool> SendMembers(std::vector<ClientAPI::TeamIndexData> members) override;
    Task<bool> SendFormation(int formation) override;
    Task<bool> SendAbilities(int style, std::vector<int> abilities) override;
    Task<bool> SendEquips(int style, std::vector<ClientAPI::StyleEquipData> slots) override;
};

}
