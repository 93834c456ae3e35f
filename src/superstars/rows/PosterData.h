#pragma once
#include "data/DataManager.h"
#include "engine/core/Math.h"
#include "superstars/Forward.h"

struct PosterFlatBufferDataRaw;

// A poster recruits a superstar, or fuses into one that is owned. Those without a superstar carry training points for moves.
class PosterData : public FlatRow<PosterFlatBufferDataRaw> {
public:
    std::string_view Name() const;
    std::string_view WrestlerID() const; // whom it recruits, by the short id
    Ptr<WrestlerData> WrestlerToRecruit() const;
    bool IsTPPoster() const { return WrestlerID().empty(); }
    int Rarity() const; // of whom it recruits, else 0
    int GetPosterRarity() const { return Rarity(); }
    int GetPosterIntRarityAndTier() const; // the rung of whom it recruits, else -1
    bool IsFuseUpPoster() const;           // the player owns the superstar and started lower with it

    GemType AbilityColor() const;
    Color GetPosterColor() const;
    Color GetPosterColorForText() const;
    int TrainingPoint() const;
    int64_t PosterSellValue() const;
    std::string PosterTexture() const;

private:
    mutable Ptr<WrestlerData> m_recruit;
};
class PosterDataManager : public DataManager<PosterData> {
    BINARY_TABLE_MANAGER(PosterDataManager)
public:
    const List<Ptr<PosterData>>& GetPosterData() { return GetDatabase(); }
    Ptr<PosterData> GetPoster(std::string_view wrestlerID); // the first that recruits the superstar
    Ptr<PosterData> GetPosterThatRecruitWrestler(std::string_view wrestlerID) { return GetPoster(wrestlerID); }
    std::string GetPosterID(std::string_view wrestlerID);
    Ptr<PosterData> GetTPPoster(GemType color, int trainingPoints);
    Ptr<PosterData> GetColorPoster(GemType color); // with the fewest points
    Ptr<PosterData> GetMostRarePoster(std::string_view groupID);

protected:
    void Clear() override;
    void PostLoad() override;

private:
    Map<std::string_view, Ptr<PosterData>> m_byWrestler;
};
