// Precompiled and included ahead of every file of the game: what most of them use.
#pragma once

#include "engine/Prelude.h"

#include "engine/localisation/Format.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/SpriteAtlas.h"
#include "engine/ui/StateAnimation.h"

using namespace engine;

#include "game/core/LocalizeManager.h"
#include "game/core/SingletonBehaviour.h"
#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/MasterTable.h"
#include "game/data/SaveDataManager.h"
#include "game/data/SystemParameters.h"
#include "game/input/ControllerBase.h"
#include "game/input/ControllerData.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/CommonRecords.h"
#include "game/net/api/PlayerRecords.h"
#include "game/platform/SystemUtility.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/CustomButton.h"
#include "game/ui/CustomRichText.h"
#include "game/ui/SystemUI.h"
#include "game/ui/UISimpleAnimationPlayer.h"
#include "game/ui/WindowBase.h"

// The references that most files use, instantiated once.
template class engine::Ref<engine::Label>;
template class engine::Ref<solvane::CustomButton>;
template class engine::Ref<solvane::GameDataAccessor>;
template class engine::Ref<solvane::LocalizeManager>;
template class engine::Ref<solvane::MasterDataAccessor>;
template class engine::Ref<solvane::SaveDataManager>;
