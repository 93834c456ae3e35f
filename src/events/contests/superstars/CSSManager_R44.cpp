#include "events/contests/superstars/CSSManager_R44.h"

#include "engine/core/Sort.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEUser.h"
#include "events/contests/superstars/CSSData_R44.h"
#include "events/contests/superstars/ICSSTour_R44.h"
#include "factions/feud/FactionFeudData.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagManager.h"
#include "items/CurrencyData.h"
#include "items/InventoryItem.h"
#include "items/RewardEntry.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/ShardData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/WrestlerLinksData.h"

using Contests = CSSManager_R44::Contests;

static const CSSManager_R44* Manager() { return RBEManager::HasInstance() ? RBEManager::Instance()->cssManager.get() : nullptr; }

// ---- Who joins

void CSSManager_R44::AddTour(std::string_view eventID, const Ptr<ICSSTour_R44>& tour) { rbeDictTourData.Make(eventID).Add(tour); }

void CSSManager_R44::RemoveTour(std::string_view eventID, const ICSSTour_R44& tour)
{
    List<Ptr<ICSSTour_R44>>* tours = rbeDictTourData.Find(eventID);
    if (!tours) return;
    if (const int index = tours->FindIndex([&](const Ptr<ICSSTour_R44>& one) { return one.get() == &tour; }); index >= 0)
        tours->RemoveAt(size_t(index));
    if (tours->empty()) rbeDictTourData.Remove(eventID);
}

void CSSManager_R44::RemovePrevFFTour(const Ptr<FactionFeudData>& feud)
{
    const Ptr<CSSTourDataBase_R48> bonus = feud ? feud->GetCSSTourData(/*insideCSSTab*/ false) : nullptr;
    const List<Ptr<ICSSTour_R44>>* tours = bonus ? GetTours(bonus->rbeID) : nullptr;
    const Ptr<ICSSTour_R44> old = !tours ? nullptr : tours->Find([&](const Ptr<ICSSTour_R44>& tour) {
        return tour->GetTourModeForCss() == ICSSTour_R44::TourMode::FF && tour->GetBadgeID() == feud->GetBadgeID();
    });
    if (old) RemoveTour(bonus->rbeID, *old);
}

void CSSManager_R44::AddCSS(std::string_view cssID, const std::string& eventID)
{
    if (List<std::string>& events = cssDictRBEData.Make(cssID); !events.Contains(eventID)) events.Add(eventID);
}

void CSSManager_R44::Register(const RBEEventData& event)
{
    const Ptr<CSSManager_R44> manager = RBEManager::HasInstance() ? RBEManager::Instance()->cssManager : nullptr;
    if (!manager) return;
    if (const std::string group = FreeCSSData_R44(event.FreeCSSPosterID).FreeCSSGroupID(); !group.empty()) manager->AddCSS(group, event.ID);
    for (const std::string& superstar : event.CSSList) manager->AddCSS(superstar, event.ID);
}

// ---- Contests of a superstar

static void AddOnce(Contests& contests, const Ptr<RBEEventData>& contest)
{
    if (contest && !contests.Contains(contest)) contests.Add(contest);
}
static void AddRunning(Contests& contests, const Ptr<RBEUser>& progress)
{
    const Ptr<RBEEventData> event = progress ? progress->Event() : nullptr;
    if (event && event->EventStatus() == RBE_STATUS::RUNING) AddOnce(contests, event);
}

Contests CSSManager_R44::GetRBEEventsFromDictForCSS(std::string_view cssID) const
{
    Contests running;
    if (const List<std::string>* events = cssDictRBEData.Find(cssID))
        for (const std::string& id : *events) AddRunning(running, RBEManager::Instance()->GetRBEUserForCSS(id));
    return running;
}

