#include "factions/expeditions/FactionMissionsData.h"

#include "core/TFUtils.h"

TABLE(FactionMissionsDataManager, "db_FactionMissions.json", TableFormat::NewJson)

COLUMNS(FactionMissionsData)
{
    constexpr std::string_view kTierUp = "TierUp"; // "TierUp3" leads to tier 3
    constexpr int kTutorialSeconds = 5;
    COLUMN("ID", ID, "0")
    COLUMN("Icon", Icon)
    COLUMN("LaunchRequirement", LaunchRequirement)
    COLUMN("PreparationTime", PreparationTime)
    COLUMN("JourneyTime", JourneyTime)
    COLUMN("FactionXP", FactionXP)
    COLUMN("gate", gate)
    const std::string rarity = record.Text("Rarity"), type = record.Text("Type");
    const auto knownRarity = Parse<MissionRarityType>(rarity, EnumText::AnyCase);
    if (!knownRarity) throw FormatError("there is no Rarity \"" + rarity + "\"");
    MissionRarity = *knownRarity;
    if (type.starts_with(kTierUp)) {
        MissionType = MissionTypeType::TierUp;
        upTier = TFUtils::GetIntValue(type.substr(kTierUp.size()));
    } else MissionType = record.Member("Type", MissionTypeType::Money);
    if (MissionType == MissionTypeType::Tutorial) PreparationTime = kTutorialSeconds;
}

std::string FactionMissionsData::iconTexture() const
{
    const bool isTutorial = MissionType == MissionTypeType::Tutorial, isTierUp = MissionType == MissionTypeType::TierUp;
    const MissionRarityType rarity = isTierUp ? MissionRarityType::Legendary : isTutorial ? MissionRarityType::Common : MissionRarity;
    return "UI/R23/FactionMission/MissionIcon/mission_" + std::string(NameOf(isTutorial ? MissionTypeType::Money : MissionType)) + "_" +
           std::string(NameOf(rarity));
}

Ptr<FactionMissionsData> FactionMissionsData::Find(int id) { return FactionMissionsDataManager::Instance().GetData(std::to_string(id)); }

List<Ptr<FactionMissionsData>> FactionMissionsDataManager::GetMissionsByType(FactionMissionsData::MissionTypeType type) const
{
    List<Ptr<FactionMissionsData>> missions;
    for (int i = 0; i < GetDataCount(); ++i)
        if (GetData(i)->MissionType == type) missions.Add(GetData(i));
    return missions;
}

Ptr<FactionMissionsData> FactionMissionsDataManager::GetTutorialMissionData() const
{
    return Find([](const FactionMissionsData& mission) { return mission.MissionType == FactionMissionsData::MissionTypeType::Tutorial; });
}
