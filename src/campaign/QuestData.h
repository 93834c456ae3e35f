#pragma once
#include "battle/rules/Enums.h"
#include "data/DataManager.h"
#include "engine/core/NotBuilt.h"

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
    List<Ptr<QuestLoadoutData>> SetLoadouts() const // its foes, in order
    {
        NOT_BUILT();
        return {};
    }
};
