#pragma once
#include "battle/rules/Enums.h"
#include "data/DataManager.h"
#include "engine/core/NotBuilt.h"

class ChapterData;
class QuestLoadoutData;
struct QuestFlatBufferDataRaw;

// One quest of the campaign.
class QuestData : public FlatRow<QuestFlatBufferDataRaw> {
public:
    SpecialMatchType MatchType() const
    {
        NOT_BUILT();
        return SpecialMatchType::None;
    }
    // "HardCurrency:10": its guaranteed drop, or what the chapter's fight card gives there.
    std::string FirstWinReward(const ChapterData& chapter) const
    {
        NOT_BUILT();
        return {};
    }
    bool CanDrop(std::string_view itemID) const // one of its tables can give the item
    {
        NOT_BUILT();
        return false;
    }
    List<Ptr<QuestLoadoutData>> SetLoadouts() const // its foes, in order
    {
        NOT_BUILT();
        return {};
    }
};
