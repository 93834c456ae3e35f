#include "factions/quests/GroupFactionQuestData.h"

#include "campaign/RewardTexts.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"

TABLE(GroupFactionQuestDataManager, "db_FactionGroupQuests.json", TableFormat::NewJson)
TABLE(GroupFactionQuestMilestoneDataManager, "db_FactionGroupQuestMilestones.json", TableFormat::NewJson)

COLUMNS(GroupFactionQuestData)
{
    COLUMN("ID", ID)
    COLUMN("Desc", desc)
    COLUMN("Icon", Icon)
    COLUMN("WeightByTiers", WeightByTiers)
    COLUMN("TargetValuesByTiers", TargetValuesByTiers)
    COLUMN("GroupPointsByTiers", GroupPointsByTiers)
    Type = Parse<GroupFactionQuestType>(ID, EnumText::OrDigits).value_or(GroupFactionQuestType::CollectSoloQuestStar);
}

std::string GroupFactionQuestData::Desc() const { return ZQXLocalization::Get(desc); }

// "SoftCurrency:400,HardCurrency:5;SoftCurrency:600" for two tiers. An empty tier moves the later ones forward.
COLUMNS(GroupFactionQuestMilestoneData)
{
    COLUMN("ID", ID)
    COLUMN("GroupPointsRequireByTiers", GroupPointsRequireByTiers)
    for (const std::string& tier : Split(record.Text("RewardsByTiers"), ';')) {
        if (tier.empty()) continue;
        List<GroupFactionQuestRewardEntry> rewards;
        for (const std::string& text : Split(tier, ',')) {
            const auto [id, amount] = ReadRewardText(text);
            rewards.Add({id, amount});
        }
        RewardEntriesByTiers.Add(std::move(rewards));
    }
}
