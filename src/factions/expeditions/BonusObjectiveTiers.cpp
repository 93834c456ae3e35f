#include "factions/expeditions/BonusObjectiveTiers.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "factions/expeditions/BonusObjectiveIconScript.h"
#include "factions/expeditions/FactionBonusObjectivePoolData.h"
#include "factions/expeditions/FactionPROfficeData.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/headquarters/FactionTiersData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

using Superstars = BonusObjectiveRequirement::Superstars;

static Ptr<FactionTiersData> OwnTier() { return FactionManager::Instance() ? FactionManager::Instance()->factionTierData() : nullptr; }

// ---- One step

void BonusObjectiveTierRequirement::AddRequirement(const Ptr<BonusObjectiveRequirement>& requirement)
{
    if (const auto filter = As<BonusObjectiveFilter>(requirement)) filterRequire.Add(filter);
    if (const auto check = As<BonusObjectiveCheckMeetRequirement>(requirement)) meetRequire = check;
}

Superstars BonusObjectiveTierRequirement::WrestlerFilter(Superstars superstars) const
{
    for (const Ptr<BonusObjectiveFilter>& filter : filterRequire)
        if (!superstars.empty()) superstars = filter->RemakeWrestlerDatas(superstars);
    return superstars;
}
bool BonusObjectiveTierRequirement::IsMeetRequire(const Superstars& superstars)
{
    return meetRequire && meetRequire->IsMeetRequirement(WrestlerFilter(superstars));
}

// The check chooses the kind of picture, the filters fill it.
void BonusObjectiveTierRequirement::SetTexture(BonusObjectiveIconScript& icon) const
{
    if (meetRequire) meetRequire->SetTexture(icon);
    for (const Ptr<BonusObjectiveFilter>& filter : filterRequire) filter->SetTexture(icon);
}
std::string BonusObjectiveTierRequirement::GetDescription() const { return meetRequire ? meetRequire->GetDescription(filterRequire) : ""; }

// Who joins when the others have left already, or in a week without objectives, gets the first step alone.
int BonusObjectiveTierReturnInfo::GetTierWithContext(const FactionMissionResponseData& mission) const
{
    const bool counts = mission.State != FactionMissionState::Journey || (mission.enable_bo && !mission.ListSS.empty());
    const Ptr<FactionTiersData> own = OwnTier();
    return std::min(tier, counts && own ? own->BOTierLimit : 1);
}

// ---- All steps

BonusObjectiveTiers::BonusObjectiveTiers(const FactionBonusObjectivePoolData& row)
{
    for (const BonusObjectiveTierData& tier : row.TierData) {
        tiers.Add(New<BonusObjectiveTierRequirement>());
        for (const BonusObjectiveTierData::Requirement& each : tier.listRequirement)
            if (const Ptr<BonusObjectiveRequirement> requirement = BonusObjectiveRequirement::Make(each.require, each.value))
                tiers.back()->AddRequirement(requirement);
    }
    result->tiersRequirement = tiers;
}

static int64_t HashOf(const Superstars& superstars)
{
    if (superstars.empty()) return -1;
    uint64_t hash = 0;
    for (const Ptr<WrestlerItem>& each : superstars)
        hash ^= uint64_t(std::hash<const void*>()(each.get())) ^ uint64_t(each->Talent()) ^ uint64_t(each->Form->TierRarityToInt());
    return int64_t(hash >> 1);
}

// Screens ask again with each tap, and mostly about the same.
const Ptr<BonusObjectiveTierReturnInfo>& BonusObjectiveTiers::GetTier(const Superstars& superstars)
{
    const int64_t hash = HashOf(superstars);
    const bool isSame = hash == wrestlersHashCode && superstars.size() == wrestlers.size() &&
                        std::ranges::all_of(superstars, [&](const Ptr<WrestlerItem>& each) { return wrestlers.Contains(each); });
    if (isSame) return result;
    wrestlers = superstars;
    wrestlersHashCode = hash;
    bool climbs = true;
    result->tier = 0;
    for (const Ptr<BonusObjectiveTierRequirement>& tier : tiers) {
        climbs = tier->IsMeetRequire(superstars) && climbs; // the others only say how far they are
        if (climbs) ++result->tier;
    }
    return result;
}

