#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Ref.h"

#include <string>

class Image;
class RewardEntry;
class Text;
struct VipProgress;

// Small helpers of the VIP screens and of rewards. Pictures have an active and an inactive look, by the player's VIP time where the
// caller does not say. Images that a template lacks are ignored.
struct VipUltil_R25 {
    static void SetVipStatusBackground(const Ref<Image>& image);
    static void SetVipLevelBackground(const Ref<Image>& image);
    static void SetVipLevelNumber(const Ref<Image>& image, int level);
    static void SetVipLevelNumber(const Ref<Image>& image, int level, bool isVIPActive);
    static void SetSubscriptionIconInVipRoom(const Ref<Image>& image, bool isVIPActive);
    static void SetPromotionSubBackground(const Ref<Image>& image, bool isActive);
    static void SetVipPromotionItemBackground(const Ref<Image>& image, bool isVIPActive);
    static void SetVipBar(const Ref<Image>& image, bool isActive);
    static std::string PointsText(const VipProgress& progress); // "120/400"; at the top level both sides tell what that took
    static void SetVipPointProcessBar(const Ref<Image>& image);

    // Both keep the picture's proportions within the image's present size.
    static void LoadImage(const Ptr<RewardEntry>& reward, const Ref<Image>& image);
    static void LoadImageFromODL(const std::string& path, const Ref<Image>& image);
    static void FitPrizeImage(const Ref<Image>& image);

    static std::string AmountText(const std::string& itemId, std::string_view amount); // "+5" for VIP points, else "x5"
    static void ShowItemAmount(const Ref<Text>& label, const std::string& itemId, int amount);

    // Whether the player has that VIP level. If not, a popup says so; `closed` runs when the player closes it.
    static bool VerifyHasFunction(int level, Callback<> closed = nullptr);

    static bool IsCompleteVipFunctionTut(); // the player has been shown one of the privileges

    // Two gacha tokens of early versions have become bags. Other ids stay as they are.
    static std::string ConvertOldGachaTokenToNewType(std::string_view id);
};
