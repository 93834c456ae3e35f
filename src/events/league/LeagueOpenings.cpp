#include "events/league/LeagueOpenings.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/ChapterData.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"

std::string LeagueOpening::GetDiffModeString(int difficulty)
{
    static constexpr const char* kModes[] = {"!!R42_NORMAL_MODE", "!!R42_HARD_MODE", "!!R42_HELL_MODE"};
    return difficulty >= 0 && difficulty < int(std::size(kModes)) ? ZQXLocalization::Get(kModes[difficulty]) : "";
}

static LeagueOpening OpeningOf(const std::string& pattern, const ChapterData& chapter, int difficulty, const std::string& picture)
{
    const std::string book = ZQXLocalization::Get(std::string(chapter.BookName()));
    return {.text = ZQXLocalization::Fill(pattern, book, LeagueOpening::GetDiffModeString(difficulty)), .picture = picture};
}

List<LeagueOpening> LeagueOpening::Chapters(int league)
{
    List<LeagueOpening> openings;
    PlayerLeagueManager& leagues = PlayerInfoScript::League();
    for (const Ptr<ChapterData>& road : leagues.GetUnlockedTheRoadsByLeague(league))
        if (const int difficulty = road->GetDiffUnlockByLeague(league); difficulty >= 0)
            openings.Add(OpeningOf("!!R42_UNLOCK_THE_ROAD", *road, difficulty, "UI/Features/Road"));
    for (const Ptr<ChapterData>& tour : leagues.GetUnlockedLTTsByLeague(league))
        if (const int difficulty = tour->GetDiffUnlockByLeague(league); difficulty >= 0 && tour->VipReq() < 1)
            openings.Add(OpeningOf("!!R42_UNLOCK_DAILY", *tour, difficulty, tour->BookTextureIcon()));
    return openings;
}

List<LeagueOpening> LeagueOpening::Features(int league)
{
    List<LeagueOpening> openings;
    for (const FeatureGating feature : PlayerLeagueManager::GetUnlockedFeaturesByLeague(league))
        if (const std::string text = PlayerLeagueManager::GetLOCStringByFeature(feature); !text.empty())
            openings.Add({.text = ZQXLocalization::Get(text), .picture = MiscParams::Instance().featureIconDict.Get(feature)});
    return openings;
}
