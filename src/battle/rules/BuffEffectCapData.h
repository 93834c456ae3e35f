#pragma once
#include "battle/rules/Enums.h"
#include "data/DataManager.h"
#include "superstars/Forward.h"

// How far the buffs of one effect may go together.
class BuffEffectCapData {
public:
    std::string ID;
    BuffEffectType BuffEffectType = ::BuffEffectType::None;
    BuffParamType CapType = BuffParamType::Absolute;
    float CapValue = 0;

    std::string Description; // a text key
    float Limit() const { return CapType == BuffParamType::Percent ? CapValue / 100 : CapValue; }

    std::string FullDescription() const;
    void Populate(const Record& record);
};
class BuffEffectCapDataManager : public DataManager<BuffEffectCapData> {
    TABLE_MANAGER(BuffEffectCapDataManager)
public:
    static std::string GetTarget(const BuffData& buff); // modifier, else move type, else colour, else "None"
    static std::string GetBuffId(BuffEffectType effect, std::string_view target);
    static std::string GetDebuffId(BuffEffectType effect, std::string_view target, BuffParamType type);
    Ptr<BuffEffectCapData> GetStartChargeCapData();
    float GetStartChargeCapValue(); // 100 without a row
    // Adds the caps for all colours and for none, once one of the effect's caps is known.
    void SetBuffRainbowAndNoneCap(WrestlerItem& wrestler, std::string_view id);
};
