#pragma once
#include "data/LiveOpsSettingsData.h"
#include "data/RarityTierData.h"
#include "data/TipsData.h"
