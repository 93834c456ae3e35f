#include "store/vip/VipUltil_R25.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "items/RewardEntry.h"
#include "store/vip/VIPFunctionData.h"
#include "store/vip/VIPLevelsData.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

// ---- Pictures with two looks

static bool IsActive() { return PlayerInfoScript::Player().isVIPActive(); }

static void Show(const Ref<Image>& image, bool isActive, const std::string& active, const std::string& inactive)
{
    if (image) image->SetSprite(ZQXResourceManager::LoadResource<Sprite>("UI/VIP_DownloadFirst/" + (isActive ? active : inactive)));
}

void VipUltil_R25::SetVipStatusBackground(const Ref<Image>& image)
{
    Show(image, IsActive(), "VIPtopbar/vip_statusBarActivated", "VIPtopbar/vip_statusBarInactivated");
}
void VipUltil_R25::SetVipLevelBackground(const Ref<Image>& image)
{
    Show(image, IsActive(), "VIPtopbar/vipIcon_activated", "VIPtopbar/vipIcon_inactivated");
}
void VipUltil_R25::SetVipLevelNumber(const Ref<Image>& image, int level) { SetVipLevelNumber(image, level, IsActive()); }
void VipUltil_R25::SetVipLevelNumber(const Ref<Image>& image, int level, bool isVIPActive)
{
    if (level < 1) return Show(image, isVIPActive, "VIPtopbar/vipIcon_activated", "VIPtopbar/vipIcon_inactivated");
    const std::string number = std::to_string(level);
    Show(image, isVIPActive, "VIPtopbar/vipActivate_" + number, "VIPtopbar/vipInactivate_" + number);
}
void VipUltil_R25::SetSubscriptionIconInVipRoom(const Ref<Image>& image, bool isVIPActive)
{
    Show(image, isVIPActive, "VipRoom/Subscription", "VipRoom/Subscription_locked");
}
void VipUltil_R25::SetPromotionSubBackground(const Ref<Image>& image, bool isActive)
{
    Show(image, isActive, "PremiumLTTours/blurring_bar", "VIPpointandVIPlevel/blur_bar_BW");
}
void VipUltil_R25::SetVipPromotionItemBackground(const Ref<Image>& image, bool isVIPActive)
{
    Show(image, isVIPActive, "PremiumLTTours/VIP_gift_bar", "PremiumLTTours/VIP_gift_bar_inactive");
}
void VipUltil_R25::SetVipBar(const Ref<Image>& image, bool isActive)
{
    Show(image, isActive, "PremiumLTTours/power_box", "PlayerProfile/box_vip_inactive");
}
std::string VipUltil_R25::PointsText(const VipProgress& progress)
{
    const bool isAtTop = progress.mIsAtMaxVipLevel;
    return ZQXLocalization::GetFormattedNumber(
               isAtTop ? progress.mVipPointToReachCurrentVipLevel : progress.mVipPointEarnedWithinCurrentVipLevel) +
           "/" +
           ZQXLocalization::GetFormattedNumber(
               isAtTop ? progress.mVipPointToReachCurrentVipLevel : progress.mTotalVipPointInCurrentVipLevel);
}
void VipUltil_R25::SetVipPointProcessBar(const Ref<Image>& image)
{
    if (image) image->SetFillAmount(PlayerInfoScript::Player().currentVipLevelData().mPercentThroughCurrentVipLevel);
}

// ---- Prizes

void VipUltil_R25::LoadImage(const Ptr<RewardEntry>& reward, const Ref<Image>& image)
{
    if (reward && image) reward->LoadItemTextureToImage(image, [image](const Ptr<Texture>&) { FitPrizeImage(image); });
}
void VipUltil_R25::LoadImageFromODL(const std::string& path, const Ref<Image>& image)
{
    if (image) ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image, [image](const Ptr<Texture>&) { FitPrizeImage(image); });
}
// The image keeps its size: tiles are used again, for pictures of other shapes.
void VipUltil_R25::FitPrizeImage(const Ref<Image>& image)
{
    if (image) image->SetKeepsAspect(true);
}

std::string VipUltil_R25::AmountText(const std::string& itemId, std::string_view amount)
{
    return (itemId == "VipPoint" ? "+" : "x") + std::string(amount);
}
void VipUltil_R25::ShowItemAmount(const Ref<Text>& label, const std::string& itemId, int amount)
{
    Write(label, AmountText(itemId, ZQXLocalization::GetFormattedNumber(amount)));
}

// ---- Privileges

bool VipUltil_R25::VerifyHasFunction(int level, Callback<> closed)
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    if (level == 0 || player.HasFunction(level)) return true;
    UIManager::Instance()->QueuePush("frontEnd_vip_required_info_popup",
        New<ScreenInfo>(ScreenInfo{{"vipLevel", std::max(level, player.vipLevel())}, {"closeCallback", std::move(closed)}}));
    return false;
}

bool VipUltil_R25::IsCompleteVipFunctionTut()
{
    for (const VIPFunctionType type : All<VIPFunctionType>())
        if (Preferences::GetInt("IS_OPEN_" + std::string(NameOf(type))) == 1) return true;
    return false;
}

std::string VipUltil_R25::ConvertOldGachaTokenToNewType(std::string_view id)
{
    if (id == "DailyGachaToken") return "VictoryBagSmallR21Token";
    if (id == "VictoryGachaToken") return "VictoryBagMediumR21Token";
    return std::string(id);
}
