#include "items/belts/BeltBonusData.h"
#include "battle/rules/BuffData.h"
#include "core/ZQXLocalization.h"
#include "items/belts/plates/RuneEffectData.h"

TABLE(BeltBonusDataManager_R39, "db_BeltBonuses.json", TableFormat::Csv)
COLUMNS(BeltBonusData)
{
    COLUMN("ID", ID)
    COLUMN("Name", mName)
    COLUMN("EffectID", EffectID, "NONE")
    COLUMN("Texture", Texture)
}

std::string BeltBonusData::Name() const { return ZQXLocalization::Get(mName); }

Ptr<NonBuffRuneEffectData> BeltBonusData::EffectData() const
{
    const Ptr<NonBuffRuneEffectData> effect = _effectData ? nullptr : NonBuffRuneEffectDataManager_R39::Instance().GetData(EffectID);
    if (effect) _effectData = effect->CopyWithTexture(Texture);
    return _effectData;
}

Ptr<BuffData> BeltBonusData::GetBuffDataOfBeltBonus() const
{
    const Ptr<NonBuffRuneEffectData> effect = EffectData();
    return effect ? New<BuffData>(effect, 1, effect->GetConditionID("BELT_BONUS_", ID), "") : nullptr;
}
