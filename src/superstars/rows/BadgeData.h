#pragma once
#include "battle/rules/Enums.h"
#include "data/ForgivingDataManager.h"

class XPTableData;

// What a badge's effects change.
ENUM(BadgeScriptType, None = 0, WrestlerStat, GemWeight, Energy)

// A kind of badge.
class BadgeData {
public:
    std::string ID, Name, Description, BadgeTexture;
    int SlotShape = -1; // of the slots that it fits
    int MaxLevel = 1, Rarity = 1;
    struct Range {
        int min = 1, max = 1; // at the first and at the highest level
    };
    Range FeedXP, TalentScore;
    GemType RequiredStat = GemType::None; // the wearer's stat of this colour must be higher than the value
    Range RequiredStatValue;
    struct EffectInfo {
        std::string EffectScript, EffectType; // a function's name; a gem type
        Range value;
        BadgeScriptType ScriptType = BadgeScriptType::None;
    };
    std::array<EffectInfo, 3> Effects;
    void Populate(const Record& record);
    Ptr<XPTableData> XpTable() const; // may be none

private:
    std::string m_xpTable;
};
class BadgeDataManager : public ForgivingDataManager<BadgeData> {
    TABLE_MANAGER(BadgeDataManager)
};
