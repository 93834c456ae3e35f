#include "gacha/boxes/pull/PromoCodeRewardUIController_r32.h"

DESCRIBE(PromoCodeRewardUIController_r32) { TEMPLATE("Prefabs/frontEnd_sbg_pull_bonus_reward"); }
