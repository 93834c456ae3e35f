#pragma once
#include "net/HubEvent.h"

// The player's settings and segment.
namespace ICMultiplayerEvent {

inline HubEvent<const Value&> onGetClientSetting;
inline HubEvent<> onSetClientSetting, onClearClientSetting;
inline HubEvent<const Value&> onGetSCSData;

// ---- Notifications that the player switches; raised while the profile still has the old choice
inline HubEvent<> UpdateStateActiveGeneral, UpdateStateActiveFaction, UpdateStateActiveFactionFeud;

} // namespace ICMultiplayerEvent
