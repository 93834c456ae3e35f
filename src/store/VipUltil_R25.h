#pragma once
#include <string>

// Small helpers of the VIP screens and of rewards.
struct VipUltil_R25 {
    // Two gacha tokens of early versions have become bags. Other ids stay as they are.
    static std::string ConvertOldGachaTokenToNewType(std::string_view id);
};
