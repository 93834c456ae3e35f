#pragma once
// All events of the message handlers. A source that needs one family includes its header alone.
#include "net/events/CampaignEvents.h"
#include "net/events/ClientEvents.h"
#include "net/events/FactionEvents.h"
#include "net/events/InvasionEvents.h"
#include "net/events/ItemEvents.h"
#include "net/events/SeasonEvents.h"
#include "net/events/StoreEvents.h"
#include "net/events/SuperstarEvents.h"
#include "net/events/VersusEvents.h"
