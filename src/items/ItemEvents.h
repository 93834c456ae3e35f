#pragma once
#include "net/HubEvent.h"

class BeltItem_R39;
class RuneItem_R39;

namespace ICMultiplayerEvent {

inline HubEvent<bool> onProcessInventoryUpdate;
inline HubEvent<> onFlagsReplaced;         // the player's FlagManager is another one now
inline HubEvent<> onMomentPostersReplaced; // the player's list of them

// ---- Belts and runes
inline HubEvent<bool> onBeltDataUpdated, onDustRuneCallback, onUpgradeRune;
inline HubEvent<> onRuneDataUpdated, onUpgradeRuneInventoryLimit;
inline HubEvent<const Ptr<BeltItem_R39>&, const std::string&, const std::string&> onReinforceStrapCallback;
inline HubEvent<const Ptr<RuneItem_R39>&, bool> onRuneEquipOrUnequip;
inline void OnRuneUpdateCallback() { onRuneDataUpdated(); }
inline void OnBeltUpdateCallback() { onBeltDataUpdated(true); }

} // namespace ICMultiplayerEvent
