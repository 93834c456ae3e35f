#pragma once
#include "engine/core/Enum.h"

// Why the screen of a bag is shown.
ENUM(GrabBagMode, Store = 0, MissionReward, InfoView, CashContractBag, FactionBonusObjectivePossibleReward, SubsScheduleReward,
    VersusBagInfo)
// What the faction's store, the versus shop and previews change on top of that.
ENUM(GrabBagR23SubMode, MerchStoreAutoOpen = 0, MerchStoreInfoView, R32_SBG_ViewOnly, VersusItemInfo, None)
