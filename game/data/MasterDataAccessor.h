#pragma once

#include "game/core/SingletonBehaviour.h"
#include "game/data/master/CharacterTables.h"
#include "game/data/master/EnemyTables.h"
#include "game/data/master/EventTables.h"
#include "game/data/master/FieldTables.h"
#include "game/data/master/ItemTables.h"
#include "game/data/master/MissionTables.h"
#include "game/data/master/NpcTables.h"
#include "game/data/master/QuestTables.h"
#include "game/data/master/ShopTables.h"
#include "game/data/master/SkillTables.h"
#include "game/data/master/StoryTables.h"
#include "game/data/master/StruggleTables.h"

namespace solvane {

// All queries on the master data. The game reads master tables only through this class. The types of the rows
// are in game/data/master/…Rows.h.
class MasterDataAccessor final : public SingletonBehaviour<MasterDataAccessor>,
                                 public CharacterTables,
                                 public SkillTables,
                                 public ItemTables,
                                 public EnemyTables,
                                 public QuestTables,
                                 public FieldTables,
                                 public StoryTables,
                                 public NpcTables,
                                 public ShopTables,
                                 public MissionTables,
                                 public EventTables,
                                 public StruggleTables {};

}
