#pragma once
// All events of the message handlers. A source that needs one family includes its header alone.
#include "app/profile/ClientEvents.h"
#include "campaign/CampaignEvents.h"
#include "events/mail/MailEvents.h"
#include "events/SeasonEvents.h"
#include "factions/FactionEvents.h"
#include "factions/invasion/InvasionEvents.h"
#include "gacha/GrabBagEvents.h"
#include "items/ItemEvents.h"
#include "pvp/VersusEvents.h"
#include "store/StoreEvents.h"
#include "superstars/model/SuperstarEvents.h"
