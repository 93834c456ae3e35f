// BadgingSystemManager_R48: the badges of contests and of their superstars.
#include "app/home/BadgingSystemManager_R48.h"

#include "events/contests/RBEEventData.h"
#include "events/contests/RBEEventListController.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEUser.h"
#include "events/contests/superstars/CSSData_R44.h"
#include "events/contests/superstars/ICSSTour_R44.h"
#include "gacha/GachaEventData.h"

// Works out whether contests and their superstars show a badge, and switches their stored marks
// off. GetRBEState answers for a whole target: milestones and loot are checked event by event over
// the contests on show, while tasks and superstars are read from a whole group of stored marks.
// The finer checks take one event, superstar or tour and look up a key built from their IDs, so a
// Get method and its Save method must build the same key.
bool BadgingSystemManager_R48::GetRBEState(RBETarget target)
{
    if (!IsRBEDataReady) return false;
    const List<Ptr<RBEEventData>> events = RBEEventListController::GetListRBEShowInContest();
    switch (target) {
    case RBETarget::Milestones: return events.Any([&](const Ptr<RBEEventData>& event) { return CheckBadgeRBEBanner(*event); });
    case RBETarget::Loot: return events.Any([&](const Ptr<RBEEventData>& event) { return CheckLootBadge(*event); });
    case RBETarget::Task: return AnyMarked(BadgeGroup::RBETasks);
    case RBETarget::CSS: return AnyMarked(BadgeGroup::RBE_CSS);
    case RBETarget::All:
        // Stops at the first target that is lit. Each nested call repeats the readiness check and
        // fetches the event list again.
        return GetRBEState(RBETarget::Milestones) || GetRBEState(RBETarget::Loot) || GetRBEState(RBETarget::Task) ||
               GetRBEState(RBETarget::CSS);
    }
    return false;
}

// ---- A contest

bool BadgingSystemManager_R48::CheckBadgeRBEBanner(const RBEEventData& event)
{
    RBEManager& contests = *RBEManager::Instance();
    const bool isRunning = event.IsActive && RBEManager::GetRBEStatus(event) == RBE_STATUS::RUNING;
    if (IsAsleep() || !isRunning || RBEManager::IsVIPLock(event) || !contests.GetRBEUser(event.ID)) return false;
    // Two independent reasons: SaveLaseRBEDataCache turns the stored mark off, but a milestone
    // that can still be claimed keeps the banner lit.
    return GetBadgeState(BadgeGroup::RBE, event.ID) || CheckUnclaimedMilestoneBadge(event);
}

bool BadgingSystemManager_R48::CheckUnclaimedMilestoneBadge(const RBEEventData& event) const
{
    const Ptr<RBEUser> progress = IsAsleep() ? nullptr : RBEManager::Instance()->GetRBEUser(event.ID);
    return progress && !progress->ClaimableMilestones.empty();
}

bool BadgingSystemManager_R48::CheckLootBadge(RBEEventData& event) const
{
    return event.GetListLinkedGacha().Any([&](const Ptr<GachaEventStatus>& gacha) {
        // A gacha "g1" has the mark "g1" for being new and "g1_s" for a ticket in hand; either one
        // is enough.
        return CheckGachaBadge(GetGachaKey(gacha->Event->ID, GachaBadgeType::GachaNew)) ||
               CheckGachaBadge(GetGachaKey(gacha->Event->ID, GachaBadgeType::GachaSufficentToken));
    });
}

void BadgingSystemManager_R48::SaveLaseRBEDataCache()
{
    for (const Ptr<RBEEventData>& event : RBEEventListController::GetListRBEShowInContest())
        SetBadgeState(BadgeGroup::RBE, event->ID, false);
}

// ---- Its superstars

static std::string KeyOf(const RBEEventData& event, const CSSData_R44& superstar) { return event.ID + "_" + superstar.cssIdentifier; }

std::string BadgingSystemManager_R48::GetCSSGameModeBadgeID(
    const RBEEventData& event, const CSSData_R44& superstar, const ICSSTour_R44& tour)
{
    // Event "E1", superstar "S2" and tour "T3" give "E1_S2_T3"; the superstar's own mark is
    // "E1_S2".
    return KeyOf(event, superstar) + "_" + tour.GetBadgeID();
}

bool BadgingSystemManager_R48::GetCSSBadge(const RBEEventData& event, const CSSData_R44& superstar)
{
    // A superstar without tours shows nothing, even if a mark is stored for it.
    return !superstar.cssTours.empty() && GetBadgeState(BadgeGroup::RBE_CSS, KeyOf(event, superstar));
}

bool BadgingSystemManager_R48::GetCSSTabBadge(const RBEEventData& event, const List<Ptr<CSSData_R44>>& superstars)
{
    return superstars.Any([&](const Ptr<CSSData_R44>& superstar) { return GetCSSBadge(event, *superstar); });
}

void BadgingSystemManager_R48::SaveCSSBadge(const RBEEventData& event, const CSSData_R44& superstar)
{
    // Tour marks have longer keys and stay as they are; SaveCssTourBadge turns those off one by
    // one.
    SetBadgeState(BadgeGroup::RBE_CSS, KeyOf(event, superstar), false);
}

void BadgingSystemManager_R48::SaveCssTourBadge(const RBEEventData& event, const CSSData_R44& superstar, const ICSSTour_R44& tour)
{
    SetBadgeState(BadgeGroup::RBE_CSS, GetCSSGameModeBadgeID(event, superstar, tour), false);
}
