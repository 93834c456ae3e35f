#pragma once
#include "engine/core/Enum.h"

// What may be new in the faction's screens.
ENUM(FactionBadgeType, FactionUnlocked = 0, FactionRequestAccepted, SoloQuestReset, SoloQuestRewardUnclaimed, SoloQuestGrandRewardUnclaimed,
    GroupQuestReset, GroupQuestRewardUnclaimed, FactionShopRefreshed, NewExpeditionAvailable, ExpeditionComplete, FeudEnded, PlayerJoinRoom,
    NewRoomChat, NewScoutMissionStart, ScoutMissionMilestoneCompleted, FactionBossShopUnlocked, GroupQuestForFactionBoss, Unknown)
