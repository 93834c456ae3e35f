#include "items/belts/BuffRuneData_R41.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "items/belts/RuneEffectData.h"
#include "items/belts/RuneRarityData.h"
#include "items/belts/RuneSetData.h"
#include "items/belts/RuneTemplateData.h"

BuffRuneData_R41::BuffRuneData_R41(const Value& record, std::string_view generatorID) : m_generatorID(generatorID)
{
    const Record rune(record);
    rune.Read(RuneDataKey::SlotID, SlotID);
    rune.Read(RuneDataKey::Rarity, m_rarity);
    if (int number = 0; TryParseNumber(rune.Text(RuneDataKey::Rarity), number)) // also sent that way
        m_rarity = std::clamp(RuneRarity(number), RuneRarity::Common, RuneRarity::Legendary);
    rune.Read(RuneDataKey::Star, m_star, 1);
    rune.Read(RuneDataKey::SetID, m_setID);
    rune.Read(RuneDataKey::PrimaryEffectID, m_primaryEffectID);
    if (rune.Has(RuneDataKey::PrimaryEffectID)) EffectsID.Add(m_primaryEffectID);

    List<std::string> secondaryEffects;
    rune.Read(RuneDataKey::SecondaryEffectIDs, secondaryEffects);
    m_secondEffects = PopulateSecondaryEffects(secondaryEffects);
}

BuffRuneData_R41::BuffRuneData_R41(const RuneTemplateData& row)
    : m_primaryEffectID(row.priEffectID), m_rarity(row.Rarity), m_star(row.Star), m_secondEffects(row.secondaryEffects)
{
    SlotID = row.SlotID;
    if (const Ptr<RuneSetData> set = row.Set()) m_setID = set->ID;
}

std::string BuffRuneData_R41::ComposeName(std::optional<int> star, const Ptr<RuneRarityData>& rarity, const Ptr<RuneSetData>& set)
{
    List<std::string> words;
    if (star) words.Add(ZQXLocalization::Get("!!R39_RUNE_PREFIX_TIER") + " " + NumberText(*star));
    if (rarity) words.Add(rarity->Name());
    if (set) words.Add(set->Name());
    words.Add(ZQXLocalization::Get("!!R39_BUFF_RUNE_DEFAULT_NAME"));
    return JoinTexts(words, " ");
}

std::string BuffRuneData_R41::NameForAnalytic() const
{
    return Format("{0}star_{1}_{2}_medal", m_star, ToLower(NameOf(m_rarity)), SetData() ? m_setID : "nullset");
}

int BuffRuneData_R41::RemovalCost() const
{
    const Ptr<RuneRarityData> rarity = RarityData();
    return rarity ? rarity->GetRemovalCost(m_star) : 0;
}

int BuffRuneData_R41::SellingPrice() const
{
    const Ptr<RuneRarityData> rarity = RarityData();
    return rarity ? rarity->GetSellingPrice(m_star) : 0;
}

Ptr<RuneRarityData> BuffRuneData_R41::RarityData() const { return RuneRarityDataManager_R39::Instance().GetDataByRarity(m_rarity); }
Ptr<RuneSetData> BuffRuneData_R41::SetData() const { return RuneSetDataManager_R39::Instance().GetData(m_setID); }
Ptr<BuffRuneEffectData> BuffRuneData_R41::PrimaryEffect() const
{
    return BuffRuneEffectDataManager_R39::Instance().GetData(m_primaryEffectID);
}
