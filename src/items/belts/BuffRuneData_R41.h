#pragma once
#include "items/belts/RuneData.h"

// What was rolled for one buff rune: stars, rarity, set and effects.
class BuffRuneData_R41 : public RuneData {
public:
    BuffRuneData_R41(const Value& record, std::string_view generatorID); // as the server describes it
    explicit BuffRuneData_R41(const RuneTemplateData& row);

    // "Tier 3 Rare Padding Plate", without the words for what is missing.
    static std::string ComposeName(std::optional<int> star, const Ptr<RuneRarityData>& rarity, const Ptr<RuneSetData>& set);

    std::string Name() const override { return ComposeName(m_star, RarityData(), SetData()); }
    std::string NameForAnalytic() const override;
    int RemovalCost() const override;
    int SellingPrice() const override;
    std::string GeneratorID() const override { return m_generatorID; }
    RuneRarity Rarity() const override { return m_rarity; }
    Ptr<RuneRarityData> RarityData() const override;
    int StarLvl() const override { return m_star; }
    std::string RuneSetID() const override { return m_setID; }
    Ptr<RuneSetData> SetData() const override;
    Ptr<BuffRuneEffectData> PrimaryEffect() const override;
    List<SecondEffectData> SecondEffects() const override { return m_secondEffects; }
    void SetSecondaryEffects(List<SecondEffectData> effects) override { m_secondEffects = std::move(effects); }

private:
    std::string m_generatorID, m_setID, m_primaryEffectID;
    RuneRarity m_rarity = RuneRarity::Common;
    int m_star = 0;
    List<SecondEffectData> m_secondEffects;
};
