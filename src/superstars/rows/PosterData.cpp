#include "superstars/rows/PosterData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/GemColors.h"
#include "data/FlatTable.h"
#include "data/tables/Poster_generated.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

FLAT_TABLE(26, PosterDataManager, "db_Poster.bin", PosterFlatBuffer, PosterID)

std::string_view PosterData::Name() const { return View(raw->PosterName()); }
std::string_view PosterData::WrestlerID() const { return View(raw->WrestlerToUnlock()); }
Ptr<WrestlerData> PosterData::WrestlerToRecruit() const
{
    if (!m_recruit && !IsTPPoster()) m_recruit = WrestlerDataManager::Instance().GetData(WrestlerID(), true);
    return m_recruit;
}
int PosterData::Rarity() const
{
    Ptr<WrestlerData> recruit = WrestlerToRecruit();
    return recruit ? recruit->Rarity() : 0;
}
int PosterData::GetPosterIntRarityAndTier() const
{
    Ptr<WrestlerData> recruit = WrestlerToRecruit();
    return recruit ? recruit->TierRarityToInt() : -1;
}
bool PosterData::IsFuseUpPoster() const
{
    Ptr<WrestlerData> recruit = WrestlerToRecruit();
    if (!recruit) return false;
    return PlayerInfoScript::Resources().Wrestlers.Any([&](const Ptr<WrestlerItem>& owned) {
        return owned->Form->GroupID() == recruit->GroupID() &&
               WrestlerDataManager::TierRarityToInt(owned->StartedRarity, owned->Form->Tier()) < recruit->TierRarityToInt();
    });
}

GemType PosterData::AbilityColor() const { return Parse(View(raw->AbilityColor()), GemType::None); }
Color PosterData::GetPosterColor() const { return ColorsOf(AbilityColor()).plain; }
Color PosterData::GetPosterColorForText() const { return ColorsOf(AbilityColor()).onText; }
int PosterData::TrainingPoint() const { return raw->TPReward(); }
int64_t PosterData::PosterSellValue() const { return raw->PosterSellValue(); }
std::string PosterData::PosterTexture() const { return "UI/Posters/" + std::string(View(raw->PosterTexture())); }

void PosterDataManager::Clear()
{
    DataManager::Clear();
    m_byWrestler.clear();
}
void PosterDataManager::PostLoad()
{
    for (const Ptr<PosterData>& poster : GetDatabase())
        if (!poster->IsTPPoster() && !m_byWrestler.Contains(poster->WrestlerID())) m_byWrestler.Set(poster->WrestlerID(), poster);
}
Ptr<PosterData> PosterDataManager::GetPoster(std::string_view wrestlerID) { return m_byWrestler.Get(wrestlerID); }
std::string PosterDataManager::GetPosterID(std::string_view wrestlerID)
{
    Ptr<PosterData> poster = GetPoster(wrestlerID);
    return poster ? std::string(poster->ID) : std::string();
}
Ptr<PosterData> PosterDataManager::GetTPPoster(GemType color, int trainingPoints)
{
    return Find([&](const PosterData& poster) {
        return poster.AbilityColor() == color && poster.TrainingPoint() == trainingPoints && !poster.WrestlerToRecruit();
    });
}
Ptr<PosterData> PosterDataManager::GetColorPoster(GemType color)
{
    return Find([&](const PosterData& poster) {
        return poster.AbilityColor() == color && poster.ID.find("Poster_TP_1_") != std::string_view::npos && !poster.WrestlerToRecruit();
    });
}
Ptr<PosterData> PosterDataManager::GetMostRarePoster(std::string_view groupID)
{
    Ptr<PosterData> best;
    int highest = 0;
    for (const Ptr<PosterData>& poster : GetDatabase()) {
        Ptr<WrestlerData> recruit = poster->WrestlerToRecruit();
        if (!recruit || !recruit->SSGroup() || recruit->GroupID() != groupID || recruit->TierRarityToInt() <= highest) continue;
        best = poster;
        highest = recruit->TierRarityToInt();
    }
    return best;
}
