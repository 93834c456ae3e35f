/*
 * Declares events about superstars; being inline variables, each is one object shared by every
 * file that includes them.
 */
#pragma once
#include "net/HubEvent.h"

class WrestlerItem;

namespace ICMultiplayerEvent {

inline HubEvent<> onGetAllWrestlers, onEntourageUpdate, UpdateMoveGem, UpdateIconEntourage;
inline HubEvent<const Ptr<WrestlerItem>&> onEvoWrestler, onHollowStarFillUp;
inline HubEvent<bool, const Ptr<WrestlerItem>&> onFuseWrestler;
inline HubEvent<int64_t> onSetLevelUpSuccess;

} // namespace ICMultiplayerEvent
