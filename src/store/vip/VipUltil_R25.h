#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Ref.h"

#include <string>

class Image;

// Small helpers of the VIP screens and of rewards.
struct VipUltil_R25 {
    static void SetVipLevelNumber(const Ref<Image>& image, int level);

    // Whether the player has that VIP level. If not, a popup says so; `closed` runs when the player closes it.
    static bool VerifyHasFunction(int level, Callback<> closed = nullptr);

    static bool IsCompleteVipFunctionTut(); // the player has been shown one of the privileges

    // Two gacha tokens of early versions have become bags. Other ids stay as they are.
    static std::string ConvertOldGachaTokenToNewType(std::string_view id);
};
