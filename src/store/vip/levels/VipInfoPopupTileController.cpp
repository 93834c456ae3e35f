#include "store/vip/levels/VipInfoPopupTileController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/RewardEntry.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/SubscriptionPrivilegeData.h"
#include "store/vip/VipUltil_R25.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/Percent.h"

static constexpr int kTickets = 3, kPrizes = 3;

DESCRIBE(VipInfoPopupSubTileController)
{
    FIELD(AmbushTickets).Size(kTickets);
    FIELDS(Icon, Background, Title, Description, upValue, maxText, newIcon, upIcon, AmbushGroup)
    BUTTONS(OnClickDescriptionTooltip)
}
DESCRIBE(VipInfoPopupTileController)
{
    FIELD(PrizeImages).Size(kPrizes);
    FIELD(PrizeAmounts).Size(kPrizes);
    FIELDS(VipTitle, VipRequire, PromotionItemLevel, ObjPromotionItem, ObjPromotionItem_BG, PromotionSubRoot, prefabPromotionSub)
}

// ---- What it allows

void VipInfoPopupSubTileController::LoadData(const PromotionFunctionData& function, const VIPLevelsData& level, bool isActive)
{
    promotionData = function;
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(function.Icon, Icon);
    Write(Title, ZQXLocalization::Get(function.Title) + function.DescriptionValue);
    Write(Description, ZQXLocalization::Get(function.Description) + function.DescriptionValue);
    VipUltil_R25::SetPromotionSubBackground(Background, isActive);
    Switch(newIcon, function.Type == PromotionFunctionType::NEW);
    Switch(upIcon, function.Type == PromotionFunctionType::UP);
    Switch(AmbushGroup, function.Type == PromotionFunctionType::AMBUSH);
    Switch(maxText, false);
    if (function.Type == PromotionFunctionType::AMBUSH) ShowTickets(level);
    if (function.Type == PromotionFunctionType::UP) Write(upValue, GetTotalUpValue(function.upValue, function.Title));
}

void VipInfoPopupSubTileController::ShowTickets(const VIPLevelsData& level)
{
    const std::array<int, 3> tickets = level.TicketsADay();
    for (size_t i = 0; i < tickets.size(); ++i) {
        Write(AmbushTickets[i], Grouped(tickets[i]));
        AmbushTickets[i]->GetObject().GetParent()->SetActive(tickets[i] > 0);
    }
}

std::string VipInfoPopupSubTileController::GetTotalUpValue(const std::string& value, std::string_view title)
{
    constexpr std::string_view kLootBoxes = "!!VIP_BONUSES_PREMIUMLOOTBOXBONUS_NAME";
    constexpr int kMostLootBoxes = 10;
    constexpr struct {
        std::string_view title;
        SubsPrivilegeType type;
    } kBoosted[] = {
        {kLootBoxes, SubsPrivilegeType::lootbox_bonus_number},
        {"!!VIP_BONUSES_VIPPOINTBOOST_NAME", SubsPrivilegeType::vip_point_bonus_percent},
        {"!!VIP_BONUSES_HEALTHPACKBOOST_NAME", SubsPrivilegeType::healthpack_boost_percent},
    };
    const PlayerSubscriptions& subscriptions = PlayerInfoScript::Subscriptions();
    for (const auto& row : kBoosted) {
        if (row.title != title || !subscriptions.HaveAnyGroupIsSubscriber()) continue;
        int total = 0;
        TryParseNumber(ReplaceAll(value, "%", ""), total);
        total += subscriptions.GetSubsPrivilegesBonus(row.type);
        const bool isMost = title == kLootBoxes && total >= kMostLootBoxes;
        Switch(maxText, isMost);
        Write(maxText, isMost ? ZQXLocalization::Get("!!MAX") : "");
        return std::to_string(isMost ? kMostLootBoxes : total) + (value.find('%') != value.npos ? PercentSign() : "");
    }
    return ReplaceAll(value, "%", PercentSign());
}

void VipInfoPopupSubTileController::OnClickDescriptionTooltip()
{
    if (UIToolTipController::HasInstance())
        UIToolTipController::Instance()->Show(
            &Icon->GetObject(), {}, ZQXLocalization::Get(promotionData.Description) + promotionData.DescriptionValue);
}

// ---- The level

void VipInfoPopupTileController::Populate(const Ptr<VIPLevelsData>& level, bool isAlwaysActive)
{
    if (!level) return;
    const bool isActive = isAlwaysActive && PlayerInfoScript::Player().vipLevel() >= level->Level();
    VipUltil_R25::SetVipLevelNumber(VipTitle, level->Level(), isActive);
    Switch(VipRequire, !isActive);
    // From the level before on, as the room's bar counts.
    const int points = level->Level() < 2 ? level->Point : VIPLevelsDataManager::Instance().GetVipPointToPassLevelID(level->Level());
    Write(VipRequire, ZQXLocalization::Fill("!!VIP_LEVEL_NEEDS", ZQXLocalization::GetFormattedNumber(points)));
    VipUltil_R25::SetVipPromotionItemBackground(ObjPromotionItem_BG, isActive);
    LoadPromotionItem(*level);
    for (const PromotionFunctionData& function : level->PromotionFunction)
        Instantiate(prefabPromotionSub, PromotionSubRoot)->LoadData(function, *level, isActive);
}

void VipInfoPopupTileController::LoadPromotionItem(const VIPLevelsData& level)
{
    const bool isToCome = PlayerInfoScript::Player().vipLevel() < level.Level() && !level.PromotionItem.empty();
    Switch(ObjPromotionItem, isToCome);
    if (!isToCome) return;
    Write(PromotionItemLevel, ZQXLocalization::Fill("!!VIP_LEVELS_GENERIC_PROMOTIONPRIZE_SHORT", level.ID));
    for (int i = 0; i < kPrizes; ++i) {
        const bool isThere = i < level.PromotionItem.Count();
        PrizeImages[size_t(i)]->GetObject().GetParent()->SetActive(isThere);
        if (!isThere) continue;
        const PromotionItemData& prize = level.PromotionItem[size_t(i)];
        VipUltil_R25::LoadImage(New<RewardEntry>(prize.ID, 1), PrizeImages[size_t(i)]);
        Write(PrizeAmounts[size_t(i)],
            prize.ID == "Uptime" ? PlayerInfoScript::BuildSeasonDaysString(prize.Count) : ZQXLocalization::GetFormattedNumber(prize.Count));
    }
}
