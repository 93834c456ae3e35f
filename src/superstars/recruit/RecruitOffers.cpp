#include "superstars/recruit/RecruitOffers.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/Text.h"
#include "store/offers/OffersTriggerPointData.h"
#include "store/offers/SidebarLinkData.h"
#include "superstars/rows/WrestlerData.h"

void RegisterOffers(const char* occasion, const std::function<bool(std::string_view condition)>& suits, const char* screen)
{
    const Ptr<OffersTriggerPointData> row = OffersTriggerPointDataManager::Instance().GetData(occasion);
    if (!row) return;
    GameStateData& state = PlayerInfoScript::State();
    for (const Ptr<SidebarLinkData>& link :
        SidebarLinkDataManager::Instance().GetActiveLinks(SidebarLinkLocation::Home2, SidebarLinkType::Offer)) {
        const bool isDue =
            row->Items().Any([&](const OffersTriggerPointItem& item) { return item.SideBarLinkID == link->ID && suits(item.Condition); });
        if (!isDue || state.listNormalOffers.Contains(link->ID)) continue;
        state.listNormalOffers.Set(link->ID, link);
        state.listNameTriggerPoint.Set(link->ID, occasion);
        state.TrackScreenTriggerPoint.Set(link->OfferId, screen);
    }
}

// A condition is "group,stable,stars"; what it leaves out suits everybody.
void RegisterRecruitOffers(const WrestlerData& recruit, const char* screen)
{
    RegisterOffers(
        "RecruitingAnySS",
        [&](std::string_view condition) {
            List<std::string> parts = Split(condition, ',');
            parts.resize(3);
            return (parts[0].empty() || parts[0] == recruit.GroupID()) && (parts[1].empty() || recruit.IsStablesContains(parts[1])) &&
                   (parts[2].empty() || parts[2] == std::to_string(recruit.Rarity()));
        },
        screen);
}
