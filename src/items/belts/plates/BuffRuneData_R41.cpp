#include "items/belts/plates/BuffRuneData_R41.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "items/belts/plates/RuneEffectData.h"
#include "items/belts/plates/RuneRarityData.h"
#include "items/belts/plates/RuneSetData.h"
#include "items/belts/plates/RuneTemplateData.h"

BuffRuneData_R41::BuffRuneData_R41(const Value& record, std::string_view generatorID) : mGeneratorID(generatorID)
{
    const Record rune(record);
    rune.Read(RuneDataKey::SlotID, SlotID);
    rune.Read(RuneDataKey::Rarity, mRuneRarity);
    if (int number = 0; TryParseNumber(rune.Text(RuneDataKey::Rarity), number)) // also sent that way
        mRuneRarity = std::clamp(RuneRarity(number), RuneRarity::Common, RuneRarity::Legendary);
    rune.Read(RuneDataKey::Star, mStarLvl, 1);
    rune.Read(RuneDataKey::SetID, mRuneSetID);
    rune.Read(RuneDataKey::PrimaryEffectID, m_primaryEffectID);
    if (rune.Has(RuneDataKey::PrimaryEffectID)) EffectsID.Add(m_primaryEffectID);

    List<std::string> secondaryEffects;
    rune.Read(RuneDataKey::SecondaryEffectIDs, secondaryEffects);
    mSecondEffects = PopulateSecondaryEffects(secondaryEffects);
    mRarityData = RuneRarityDataManager_R39::Instance().GetDataByRarity(mRuneRarity);
}

BuffRuneData_R41::BuffRuneData_R41(const RuneTemplateData& row)
    : m_primaryEffectID(row.priEffectID), mRuneRarity(row.Rarity), mStarLvl(row.Star), mSecondEffects(row.secondaryEffects)
{
    SlotID = row.SlotID;
    mRarityData = RuneRarityDataManager_R39::Instance().GetDataByRarity(mRuneRarity);
    if (const Ptr<RuneSetData> set = row.Set()) mRuneSetID = set->ID;
}

std::string BuffRuneData_R41::ComposeName(std::optional<int> star, const Ptr<RuneRarityData>& rarity, const Ptr<RuneSetData>& set)
{
    std::string name = set ? ZQXLocalization::Fill("!!RUNE_OF_SET", set->Name()) : ZQXLocalization::Get("!!R39_BUFF_RUNE_DEFAULT_NAME");
    if (rarity) name = rarity->Name() + " " + name;
    return star ? ZQXLocalization::Fill("!!RUNE_OF_TIER", *star, name) : name;
}

std::string BuffRuneData_R41::NameForAnalytic() const
{
    return Format("{0}star_{1}_{2}_medal", mStarLvl, ToLower(NameOf(mRuneRarity)), SetData() ? mRuneSetID : "nullset");
}

int BuffRuneData_R41::RemovalCost() const { return mRarityData ? mRarityData->GetRemovalCost(mStarLvl) : 0; }

int BuffRuneData_R41::SellingPrice() const { return mRarityData ? mRarityData->GetSellingPrice(mStarLvl) : 0; }

Ptr<RuneSetData> BuffRuneData_R41::SetData() const
{
    if (!setData) setData = RuneSetDataManager_R39::Instance().GetData(mRuneSetID);
    return setData;
}

Ptr<BuffRuneEffectData> BuffRuneData_R41::PrimaryEffect() const
{
    if (!mPrimaryEffect) mPrimaryEffect = BuffRuneEffectDataManager_R39::Instance().GetData(m_primaryEffectID);
    return mPrimaryEffect;
}
