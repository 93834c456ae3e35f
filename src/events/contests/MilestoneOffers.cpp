#include "events/contests/MilestoneOffers.h"

#include "engine/core/Text.h"
#include "events/contests/RBEMilestoneData.h"
#include "superstars/recruit/RecruitOffers.h"

// The second field of a condition is the number of a milestone.
void OfferForMilestones(const List<Ptr<RBEMilestoneEntry>>& claimed)
{
    const auto suits = [&](std::string_view condition) {
        const List<std::string> parts = Split(condition, ',');
        return parts.size() > 1 &&
               claimed.Any([&](const Ptr<RBEMilestoneEntry>& step) { return parts[1] == std::to_string(step->MilestoneNumID); });
    };
    RegisterOffers("ClaimRewardsRBE", suits, "RBE");
}
