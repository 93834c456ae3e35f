#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Ptr.h"

class OffersData;

// What happens when the player has decided about an offer.
using OfferConfirmCallback = Callback<bool, const Ptr<OffersData>&>;
