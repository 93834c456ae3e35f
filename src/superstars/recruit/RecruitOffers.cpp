#include "superstars/recruit/RecruitOffers.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "data/Cells.h"
#include "store/offers/OffersTriggerPointData.h"
#include "store/offers/SidebarLinkData.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/WrestlerData.h"

static constexpr const char* kTriggerPoint = "RecruitingAnySS";

// "group,stable,stars"; what is left out suits everybody.
static bool Suits(const std::string& condition, const WrestlerData& recruit)
{
    std::vector<std::string> parts;
    for (size_t from = 0; from <= condition.size();) {
        const size_t comma = std::min(condition.find(',', from), condition.size());
        parts.push_back(condition.substr(from, comma - from));
        from = comma + 1;
    }
    if (parts.size() < 3) return false;
    return (parts[0].empty() || parts[0] == recruit.GroupID()) && (parts[1].empty() || recruit.IsStablesContains(parts[1])) &&
           (parts[2].empty() || parts[2] == std::to_string(recruit.Rarity()));
}

void RegisterRecruitOffers(const WrestlerData& recruit)
{
    GameStateData& state = PlayerInfoScript::State();
    const Ptr<OffersTriggerPointData> recruiting = OffersTriggerPointDataManager::Instance().GetData(kTriggerPoint);
    if (!recruiting) return;
    for (const Ptr<SidebarLinkData>& link :
        SidebarLinkDataManager::Instance().GetActiveLinks(SidebarLinkLocation::Home2, SidebarLinkType::Offer))
        for (const OffersTriggerPointItem& item : recruiting->Items()) {
            if (item.SideBarLinkID != link->ID || state.listNormalOffers.Contains(link->ID) || !Suits(item.Condition, recruit)) continue;
            state.listNormalOffers.Set(link->ID, link);
            state.listNameTriggerPoint.Set(link->ID, kTriggerPoint);
            state.TrackScreenTriggerPoint.Set(link->OfferId, "Roster");
        }
}
