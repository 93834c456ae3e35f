#pragma once
#include "data/DataManager.h"
#include "engine/core/Enum.h"

struct FactionQoLBenefitFlatBufferDataRaw;

ENUM(FactionBenefitBoost, ExpeditionFaster = 0, FactionQuestMoreReward, FactionShopDiscount, FactionHealDiscount, FactionFeudMorePoint,
    BossShopCurrency)

// An advantage that a faction earns for its members by fighting its boss.
class FactionQoLBenefitData {
public:
    std::string ID;
    FactionBenefitBoost BenefitType = FactionBenefitBoost::ExpeditionFaster;
    float BenefitValue = 0; // a fraction; of BossShopCurrency an amount
    std::string Desc;       // the key of a text that takes the value in per cent
    std::string Iconpath;
    void Populate(const FactionQoLBenefitFlatBufferDataRaw& raw);
};

class FactionQoLBenefitDataManager : public DataManager<FactionQoLBenefitData> {
    BINARY_TABLE_MANAGER(FactionQoLBenefitDataManager)
};
