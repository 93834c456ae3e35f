#include "items/belts/plates/SecondEffectData.h"
#include "engine/core/Numbers.h"
#include "items/belts/plates/RuneEffectData.h"

SecondEffectData::SecondEffectData(const List<std::string>& parts) : SecondEffectData(parts[0], parts[2])
{
    TryParseNumber(parts[1], Level);
}

SecondEffectData::SecondEffectData(std::string id, std::string_view valueText) : ID(std::move(id)) { TryParseNumber(valueText, Value); }

std::string SecondEffectData::ToString() const { return ID + ":" + NumberText(Level) + ":" + NumberText(Value); }

Ptr<BuffRuneEffectData> SecondEffectData::EffectData() const { return BuffRuneEffectDataManager_R39::Instance().GetData(ID); }
