#include "factions/expeditions/FactionBonusObjectivePoolData.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/headquarters/FactionTiersData.h"

TABLE(FactionBonusObjectivePoolDataManager, "db_BonusObjectivePools.json", TableFormat::NewJson)

static constexpr std::string_view kJoin = "Join_To_Earn";

// ---- Tiers

BonusObjectiveTierData::BonusObjectiveTierData(std::string_view requirement, int tier, std::string_view row)
    : Description("!!FACTION_MISSION_BO_ID_" + std::string(row) + "_TIER_" + std::to_string(tier - 1)), Tier(tier)
{
    if (requirement == kJoin) {
        listRequirement.Add({std::string(kJoin), "1"});
        return;
    }
    List<std::string> parts = Split(requirement, ':');
    if (parts[0] == "TT" && parts.size() >= 2) {
        listRequirement.Add({"Sum_Talent", parts[1]});
        return;
    }
    const size_t kindEnds = parts[0].find('_');
    const bool isForAll = parts[0] == "NOREQ";
    if (parts.size() < 3 || parts[1].empty() || (!isForAll && kindEnds == std::string::npos))
        throw FormatError(std::string(requirement) + " is no requirement");
    IsRequiredSS = !isForAll;
    listRequirement.Add(isForAll ? Requirement{parts[0], ""} : Requirement{parts[0].substr(0, kindEnds), parts[0]});
    const char* name = parts[1][0] == 'L' ? "Level" : parts[1][0] == 'R' ? "Rarity" : parts[1][0] == 'T' ? "Talent" : nullptr;
    if (name) listRequirement.Add({name, parts[1].substr(1)});
    listRequirement.Add({"NUM", parts[2]});
}

bool BonusObjectiveTierData::IsLock() const
{
    const Ptr<FactionTiersData> own = FactionManager::HasInstance() ? FactionManager::Instance()->factionTierData() : nullptr;
    return !own || own->BOTierLimit < Tier;
}

std::optional<int> BonusObjectiveTierData::UnlockAt() const
{
    std::optional<int> lowest;
    for (const Ptr<FactionTiersData>& tier : FactionTiersDataManager::Instance().GetDatabase())
        if (tier->BOTierLimit >= Tier && (!lowest || tier->LevelUnlock < *lowest)) lowest = tier->LevelUnlock;
    return lowest;
}

std::string BonusObjectiveTierData::UnlockText() const
{
    const std::optional<int> level = UnlockAt();
    return level ? ZQXLocalization::Fill("!!PROFFICE_MISSION_STATUS_BONUS_TIER_UNLOCK_AT", *level)
                 : ZQXLocalization::Get("!!PROFFICE_MISSION_LOCKED");
}

// ---- Rows

COLUMNS(FactionBonusObjectivePoolData)
{
    COLUMN("ID", ID, "0")
    COLUMN("MissionType", MissionType)
    COLUMN("RequireFactionLevel", RequireFactionLevel)
    COLUMN("RewardType", RewardType)
    COLUMN("gate", gate)
    COLUMN("gr", gr)
    const std::string rarity = record.Text("MissionRarity");
    const auto known = Parse<FactionMissionsData::MissionRarityType>(rarity, EnumText::AnyCase);
    if (!known) throw FormatError("there is no MissionRarity \"" + rarity + "\"");
    MissionRariry = *known;

    List<std::string> requirements{std::string(kJoin)};
    requirements.AddAll(Split(ReplaceAll(record.Text("Requirements"), " ", ""), ','));
    const List<std::string> rewards = Split(ReplaceAll(record.Text("RewardValue"), " ", ""), ',');
    if (rewards.size() < requirements.size()) throw FormatError("the objective " + ID + " has too few rewards");
    for (size_t i = 0; i < requirements.size(); ++i) {
        BonusObjectiveTierData tier(requirements[i], int(i) + 1, ID);
        tier.RewardValue = rewards[i];
        tier.RewardType = RewardType;
        if (i < gr.size()) tier.GenderRequirement = gr[i];
        TierData.Add(std::move(tier));
    }
}

List<Ptr<FactionBonusObjectivePoolData>> FactionBonusObjectivePoolDataManager::GetTutorialBonusObjective() const
{
    List<Ptr<FactionBonusObjectivePoolData>> rows;
    for (int i = 0; i < GetDataCount(); ++i)
        if (GetData(i)->MissionType == "Tutorial") rows.Add(GetData(i));
    return rows;
}
