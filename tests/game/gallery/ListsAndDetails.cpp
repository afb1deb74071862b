/*
 * Shows the popups that filter, sort, explain and set things, and the icons that stand over places
 * and people in the field. Popups are filled through Initialize or SetData before they open, and
 * the equipment popups read their record from the shared game data, which the exhibit must fill
 * first. Exhibits with several windows take a picture of one and remove it before adding the next.
 * The icons come from rows of names, and a second pass fills in what depends on their type.
 */
#include "game/data/GameDataAccessor.h"
#include "game/title/UserGuidePopup.h"
#include "game/ui/EquipPopup.h"
#include "game/ui/FilterPopup.h"
#include "game/ui/InfoCheckWindow.h"
#include "game/ui/SkillPopup.h"
#include "game/ui/SortPopup.h"
#include "game/ui/SoundOptionPopup.h"
#include "game/ui/SuggestIcon.h"
#include "tests/support/Gallery.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

static const Exhibit filterPopup("filter-popup", [](Gallery& gallery) {
    FilterPopupInitData data;
    // Positions match the _bitNum values given below. True at 1 and 4 therefore turns on SR in the
    // first group and ディフェンス in the second.
    data._bitArray = {false, true, false, false, true};
    const std::pair<const char*, std::vector<const char*>> groups[] = {
        {"レアリティ", {"R", "SR", "UR"}},
        {"スタイルタイプ", {"アタック", "ディフェンス", "サポート"}},
        {"アビリティ",
         {"攻撃力アップ", "防御力アップ", "クリティカル率アップ", "ガードブレイク強化", "体力回復",
          "スキル短縮", "経験値アップ"}}};
    // Runs on across the groups: the first takes bits 0 to 2, the second 3 to 5 and the third 6 to
    // 12. The _index of a toggle starts again from 0 in each group.
    int bit = 0;
    for (auto& [title, texts] : groups) {
        FilterData& group = data._datas.emplace_back();
        // The group is already in the list, so its index is the size less one.
        group._index = int(data._datas.size()) - 1;
        group._text = title;
        group._textAnchor = TextAnchor::MiddleLeft;
        for (const char* text : texts)
            group._toggleDatas.push_back(
                {._index = int(group._toggleDatas.size()), ._text = text, ._bitNum = bit++});
    }
    auto& popup = gallery.AddWindow<FilterPopup>("UI/FilterPopup");
    popup.Initialize(data);
    popup.Open();
});

static const Exhibit sortPopup("sort-popup", [](Gallery& gallery) {
    SortPopupInitData data;
    // The size is read before the entry is added, so it equals the index of the new entry. The
    // third text, レベル順, is the one that starts switched on.
    for (const char* text :
         {"戦闘力順", "レアリティ順", "レベル順", "体力順", "攻撃力順", "クリティカル率順", "入手順"})
        data._datas.push_back(
            {._index = int(data._datas.size()), ._text = text, ._isOn = data._datas.size() == 2});
    auto& popup = gallery.AddWindow<SortPopup>("UI/SortPopup");
    popup.Initialize(data);
    popup.Open();
});

static const Exhibit details("details", [](Gallery& gallery) {
    UseMasterContent({"SkillSetMaster", "SkillMaster", "AbilityMaster", "SkillEffectGroupMaster",
                      "AbilityEffectGroupMaster", "EquipMaster", "ExtraAbilityMaster", "StatusEffectMaster"});
    LoadTexts(gallery, {"Equip_Name", "Status_Effect"});
    auto& skill = gallery.AddWindow<SkillPopup>("UI/SkillPopup");
    skill.Initialize({});
    // One popup serves both passes, first with a skill and then with an ability, each at level 3.
    // SetData runs to its end before Open, so the old contents are not in the picture.
    for (auto [id, name] : {std::pair(10012, "skill"), {10029, "ability"}}) {
        gallery.game.Run(skill.SetData(SkillParameter{id, 3}));
        skill.Open();
        skill.SetController("Skill");
        gallery.Take(name);
    }
    SceneObject::Remove(&skill.object());

    // A reference to the list in the game data, not a copy, so the popups can find what is put
    // here.
    auto& owned = GameDataAccessor::instance()->system->equipments;
    for (auto [key, id] : {std::pair("UI/EquipPopup", 102001), {"UI/MemoryPopup", 102101}}) {
        // Both passes use instance id 1. Without clearing, the list would hold two records with
        // that id and the second popup could show the first one.
        owned.clear();
        EquipParameter& equip = owned.emplace_back();
        equip.instance_id = 1;
        equip.equip_id = id;
        equip.extra_ability_release_num = 3;
        auto& popup = gallery.AddWindow<EquipPopup>(key);
        popup.Initialize();
        // The popup gets just the instance id, so the record has to be complete in the list by
        // now.
        popup.SetData(equip.instance_id);
        popup.Open();
        gallery.Take(id == 102101 ? "memory" : "equip");
        SceneObject::Remove(&popup.object());
    }
});

