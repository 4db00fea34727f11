#pragma once
#include "game/Rewards/Reward.h"
#include "game/Tables/ItemsDataBase.h"

/// The keys of the rooms.
class KeysDatabase final : public Lumenfold::Database::ItemsDataBase<KeyReward> {};