// ---- Who should go

// Those with the most talent who meet a step, and the steps below it. Without room for all, it goes one step lower.
static Superstars GetSmartWrestlers(List<Superstars> lists, const List<int>& counts)
{
    const Ptr<FactionTiersData> own = OwnTier();
    const int room = own ? own->SSPerMission : 0;
    for (; !lists.empty(); lists.pop_back()) {
        Superstars chosen;
        for (size_t i = lists.size(); i-- > 0;) {
            int missing = counts[i];
            for (const Ptr<WrestlerItem>& each : lists[i]) missing -= chosen.Contains(each);
            for (const Ptr<WrestlerItem>& each : lists[i])
                if (missing > 0 && !chosen.Contains(each)) {
                    chosen.Add(each);
                    --missing;
                }
        }
        if (chosen.Count() <= room) return chosen;
    }
    return {};
}

Superstars BonusObjectiveTiers::GetAutorFillWrestlers(const Superstars& pool) const
{
    std::vector<std::pair<int, Ptr<WrestlerItem>>> byTalent;
    for (const Ptr<WrestlerItem>& each : pool) byTalent.emplace_back(each->Talent(), each);
    std::ranges::stable_sort(byTalent, std::greater(), [](const auto& each) { return each.first; });
    Superstars order;
    for (const auto& [talent, each] : byTalent) order.Add(each);

    List<Superstars> lists{order};
    List<int> counts{1};
    for (size_t i = 1; i < tiers.size() && tiers[i]->meetRequire; ++i) {
        const Superstars fitting = tiers[i]->WrestlerFilter(order);
        const int needed = tiers[i]->meetRequire->intValue;
        if (fitting.Count() < needed) break;
        lists.Add(fitting);
        counts.Add(needed);
        std::ranges::stable_partition(order, [&](const Ptr<WrestlerItem>& each) { return fitting.Contains(each); });
    }
    return GetSmartWrestlers(std::move(lists), counts);
}

// ---- The objectives of all missions

DESCRIBE(FactionMissionBonusObjectiveManager) {}

Ptr<BonusObjectiveTiers> FactionMissionBonusObjectiveManager::GetBo(int id)
{
    const Ptr<FactionBonusObjectivePoolData> row = FactionBonusObjectivePoolDataManager::Instance().GetData(std::to_string(id));
    if (!row) return nullptr;
    if (const Known known = fMBonusObjectives.Get(id); known.row == row) return known.steps;
    fMBonusObjectives.Set(id, {row, New<BonusObjectiveTiers>(*row)}); // the first time, or the tables have come anew
    return fMBonusObjectives.Get(id).steps;
}

// The ids name superstars at the stars that they have now.
static Superstars FindOwned(const List<std::string>& ids)
{
    List<std::string_view> groups; // to compare these is quicker than to put together the id of everybody
    for (const std::string& id : ids)
        if (const Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(id)) groups.Add(row->GroupID());
    Superstars found;
    for (const Ptr<WrestlerItem>& each : PlayerInfoScript::Resources().Wrestlers)
        if (groups.Contains(each->Form->GroupID()) &&
            ids.Contains(each->GetWrestlerIDWithSSGroupTierRarity(each->Form->Rarity(), each->Form->Tier())))
            found.Add(each);
    return found;
}

Ptr<BonusObjectiveTierReturnInfo> FactionMissionBonusObjectiveManager::GetBonusObjectTier(int id, const List<std::string>& superstars)
{
    const Ptr<BonusObjectiveTiers> steps = GetBo(id);
    return steps ? steps->GetTier(FindOwned(superstars)) : nullptr;
}
