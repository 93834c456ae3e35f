#pragma once
#include "net/HubEvent.h"

class MailData;

namespace ICMultiplayerEvent {

inline HubEvent<const List<Ptr<MailData>>&> onDeleteWeeklyReward, onClaimWeeklyReward;

}
