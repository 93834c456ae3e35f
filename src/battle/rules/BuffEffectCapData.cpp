#include "battle/rules/BuffEffectCapData.h"

TABLE(BuffEffectCapDataManager, "db_BuffEffectCap.json", TableFormat::OldJson)

std::string BuffEffectCapDataManager::GetTarget(const BuffData& buff)
{
    NOT_BUILT();
    return "None";
}
std::string BuffEffectCapDataManager::GetBuffId(BuffEffectType effect, std::string_view target)
{
    return NameOf(effect) + "_" + std::string(target) + "_Buff";
}
std::string BuffEffectCapDataManager::GetDebuffId(BuffEffectType effect, std::string_view target, BuffParamType type)
{
    return NameOf(effect) + "_" + std::string(target) + "_" + NameOf(type) + "_Debuff";
}
float BuffEffectCapDataManager::GetOriginalCapvalue(float value, std::string_view id)
{
    NOT_BUILT();
    return value;
}
Ptr<BuffEffectCapData> BuffEffectCapDataManager::GetStartChargeCapData() { return GetData(GetBuffId(BuffEffectType::StartCharge, "None")); }
float BuffEffectCapDataManager::GetStartChargeCapValue()
{
    Ptr<BuffEffectCapData> row = GetStartChargeCapData();
    return row ? row->CapValue : 100;
}
void BuffEffectCapDataManager::SetBuffRainbowAndNoneCap(WrestlerItem& wrestler, std::string_view id) { NOT_BUILT(); }
