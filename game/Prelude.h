// Precompiled and included ahead of every file of the game: what many of them use.
#pragma once

#include "engine/Prelude.h"

using namespace engine;

#include "game/core/AndroidBackKeyManager.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SingletonBehaviour.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/MasterTable.h"
#include "game/data/SaveDataManager.h"
#include "game/data/SystemParameters.h"
#include "game/input/ControllerBase.h"
#include "game/input/ControllerData.h"
#include "game/input/ListControllerData.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/CommonRecords.h"
#include "game/net/api/PlayerRecords.h"
#include "game/net/api/UserInfoAPI.h"
#include "game/platform/GameDefine.h"
#include "game/platform/SystemUtility.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/CustomButton.h"
#include "game/ui/CustomRichText.h"
#include "game/ui/SystemUI.h"
#include "game/ui/UISimpleAnimationPlayer.h"
#include "game/ui/WindowBase.h"

// What many files do with these, instantiated once.
template class engine::AssetHandle<CueSheet>;
template class engine::AssetHandle<SpriteAtlas>;
template class engine::Ref<engine::Label>;
template class engine::Ref<solvane::CustomButton>;
template class engine::Ref<solvane::GameDataAccessor>;
template class engine::Ref<solvane::LocalizeManager>;
template class engine::Ref<solvane::MasterDataAccessor>;
template class engine::Ref<solvane::SaveDataManager>;
template class std::optional<solvane::ClientAPI::FieldStateReply>;
template class std::optional<solvane::ClientAPI::ResponceUserInfoData>;
template class std::optional<solvane::SystemParameters>;
template void solvane::ClientAPI::FieldStateReply::DescribeFields(engine::RecordInfo&) const;
template void solvane::ClientAPI::ResponceUserInfoData::DescribeFields(engine::RecordInfo&) const;
