#pragma once
#include "items/belts/plates/RuneData.h"

// What was rolled for one buff rune: stars, rarity, set and effects.
class BuffRuneData_R41 : public RuneData {
public:
    BuffRuneData_R41(const Value& record, std::string_view generatorID); // as the server describes it
    explicit BuffRuneData_R41(const RuneTemplateData& row);

    // "Tier 3 Rare Padding Plate", without the words for what is missing.
    static std::string ComposeName(std::optional<int> star, const Ptr<RuneRarityData>& rarity, const Ptr<RuneSetData>& set);

    std::string Name() const override { return ComposeName(mStarLvl, RarityData(), SetData()); }
    std::string NameForAnalytic() const override;
    int RemovalCost() const override;
    int SellingPrice() const override;
    std::string GeneratorID() const override { return mGeneratorID; }
    RuneRarity Rarity() const override { return mRuneRarity; }
    Ptr<RuneRarityData> RarityData() const override { return mRarityData; }
    int StarLvl() const override { return mStarLvl; }
    std::string RuneSetID() const override { return mRuneSetID; }
    Ptr<RuneSetData> SetData() const override;
    Ptr<BuffRuneEffectData> PrimaryEffect() const override;
    List<SecondEffectData> SecondEffects() const override { return mSecondEffects; }
    void SetSecondaryEffects(List<SecondEffectData> effects) override { mSecondEffects = std::move(effects); }

private:
    std::string mGeneratorID, mRuneSetID, m_primaryEffectID;
    RuneRarity mRuneRarity = RuneRarity::Common;
    int mStarLvl = 0;
    Ptr<RuneRarityData> mRarityData;
    List<SecondEffectData> mSecondEffects;
    mutable Ptr<RuneSetData> setData; // these two are looked up when they are first asked for
    mutable Ptr<BuffRuneEffectData> mPrimaryEffect;
};
