#pragma once
#include "gacha/results/PromoCodeRewardUIController.h"

// What a draw from a social box has brought on top.
class PromoCodeRewardUIController_r32 : public PromoCodeRewardUIController {
    COMPONENT(PromoCodeRewardUIController_r32, PromoCodeRewardUIController)
public:
    static constexpr const char* prefab_name = "frontEnd_sbg_pull_bonus_reward";
};