Contests CSSManager_R44::GetRBEEventsForCSS(const WrestlerData& superstar)
{
    const CSSManager_R44* manager = Manager();
    if (!manager || manager->cssDictRBEData.empty()) return {};
    const std::string_view group = superstar.GroupID();
    if (Contests found = manager->GetRBEEventsFromDictForCSS(group); !found.empty()) return found;
    for (const Ptr<EraAndStableData>& stable : superstar.Stables())
        if (Contests found = stable ? manager->GetRBEEventsFromDictForCSS(stable->ID) : Contests(); !found.empty()) return found;
    return GetRBEEventsForCSS(group);
}

Contests CSSManager_R44::GetRBEEventsForCSS(std::string_view groupID)
{
    const CSSManager_R44* manager = Manager();
    if (!manager || manager->cssDictRBEData.empty() || groupID.empty()) return {};
    if (Contests found = manager->GetRBEEventsFromDictForCSS(groupID); !found.empty()) return found;
    for (const Ptr<EraAndStableData>& link : WrestlerLinksDataManager::Instance().GetSSLinkList(groupID))
        if (Contests found = link ? manager->GetRBEEventsFromDictForCSS(link->ID) : Contests(); !found.empty()) return found;
    return {};
}

Contests CSSManager_R44::GetRBEEventsForCSS(const Ptr<GrabBagData>& bag)
{
    Contests contests;
    if (!bag || !Manager()) return contests;
    for (const GrabBagRarity& rarity : bag->Rarities())
        for (const Ptr<RewardEntry>& reward : rarity.RewardEntries) contests.AddAll(GetRBEEventsForCSS(reward->ItemRewarded));
    return contests;
}

static Contests ContestsOf(const CurrencyData& currency)
{
    Contests contests;
    for (const std::string& id : currency.LinkedRBEIDs) AddRunning(contests, RBEManager::Instance()->GetRBEUserForCSS(id));
    if (!currency.LinkedRBEIDs.empty() || currency.CurrencyCategory != CurrencyCategoryEnum::BagToken) return contests;
    for (const Ptr<RBEEventData>& contest : CSSManager_R44::GetRBEEventsForCSS(GrabBagManager::GetFirstGrabBagInfoByTokenID(currency.ID)))
        if (!contests.Any([&](const Ptr<RBEEventData>& other) { return other->ID == contest->ID; })) contests.Add(contest);
    return contests;
}

Contests CSSManager_R44::GetRBEEventsForCSS(const Ptr<InventoryItem>& item)
{
    if (!item || !Manager()) return {};
    if (item->Currency) return ContestsOf(*item->Currency);
    if (const Ptr<WrestlerData> recruit = item->GetRecruit()) return GetRBEEventsForCSS(*recruit);
    if (item->Shard && item->Shard->ssGroup) return GetRBEEventsForCSS(item->Shard->ssGroup->ID);
    return {};
}

static bool ComesFirst(const Ptr<RBEEventData>& a, const Ptr<RBEEventData>& b)
{
    if (!a || !b) return a && !b;
    const bool isWrapper = a->HasFeeder();
    if (isWrapper != b->HasFeeder()) return isWrapper;
    if (!isWrapper && a->IsFeederRBE() != b->IsFeederRBE()) return b->IsFeederRBE();
    return a->StartTime > b->StartTime;
}
void CSSManager_R44::SortInLootStore(Contests& events)
{
    if (events.size() > 1) StableSort(events, ComesFirst);
}

bool CSSManager_R44::IsRBEHasCSS(std::string_view rbeID)
{
    const Ptr<RBEUser> progress = rbeID.empty() ? nullptr : RBEManager::Instance()->GetRBEUser(rbeID);
    const Ptr<RBEEventData> event = progress ? progress->Event() : nullptr;
    return event && (!event->CSSList.empty() || event->HasFreeCSS());
}
bool CSSManager_R44::IsRBEHasFreeCSS(std::string_view rbeID)
{
    const Ptr<RBEEventData> event = rbeID.empty() ? nullptr : RBEEventDataManager::Instance().GetData(rbeID);
    return event && event->HasFreeCSS();
}
