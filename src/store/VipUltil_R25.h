#pragma once
#include "engine/core/Ref.h"

#include <string>

class Image;

// Small helpers of the VIP screens and of rewards.
struct VipUltil_R25 {
    static void SetVipLevelNumber(const Ref<Image>& image, int level);

    static bool IsCompleteVipFunctionTut(); // the player has been shown one of the privileges

    // Two gacha tokens of early versions have become bags. Other ids stay as they are.
    static std::string ConvertOldGachaTokenToNewType(std::string_view id);
};
