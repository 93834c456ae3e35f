#include "superstars/rows/BadgeData.h"
#include "superstars/rows/XPTableData.h"

TABLE(BadgeDataManager, "db_Badge.json", TableFormat::OldJson)
COLUMNS(BadgeData)
{
    COLUMN("BadgeID", ID)
    COLUMN("BadgeName", Name)
    COLUMN("Description", Description)
    COLUMN("SlotShape", SlotShape, -1)
    BadgeTexture = "UI/Badges/" + record.Text("BadgeTexture");
    COLUMN("MaxLevel", MaxLevel, 1)
    COLUMN("Rarity", Rarity, 1)
    COLUMN("XPTable", m_xpTable)
    COLUMN("MinFeedXP", FeedXP.min, 1)
    COLUMN("MaxFeedXP", FeedXP.max, 1)
    RequiredStat = record.Member("RequiredStat", GemType::None);
    COLUMN("RequiredStatMin", RequiredStatValue.min, 1)
    COLUMN("RequiredStatMax", RequiredStatValue.max, 1)
    COLUMN("MinTalentScoreBadge", TalentScore.min, 1)
    COLUMN("MaxTalentScoreBadge", TalentScore.max, 1)
    for (size_t i = 0; i < Effects.size(); ++i) {
        const std::string number = std::to_string(i + 1);
        COLUMN("EffectScript" + number, Effects[i].EffectScript)
        COLUMN("EffectType" + number, Effects[i].EffectType)
        COLUMN("EffectMin" + number, Effects[i].value.min, 1)
        COLUMN("EffectMax" + number, Effects[i].value.max, 1)
        Effects[i].ScriptType = record.Member("ScriptType" + number, BadgeScriptType::None);
    }
}

Ptr<XPTableData> BadgeData::XpTable() const { return XPTableDataManager::Instance().GetData(m_xpTable); }