static const Exhibit soundOption("sound-option", [](Gallery& gallery) {
    // Set before the popup is added, so that it starts from these values. Levels differ to tell
    // the four rows apart, and the flag is set on the last one alone.
    GameDataAccessor::instance()->system->sound_data.volume = {
        {10, false}, {7, false}, {3, false}, {6, true}};
    auto& popup = gallery.AddWindow<SoundOptionPopup>("Adventure/SoundPopup");
    popup.Initialize({});
    popup.Open();
});

static const Exhibit userGuide("user-guide", [](Gallery& gallery) {
    auto& guide = gallery.AddWindow<UserGuidePopup>("UI/UserGuidePopup");
    guide.Initialize();
    guide.Open();
    gallery.Take("");
    SceneObject::Remove(&guide.object());
    LoadTexts(gallery, {"Title"});
    auto& deletion = gallery.AddWindow<AccountDeletePopup>("Title/Popup/AccountDeletePopup");
    deletion.Initialize();
    AskOnce(&deletion).Forget();
    gallery.Take("delete");
    SceneObject::Remove(&deletion.object());
    auto& notices = gallery.AddWindow<InfoCheckWindow>("System/InfoCheckPopup");
    notices.Initialize(true);
    notices.Open();
    gallery.Take("notices");
});

static const Exhibit suggestIcons("suggest-icons", [](Gallery& gallery) {
    std::vector<SuggestIcon*> icons;
    const char* rows[][4] = {{"QuestMarkerIcon", "CheckPointIcon", "TalkIcon", "CheckIcon"},
                             {"PickupIcon", "FieldMessageIcon", "StrayBattleIcon", "ShopIcon"},
                             {"ArenaIcon", "DailyQuestIcon", "TeamConflictIcon", "MapChangeIcon"},
                             {"FreeTalkReadIcon", "CoolDownIcon", "SubQuestMarkerIcon", "OfferMarkerIcon"}};
    for (auto& row : rows) {
        auto& shelf = Shelf(gallery, row[0], 130);
        // A row with fewer than four names would be padded with null pointers, which the check
        // skips.
        for (const char* name : row)
            if (name) icons.push_back(&Put<SuggestIcon>(shelf, ("UI/Suggest/" + std::string(name)).c_str()));
    }
    for (auto* icon : icons) {
        // Some icons may have no label, and one that brings its own text keeps it.
        if (icon->label && icon->label->text.empty()) icon->label->SetFitText("まちの人と話す");
        if (auto* map = dynamic_cast<MapChangeIcon*>(icon)) map->SetText("桜町商店街・北口");
        // The cool-down ends 3723000 milliseconds from now, which is 1 hour, 2 minutes and 3
        // seconds, so each part of the time has a different number.
        if (auto* timer = dynamic_cast<CoolDownIcon*>(icon))
            timer->SetTimer(GameDataAccessor::instance()->system->GetNowTime() + 3723000);
    }
    // Icons are stored row by row, so index 2 is TalkIcon. Moving names in the first row would put
    // both markers on another icon.
    icons[2]->mainQuestMarker->SetActive(true);
    icons[2]->subQuestMarker->SetActive(true);
});
